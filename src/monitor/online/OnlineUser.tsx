/*
 * Shows who is online: summary figures, a side panel and a searchable list with selectable columns
 * and two exports. One load feeds the page; its users pass through useList for searching and
 * through the column choice for display. The resulting rows and column keys go to the list, the
 * phone cards and the exports, so a file contains what the viewer has filtered and chosen. The
 * summary figures come straight from the load and do not change with the search.
 */
import { Activity, Clock, ShieldCheck, Users } from "lucide-react";
import { useMemo } from "react";
import { ExportButton } from "@/core/documents/ExportButtons";
import { grouped } from "@/core/format/numbers";
import { ColumnChooser, useColumnChoice } from "@/core/table/ColumnChooser";
import { type Keyed, keyOf } from "@/core/table/keyed";
import { ListSearch } from "@/core/table/ListSearch";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { useList } from "@/core/table/useList";
import { useBelow } from "@/core/ui/breakpoints";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { Page, Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { MarketDataLoader } from "@/core/ui/states/MarketDataLoader";
import { Spinner } from "@/core/ui/states/Spinner";
import { exportOnlineUsersExcel, exportOnlineUsersPdf } from "./exports";
import { deviceLabel, formatOpenTime, type OnlineUserRecord } from "./records";
import { ONLINE_COLUMNS, OnlineUserCard } from "./rows";
import { SidePanel } from "./SidePanel";
import { useOnlineUsers } from "./useOnlineUsers";

/**
 * A shared constant, because a new empty array on each render would hand useList a changed input
 * every time until data arrives.
 */
const NOBODY: Keyed<OnlineUserRecord>[] = [];
/**
 * The device is searched both as it was received and by its label, so a query can match either
 * form.
 */
const searchFields = ({ username, id, device, city, address, status }: OnlineUserRecord) => [
  username,
  id,
  device,
  deviceLabel(device),
  city,
  address,
  status,
];

/**
 * Children receive users while it may still be undefined, and tell "not loaded" from "nobody
 * online" by that. Replacing it with an empty list here would make the cards and the side panel
 * present zeros as known figures.
 */
export default function OnlineUser() {
  const { load, latency } = useOnlineUsers();
  // Only the figures get a default. Before the first successful load they are 0, but the cards are
  // told through isKnown that this is not a real count.
  const { users, total = 0, active = 0, verified = 0, averageSeconds = 0 } = load.data ?? {};
  // The rows of this list are the ones left by the search. Title, badge and exports all count or
  // use them, so with 40 users loaded and 3 matching, the badge reads "3 Online" and a file holds
  // 3 records.
  const list = useList(users ?? NOBODY, ONLINE_COLUMNS, { search: searchFields });
  // Starts from the list's columns; what the viewer leaves switched on reaches the table as
  // columns and the other outputs as keys.
  const choice = useColumnChoice(null, list.columns);
  // The keys keep the order of the chosen columns, which the exports follow too. The memo keeps
  // the same array until the choice changes.
  const shown = useMemo(() => choice.columns.map(({ key }) => key), [choice.columns]);
  // The count is left out until users are known, so a phone does not show "(0)" during the first
  // load.
  const phoneTitle = users ? `ONLINE USERS (${list.rows.length})` : "ONLINE USERS";
  // useBelow is a hook called inside a prop. That works because nothing returns earlier; an early
  // return added above would change the order of hooks between renders.
  return (
    <Page title={useBelow("sm") ? phoneTitle : "Online Users"} backLabel="Go Back">
      <SummaryCards
        isKnown={users !== undefined}
        figures={[
          { label: "Total Users", value: grouped(total), icon: <Users /> },
          { label: "Live Now", value: grouped(active), icon: <Activity />, tone: "buy" },
          { label: "Verified", value: grouped(verified), icon: <ShieldCheck /> },
          { label: "Avg Open Today", value: formatOpenTime(averageSeconds), icon: <Clock /> },
        ]}
      />
      <div className="@container flex min-h-0 flex-1">
        <div className="flex min-w-0 flex-1 @max-5xl:flex-col">
          <SidePanel users={users} latency={latency} />
          <div className="flex min-h-0 min-w-0 flex-1 flex-col">
            <Toolbar>
              <h2 className="font-semibold text-sm">Live Users</h2>
              {users && <Badge tone="buy">{list.rows.length} Online</Badge>}
              {/* Keeps its room, so that the toolbar does not wrap anew with every reload. */}
              <span
                className={cx("flex items-center gap-1 text-muted text-xs", !load.isLoading && "invisible")}
              >
                <span className="flex size-4">{load.isLoading && <Spinner />}</span>
                Syncing...
              </span>
              <ToolbarEnd>
                <ColumnChooser
                  choice={choice}
                  label={<span className="max-sm:sr-only">Columns</span>}
                  title="Toggle Columns Visibility"
                  heading="Show Columns"
                />
                <ExportButton
                  kind="Excel"
                  title="Export Live Monitor Grid to Excel"
                  onExport={() => exportOnlineUsersExcel(list.rows, shown)}
                />
                <ExportButton
                  kind="PDF"
                  title="Export Live Monitor Grid to PDF"
                  onExport={() => exportOnlineUsersPdf(list.rows, shown)}
                />
              </ToolbarEnd>
              <div className="min-w-64 flex-1 @5xl:max-w-72">
                <ListSearch list={list} placeholder="Search by name, ID, or device..." />
              </div>
            </Toolbar>
            <ResponsiveList
              label="Live Users"
              list={list}
              columns={choice.columns}
              rowKey={keyOf}
              rowHeight={48}
              load={load}
              card={(user) => <OnlineUserCard user={user} shown={shown} />}
              cardHeight={140}
              loading={<MarketDataLoader title="ONLINE USERS" subtitle="Synchronizing Live Data..." />}
              empty={
                <EmptyState
                  icon={<Users />}
                  title={list.query ? "No matching users found" : "No Online Users Found"}
                />
              }
            />
          </div>
        </div>
      </div>
    </Page>
  );
}
