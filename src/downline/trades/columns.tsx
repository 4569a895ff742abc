import type { Level } from "@/core/accounts/levels";
import { readTime } from "@/core/format/dates";
import { formatMagnitude, formatSignedMoney } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import { text } from "@/core/read";
import type { Column } from "@/core/table/columns";
import { cx } from "@/core/ui/cx";
import { TONE_TEXT, toneOf } from "@/core/ui/tones";
import { isOpening, quantityColumn, rateText, type Trade } from "@/portfolio";
import { levelColumns, levelNames, namedById, staffSymbolColumn } from "../frame/columns";

export const Pnl = ({ amount }: { amount: number }) => (
  <span className={cx("font-semibold", TONE_TEXT[toneOf(amount)])}>{formatSignedMoney(amount)}</span>
);

const magnitudeColumn = (key: "balance" | "volume", title: string): Column<Trade> => ({
  key,
  title,
  width: 72,
  align: "right",
  value: (trade) => trade[key],
  cell: (trade) => (trade[key] ? formatMagnitude(trade[key]) : "—"),
});

const timeColumn = (key: string, title: string, pattern: string): Column<Trade> => ({
  key,
  title,
  width: 60,
  align: "right",
  value: ({ createdAt }) => dateText(createdAt, pattern) || "—",
  sortKey: "date_created",
  sortBy: ({ createdAt }) => readTime(createdAt) ?? 0,
});

export const levelColumnKey = ({ key }: Level): string => (key === "user" ? "username" : `${key}Name`);

/** The keys are stored in the column choice: do not rename them. */
export const STAFF_TRADE_COLUMNS: readonly Column<Trade>[] = [
  ...levelColumns((level) => ({
    key: levelColumnKey(level),
    label: level.key === "user" ? "Username" : levelColumnKey(level),
  })),
  staffSymbolColumn("DD MMM"),
  { ...quantityColumn("B/S-Qty"), label: "Quantity", width: 56 },
  {
    key: "open",
    title: "Open",
    label: "Open Price",
    width: 64,
    align: "right",
    value: ({ openRate }) => openRate,
    cell: (trade) => (isOpening(trade) || !trade.openRate ? "—" : text(trade.openRate)),
  },
  {
    key: "rate",
    title: "Rate",
    width: 64,
    joins: 3,
    align: "right",
    value: ({ rate }) => rate,
    cell: ({ rate }) => rateText(rate),
  },
  magnitudeColumn("balance", "Balance"),
  { ...magnitudeColumn("volume", "Volume"), joins: 2 },
  {
    key: "type",
    title: "Type",
    label: "Trade Type",
    width: 56,
    align: "right",
    value: ({ type }) => type,
    cell: (trade) => <span className={isOpening(trade) ? "text-buy" : "text-sell"}>{trade.type || "—"}</span>,
  },
  {
    key: "comm",
    title: "Comm",
    label: "Commission",
    width: 52,
    joins: 6,
    align: "right",
    value: ({ commission }) => commission,
    cell: ({ commission }) => <span className="text-sell">{formatMagnitude(commission)}</span>,
  },
  {
    key: "pl",
    title: "P&L",
    label: "Profit & Loss",
    width: 68,
    align: "right",
    value: ({ pnl }) => pnl,
    cell: ({ pnl }) => <Pnl amount={pnl} />,
  },
  {
    key: "other",
    title: "Other",
    label: "Other Info",
    width: 52,
    joins: 4,
    align: "right",
    truncate: true,
    value: ({ remark }) => remark,
    cell: ({ remark }) => <span title={remark}>{remark || "—"}</span>,
  },
  timeColumn("date", "Date", "DD-MM-YY"),
  { ...timeColumn("time", "Time", "HH:mm:ss"), joins: 1 },
];

export const searchTrade = (trade: Trade) => [trade.symbol, ...levelNames(namedById(trade))];
