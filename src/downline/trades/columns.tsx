/*
 * Defines the columns of the staff trade table and the texts its search looks in. The level
 * columns come first and the trade's own columns follow. Many columns keep the plain `value` apart
 * from the `cell` that draws it, so formatting, dashes and colours do not alter the value. `Pnl`
 * and `levelColumnKey` are exported so that cards and screens use the same amounts and keys as the
 * table.
 */
import type { Level } from "@/core/accounts/levels";
import { readTime } from "@/core/format/dates";
import { formatMagnitude, formatSignedMoney } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import { text } from "@/core/read";
import { type Column, type KeylessColumn, keyedColumns } from "@/core/table/columns";
import { cx } from "@/core/ui/cx";
import { TONE_TEXT, toneOf } from "@/core/ui/tones";
import { isOpening, quantityColumn, rateText, type Trade, type TradeColumns } from "@/portfolio";
import { levelColumns, levelNames, namedById, staffSymbolColumn } from "../frame/columns";

export const Pnl = ({ amount }: { amount: number }) => (
  <span className={cx("font-semibold", TONE_TEXT[toneOf(amount)])}>{formatSignedMoney(amount)}</span>
);

/**
 * Zero is drawn as a dash, but `value` still gives 0.
 */
const magnitudeColumn = (title: string, field: "balance" | "volume"): KeylessColumn<Trade> => ({
  title,
  width: 72,
  align: "right",
  value: (trade) => trade[field],
  cell: (trade) => (trade[field] ? formatMagnitude(trade[field]) : "—"),
});

/**
 * Date and Time both sort by the full moment, not by their text. As text, "01-02-25" would come
 * before "02-01-25" although 1 February is later than 2 January. A time that cannot be read counts
 * as 0 and so sorts as the oldest.
 */
const timeColumn = (title: string, pattern: string): KeylessColumn<Trade> => ({
  title,
  width: 60,
  align: "right",
  value: ({ createdAt }) => dateText(createdAt, pattern) || "—",
  sortKey: "date_created",
  sortBy: ({ createdAt }) => readTime(createdAt) ?? 0,
});

/**
 * The level "user" gives "username"; another key gets "Name" added, as "broker" would give
 * "brokerName". The trades screen finds visible levels through this function, so column keys must
 * not be spelled out elsewhere.
 */
export const levelColumnKey = ({ key }: Level): string => (key === "user" ? "username" : `${key}Name`);

const COLUMNS: TradeColumns<KeylessColumn<Trade>> = {
  symbol: staffSymbolColumn("DD MMM"),
  qty: { ...quantityColumn("B/S-Qty"), label: "Quantity", width: 56 },
  open: {
    title: "Open",
    label: "Open Price",
    width: 64,
    align: "right",
    value: ({ openRate }) => openRate,
    // An opening trade shows a dash even if it carries an open rate, while `value` above still
    // returns that rate.
    cell: (trade) => (isOpening(trade) || !trade.openRate ? "—" : text(trade.openRate)),
  },
  rate: {
    title: "Rate",
    width: 64,
    joins: 3,
    align: "right",
    value: ({ rate }) => rate,
    cell: ({ rate }) => rateText(rate),
  },
  balance: magnitudeColumn("Balance", "balance"),
  volume: { ...magnitudeColumn("Volume", "volume"), joins: 2 },
  type: {
    title: "Type",
    label: "Trade Type",
    width: 56,
    align: "right",
    value: ({ type }) => type,
    cell: (trade) => <span className={isOpening(trade) ? "text-buy" : "text-sell"}>{trade.type || "—"}</span>,
  },
  comm: {
    title: "Comm",
    label: "Commission",
    width: 52,
    joins: 6,
    align: "right",
    value: ({ commission }) => commission,
    cell: ({ commission }) => <span className="text-sell">{formatMagnitude(commission)}</span>,
  },
  pl: {
    title: "P&L",
    label: "Profit & Loss",
    width: 68,
    align: "right",
    value: ({ pnl }) => pnl,
    cell: ({ pnl }) => <Pnl amount={pnl} />,
  },
  other: {
    title: "Other",
    label: "Other Info",
    width: 52,
    joins: 4,
    align: "right",
    truncate: true,
    value: ({ remark }) => remark,
    // The column is truncated, so the title attribute keeps the whole remark within reach.
    cell: ({ remark }) => <span title={remark}>{remark || "—"}</span>,
  },
  date: timeColumn("Date", "DD-MM-YY"),
  time: { ...timeColumn("Time", "HH:mm:ss"), joins: 1 },
};

/**
 * The callback replaces the key and label of each level column. Outside the "user" level the label
 * is the key itself.
 */
export const STAFF_TRADE_COLUMNS: readonly Column<Trade>[] = [
  ...levelColumns((level) => ({
    key: levelColumnKey(level),
    label: level.key === "user" ? "Username" : levelColumnKey(level),
  })),
  ...keyedColumns(COLUMNS),
];

export const searchTrade = (trade: Trade) => [trade.symbol, ...levelNames(namedById(trade))];
