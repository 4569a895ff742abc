import { ExportButton } from "@/core/documents/ExportButtons";
import { BELOW_OWNER, UserRole } from "@/core/roles";
import type { AccountTabProps } from "../books/account";
import { SharingBrokersBlock } from "../sharing/summaries";
import { ClientsCard } from "./clients/ClientsCard";
import { workspaceStrip } from "./clients/strips";
import { exportBrokerTradeReportPdf, TRADE_REPORT_BUTTON } from "./documents/trade-report";
import { PeriodBar, summaryLine } from "./PeriodBar";
import { Loaded, Sheet, Strip } from "./parts";
import { payTo } from "./signs";
import { summaryStrip } from "./summary/figures";
import { SummaryCard } from "./summary/SummaryCard";
import { useExport } from "./useExport";
import { type SettlementLoad, useSettlement } from "./useSettlement";

const Heading = ({ load, levelWord }: { load: SettlementLoad; levelWord: string }) => (
  <header className="shrink-0 bg-card px-3 pt-3 sm:px-5">
    <h2 className="font-semibold text-md">Settlement</h2>
    <p className="wrap-anywhere text-muted text-xs">{summaryLine(load, levelWord)}</p>
  </header>
);

function UplineSettlementSummary({ accountId, isBroker }: { accountId: string; isBroker: boolean }) {
  const load = useSettlement(accountId);
  const { buttonFor, isExporting } = useExport(load);
  const settlement = load.statement?.settlement;
  return (
    <>
      <Heading load={load} levelWord="Broker" />
      <PeriodBar load={load}>
        {isBroker && (
          <ExportButton
            {...TRADE_REPORT_BUTTON}
            {...buttonFor(exportBrokerTradeReportPdf)}
            label={isExporting ? "Generating..." : TRADE_REPORT_BUTTON.label}
          />
        )}
      </PeriodBar>
      <Sheet>
        <Loaded load={load}>{(statement) => <ClientsCard {...statement} />}</Loaded>
        {settlement && <SharingBrokersBlock {...settlement.sharingBrokers} />}
        {settlement && <Strip figures={workspaceStrip(settlement)} />}
      </Sheet>
    </>
  );
}

function UserSettlementSummary({ accountId }: { accountId: string }) {
  const load = useSettlement(accountId);
  const settlement = load.statement?.settlement;
  return (
    <>
      <Heading load={load} levelWord="User" />
      <PeriodBar load={load} />
      <Sheet>
        <Loaded load={load}>{(statement) => <SummaryCard settlement={statement.settlement} />}</Loaded>
        {settlement && <Strip figures={summaryStrip(settlement, payTo("User"))} />}
      </Sheet>
    </>
  );
}

/** The workspace's settlement tab. It stays empty until the account's role is known. */
export default function SettlementPanel({ user_id, type }: Pick<AccountTabProps, "user_id" | "type">) {
  return (
    <div key={user_id} className="flex h-full min-h-0 flex-col overflow-y-auto">
      {type === UserRole.client && <UserSettlementSummary accountId={user_id} />}
      {BELOW_OWNER.some((role) => role === type) && (
        <UplineSettlementSummary accountId={user_id} isBroker={type === UserRole.broker} />
      )}
    </div>
  );
}
