/*
 * Draws a round icon for a symbol by looking for known words in its name. The table is searched
 * from the top, and the first match gives the glyph and its colours; a name without a match gets
 * its first letter on a gradient. The icon is hidden from assistive technology, so the name has to
 * appear as text or a title near it.
 */
import { Cylinder, Flame } from "lucide-react";
import type { ReactNode } from "react";
import { cx } from "@/core/ui/cx";

/**
 * A row without `ink` gets a white glyph.
 */
type Badge = readonly [words: readonly string[], glyph: ReactNode, background: string, ink?: string];

/** The first row with a word that the name contains wins. */
const BADGES: readonly Badge[] = [
  [["BTC", "BITCOIN"], "₿", "#F7931A"],
  [["TETHER"], "₮", "#26A17B"],
  [["ETH"], "◆", "#627EEA"],
  [["USDT"], "₮", "#26A17B"],
  [["BNB", "BINANCE"], "❖", "#F3BA2F", "#1E2026"],
  [["SOL"], "◎", "linear-gradient(135deg, #9945FF, #14F195)"],
  [["XRP", "RIPPLE"], "✕", "#000000"],
  [["TRX", "TRON"], "▲", "#FF0013"],
  [["GOLD"], "Au", "#B45309"],
  [["SILVER"], "Ag", "#64748B"],
  [["CRUDE", "OIL"], <Cylinder key="oil" className="size-1/2" />, "#1E293B", "#FBBF24"],
  [["GAS"], <Flame key="gas" className="size-1/2" />, "#2563EB"],
  [["NIFTY"], "NSE", "#1E3A8A"],
];

const SIZES = { sm: "size-6 text-3xs", md: "size-8 text-xs", lg: "size-10 text-sm" };

interface SymbolBadgeProps {
  name: string;
  size?: keyof typeof SIZES;
}

/** A round icon that makes a symbol easy to spot. */
export function SymbolBadge({ name, size = "md" }: SymbolBadgeProps) {
  // The table's words are in capitals. TETHER also contains ETH, so its row has to stay above that
  // of ETH.
  const wanted = name.trim().toUpperCase();
  const [, glyph, background, ink] = BADGES.find(([words]) =>
    words.some((word) => wanted.includes(word)),
  ) ?? [[], wanted.charAt(0) || "S", "linear-gradient(135deg, var(--brand-fill), #4F46E5)"];
  // NSE, with three characters, gets the smaller font; Au and Ag keep that of the badge's size.
  const isWord = typeof glyph === "string" && glyph.length > 2;
  return (
    <span
      aria-hidden="true"
      style={{ background: background, color: ink ?? "#ffffff" }}
      className={cx(
        "inline-grid shrink-0 place-items-center rounded-full font-bold leading-none ring-1 ring-white/25",
        SIZES[size],
        isWord && "text-5xs!",
      )}
    >
      {glyph}
    </span>
  );
}
