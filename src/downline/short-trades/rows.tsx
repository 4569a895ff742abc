/*
 * Supplies what a list of short trades needs to show itself: table columns, a column that numbers
 * the rows, the texts to search and a compact card. Table and card share the same duration label
 * and P&L component, so a trade looks alike in both. The number column depends on the rows on
 * display and must be built again whenever their order or selection changes.
 */
import { UplineTags } from "@/core/accounts/AccountLink";
import { fixed } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import { text } from "@/core/read";
import type { Column } from "@/core/table/columns";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { TONE_TINT } from "@/core/ui/tones";
import { rateText } from "@/portfolio";
import { CompactCard, useLevelsBelow } from "../frame/cards";
import { levelColumns, levelNames } from "../frame/columns";
import { Pnl } from "../trades/columns";
import type { ShortTrade } from "./short-trades";

/**
 * The limits are inclusive and tested from the shortest up, so their order matters: 5 takes the
 * buy tint, 5.1 and 10 yellow, 20 orange and 20.1 the sell tint. The tint goes by the exact
 * minutes while the label has one decimal, so 5.04 is yellow beside a label rounded to 5.0.
 */
function durationTint(minutes: number): string {
  if (minutes <= 5) return TONE_TINT.buy;
  if (minutes <= 10) return "bg-[#eab308]/15 text-[#854d0e] dark:text-[#eab308]";
  return minutes <= 20 ? "bg-[#f97316]/15 text-[#c2410c] dark:text-[#f97316]" : TONE_TINT.sell;
}

const Duration = ({ minutes }: { minutes: number }) => (
  <span className={cx("rounded px-1.5 py-0.5 font-semibold text-xs", durationTint(minutes))}>
    {fixed(minutes, 1)} min
  </span>
);

const COLUMNS: readonly Column<ShortTrade>[] = [
  ...levelColumns(),
  {
    key: "symbol",
    title: "Symbol",
    width: 140,
    cell: ({ symbol }) => <b className="font-semibold uppercase">{symbol || "—"}</b>,
  },
  {
    key: "side",
    title: "Type",
    width: 60,
    joins: 3,
    // The side doubles as the badge's tone, so a new side value would also have to be a tone name.
    cell: ({ side }) => <Badge tone={side}>{side.toUpperCase()}</Badge>,
  },
  { key: "rate", title: "Rate", width: 84, align: "right", value: ({ rate }) => rateText(rate) },
  { key: "qty", title: "Qty", width: 60, joins: 4, align: "right", value: ({ qty }) => qty },
  { key: "pnl", title: "P&L", width: 92, align: "right", cell: ({ pnl }) => <Pnl amount={pnl} /> },
  {
    key: "duration",
    title: "Duration",
    width: 84,
    align: "right",
    cell: ({ minutesHeld }) => <Duration minutes={minutesHeld} />,
  },
  {
    key: "date",
    title: "Date",
    width: 140,
    joins: 2,
    align: "right",
    value: ({ createdAt }) => dateText(createdAt, "DD-MM-YYYY HH:mm:ss"),
  },
];

/** The order comes from the sort chooser, not from the header. */
export const SHORT_TRADE_COLUMNS = COLUMNS.map(
  (column): Column<ShortTrade> => ({ ...column, sortBy: false }),
);

/** Numbers the rows in their shown order. */
export function numberColumn(shown: readonly ShortTrade[]): Column<ShortTrade> {
  // The key is the trade object itself, not an id. A row must therefore be the same object as in
  // `shown`; a copy finds no number and gets undefined. The map also spares a search through the
  // list for each row.
  const numbers = new Map(shown.map((trade, index) => [trade, index + 1]));
  return { key: "number", title: "#", width: 44, sortBy: false, value: (trade) => numbers.get(trade) };
}

export const searchShortTrade = (trade: ShortTrade) => [
  trade.symbol,
  trade.client.name,
  ...levelNames(trade),
];

/**
 * `useLevelsBelow` is a hook although it is called inside an attribute. It runs on every render
 * here, as React requires, so the tags must not be put behind a condition with the call still
 * inside.
 */
export const ShortTradeCard = ({ trade }: { trade: ShortTrade }) => (
  <CompactCard
    deal={trade}
    end={
      <span className="grid justify-items-end gap-0.5">
        <Pnl amount={trade.pnl} />
        <Duration minutes={trade.minutesHeld} />
      </span>
    }
    tags={<UplineTags spelledOut row={trade} levels={useLevelsBelow()} />}
    fields={[
      { label: "Qty", value: text(trade.qty) },
      { label: "Trade Rate", value: rateText(trade.rate) },
      { label: "Date / Time", value: dateText(trade.createdAt, "DD-MM HH:mm") || "—" },
    ]}
  />
);
