/*
 * Lists login addresses with the accounts seen on each, to find accounts that share one. The
 * filters are the state everything starts from: `useIpCheck` takes them and returns the load and
 * the figures, `shownGroups` narrows and sorts the loaded groups, and `useList` feeds the result
 * to the table or cards. Expansion is kept apart, by group key, and is set anew after each load.
 * Choosing a group's logs stores that group, which mounts the dialog until it is closed.
 */
import {
  ChevronsDownUp,
  ChevronsUpDown,
  Globe,
  ListFilter,
  RefreshCw,
  ShieldAlert,
  ShieldCheck,
  TriangleAlert,
  Users,
} from "lucide-react";
import { useLayoutEffect, useMemo, useState } from "react";
import { useLocation, useNavigate } from "react-router";
import { ExportButton } from "@/core/documents/ExportButtons";
import { grouped } from "@/core/format/numbers";
import { week } from "@/core/format/periods";
import { useExpansion } from "@/core/table/expansion";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { useList } from "@/core/table/useList";
import { useBelow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { Page } from "@/core/ui/page/Page";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { Loading } from "@/core/ui/states/Loading";
import { exportIpCheckExcel } from "./export-ip-check-excel";
import { GroupAccounts } from "./GroupAccounts";
import { type IpCheckGroup, type IpCheckStats, ipRiskLevel, isShared, shownGroups } from "./groups";
import { IpFilterBar } from "./IpFilterBar";
import { IpLogDialog } from "./IpLogDialog";
import { groupColumns, IpGroupCard } from "./rows";
import { type IpFilters, useIpCheck } from "./useIpCheck";

/** After a load, the shared addresses among this many are expanded. */
const EXPANDED_AT_FIRST = 10;
/**
 * One shared array, because a new one on each render would recompute `shown` and rerun the layout
 * effect below, which itself sets state.
 */
const NO_GROUPS: IpCheckGroup[] = [];

/**
 * Passed to `useState` as a function, so that the week is worked out when the page mounts and not
 * when the module loads.
 */
const firstFilters = (): IpFilters => ({
  search: "",
  onlyShared: true,
  ...week(),
  sortBy: "userCount",
  isAscending: false,
});
/**
 * The group's own `index`, not its position in the view: an expanded group stays expanded when
 * filters hide or reorder the others.
 */
const keyOf = ({ index }: IpCheckGroup) => index;
/**
 * Addresses that are not shared get no tint, whatever their risk level says.
 */
const tintOf = (group: IpCheckGroup) => (isShared(group) ? ipRiskLevel(group).tone : undefined);
/**
 * Defined outside the component, so that `useExpansion` receives the same function on each render.
 */
const renderAccounts = (group: IpCheckGroup) => <GroupAccounts group={group} />;

export default function IpCheck() {
  const [filters, setFilters] = useState(firstFilters);
  const { load, stats, isSearching } = useIpCheck(filters);
  const groups = load.data?.groups ?? NO_GROUPS;
  // The filters are applied to the loaded groups here as well, so a changed sort or search shows
  // without waiting for an answer.
  const shown = useMemo(() => shownGroups(groups, filters), [groups, filters]);

  // The group whose logs are open, or undefined while the dialog is closed.
  const [logsOf, showLogs] = useState<IpCheckGroup>();
  // The empty dependency list holds because React keeps a state setter the same for the life of
  // the component.
  const columns = useMemo(() => groupColumns(showLogs), []);
  // While a search is on its way, the loaded groups that match stay on screen.
  const list = useList(load.isLoading && !isSearching ? NO_GROUPS : shown, columns);

  const expansion = useExpansion(renderAccounts);
  const { setKeys } = expansion;
  // Turns false during a load and true again after it, so the effect below also runs when a reload
  // brings back the same groups. After a failure it stays false and the expansion is left alone.
  const hasLoaded = !load.isLoading && !load.failure;
  // A layout effect runs before the browser paints, so the rows do not appear collapsed first and
  // then jump open.
  useLayoutEffect(() => {
    // The slice comes before the filter and follows the loaded order, not the chosen sort: with
    // four shared addresses among the first ten, those four open, and a shared eleventh stays
    // closed. The new set replaces whatever the user had opened.
    if (hasLoaded) setKeys(new Set(groups.slice(0, EXPANDED_AT_FIRST).filter(isShared).map(keyOf)));
  }, [hasLoaded, groups, setKeys]);

  const isPhone = useBelow("sm");
  // Matters on phones alone, where the range and sort fields are hidden until toggled; wider
  // windows show them regardless.
  const [isRangeOpen, setRangeOpen] = useState(false);
  const navigate = useNavigate();
  // React Router gives the location a visit starts at the key "default". There is then no earlier
  // page in the app to return to, so the back action leads to the home page instead.
  const isFirstPage = useLocation().key === "default";
  // Expand adds the shown groups to the open keys, so groups hidden by a filter keep their state,
  // whereas Collapse also closes the hidden ones. The export takes `shown` and not the list, which
  // is emptied during a plain reload.
  return (
    <Page
      title="IP Check"
      onBack={isFirstPage ? () => navigate("/home") : undefined}
      actions={
        <>
          {isPhone ? (
            <IconButton
              label="Toggle Filters"
              aria-expanded={isRangeOpen}
              className="aria-expanded:bg-brand/10! aria-expanded:text-brand!"
              onClick={() => setRangeOpen(!isRangeOpen)}
            >
              <ListFilter />
            </IconButton>
          ) : (
            <>
              <Button
                title="Expand All"
                className="px-3!"
                icon={<ChevronsUpDown className="size-4 max-md:hidden" />}
                onClick={() => setKeys(new Set([...expansion.keys, ...shown.map(keyOf)]))}
              >
                Expand
              </Button>
              <Button
                title="Collapse All"
                className="px-3!"
                icon={<ChevronsDownUp className="size-4 max-md:hidden" />}
                onClick={() => setKeys(new Set())}
              >
                Collapse
              </Button>
            </>
          )}
          <ExportButton kind="Excel" iconOnPhones onExport={() => exportIpCheckExcel(shown)} />
          <Button
            title="Refresh Data"
            className="px-3!"
            icon={<RefreshCw className="size-4" />}
            busy={load.isLoading}
            onClick={load.reload}
          >
            <span className="max-sm:sr-only">Refresh</span>
          </Button>
        </>
      }
    >
      <Stats stats={stats} />
      <IpFilterBar
        filters={filters}
        onChange={(changes) => setFilters({ ...filters, ...changes })}
        showsRange={!isPhone || isRangeOpen}
      />
      <ResponsiveList
        // The filter bar sorts: the rows take the new order.
        key={`${filters.sortBy} ${filters.isAscending}`}
        label="IP addresses"
        list={list}
        rowKey={keyOf}
        rowHeight={44}
        tint={tintOf}
        expansion={expansion}
        load={{ ...load, isFirst: load.isLoading || isSearching }}
        cardsBelow="md"
        card={(group) => <IpGroupCard group={group} showLogs={showLogs} />}
        loading={
          <div role="status">
            <Loading text="Scanning IP logs & analyzing accounts..." sub="Please wait a moment" />
          </div>
        }
        empty={
          <EmptyState
            icon={<ShieldCheck />}
            title="No Duplicate IP Logins Found"
            sub={
              filters.onlyShared
                ? "No client accounts found sharing the same IP in the selected date range."
                : "No login logs match the current criteria."
            }
          />
        }
      />
      {logsOf && <IpLogDialog group={logsOf} onClose={() => showLogs(undefined)} />}
    </Page>
  );
}

function Stats({ stats }: { stats: IpCheckStats | undefined }) {
  // The zeros only fill the gap until figures arrive; `isKnown` tells the cards apart from a real
  // count of zero.
  const { sharedIps = 0, flaggedUsers = 0, uniqueIps = 0, mostUsersOnOneIp = 0 } = stats ?? {};
  return (
    <SummaryCards
      isKnown={stats !== undefined}
      figures={[
        { label: "Shared IPs", value: grouped(sharedIps), tone: "sell", icon: <ShieldAlert /> },
        { label: "Flagged Users", value: grouped(flaggedUsers), tone: "warning", icon: <TriangleAlert /> },
        { label: "Unique IPs", value: grouped(uniqueIps), tone: "blue", icon: <Globe /> },
        {
          label: "Max on 1 IP",
          value: `${grouped(mostUsersOnOneIp)} Users`,
          tone: "purple",
          icon: <Users />,
        },
      ]}
    />
  );
}
