/*
 * Defines how one trade looks in the account tab, both as a table row and as a phone card. The
 * table's cells hold the formatting rules, and the card calls the same cells under its own labels,
 * so a changed rule reaches both. Missing values appear as "--" throughout the table.
 */
import { digitsOf, formatMoney, grouped } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import { text } from "@/core/read";
import { type Column, type KeylessColumn, keyedColumns } from "@/core/table/columns";
import { CardFields } from "@/core/ui/display/CardFields";
import type { Figure } from "@/core/ui/display/figures";
import { isOpening, quantityColumn, StackedTime, type TradeColumns } from "@/portfolio";
import { CardLines } from "../../frame/cards";
import { Pnl } from "../../trades/columns";
import { tabColumns } from "../columns";
import { CardFoot, CardHead } from "../parts";
import { type HistoryTrade, tradeTime } from "./history";

/**
 * Tests for undefined, not falsiness, so a real 0 is formatted as an amount.
 */
const money = (amount: number | undefined) => (amount === undefined ? "--" : formatMoney(amount));

/**
 * Decimals follow the trade's own digits, with 2 handed to digitsOf as the fallback.
 */
function price({ digits }: HistoryTrade, rate: number | undefined): string {
  const decimals = digitsOf(digits, 2);
  return rate === undefined ? "--" : grouped(rate, decimals, decimals);
}

/**
 * `satisfies` checks the keys and cells but keeps each entry's exact type, so the card below can
 * call TABLE.rate.cell(trade) directly. A type annotation would widen the entries to the general
 * column type.
 */
const TABLE = {
  qty: { ...quantityColumn("B/S-Qty"), width: 60 },
  open: {
    title: "Open Rate",
    width: 72,
    // An opening trade has no earlier rate to show, and an open rate of 0 counts as absent as
    // well.
    cell: (trade) => (isOpening(trade) || !trade.openRate ? "--" : price(trade, trade.openRate)),
  },
  rate: { title: "Rate", width: 72, joins: 3, cell: (trade) => price(trade, trade.given.rate) },
  balance: { title: "Balance", width: 80, cell: ({ given }) => money(given.balance) },
  volume: { title: "Volume", width: 80, joins: 2, cell: ({ given }) => money(given.volume) },
  type: {
    title: "Type",
    width: 56,
    // Colour comes from isOpening, not from the text, so an empty type still gets a coloured "--".
    cell: (trade) => (
      <span className={isOpening(trade) ? "text-buy" : "text-sell"}>{trade.type || "--"}</span>
    ),
  },
  comm: {
    title: "Comm",
    width: 56,
    joins: 6,
    cell: ({ given }) => <span className="text-sell">{money(given.commission)}</span>,
  },
  pl: { title: "P&L", width: 76, cell: ({ pnl }) => <Pnl amount={pnl} /> },
  other: {
    title: "Other",
    width: 56,
    joins: 4,
    truncate: true,
    // The plain remark, kept apart from the cell, whose element shows "--" when the remark is
    // empty.
    value: ({ remark }) => remark,
    // The column truncates its text, so the title lets a long remark be read in full on hover.
    cell: ({ remark }) => <span title={remark}>{remark || "--"}</span>,
  },
  date: { title: "Date", width: 80, cell: ({ createdAt }) => dateText(createdAt, "DD-MM-YYYY") || "--" },
  time: {
    title: "Time",
    width: 64,
    joins: 1,
    cell: (trade) => <StackedTime time={tradeTime(trade) || "--"} />,
  },
} satisfies TradeColumns<KeylessColumn<HistoryTrade>, "symbol">;

/**
 * Copies each column to align it right, leaving TABLE untouched. Anything that tabColumns adds for
 * the role is not aligned here.
 */
export const tradeTabColumns = (role: number): Column<HistoryTrade>[] =>
  tabColumns(
    role,
    keyedColumns(TABLE).map((column) => ({ ...column, align: "right" })),
  );

export function TradeHistoryCard({ trade, accountRole }: { trade: HistoryTrade; accountRole: number }) {
  // The type demands an entry for each trade column not excluded here, so a new column fails to
  // compile until the card handles it or leaves it out. Object.values keeps the written order,
  // which is therefore the order on the card.
  const fields: TradeColumns<Figure, "symbol" | "balance" | "pl" | "other" | "date" | "time"> = {
    qty: { label: "Qty", value: text(trade.qty) },
    rate: { label: "Rate", value: TABLE.rate.cell(trade) },
    open: { label: "Open Rate", value: TABLE.open.cell(trade) },
    volume: { label: "Volume", value: TABLE.volume.cell(trade) },
    comm: { label: "Commission", value: TABLE.comm.cell(trade) },
    type: { label: "Type", value: TABLE.type.cell(trade) },
  };
  // P&L and the date sit in the foot, which is why the fields above exclude them; date and time
  // share one text here.
  return (
    <CardLines>
      <CardHead deal={trade} accountRole={accountRole} />
      <div className="*:*:last:min-w-0 *:*:last:pr-0">
        <CardFields fields={Object.values(fields)} />
      </div>
      <CardFoot
        fields={[
          { label: "P&L", value: TABLE.pl.cell(trade) },
          { label: "Date / Time", value: dateText(trade.createdAt, "DD-MM-YY HH:mm:ss") || "--" },
        ]}
      />
    </CardLines>
  );
}
