/*
 * Builds the billing screen around a single `useBills` result, which holds the load, the accounts,
 * their search and the chosen bills. The parts of the page receive that same object, so they agree
 * on what is selected. The chosen bills become the list in the panel, while the accounts appear
 * beside it or, on a narrow screen, in a switcher. A failed load replaces the body only when there
 * is no data; otherwise the bills stay on screen.
 */
import { useMemo } from "react";
import type { Level } from "@/core/accounts/levels";
import { ExportButton } from "@/core/documents/ExportButtons";
import { useList } from "@/core/table/useList";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Page, Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { AccountList } from "./accounts/AccountList";
import { AccountSwitcher } from "./accounts/AccountSwitcher";
import { shownOf } from "./amounts";
import { billSearchFields } from "./bills";
import { CurrentOnlyToggle } from "./CurrentOnlyToggle";
import { ClientExports, useCurrentBills } from "./clients/ClientExports";
import { exportBillOverviewPdf, exportRunningBillsPdf } from "./documents/exports";
import { BILL_LEVEL, type BillLevel } from "./levels";
import { BillsPanel } from "./panel/BillsPanel";
import { billColumns } from "./panel/columns";
import { type Bills, useBills } from "./useBills";

/** The weekly bills of one level below the viewer, one account at a time. */
export default function BillsByLevel({ level: { key } }: { level: Level }) {
  // The key makes React mount a new screen when the level changes. Without it, state such as the
  // search of one level would carry over to the next.
  return <BillScreen key={key} level={BILL_LEVEL[key]} />;
}

function BillScreen({ level }: { level: BillLevel }) {
  const bills = useBills(level);
  const { load, form, total, search } = bills;
  const isNarrow = useIsNarrow();
  // Made once here because the columns and the client exports must work on the same batch; it has
  // to exist before the columns are built.
  const batch = useCurrentBills(bills);
  // Memoized so that `useList` gets the same column array until the form or the batch changes.
  const columns = useMemo(() => billColumns(form, batch), [form, batch]);
  // This list searches the bills of the chosen account. The `search` taken from `bills` is a
  // separate one, and the count in the page header comes from that, not from these rows.
  const list = useList(bills.chosenBills, columns, { search: billSearchFields });
  const title = `${level.word} Billing`;
  return (
    <Page
      title={isNarrow ? title.toUpperCase() : title}
      backLabel="Go Back"
      count={total > 0 && !isNarrow ? `${shownOf(search.rows.length, total)} ${level.word}s` : undefined}
      actions={
        isNarrow ? (
          <CurrentOnlyToggle bills={bills} hints="tap" />
        ) : (
          <>
            {load.isFirst && <span className="text-muted text-xs">Loading...</span>}
            <CurrentOnlyToggle bills={bills} label="Current Bill Only" />
          </>
        )
      }
    >
      {load.failure && !load.data ? (
        <div className="flex-1 lg:bg-card">
          <LoadFailed message={load.problem} busy={load.isLoading} onRetry={load.reload} />
        </div>
      ) : (
        <>
          {level.key === "user" && <ClientExports bills={bills} batch={batch} />}
          {!isNarrow && <RunningExports bills={bills} />}
          <div className="flex max-lg:flex-col lg:min-h-0 lg:flex-1">
            {isNarrow ? (
              <AccountSwitcher bills={bills} billCount={list.rows.length} />
            ) : (
              <AccountList bills={bills} />
            )}
            <BillsPanel bills={bills} list={list} />
          </div>
        </>
      )}
    </Page>
  );
}

/** Both documents cover every loaded account, whatever the search and the filter show. */
function RunningExports({ bills: { accounts, form, level, load } }: { bills: Bills }) {
  const { running, word } = level;
  // A level without `running` has no such documents, and this test also lets the handlers below
  // use it as defined. An empty account list hides the toolbar only after the first load. During
  // that load the toolbar is rendered with invisible children, which still take up their space, so
  // the page does not jump when the buttons appear.
  if (!running || (accounts.length === 0 && !load.isFirst)) return null;
  return (
    <Toolbar className={load.isFirst ? "*:invisible" : undefined}>
      <ToolbarEnd>
        <ExportButton
          kind="PDF"
          label="Download All Running Bills (PDF Invoice)"
          title={`Download full invoice statement pages for all active ${word}s`}
          onExport={() => exportRunningBillsPdf(accounts, form, running)}
        />
        <ExportButton
          kind="PDF"
          label="Download All Running Bills (PDF Datatable)"
          title={`Download flat grid spreadsheet style data-table overview PDF for all active ${word}s`}
          onExport={() => exportBillOverviewPdf(accounts, form, running)}
        />
      </ToolbarEnd>
    </Toolbar>
  );
}
