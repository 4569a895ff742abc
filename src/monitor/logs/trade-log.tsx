/*
 * Loads an account's trade log and defines the table columns that display it. Buy and sell colours
 * come from one helper, shared by the side column and the message.
 */
import { useLoad } from "@/core/api/useLoad";
import type { Column } from "@/core/table/columns";
import { cx } from "@/core/ui/cx";
import { readTradeLog, type TradeLogEntry, timestampOf } from "./entries";

/** Requests nothing without an account. `network` is the toast of a failed connection. */
export const useTradeLog = (user_id: string, network: string) =>
  useLoad(
    "trade_logs",
    { user_id, logs_type: "trade" },
    { read: readTradeLog, when: user_id !== "", texts: { refused: "Failed to load trade logs", network } },
  );

const sideClass = ({ isBuy }: TradeLogEntry) => (isBuy ? "text-buy" : "text-sell");

/**
 * The tooltip repeats the whole message, which stays readable where the column cuts it off.
 * Exported with a className so that it can also be used outside the table.
 */
export const Message = ({ entry, className }: { entry: TradeLogEntry; className?: string }) => (
  <span title={entry.message} className={cx(sideClass(entry), className)}>
    {entry.message}
  </span>
);

export const TRADE_LOG_COLUMNS: readonly Column<TradeLogEntry>[] = [
  { key: "time", title: "Timestamp", width: 170, cell: timestampOf },
  { key: "symbol", title: "Script", width: 150, align: "center", cell: ({ symbol }) => symbol },
  {
    key: "side",
    title: "Type",
    width: 56,
    // Tests the same flag as the colour helper, so word and colour cannot disagree.
    cell: (entry) => <b className={sideClass(entry)}>{entry.isBuy ? "Buy" : "Sell"}</b>,
  },
  { key: "qty", title: "Qty", width: 72, align: "right", cell: ({ qty }) => qty || "--" },
  { key: "rate", title: "Price", width: 88, align: "right", cell: ({ rate }) => String(rate) },
  {
    key: "message",
    title: "Message",
    width: 200,
    truncate: true,
    sortBy: false,
    // Supplies the message as plain text, since the cell returns an element.
    value: ({ message }) => message,
    cell: (entry) => <Message entry={entry} />,
  },
];
