/*
 * Turns the assistant's loosely typed reply into a fixed shape that the views can draw without
 * checks of their own, and decides which suggested questions are offered and how they are
 * labelled.
 */
import type { BotCardFields, BotFields } from "@/core/api/records";
import { isRecord, type Nested, record, records, text } from "@/core/read";

const SUPPORT_INTENT_CHIPS = new Map([
  ["balance", "💰 Balance & margin"],
  ["rejected", "❌ Why order rejected?"],
  ["pending", "⏳ My pending orders"],
  ["positions", "📈 Open positions"],
  ["timings", "🕘 Market timings"],
  ["deposit", "🏦 Deposit"],
  ["withdraw", "💸 Withdrawal"],
  ["human", "👤 Talk to support"],
  ["switch", "🔁 Switch account"],
]);

/**
 * An intent missing from the map is shown under its own code, so a chip the backend adds later
 * still works: "other" reads "other".
 */
export const chipLabel = (intent: string): string => SUPPORT_INTENT_CHIPS.get(intent) ?? intent;

export const offeredChips = (chips: readonly string[], hasWallet: boolean): string[] =>
  chips.filter((intent) => hasWallet || (intent !== "deposit" && intent !== "withdraw"));

const TONES = ["buy", "sell", "muted", "accent"] as const;

export interface BotCardItem {
  label: string;
  sub: string;
  value: string;
  tone: (typeof TONES)[number] | undefined;
}

export interface BotCard {
  /** A grid of figures; otherwise a list. */
  isStats: boolean;
  items: BotCardItem[];
}

export interface SupportBotAnswer {
  text: string;
  card?: BotCard;
  note?: string;
  chips?: string[];
  handsOver?: boolean;
}

/**
 * The two layouts name their fields differently: stats use label and value, lists use title and
 * right. Both are brought to label and value here. A tone outside TONES becomes undefined.
 */
function readCard({ type, items }: BotCardFields): BotCard {
  const isStats = type === "stats";
  return {
    isStats,
    items: records(items).map((item) => ({
      label: text(isStats ? item.label : item.title),
      sub: text(item.sub),
      value: text(isStats ? item.value : item.right),
      tone: TONES.find((tone) => tone === item.tone),
    })),
  };
}

/**
 * Chips are converted to text, then empty and repeated ones are dropped, so ["balance", "",
 * "balance"] becomes ["balance"]. AssistantLog needs them unique because it uses the intent as the
 * React key.
 */
export function readBotAnswer(value: Nested<BotFields> | undefined): SupportBotAnswer {
  const data = record(value);
  return {
    text: text(data.text),
    card: isRecord(data.card) ? readCard(data.card) : undefined,
    note: text(data.note),
    chips: Array.isArray(data.chips) ? [...new Set(data.chips.map(text).filter(Boolean))] : [],
    handsOver: data.action === "human",
  };
}
