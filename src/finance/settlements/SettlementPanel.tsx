/*
 * Shows a chosen account's weekly settlement in a form picked by its role: a client gets the
 * summary card, a role in BELOW_OWNER gets its clients' rows with the sharing brokers. Either form
 * loads through useSettlement and passes that one load to the subtitle, the period bar and Loaded,
 * while the pinned strip reads the settlement directly and so waits for it.
 */
import type { ComponentProps } from "react";
import { ExportButton } from "@/core/documents/ExportButtons";
import { BELOW_OWNER, isOneOf, UserRole } from "@/core/roles";
import type { AccountTabProps } from "../books/account";
import { SharingBrokersBlock } from "../sharing/summaries";
import { TabPage } from "../TabPage";
import { ClientsCard } from "./clients/ClientsCard";
import { clientsStrip } from "./clients/strips";
import { exportBrokerTradeReportPdf, TRADE_REPORT_BUTTON } from "./documents/trade-report";
import { PeriodBar, summaryLine } from "./PeriodBar";
import { Loaded, StatementColumn, Strip } from "./parts";
import { payTo } from "./signs";
import { summaryStrip } from "./summary/figures";
import { SummaryCard } from "./summary/SummaryCard";
import { useExport } from "./useExport";
import { useSettlement } from "./useSettlement";

/** What is to be paid stays in sight, but not on a turned phone, where it would take the rows' room. */
const PinnedStrip = (strip: ComponentProps<typeof Strip>) => (
  <div className="sticky bottom-0 z-3 shrink-0 bg-page sideways:static">
    <Strip {...strip} />
  </div>
);

/**
 * The trade report is offered for brokers alone; for other uplines the bar's child is false and
 * PeriodBar leaves out its end section. ClientsCard is used without isOwn here, so it shows the
 * direct brokerage and no status column.
 */
function UplineSettlementSummary({ accountId, isBroker }: { accountId: string; isBroker: boolean }) {
  const load = useSettlement(accountId);
  const { buttonFor, isExporting } = useExport(load);
  // Undefined until a statement has loaded, which holds back the sharing block and the strip.
  const settlement = load.statement?.settlement;
  return (
    <TabPage title="Settlement" subtitle={summaryLine(load, "Broker")}>
      <PeriodBar load={load}>
        {isBroker && (
          <ExportButton
            {...TRADE_REPORT_BUTTON}
            {...buttonFor(exportBrokerTradeReportPdf)}
            label={isExporting ? "Generating..." : TRADE_REPORT_BUTTON.label}
          />
        )}
      </PeriodBar>
      <StatementColumn>
        <Loaded load={load}>{(statement) => <ClientsCard {...statement} />}</Loaded>
        {settlement && <SharingBrokersBlock {...settlement.sharingBrokers} />}
        {settlement && <PinnedStrip figures={clientsStrip(settlement)} />}
      </StatementColumn>
    </TabPage>
  );
}

function UserSettlementSummary({ accountId }: { accountId: string }) {
  const load = useSettlement(accountId);
  const settlement = load.statement?.settlement;
  return (
    <TabPage title="Settlement" subtitle={summaryLine(load, "User")}>
      <PeriodBar load={load} />
      <StatementColumn>
        <Loaded load={load}>{(statement) => <SummaryCard settlement={statement.settlement} />}</Loaded>
        {settlement && <PinnedStrip figures={summaryStrip(settlement, payTo("User"))} />}
      </StatementColumn>
    </TabPage>
  );
}

/** The workspace's settlement tab. It stays empty until the account's role is known. */
export default function SettlementPanel({ user_id, type }: Pick<AccountTabProps, "user_id" | "type">) {
  // The key remounts the summary when another account is chosen, so no state held by its hooks
  // passes from one account to the next.
  if (type === UserRole.client) return <UserSettlementSummary key={user_id} accountId={user_id} />;
  if (!isOneOf(type, BELOW_OWNER)) return null;
  return <UplineSettlementSummary key={user_id} accountId={user_id} isBroker={type === UserRole.broker} />;
}
