/*
 * Shows the trade log of one account, named by user_id. useTradeLog loads the entries, and LogList
 * renders them with the shared trade columns or with the compact card defined here. Nothing is
 * kept in the panel itself, so a new user_id simply goes to the hook on the next render.
 */
import { Clock } from "lucide-react";
import { CardFields } from "@/core/ui/display/CardFields";
import { SideBadge } from "@/core/ui/display/SideBadge";
import { Loading } from "@/core/ui/states/Loading";
import { rateText } from "@/portfolio";
import { type TradeLogEntry, timestampOf } from "./entries";
import { LogList } from "./LogList";
import { Message, TRADE_LOG_COLUMNS, useTradeLog } from "./trade-log";

const TEXTS = {
  heading: "Terminal Trade Execution Ledger",
  status: "LIVE TRANSACTION STREAM",
  empty: "No Active Trade Target Linked",
  emptyDetail:
    "This profile account node currently contains no recorded transaction logs or execution history statements inside the database registry.",
};

/**
 * Called with an entry, not with props, which lets it be passed to LogList directly. The message
 * is cut to one line here; the card in TradeLogs shows it in full.
 */
const TradeLogTabCard = (entry: TradeLogEntry) => (
  <div className="space-y-2">
    <div className="flex items-center justify-between gap-2">
      <b className="truncate text-sm">{entry.symbol}</b>
      <SideBadge buy={entry.isBuy} />
    </div>
    <CardFields
      perRow={2}
      fields={[
        { label: "Qty", value: entry.qty },
        { label: "Rate", value: rateText(entry.rate) },
      ]}
    />
    <div className="flex items-center justify-between gap-2 text-2xs">
      <span className="flex shrink-0 items-center gap-1 text-muted">
        <Clock aria-hidden="true" className="size-3" />
        {timestampOf(entry)}
      </span>
      <Message entry={entry} className="max-w-37.5 truncate" />
    </div>
  </div>
);

/** Every order event of an account. */
export default function TradeLogPanel({ user_id }: { user_id: string }) {
  // The second argument is this panel's own error wording; the full-screen log passes a different
  // one.
  const load = useTradeLog(user_id, "Network error: Could not fetch operational trade metadata");
  return (
    <LogList
      texts={TEXTS}
      load={load}
      columns={TRADE_LOG_COLUMNS}
      card={TradeLogTabCard}
      loading={<Loading text="Querying Market Logs..." />}
    />
  );
}
