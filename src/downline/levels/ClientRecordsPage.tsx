import { Inbox } from "lucide-react";
import type { ReactNode } from "react";
import type { AccountRef } from "@/core/accounts/chain";
import { AccountDirectoryPane, DirectoryFrame } from "@/core/accounts/DirectoryFrame";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import type { List } from "@/core/table/useList";
import { Page, Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { SummaryCards, type SummaryFigure } from "@/core/ui/page/SummaryCards";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { type Deal, idOf } from "@/portfolio";
import { DateRangeBar } from "./DateRangeBar";
import { listStates, Standby } from "./states";
import type { ClientRecords } from "./useClientRecords";

interface ClientRecordsPageProps<Row> {
  texts: { title: string; list: string; sheetTitle: string; empty: string };
  records: ClientRecords;
  list: List<Row>;
  search: ReactNode;
  figures: readonly SummaryFigure[];
  card: (row: Row) => ReactNode;
  /** At the right of the list's heading. */
  actions?: (account: AccountRef) => ReactNode;
}

/** The frame of the user-wise pending orders and trades: the clients at the left, one client's list beside them. */
export function ClientRecordsPage<Row extends Deal>({
  texts,
  records,
  list,
  search,
  figures,
  card,
  actions,
}: ClientRecordsPageProps<Row>) {
  const { account, directory, load, period, open } = records;
  return (
    <Page title={texts.title} backLabel="Go Back">
      <DirectoryFrame
        pane={
          <AccountDirectoryPane
            title="User Directory"
            directory={directory}
            chosenId={account?.id}
            onChoose={open}
          />
        }
        tab={records.tab}
        onTab={records.setTab}
        directoryLabel="User List"
      >
        <DateRangeBar records={records} sheetTitle={texts.sheetTitle}>
          {search}
        </DateRangeBar>
        {account ? (
          <>
            <SummaryCards figures={figures} isKnown={load.data !== undefined} />
            <Toolbar className="min-h-12">
              <h2 className="min-w-0 flex-1 text-sm font-semibold wrap-anywhere">
                User: {account.username}{" "}
                <span className="text-xs font-normal whitespace-nowrap text-muted">
                  ({period.start} - {period.end})
                </span>
              </h2>
              <ToolbarEnd>{actions?.(account)}</ToolbarEnd>
            </Toolbar>
            <ResponsiveList
              key={account.id}
              label={texts.list}
              list={list}
              rowKey={idOf}
              card={card}
              {...listStates(load, {
                onRetry: () => open(account),
                empty: <EmptyState icon={<Inbox />} title={texts.empty} />,
              })}
            />
          </>
        ) : (
          <Standby />
        )}
      </DirectoryFrame>
    </Page>
  );
}
