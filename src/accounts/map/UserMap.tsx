/*
 * Puts the map page together: controls, summary figures, filters, the tree or grid, and the panel
 * of the chosen account. The load, the open branches and the chosen account come from useUserMap,
 * while the view and the filters live here, so switching between tree and grid loses none of them.
 * Both views receive the same deferred filters and the same way to choose an account. The viewer's
 * role decides the levels named in the header, counted in the summary and offered as filters.
 */
import { ChevronsDownUp, ChevronsUpDown, Download, Network, Table2, Wallet } from "lucide-react";
import { useDeferredValue, useState } from "react";
import { type Level, levelOf, levelsBelow } from "@/core/accounts/levels";
import { useAction } from "@/core/api/useAction";
import { formatMoney } from "@/core/format/numbers";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { useBelow, useIsNarrow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { RefreshButton } from "@/core/ui/controls/RefreshButton";
import { SegmentedControl } from "@/core/ui/controls/SegmentedControl";
import { Page, Toolbar } from "@/core/ui/page/Page";
import { SummaryCards, type SummaryFigure } from "@/core/ui/page/SummaryCards";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { Loading } from "@/core/ui/states/Loading";
import { Spinner } from "@/core/ui/states/Spinner";
import { StaleNotice } from "@/core/ui/states/StaleNotice";
import { AccountPanel } from "./AccountPanel";
import { RoleIcon } from "./badges";
import { exportUserMapExcel } from "./export-user-map-excel";
import { FlowTree } from "./FlowTree";
import { type HierarchyStats, type MapFilters, readStats } from "./hierarchy";
import { MapFilterBar } from "./MapFilterBar";
import { MappingGrid } from "./MappingGrid";
import { ROLE_STYLES } from "./role-styles";
import { useUserMap } from "./useUserMap";

/**
 * The values double as the type of the view state, so a new view needs a change there and a branch
 * in `content`.
 */
const VIEWS = [
  { value: "tree", label: "Flow Tree", icon: <Network /> },
  { value: "grid", label: "Mapping Grid", icon: <Table2 /> },
] as const;

/**
 * Gives the header its badge and its line of levels. With master, broker and user below the
 * viewer, the line reads "Master ➔ Broker ➔ Client".
 */
function flowTexts(role: number | undefined) {
  // Undefined for a role that is not one of the levels, which then gets the "God Level" badge.
  const own = levelOf(role);
  const below = levelsBelow(role).map(({ key }) => ROLE_STYLES[key].label);
  return {
    badge: `${own ? ROLE_STYLES[own.key].label : "God Level"} Flow`,
    line: role === UserRole.broker ? "Broker ➔ Connected Clients" : below.join(" ➔ "),
  };
}

/**
 * Reading an empty record gives a complete object with undefined counts, so the cards can be laid
 * out before the first response.
 */
const NO_STATS = readStats({});

/**
 * One tile for each level below the viewer, then the balance. A count that was not received shows
 * as "--", while a real zero stays 0 because `??` replaces only null and undefined.
 */
const summaryFigures = (
  { counts, balance }: HierarchyStats,
  levels: readonly Level[],
  hasIcons: boolean,
): SummaryFigure[] => [
  ...levels.map(({ key }) => ({
    label: `${ROLE_STYLES[key].shortLabel}s`,
    value: counts[key] ?? "--",
    icon: hasIcons && <RoleIcon level={key} />,
  })),
  { label: "Balance", value: formatMoney(balance), icon: hasIcons && <Wallet />, tone: "buy" },
];

/** The viewer's whole downline, as a tree or a grid. */
export default function UserMap() {
  const role = useSession((session) => session.role);
  // All three hooks run at every render, as React requires. `hasRoom` is the negated one: it is
  // true from the "xl" width upwards.
  const [isPhone, isNarrow, hasRoom] = [useBelow("sm"), useIsNarrow(), !useBelow("xl")];
  const { load, open, toggle, expandAll, collapseAll, chosen, choose } = useUserMap();
  const [view, setView] = useState<"tree" | "grid">("tree");
  // The filters start with nothing excluded: an empty query and "all" twice let every account
  // pass.
  const [filters, setFilters] = useState<MapFilters>({ query: "", level: "all", status: "all" });
  // The filter bar gets `filters` at once and the views get the deferred copy, so typing stays
  // responsive while a long list is filtered again.
  const shared = { filters: useDeferredValue(filters), chosenId: chosen?.id, onChoose: choose };
  const map = load.data;
  // Takes the unfiltered flat list, whatever is on screen. Before the first load there is no list,
  // and the export then ends without a file.
  const [exportExcel, isExporting] = useAction(() => exportUserMapExcel(map?.users));
  const levels = levelsBelow(role);
  const { badge, line } = flowTexts(role);

  // The order of the checks matters. Loading comes before the missing map, or a first load would
  // show as a failure. The failure screen appears only without data; when an earlier map is still
  // there, it stays on screen and StaleNotice above it gets the load state.
  const content = () => {
    if (load.isLoading || load.isFirst) return <Loading text="Mapping hierarchical network..." />;
    if (!map) return <LoadFailed message={load.problem} onRetry={load.reload} />;
    if (map.users.length === 0)
      return (
        <EmptyState
          icon={<Network />}
          title="No account network found"
          sub="Verify user permissions or network assignments"
        />
      );
    if (view === "grid") return <MappingGrid users={map.users} {...shared} />;
    return <FlowTree roots={map.tree} open={open} onToggle={toggle} {...shared} />;
  };
  // Built once and placed in one of two spots: in the page header when there is room, otherwise in
  // a toolbar of its own. The expand and collapse buttons belong to the tree alone.
  const controls = (
    <>
      <SegmentedControl label="View" value={view} onChange={setView} options={VIEWS} />
      <div className="flex items-center gap-2 sm:ml-auto">
        {view === "tree" && (
          <>
            <Button
              size="small"
              title="Expand All Nodes"
              icon={<ChevronsUpDown className="size-4 max-sm:hidden" />}
              onClick={expandAll}
            >
              Expand
            </Button>
            <Button
              size="small"
              title="Collapse All Nodes"
              icon={<ChevronsDownUp className="size-4 max-sm:hidden" />}
              onClick={collapseAll}
            >
              Collapse
            </Button>
          </>
        )}
        <IconButton label="Export to Excel" onClick={() => exportExcel()}>
          {isExporting ? <Spinner /> : <Download />}
        </IconButton>
        <RefreshButton label="Refresh Data" load={load} disabledWhileLoading />
      </div>
    </>
  );
  // On a phone the badge moves from the count into the subtitle. The summary cards are left out
  // when a loaded response has no stats, but during the first load they hold their place with
  // NO_STATS marked as not known.
  return (
    <Page
      title="User Hierarchy Flow Map"
      icon={<Network aria-hidden="true" />}
      count={isPhone ? undefined : badge}
      subtitle={isPhone ? `${badge}: ${line}` : line}
      actions={hasRoom && controls}
    >
      {!hasRoom && <Toolbar>{controls}</Toolbar>}
      {(map?.stats || load.isFirst) && (
        <SummaryCards
          figures={summaryFigures(map?.stats ?? NO_STATS, levels, hasRoom)}
          isKnown={!load.isFirst}
        />
      )}
      <MapFilterBar levels={levels} filters={filters} onChange={setFilters} />
      {map && <StaleNotice load={load} />}
      <div className="flex flex-1 lg:min-h-64">
        {/* In a narrow window the whole page scrolls; the key makes the list look for its scroller again. */}
        <div key={String(isNarrow)} className="flex min-w-0 flex-1 flex-col lg:overflow-y-auto">
          {content()}
        </div>
        {chosen && <AccountPanel node={chosen} onChoose={choose} onClose={() => choose(undefined)} />}
      </div>
    </Page>
  );
}
