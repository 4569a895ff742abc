/*
 * Draws the card attached to an assistant's answer, either as a two-column grid of figures or as a
 * divided list. The layout is chosen once for the whole card, and both layouts take the same item
 * shape and share the tone colours.
 */
import { cx } from "@/core/ui/cx";
import type { BotCard, BotCardItem } from "./answers";

const TONE_CLASS = { buy: "text-buy", sell: "text-sell", muted: "text-muted", accent: "text-brand" };

/**
 * An item without a tone yields undefined, so no colour class is added.
 */
const toneClass = ({ tone }: BotCardItem) => tone && TONE_CLASS[tone];

export function BotAnswerCard({ card: { isStats, items } }: { card: BotCard }) {
  const Item = isStats ? Figure : Row;
  return (
    <ul className={isStats ? "grid grid-cols-2 gap-1.5" : "divide-y divide-line"}>
      {items.map((item, index) => (
        <Item key={index} item={item} />
      ))}
    </ul>
  );
}

const Figure = ({ item }: { item: BotCardItem }) => (
  <li className="rounded-lg bg-well p-2">
    <p className="text-2xs text-muted">{item.label}</p>
    <p className={cx("text-dense font-bold tabular-nums", toneClass(item))}>{item.value}</p>
  </li>
);

/**
 * The label is coloured for buy and sell only, while the value takes any tone. A "muted" item thus
 * keeps a normal label beside a muted value.
 */
const Row = ({ item }: { item: BotCardItem }) => (
  <li className="flex items-center justify-between gap-4 py-1.5">
    <div>
      <p className={cx("font-bold", (item.tone === "buy" || item.tone === "sell") && toneClass(item))}>
        {item.label}
      </p>
      {item.sub && <p className="text-xs text-muted">{item.sub}</p>}
    </div>
    {item.value && (
      <p className={cx("max-w-1/2 shrink-0 text-right text-xs font-semibold tabular-nums", toneClass(item))}>
        {item.value}
      </p>
    )}
  </li>
);
