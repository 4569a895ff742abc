import { formatMoney } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import { num, text } from "@/core/read";
import type { Column } from "@/core/table/columns";
import { toneOf } from "@/core/ui/FigureStrip";
import { quantityColumn, symbolColumn, TONES } from "../columns";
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

/** The columns of executed trades under the keys by which their choice is stored. */
export const TRADE_COLUMNS: readonly Column<Trade>[] = [
  symbolColumn("DD MMM YYYY"),
  { ...quantityColumn("B/S-Qty"), label: "Quantity" },
  {
    key: "open",
    title: "Open",
    label: "Open Price",
    width: 84,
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
      <span className={isOpening(trade) ? TONES.buy : TONES.sell}>{text(trade.type) || "--"}</span>
    ),
  },
  {
    ...amount("comm", "Comm", "brokerage_user_amt"),
    label: "Commission",
    width: 72,
    cell: ({ brokerage_user_amt: cost }) =>
      num(cost) ? <span className={TONES.sell}>{magnitude(cost)}</span> : "--",
  },
  {
    ...amount("pl", "P/L", "profit_loss"),
    label: "Profit & Loss",
    width: 90,
    cell: ({ profit_loss: result }) => (
      <span className={TONES[toneOf(num(result))]}>{magnitude(result)}</span>
    ),
  },
  {
    key: "other",
    title: "Other",
    label: "Other Info",
    width: 72,
    align: "right",
    value: ({ other }) => text(other),
    cell: ({ other }) => <span title={text(other)}>{text(other) || "--"}</span>,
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
    width: 122,
    align: "right",
    value: ({ date_created, trade_duration_minutes: minutes }) =>
      (dateText(date_created, "HH:mm:ss") || "--") + (text(minutes) && ` (${text(minutes)}m)`),
    sortBy: ({ date_created }) => text(date_created),
  },
];
