/*
 * Shows one symbol as a small card with an icon, its name, the live price and the change of the
 * day. The symbol's id selects the quotes, while its name alone selects the icon. The sign of the
 * change sets the arrow, the text colour and the top border together, so they cannot disagree.
 */
import {
  Bitcoin,
  ChartCandlestick,
  Coins,
  Flame,
  Fuel,
  Gem,
  Landmark,
  type LucideIcon,
  TrendingUp,
} from "lucide-react";
import { useQuote } from "@/core/channel/useSymbolQuote";
import { grouped } from "@/core/format/numbers";
import { dayChange, dayPercent } from "@/core/live/day-change";
import { fittingSize } from "../../figures";
import type { TopSymbol } from "./records";

/** The first row with a word that the name contains: BANKNIFTY is a bank, NATURALGAS a gas. */
const ICONS: readonly (readonly [words: readonly string[], Icon: LucideIcon, colour: string])[] = [
  [["GOLD"], Coins, "#E8B33A"],
  [["SILVER"], Coins, "#C7CCD6"],
  [["BTC", "BITCOIN"], Bitcoin, "#F7931A"],
  [["ETH"], Gem, "#8C9EFF"],
  [["CRUDE", "OIL"], Fuel, "#B0B7C3"],
  [["GAS"], Flame, "#FF8A4C"],
  [["BANK"], Landmark, "#D4A537"],
  [["NIFTY", "SENSEX"], TrendingUp, "#D4A537"],
  [[""], ChartCandlestick, "#D4A537"],
];

const COLOURS = { up: "#22c55e", down: "#ef4444" };

/** One of the upline's top symbols; the card is dark in both themes. */
export function TopSymbolCard({ symbol: { symbol_id, symbol } }: { symbol: TopSymbol }) {
  // The words in ICONS are capitals and the comparison is case-sensitive, so the name is raised
  // first.
  const name = symbol.toUpperCase();
  const price = useQuote(symbol_id, ({ LTP }) => LTP);
  // A change that is not known yet counts as none: the card then shows "0.00%" without an arrow or
  // a colour of its own.
  const change = useQuote(symbol_id, dayChange) ?? 0;
  // Only the size of the percentage is shown; its sign is taken from the change. A change of -12.5
  // with a percentage of -0.4 reads "▼12.50 (-0.40%)".
  const percent = useQuote(symbol_id, dayPercent) ?? 0;
  // A price of 0 is treated like a missing one and shows the dash.
  const shownPrice = price ? grouped(price, 2) : "—";
  const colour = change ? COLOURS[change > 0 ? "up" : "down"] : undefined;
  // The search is for part of a name and stops at the first hit, so SILVERMIC gets the silver
  // coins. A new row has to stand above any row whose words its names also contain.
  const [, Icon, iconColour] = ICONS.find(([words]) => words.some((word) => name.includes(word))) ?? [];
  return (
    <div
      className="@container grid min-w-0 content-start justify-items-center gap-0.5 rounded-xl border border-t-[3px] border-[#3a3220] bg-linear-to-b from-[#15120a] to-[#0b0a07] px-1 pt-2 pb-1.5 text-center"
      style={{ borderTopColor: colour }}
    >
      {Icon && <Icon aria-hidden="true" className="size-6" style={{ color: iconColour }} />}
      <span className="w-full truncate font-bold text-[#D4A537] text-2xs">{name}</span>
      <span
        data-figures=""
        className="font-semibold text-[#f2ead6] leading-4"
        style={{ fontSize: fittingSize(shownPrice, "0.75rem") }}
      >
        {shownPrice}
      </span>
      <span data-figures="" className="text-[#8a826e] text-4xs leading-3" style={{ color: colour }}>
        {change ? (
          <>
            {change > 0 ? "▲" : "▼"}
            {Math.abs(change).toFixed(2)}{" "}
            {/* On its own line in every narrow card, so that the cards stay aligned. */}
            <span className="@max-[7rem]:block">
              ({change > 0 ? "+" : "-"}
              {Math.abs(percent).toFixed(2)}%)
            </span>
          </>
        ) : (
          "0.00%"
        )}
      </span>
    </div>
  );
}
