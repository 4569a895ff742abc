/*
 * Shows the signed-in client's own weekly settlement, as a card on narrow screens and as a page
 * with table and strip elsewhere. The session's id drives useSettlement, and that one load feeds
 * the period controls, the PDF export and the Loaded gate. Figures pass through forClient before
 * they are drawn.
 */
import { Scale } from "lucide-react";
import { ExportButton } from "@/core/documents/ExportButtons";
import { week } from "@/core/format/periods";
import { useSession } from "@/core/session/session";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { BackHeader } from "@/core/ui/page/BackHeader";
import { Page } from "@/core/ui/page/Page";
import { StyledPage } from "@/core/ui/page/StyledPage";
import { PeriodFields } from "../../PeriodFields";
import { exportClientSettlementPdf } from "../documents/client-pdf";
import { PeriodBar, summaryLine } from "../PeriodBar";
import { Loaded, StatementColumn, Strip } from "../parts";
import { useExport } from "../useExport";
import { useSettlement } from "../useSettlement";
import { ClientSettlementCard } from "./ClientSettlementCard";
import { forClient, summaryStrip } from "./figures";
import { SummaryCard } from "./SummaryCard";

/** A client's own settlement. */
export default function ClientSettlement() {
  const ownId = useSession(({ id }) => id);
  const load = useSettlement(ownId, { initial: week });
  const { buttonFor } = useExport(load);
  // Built once, before the layouts part, so both offer the same export with the same state.
  const pdfButton = (
    <ExportButton kind="PDF" title="Download Bill as PDF" {...buttonFor(exportClientSettlementPdf)} />
  );

  // The hook is called on each render, and all other hooks stand above this early return, which
  // keeps their order stable when the width changes.
  if (useIsNarrow()) {
    return (
      <StyledPage>
        <BackHeader title="Settlement" right={pdfButton} />
        <div className="flex flex-wrap items-center gap-2 px-4">
          <PeriodFields load={load} />
        </div>
        <div className="grid grid-cols-1 gap-3 p-4">
          <Loaded load={load}>
            {({ settlement, period }) => (
              <ClientSettlementCard settlement={forClient(settlement)} period={period} />
            )}
          </Loaded>
        </div>
      </StyledPage>
    );
  }
  // SummaryCard and the strip both get the settlement through forClient, so they cannot disagree
  // on what a client may see.
  return (
    <Page title="Settlement" icon={<Scale />} subtitle={summaryLine(load, "User")}>
      <PeriodBar load={load}>{pdfButton}</PeriodBar>
      <Loaded load={load}>
        {({ settlement }) => (
          <StatementColumn>
            <SummaryCard settlement={forClient(settlement)} />
            <Strip figures={summaryStrip(forClient(settlement))} />
          </StatementColumn>
        )}
      </Loaded>
    </Page>
  );
}
