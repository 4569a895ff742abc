/*
 * Defines how a holding is shown, as table columns and as a card. Both use the same text and tone
 * helpers and the same two live components, so a figure reads alike in either layout. Static
 * figures come from the record, while the rate is looked up by symbol id and the result by holding
 * id.
 */
import { formatAmount, roundTo } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import { LiveEntry } from "@/core/live/LivePnl";
import { LivePrice } from "@/core/live/LivePrice";
import { text } from "@/core/read";
import { SymbolName } from "@/core/symbols/SymbolName";
import type { Column } from "@/core/table/columns";
import { Badge } from "@/core/ui/display/Badge";
import { CardFields } from "@/core/ui/display/CardFields";
import { TONE_TEXT } from "@/core/ui/tones";
import { holdingPl, type PnlEntry } from "@/core/valuation/tally";
import { LiveCell, symbolColumn } from "../columns";
import { figureText, type HoldingRecord, type HoldingSide } from "./holdings";

/** A flat line has no colour. */
const toneOfLine = ({ qty, side }: HoldingRecord) => (qty === 0 ? undefined : side);

/**
 * The own net quantity is taken as sent, the figure in brackets is subtracted here. Rounding to 8
 * places hides floating-point noise: 0.3 - 0.1 would otherwise show 0.19999999999999998.
 */
const differenceText = ({ ownNetQty, buy, sell }: HoldingRecord) =>
  `${figureText(ownNetQty)} (${text(roundTo(buy.qty - sell.qty, 8))})`;

/**
 * Shows the price at which the line could be closed: a short one is bought back at the ask, a long
 * one sold at the bid.
 */
const HoldingLiveRate = ({ holding: { symbolId, side } }: { holding: HoldingRecord }) => (
  <LivePrice symbolId={symbolId} price={side === "sell" ? "Ask" : "Bid"} before="0" flash="trend" />
);

/**
 * A holding without an entry in the tally counts as 0.
 */
const wholeResult = (entry: PnlEntry | undefined) => roundTo(entry?.pf ?? 0, 0);
const formatResult = (amount: number) => formatAmount(amount, { sign: "plusAboveZero", decimals: 0 });

/**
 * The id must be the one the record was valued under, or the entry would not be found.
 */
const HoldingLivePnl = ({ holding }: { holding: HoldingRecord }) => (
  <LiveEntry
    tally={holdingPl}
    id={holding.id}
    of={wholeResult}
    format={formatResult}
    signed
    className="font-semibold"
  />
);

/**
 * Builds the quantity and average columns of one side. `side` serves as the field name, the tone
 * and the start of the column keys, so the two calls give distinct keys.
 */
const sideColumns = (side: "buy" | "sell", word: string): Column<HoldingRecord>[] => [
  {
    key: `${side}Qty`,
    title: `${word} Qty`,
    align: "right",
    // Sorts by the own share, the figure before the brackets; the full quantity does not count.
    sortBy: (row) => row[side].ownQty,
    cell: ({ [side]: { ownQty, qty } }) => (
      <span className={TONE_TEXT[side]}>{`${figureText(ownQty)}(${figureText(qty)})`}</span>
    ),
  },
  {
    key: `${side}Avg`,
    title: `${word} Avg`,
    align: "right",
    width: 92,
    joins: 1,
    sortBy: (row) => row[side].average,
    cell: (row) => <span className={TONE_TEXT[side]}>{figureText(row[side].average)}</span>,
  },
];

export const HOLDING_COLUMNS: readonly Column<HoldingRecord>[] = [
  { ...symbolColumn("DD MMM YYYY"), title: "Instrument" },
  ...sideColumns("buy", "Buy"),
  ...sideColumns("sell", "Sell"),
  {
    key: "difference",
    title: "Buy-Sell Qty",
    align: "right",
    width: 124,
    // The cell holds a composed text, so sorting uses the number behind its first figure.
    sortBy: ({ ownNetQty }) => ownNetQty,
    cell: (row) => {
      // Undefined for a flat line, which then gets no colour class.
      const tone = toneOfLine(row);
      return <span className={tone && TONE_TEXT[tone]}>{differenceText(row)}</span>;
    },
  },
  {
    key: "netQty",
    title: "Net Qty",
    align: "right",
    width: 88,
    joins: 2,
    sortBy: ({ netQty }) => netQty,
    cell: ({ netQty }) => <span className="font-medium text-brand">{figureText(netQty)}</span>,
  },
  {
    key: "liveRate",
    title: "Live Rate",
    align: "right",
    width: 96,
    // This column and the next have no `sortBy`, as their figures are drawn by live components and
    // not read from the row.
    cell: (row) => (
      <LiveCell minWidth="4.5rem">
        <HoldingLiveRate holding={row} />
      </LiveCell>
    ),
  },
  {
    key: "result",
    title: "Self M2m",
    // Keeps the result in view while the table scrolls sideways.
    actions: true,
    align: "right",
    width: 104,
    cell: (row) => (
      <LiveCell minWidth="5rem">
        <HoldingLivePnl holding={row} />
      </LiveCell>
    ),
  },
];

/**
 * An own share of 5 out of 50 at 76.5 reads "5.00 (50.00) @ 76.50".
 */
const sideText = ({ ownQty, qty, average }: HoldingSide) =>
  `${figureText(ownQty)} (${figureText(qty)}) @ ${figureText(average)}`;

export function HoldingCard({ holding }: { holding: HoldingRecord }) {
  // An empty text leaves out the expiry badge.
  const expiry = dateText(holding.expiry, "DD-MMM");
  // Follows the own net quantity, also on the NET badge, whose figure is `netQty`.
  const tone = toneOfLine(holding);
  return (
    <div className="grid grid-cols-1 gap-2.5">
      <div className="flex flex-wrap items-center gap-x-2 gap-y-1">
        <SymbolName name={holding.symbol} className="min-w-0 font-semibold text-sm uppercase" />
        {expiry && <Badge>Exp: {expiry}</Badge>}
        <span className="ml-auto flex">
          <Badge tone={tone}>NET: {figureText(holding.netQty)}</Badge>
        </span>
      </div>
      <div className="[&_dl>*]:w-1/2">
        <CardFields
          perRow={2}
          fields={[
            { label: "Buy Qty / Avg", value: sideText(holding.buy), tone: "buy" },
            { label: "Sell Qty / Avg", value: sideText(holding.sell), tone: "sell" },
            { label: "Buy-Sell Qty", value: differenceText(holding), tone },
            { label: "Live Rate", value: <HoldingLiveRate holding={holding} /> },
          ]}
        />
      </div>
      <p className="flex items-baseline justify-between border-line border-t pt-2 text-sm">
        <span className="font-medium text-3xs text-muted uppercase tracking-wide">Self M2M</span>
        <HoldingLivePnl holding={holding} />
      </p>
    </div>
  );
}
