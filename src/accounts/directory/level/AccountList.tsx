/*
 * Shows the accounts of one level as a table or as cards. `useLevelLoad` fetches the rows,
 * `byStatus` splits them into tabs, and `useList` applies the search to the chosen tab. The
 * resulting `list.rows` feed the page count, the exports and the dialogs. `LISTS` supplies what
 * differs between levels. The dialogs, the new-account hook and the downline-event hook share one
 * `reload`, which refreshes accounts and limits together.
 */
import dayjs from "dayjs";
import relativeTime from "dayjs/plugin/relativeTime";
import { History, Users } from "lucide-react";
import { useCallback, useMemo, useState } from "react";
import { directoryTexts, useReloadOnNewAccount } from "@/core/accounts/directory";
import type { Level } from "@/core/accounts/levels";
import type { RequestOf } from "@/core/api/contract";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnDownlineEvent } from "@/core/channel/useReloadOnEvent";
import { ExportButton } from "@/core/documents/ExportButtons";
import { exchangeNow, formatTime } from "@/core/format/dates";
import { useSession } from "@/core/session/session";
import { ListSearch } from "@/core/table/ListSearch";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { useList } from "@/core/table/useList";
import { useBelow } from "@/core/ui/breakpoints";
import { IconButton } from "@/core/ui/controls/IconButton";
import { SegmentedControl } from "@/core/ui/controls/SegmentedControl";
import { useIsDrawerOpen } from "@/core/ui/drawer-state";
import { Page, Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { type AccountRow, idOf, NO_ACCOUNTS, newestAccounts, searchFields } from "../account-row";
import { ListWithPanel, RecentCreations } from "../RecentCreations";
import { readAccounts, SwitchesContext, useSwitches, withConfirmedFlags } from "../switches";
import { cardWelcome, copyWelcome, copyWelcomeMessage, shortWelcome } from "../welcome";
import { LevelCard } from "./LevelCard";
import { levelColumns } from "./level-columns";
import { LISTS, type StatusTab } from "./lists";
import { OwnLimitsStrip, readOwnLimits } from "./OwnLimitsStrip";
import { exportAccountListExcel, exportAccountListPdf } from "./statements";
import { useListDialogs } from "./useListDialogs";

// Adds the `from` method that `recentEntry` calls, so it has to run before the panel of recent
// accounts renders.
dayjs.extend(relativeTime);

const TABS = [
  { value: "all", label: "All" },
  { value: "active", label: "Active", tone: "buy" },
  { value: "suspended", label: "Suspended", tone: "sell" },
] as const;

/**
 * The keys are the `value`s of `TABS`, which index this record for the rows and for the counts.
 */
const byStatus = (rows: readonly AccountRow[]): Record<StatusTab, readonly AccountRow[]> => ({
  all: rows,
  active: rows.filter(({ isActive }) => isActive),
  suspended: rows.filter(({ isActive }) => !isActive),
});

/**
 * `from(exchangeNow())` measures the age against exchange time; `fromNow()` would take the
 * device's clock.
 */
const recentEntry = ({ id, username, createdAt }: AccountRow) => ({
  id,
  name: username,
  detail: formatTime(createdAt, "DD MMM YYYY") || "-",
  age: createdAt === undefined ? "-" : dayjs(createdAt).from(exchangeNow()),
});

/** What a double-click copies. The cards of brokers and clients copy nothing. */
function copyOnDoubleClick({ key, word }: Level, isCard: boolean, account: AccountRow) {
  // Has to come first: with broker and client cards gone, the next test meets clients only as
  // table rows. After that, super and master cards copy `cardWelcome`, while admin cards and the
  // table rows of the other levels copy `shortWelcome`.
  if (isCard && (key === "broker" || key === "user")) return;
  if (key === "user") void copyWelcomeMessage(account);
  else if (isCard && key !== "admin")
    void copyWelcome(cardWelcome(account, word), `Copied ${key} user message`);
  else void copyWelcome(shortWelcome(account, word));
}

/** The accounts of one level and the viewer's own limits, which always reload together. */
function useLevelLoad({ key }: Level) {
  const { plural, limitsRole } = LISTS[key];
  // Limits belong to one viewer role for each list: on the list of masters, for example, it is the
  // super.
  const hasLimits = useSession(({ role }) => role === limitsRole);
  // With a `user_id` the backend would list the accounts below that one.
  const fields: RequestOf<"load_users"> = { [key]: "1", user_id: undefined };
  const accounts = useLoad("load_users", fields, { read: readAccounts, texts: directoryTexts(plural) });
  // The condition goes in as `when`, because a hook cannot be called conditionally.
  const limits = useLoad("profile", {}, { read: readOwnLimits, when: hasLimits });
  // Depends on the two `reload` functions and not on the load objects, so it changes only when one
  // of those functions does.
  const reload = useCallback(
    () => Promise.all([accounts.reload(), limits.reload()]),
    [accounts.reload, limits.reload],
  );
  useReloadOnNewAccount(reload);
  // True only for an id among the loaded rows. Before the first answer the optional chain gives
  // `undefined`, which `=== true` turns into false.
  useReloadOnDownlineEvent(reload, (id) => accounts.data?.rows.some((row) => row.id === id) === true);
  return { load: accounts, reload, hasLimits, limits: limits.data };
}

/** The admins, supers, masters, brokers or clients below the viewer. */
export default function AccountList({ level }: { level: Level }) {
  const { emptyText, rowHint } = LISTS[level.key];
  const viewOnly = useSession((session) => session.viewOnly);
  const { load, reload, hasLimits, limits } = useLevelLoad(level);
  // The shared `NO_ACCOUNTS` keeps its identity until data arrives; a new `[]` here would make the
  // memos below run on each render.
  const loaded = load.data?.rows ?? NO_ACCOUNTS;
  const switches = useSwitches(load, level.key === "user" ? "next" : "previous");
  const { open, renderDialog } = useListDialogs(reload);

  const [tab, setTab] = useState<StatusTab>("all");
  // Splits all loaded rows, so the counts on the tabs ignore the search while the page count
  // follows it.
  const tabs = useMemo(() => byStatus(loaded), [loaded]);
  const columns = useMemo(() => levelColumns(level, viewOnly, open), [level, viewOnly, open]);
  const list = useList(tabs[tab], columns, { search: searchFields });

  // These widths nest: a phone is also compact and narrow, so the checks further down combine
  // them.
  const [isPhone, isCompact, isNarrow] = [useBelow("sm"), useBelow("md"), useBelow("lg")];
  const hasPanelRoom = !useBelow("xl");
  const [showsRecent, setShowsRecent] = useState(false);
  // Picks from `loaded`, so the panel shows up to five accounts whatever the tab or the search,
  // and does no work while it is closed.
  const recent = useMemo(() => (showsRecent ? newestAccounts(loaded, 5) : []), [loaded, showsRecent]);
  // The hook stands first on purpose: behind `hasLimits &&` it would be skipped on some renders,
  // which breaks React's rule of a fixed hook order.
  const showsLimits = !useIsDrawerOpen() && hasLimits;

  const title = `${level.word} List`;
  // Empty until there is an answer, so a list that is still loading does not read "(0)".
  const countOf = (rows: readonly AccountRow[]) => (load.data ? ` (${rows.length})` : "");
  // A function, so rows and switch flags are combined when an export starts and not on each
  // render.
  const statement = () => ({ level, tab, rows: withConfirmedFlags(list.rows, switches) });
  const exports = (
    <>
      <ExportButton
        kind="Excel"
        label={isPhone ? "XLS" : "Excel"}
        onExport={() => exportAccountListExcel(statement())}
      />
      <ExportButton kind="PDF" onExport={() => exportAccountListPdf(statement())} />
    </>
  );
  // With the word "Broker" and 12 rows, a narrow page is titled "BROKERS (12)"; a wide one is
  // titled "Broker List" and passes 12 as `count`.
  return (
    <Page
      title={isNarrow ? `${level.word.toUpperCase()}S${countOf(list.rows)}` : title}
      subtitle={isNarrow && !isPhone && title}
      count={!isNarrow && load.data ? list.rows.length : undefined}
      backLabel="Go Back"
      actions={showsLimits && !isCompact && !showsRecent && <OwnLimitsStrip limits={limits} form="wide" />}
    >
      <Toolbar>
        <ListSearch
          list={list}
          placeholder={`Search ${level.key}s...`}
          busy={load.isLoading && !load.isFirst}
        />
        {isPhone && exports}
        <div className="uppercase max-sm:grid max-sm:w-full [&_label]:text-xs max-sm:[&_label]:px-1.5">
          <SegmentedControl
            label="Status"
            value={tab}
            onChange={setTab}
            options={TABS.map((option) => ({ ...option, label: option.label + countOf(tabs[option.value]) }))}
          />
        </div>
        {!isPhone && (
          <ToolbarEnd>
            {exports}
            {hasPanelRoom && (
              <IconButton
                label={`${showsRecent ? "Hide" : "Show"} Recent Creations`}
                className={showsRecent ? "bg-brand/10 text-brand!" : undefined}
                onClick={() => setShowsRecent(!showsRecent)}
              >
                <History />
              </IconButton>
            )}
          </ToolbarEnd>
        )}
      </Toolbar>
      {showsLimits && isCompact && <OwnLimitsStrip limits={limits} form="compact" />}
      <ListWithPanel
        panel={
          hasPanelRoom &&
          recent.length > 0 && (
            <RecentCreations
              entries={recent.map(recentEntry)}
              onClose={() => setShowsRecent(false)}
              className="w-65"
            />
          )
        }
      >
        <SwitchesContext value={switches}>
          <ResponsiveList
            label={title}
            list={list}
            rowKey={idOf}
            load={load}
            rowHint={rowHint}
            onRowDoubleClick={(account) => copyOnDoubleClick(level, isPhone, account)}
            card={(account) => <LevelCard account={account} level={level} open={open} />}
            cardHeight={250}
            empty={<EmptyState icon={<Users />} title={emptyText} />}
          />
        </SwitchesContext>
      </ListWithPanel>
      {renderDialog(list.rows)}
    </Page>
  );
}
