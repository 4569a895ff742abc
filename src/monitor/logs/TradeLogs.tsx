/*
 * Shows the trade log of a chosen account as a full screen. The target's id selects what
 * useTradeLog loads, and the result becomes a single LogList element that is placed in either of
 * two frames. Wide screens use the shared audit header; narrow ones get a page with its own
 * account picker and a PDF export of the loaded entries.
 */
import { AccountPicker } from "@/core/accounts/AccountPicker";
import { ExportButton } from "@/core/documents/ExportButtons";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { CardFields } from "@/core/ui/display/CardFields";
import { SideBadge } from "@/core/ui/display/SideBadge";
import { Page, Toolbar } from "@/core/ui/page/Page";
import { Loading } from "@/core/ui/states/Loading";
import { plainRate } from "@/portfolio";
import { AuditLogHeader } from "./AuditLogHeader";
import { NO_ENTRIES, type TradeLogEntry, timestampOf } from "./entries";
import { exportTradeLogsPdf } from "./export-trade-logs-pdf";
import { LogList } from "./LogList";
import { TRADE_LOG_COLUMNS, useTradeLog } from "./trade-log";
import { roleBadgeOf, useAuditTarget, withAccountsLoading } from "./useAuditTarget";

export default function TradeLogs() {
  const target = useAuditTarget({ startsOnViewer: false });
  const { active } = target;
  const load = withAccountsLoading(
    useTradeLog(target.id, "Network error: Could not fetch trade metadata"),
    target,
  );
  // Needed for the export alone, as LogList handles missing data itself.
  const entries = load.data ?? NO_ENTRIES;
  const isNarrow = useIsNarrow();

  // Built before the layout is chosen, so both frames show the same log. The frames are different
  // components, so crossing the breakpoint mounts the list anew, while the load above is kept.
  const log = (
    <LogList
      texts={{
        heading: active ? `${active.name} Transaction Histories` : "Terminal Trade Execution Ledger",
        status: "LIVE TRANSACTION STREAM",
        empty: "No Active Trade Records Found",
        emptyDetail:
          "This profile node currently holds no historical execution orders or closed clearing matrices.",
      }}
      load={load}
      columns={TRADE_LOG_COLUMNS}
      cardsBelow="lg"
      card={TradeCard}
      loading={<Loading text="Querying Market Logs..." />}
    />
  );
  // This early return must stay below the hooks, which React needs to run in the same order on
  // each render.
  if (!isNarrow)
    return (
      <AuditLogHeader target={target} searchAlso="id">
        {log}
      </AuditLogHeader>
    );
  // Export needs a known account and at least one entry. Comparing the length with 0 matters: a
  // bare length of 0 would be rendered as the digit. The picker appears just for viewers who may
  // choose an account.
  return (
    <Page
      title="Trade Logs"
      actions={
        active &&
        entries.length > 0 && <ExportButton kind="PDF" onExport={() => exportTradeLogsPdf(entries, active)} />
      }
    >
      {target.canPick && (
        <Toolbar>
          <AccountPicker
            label="Account"
            labelHidden
            className="flex-1"
            accounts={target.accounts}
            value={target.id}
            onChange={target.pick}
            busy={load.isLoading}
            placeholder="Select Account Profile"
            display={load.isLoading ? "Loading Accounts..." : active && `${active.name} (${active.role})`}
            badge={roleBadgeOf}
            searchAlso="id"
            searchLabel="Search user account..."
            emptyText="No profile accounts match"
          />
        </Toolbar>
      )}
      {log}
    </Page>
  );
}

/**
 * Declared after its use above, which works because the component body runs only once the module
 * has been evaluated. Quantity is a text, so "0" is shown as it is and only an empty one becomes
 * "--". The message takes its colour from the side of the order, not from whether it succeeded,
 * and its row is left out when empty.
 */
const TradeCard = (entry: TradeLogEntry) => (
  <div className="space-y-2">
    <div className="flex items-start justify-between gap-2">
      <div className="min-w-0">
        <b className="wrap-anywhere block text-sm">{entry.symbol || "SYMBOL"}</b>
        <span className="block text-2xs text-muted">{timestampOf(entry)}</span>
      </div>
      <SideBadge buy={entry.isBuy} />
    </div>
    <CardFields
      perRow={2}
      fields={[
        { label: "QUANTITY", value: entry.qty || "--" },
        { label: "EXECUTION RATE", value: plainRate(entry.rate) },
      ]}
    />
    {entry.message && (
      <CardFields fields={[{ label: "MESSAGE", value: entry.message, tone: entry.isBuy ? "buy" : "sell" }]} />
    )}
  </div>
);
