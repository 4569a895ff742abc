/*
 * Defines how each trade column is titled, shown, sorted and written to documents. `value` is what
 * documents write, `cell` overrides it on screen, and `sortBy` gives the sort key where the value
 * itself would order wrongly. The shared `amount` builder covers the money columns, some of which
 * then replace its cell or width.
 */
import { formatMagnitude } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import { asMoney, type KeylessColumn } from "@/core/table/columns";
import { cx } from "@/core/ui/cx";
import { unsignedResult } from "@/core/ui/display/LossSign";
import { TONE_TEXT, toneOf } from "@/core/ui/tones";
import { quantityColumn, SMALL, symbolColumn } from "../columns";
import { isOpening, rateText, type Trade, type TradeColumns } from "./trades";

/** The colour of a trade's type on phone cards. */
export const tradeTypeColour = (type: string): string =>
  type === "NEW" ? "text-brand" : type === "ADDED" ? "text-buy" : "text-sell";

/**
 * Limited to numeric fields of a trade, as `amount` takes their absolute value.
 */
type AmountField = "balance" | "volume" | "commission" | "pnl";

/** Shown and sorted without the sign, which the column or its colour conveys. Documents keep it. */
const amount = (title: string, field: AmountField): KeylessColumn<Trade> => ({
  title,
  width: 92,
  align: "right",
  // Keeps the sign for documents: a balance of -1234.5 is written there as "-1,234.50".
  value: (trade) => trade[field],
  // Results of 5, 10 and -20 are in ascending order, as the column shows 20 for the last.
  sortBy: (trade) => Math.abs(trade[field]),
  format: asMoney,
  cell: (trade) => formatMagnitude(trade[field]),
});

const timeText = ({ createdAt }: Trade) => dateText(createdAt, "HH:mm:ss") || "--";

/**
 * Zero minutes still show as "(0m)"; only an unknown duration is blank.
 */
const durationText = ({ minutesHeld }: Trade) => (minutesHeld === undefined ? "" : `(${minutesHeld}m)`);

/** The client's table. */
export const TRADE_COLUMNS: TradeColumns<KeylessColumn<Trade>> = {
  symbol: { ...symbolColumn("DD MMM YYYY"), width: 140 },
  qty: { ...quantityColumn("B/S-Qty"), label: "Quantity", width: 64, joins: 8 },
  open: {
    title: "Open",
    label: "Open Price",
    width: 76,
    align: "right",
    // An opening trade stays blank even if its record carries a rate, because it reduced no
    // position.
    value: (trade) => (isOpening(trade) || !trade.openRate ? "" : rateText(trade.openRate)),
    // Zero keeps the blank cells together, ahead of the real rates when ascending.
    sortBy: (trade) => (isOpening(trade) ? 0 : trade.openRate),
  },
  rate: {
    title: "Rate",
    width: 76,
    joins: 3,
    align: "right",
    value: ({ rate }) => rateText(rate),
    // `rateText` drops the sign, so the order must ignore it too.
    sortBy: ({ rate }) => Math.abs(rate),
  },
  balance: amount("Balance", "balance"),
  volume: { ...amount("Volume", "volume"), joins: 2 },
  type: {
    title: "Type",
    label: "Trade Type",
    width: 68,
    joins: 7,
    align: "right",
    value: ({ type }) => type,
    cell: (trade) => (
      <span className={isOpening(trade) ? TONE_TEXT.buy : TONE_TEXT.sell}>{trade.type || "--"}</span>
    ),
  },
  comm: {
    ...amount("Comm", "commission"),
    label: "Commission",
    width: 60,
    joins: 5,
    // Zero shows as dashes here, while documents still write "0.00".
    cell: ({ commission }) =>
      commission ? <span className={TONE_TEXT.sell}>{formatMagnitude(commission)}</span> : "--",
  },
  pl: {
    ...amount("P/L", "pnl"),
    label: "Profit & Loss",
    width: 80,
    cell: ({ pnl }) => <span className={TONE_TEXT[toneOf(pnl)]}>{unsignedResult(pnl)}</span>,
  },
  other: {
    title: "Other",
    label: "Other Info",
    width: 80,
    joins: 4,
    align: "right",
    truncate: true,
    value: ({ remark }) => remark,
    cell: ({ remark }) => <span title={remark}>{remark || "--"}</span>,
  },
  date: {
    title: "Date",
    width: 98,
    joins: 9,
    align: "right",
    value: ({ createdAt }) => dateText(createdAt, "DD-MM-YYYY"),
    // The shown text begins with the day, so sorting by it would put 05-02-2026 before 04-03-2025.
    sortBy: ({ createdAt }) => createdAt,
  },
  time: {
    title: "Time",
    width: 84,
    joins: 1,
    align: "right",
    // Trimmed because a missing duration would leave a space at the end.
    value: (trade) => `${timeText(trade)} ${durationText(trade)}`.trim(),
    cell: (trade) => (
      <span className="block leading-4">
        {timeText(trade)} <span className={cx(SMALL, "text-muted")}>{durationText(trade)}</span>
      </span>
    ),
    // Orders by the whole timestamp, not by the time of day: a late trade of yesterday comes
    // before an early one of today.
    sortBy: ({ createdAt }) => createdAt,
  },
};
