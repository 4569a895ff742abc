import { formatMoney } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import { num, text } from "@/core/read";
import type { Column } from "@/core/table/columns";
import { cx } from "@/core/ui/cx";
import { TONE_TEXT, toneOf } from "@/core/ui/tones";
import { quantityColumn, SMALL, symbolColumn } from "../columns";
import { isOpening, rateText, type Trade } from "./trades";

const magnitude = (amount: unknown) => formatMoney(Math.abs(num(amount)));

/** On the screen these figures have no sign: the column, or its colour, says what it is. Documents keep it. */
const amount = (key: string, title: string, field: string): Column<Trade> => ({
  key,
  title,
  width: 104,
  align: "right",
  value: (trade) => num(trade[field]),
  format: formatMoney,
  cell: (trade) => magnitude(trade[field]),
});

const timeText = ({ date_created }: Trade) => dateText(date_created, "HH:mm:ss") || "--";

/** How long the closed units were held. */
const durationText = ({ trade_duration_minutes: minutes }: Trade) => text(minutes) && `(${text(minutes)}m)`;

/** The columns of executed trades under the keys by which their choice is stored. */
export const TRADE_COLUMNS: readonly Column<Trade>[] = [
  symbolColumn("DD MMM YYYY"),
  { ...quantityColumn("B/S-Qty"), label: "Quantity" },
  {
    key: "open",
    title: "Open",
    label: "Open Price",
    width: 96,
    align: "right",
    value: (trade) => (isOpening(trade) ? "" : text(trade.standing_rate)),
    sortBy: ({ standing_rate }) => num(standing_rate),
  },
  { key: "rate", title: "Rate", width: 84, align: "right", value: ({ rate }) => rateText(rate) },
  amount("balance", "Balance", "new_deposit"),
  { ...amount("volume", "Volume", "amount"), width: 114 },
  {
    key: "type",
    title: "Type",
    label: "Trade Type",
    width: 78,
    align: "right",
    value: ({ type }) => text(type),
    cell: (trade) => (
      <span className={isOpening(trade) ? TONE_TEXT.buy : TONE_TEXT.sell}>{text(trade.type) || "--"}</span>
    ),
  },
  {
    ...amount("comm", "Comm", "brokerage_user_amt"),
    label: "Commission",
    width: 72,
    cell: ({ brokerage_user_amt: cost }) =>
      num(cost) ? <span className={TONE_TEXT.sell}>{magnitude(cost)}</span> : "--",
  },
  {
    ...amount("pl", "P/L", "profit_loss"),
    label: "Profit & Loss",
    width: 92,
    cell: ({ profit_loss: result }) => (
      <span className={TONE_TEXT[toneOf(num(result))]}>{magnitude(result)}</span>
    ),
  },
  {
    key: "other",
    title: "Other",
    label: "Other Info",
    width: 92,
    align: "right",
    value: ({ other }) => text(other),
    cell: ({ other }) => (
      <span title={text(other)} className="block truncate">
        {text(other) || "--"}
      </span>
    ),
  },
  {
    key: "date",
    title: "Date",
    width: 98,
    align: "right",
    value: ({ date_created }) => dateText(date_created, "DD-MM-YYYY"),
    sortBy: ({ date_created }) => text(date_created),
  },
  {
    key: "time",
    title: "Time",
    width: 84,
    align: "right",
    value: (trade) => `${timeText(trade)} ${durationText(trade)}`.trim(),
    cell: (trade) => (
      <span className="block leading-4">
        {timeText(trade)} <span className={cx(SMALL, "text-muted")}>{durationText(trade)}</span>
      </span>
    ),
    sortBy: ({ date_created }) => text(date_created),
  },
];
