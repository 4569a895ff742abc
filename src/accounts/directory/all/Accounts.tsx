/*
 * Shows the accounts below the viewer, with counts for each level, a search, a choice of columns,
 * a PDF export and a panel of recent accounts. `useLoad` supplies the rows, the chosen tab narrows
 * them, and `useList` turns them into the list that the table, the cards and the export share.
 * Confirmed switch positions are held apart from the loaded rows in `switches`, which reaches the
 * toggles through `SwitchesContext` and is merged in for the export. New accounts and events about
 * listed accounts load everything again.
 */
import { History, Users } from "lucide-react";
import { useMemo, useState } from "react";
import { directoryTexts, useReloadOnNewAccount } from "@/core/accounts/directory";
import { LEVEL, levelOf, levelsAbove, levelsBelow } from "@/core/accounts/levels";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnDownlineEvent } from "@/core/channel/useReloadOnEvent";
import { ExportButton } from "@/core/documents/ExportButtons";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { ColumnChooser, useColumnChoice } from "@/core/table/ColumnChooser";
import { ListSearch } from "@/core/table/ListSearch";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { useList } from "@/core/table/useList";
import { useBelow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { SegmentedControl } from "@/core/ui/controls/SegmentedControl";
import { Page, Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { type AccountRow, idOf, NO_ACCOUNTS, searchFields } from "../account-row";
import { ListWithPanel, RecentCreations } from "../RecentCreations";
import { SwitchesContext, useSwitches, withConfirmedFlags } from "../switches";
import { CountCards, type LevelTab } from "./CountCards";
import { DownlineCard } from "./DownlineCard";
import { creationAge, readDownline } from "./downline";
import { COLUMNS, VIEW_ONLY_COLUMNS } from "./downline-columns";
import { exportAccountsPdf } from "./export-accounts-pdf";

/**
 * Taken from the lowest level, so it covers every upline an account can have. The export narrows
 * it to the columns on view.
 */
const UPLINES = levelsAbove(LEVEL.user);

/**
 * `||` also replaces an empty name by the username, which `??` would not. A role without a level
 * reads "Unknown". The panel applies this to the first ten loaded rows, so their order is the one
 * `readDownline` gives them, and the chosen tab has no effect on it.
 */
const recentEntry = ({ id, name, username, role, createdAt }: AccountRow) => ({
  id,
  name: name || username,
  detail: `New ${levelOf(role)?.word ?? "Unknown"} account created.`,
  age: creationAge(createdAt),
});

/** Every account below the viewer, on all levels. */
export default function Accounts() {
  const role = useSession((session) => session.role);
  const viewOnly = useSession((session) => session.viewOnly);
  // With a `user_id` the backend would list the accounts below that one.
  const load = useLoad("load_users", { user_id: undefined }, { read: readDownline, texts: directoryTexts() });
  useReloadOnNewAccount(load.reload);
  // Before the first answer this is the shared constant and not a fresh `[]`, which would differ
  // on every render and defeat the `useMemo` below.
  const loaded = load.data?.rows ?? NO_ACCOUNTS;
  // Looks through all loaded rows, not only those of the current tab, so an event about an account
  // hidden by the filter still counts. Ids that are not in the list are ignored.
  useReloadOnDownlineEvent(load.reload, (id) => loaded.some((row) => row.id === id));
  // This list reports the position before the click: suspending an active account sends `status:
  // true`.
  const switches = useSwitches(load, "previous");

  const levels = levelsBelow(role);
  const [tab, setTab] = useState<LevelTab>("all");
  // Keeps the same array until the data or the tab changes, so `useList` is not handed new rows on
  // each render. The tab "all" passes the loaded array through without copying it.
  const rows = useMemo(
    () => (tab === "all" ? loaded : loaded.filter((row) => row.role === LEVEL[tab].role)),
    [loaded, tab],
  );
  // A view-only login gets its own set of columns, and the column choice below builds on whichever
  // set is used here.
  const list = useList(rows, viewOnly ? VIEW_ONLY_COLUMNS : COLUMNS, {
    search: searchFields,
  });
  const choice = useColumnChoice(null, list.columns);

  const isPhone = useBelow("sm");
  // Governs both the panel and its button. `showsRecent` is kept separately, so a panel hidden by
  // narrowing the window comes back when there is room again.
  const hasPanelRoom = !useBelow("xl");
  const [showsRecent, setShowsRecent] = useState(false);

  // The loaded rows may still hold a flag's old position after a switch was confirmed, so the
  // confirmed ones are merged in first. Upline columns follow the column choice: one that is
  // hidden on screen is left out of the PDF too.
  const exportPdf = () =>
    exportAccountsPdf(
      withConfirmedFlags(list.rows, switches),
      UPLINES.filter((level) => choice.columns.some(({ key }) => key === level.key)),
    );

  return (
    <Page title="Accounts Management" count={load.data && !isPhone ? list.rows.length : undefined}>
      {role !== UserRole.broker && (
        <CountCards levels={levels} totals={load.data?.totals} tab={tab} onTab={setTab} />
      )}
      <Toolbar>
        <ListSearch
          list={list}
          placeholder="Search by name or ID..."
          busy={load.isLoading && !load.isFirst}
        />
        <div className="grid min-w-0 uppercase max-sm:order-last max-sm:w-full [&_label]:text-xs max-sm:[&_label]:px-1 max-sm:[&_label]:text-2xs">
          <SegmentedControl<LevelTab>
            label="Role"
            value={tab}
            onChange={setTab}
            options={[
              { value: "all", label: "All" },
              ...levels.map(({ key, word }) => ({ value: key, label: word })),
            ]}
          />
        </div>
        <ToolbarEnd>
          <ExportButton kind="PDF" onExport={exportPdf} />
          {!isPhone && <ColumnChooser choice={choice} />}
          {hasPanelRoom && (
            <Button
              icon={<History className="size-4" />}
              aria-pressed={showsRecent}
              onClick={() => setShowsRecent(!showsRecent)}
            >
              Creations
            </Button>
          )}
        </ToolbarEnd>
      </Toolbar>
      <ListWithPanel
        panel={
          hasPanelRoom &&
          showsRecent && (
            <RecentCreations
              entries={loaded.slice(0, 10).map(recentEntry)}
              onClose={() => setShowsRecent(false)}
              className="w-75"
            />
          )
        }
      >
        <SwitchesContext value={switches}>
          <ResponsiveList
            label="Accounts"
            list={list}
            columns={choice.columns}
            rowKey={idOf}
            load={load}
            card={(account) => <DownlineCard account={account} />}
            cardHeight={250}
            empty={<EmptyState icon={<Users />} title="No Users Found" />}
          />
        </SwitchesContext>
      </ListWithPanel>
    </Page>
  );
}
