/*
 * Lays out a list of accounts beside the records of the chosen one, and supplies the searchable
 * list itself. The frame holds no state: the caller owns the open tab and the chosen id, and hears
 * of clicks through callbacks. The pane keeps only its search text, filters the loaded accounts
 * with it, and shows either virtualised rows or a notice when nothing is left to list.
 */
import { Activity, Users } from "lucide-react";
import { type ReactNode, useMemo, useState } from "react";
import type { Load } from "../api/useLoad";
import { VirtualList } from "../table/VirtualList";
import { useBelow } from "../ui/breakpoints";
import { cx } from "../ui/cx";
import { Badge } from "../ui/display/Badge";
import { SearchBox } from "../ui/fields/SearchBox";
import { EmptyState } from "../ui/states/EmptyState";
import { LoadFailed } from "../ui/states/LoadFailed";
import { Loading } from "../ui/states/Loading";
import type { AccountRef } from "./chain";

export type DirectoryTab = "directory" | "details";

interface DirectoryFrameProps {
  /**
   * Stays mounted even while hidden, so a pane passed here keeps its own state, such as a typed
   * search.
   */
  pane: ReactNode;
  /** Hides the pane on wide windows. */
  paneHidden?: boolean;
  /** Below 768 px one side shows at a time, under two tabs. */
  tab: DirectoryTab;
  onTab: (tab: DirectoryTab) => void;
  directoryLabel: string;
  children: ReactNode;
}

/** The content of a `Page`: a list of accounts at the left and the chosen account's records beside it. */
export function DirectoryFrame({
  pane,
  paneHidden,
  tab,
  onTab,
  directoryLabel,
  children,
}: DirectoryFrameProps) {
  // Decides in script what the `md:` classes decide in CSS, so both must use the same breakpoint.
  // If they differed, a side could be invisible with no tab bar to bring it back.
  const isTabbed = useBelow("md");
  const tabs = [
    { key: "directory", label: directoryLabel, Icon: Users },
    { key: "details", label: "Execution Pipeline", Icon: Activity },
  ] as const;
  // Both sides keep their layout in one grid cell, so searches and scroll positions survive a change of tab.
  const sideClass = (side: DirectoryTab) =>
    cx("col-start-1 row-start-2 min-h-0", isTabbed && side !== tab && "invisible");
  // On narrow windows the tab bar takes the first, auto-sized row and both sides overlap in the
  // second. From `md` up the container is a flex row, where the sides' grid placement has no
  // effect and they stand next to each other.
  return (
    <div className="grid min-h-0 flex-1 grid-cols-1 grid-rows-[auto_minmax(0,1fr)] md:flex">
      {isTabbed && (
        <div className="flex shrink-0 border-b border-line bg-card">
          {tabs.map(({ key, label, Icon }) => (
            <button
              key={key}
              type="button"
              aria-pressed={key === tab}
              onClick={() => onTab(key)}
              className="flex h-10 flex-auto items-center justify-center gap-1.5 border-b-2 border-transparent text-sm font-medium text-muted -outline-offset-2 aria-pressed:border-brand aria-pressed:text-brand"
            >
              <Icon aria-hidden="true" className="size-4" />
              {label}
            </button>
          ))}
        </div>
      )}
      <div
        hidden={!isTabbed && paneHidden}
        className={cx(sideClass("directory"), "border-line md:w-64 md:flex-none md:border-r")}
      >
        {pane}
      </div>
      <div className={cx(sideClass("details"), "@container flex min-w-0 flex-1 flex-col overflow-y-auto")}>
        {children}
      </div>
    </div>
  );
}

interface AccountDirectoryPaneProps {
  title: string;
  directory: Load<AccountRef[]>;
  /**
   * Compared with each account's id to highlight its row; undefined highlights none.
   */
  chosenId: string | undefined;
  onChoose: (account: AccountRef) => void;
  /** Shows the names as stored, not in capitals. */
  keepCase?: boolean;
  /** A control at the end of each row. */
  action?: (account: AccountRef) => ReactNode;
}

/**
 * An empty user name also falls through to the name. Search and rows both use this, so the filter
 * matches the text a row displays.
 */
const nameOf = ({ username, name }: AccountRef) => username || name;

/** The searchable list of a `DirectoryFrame`. */
export function AccountDirectoryPane({
  title,
  directory,
  chosenId,
  onChoose,
  keepCase,
  action,
}: AccountDirectoryPaneProps) {
  const [search, setSearch] = useState("");
  // Filters on the client only; typing sends no request. The result is recomputed when the data or
  // the search text changes.
  const found = useMemo(() => {
    // " Rav " becomes "rav", which finds both "RAVI" and "gaurav". A blank search becomes "",
    // which is contained in every name, so the full list remains.
    const wanted = search.trim().toLowerCase();
    return (directory.data ?? []).filter((account) => nameOf(account).toLowerCase().includes(wanted));
  }, [directory.data, search]);
  // The badge shows "--" until data exists, which keeps "not loaded" apart from a 0 for a search
  // without matches. Rows whose id is empty get their position as key, such as "#4", so that they
  // do not share one key.
  return (
    <section aria-label={title} className="flex h-full flex-col bg-card">
      <header className="grid gap-2 border-b border-line p-3 lg:pl-5">
        <h2 className="flex items-center justify-between text-xs font-bold tracking-wide text-ink uppercase">
          {title}
          <Badge tone="brand">{directory.data ? found.length : "--"}</Badge>
        </h2>
        <SearchBox label="Filter username..." value={search} onChange={setSearch} />
      </header>
      <div className="min-h-0 flex-1 overflow-y-auto p-1.5 lg:pl-3">
        {found.length === 0 ? (
          <PaneNotice directory={directory} />
        ) : (
          <VirtualList
            items={found}
            itemKey={({ id }, index) => id || `#${index}`}
            height={52}
            load={directory}
          >
            {(account) => (
              <Entry
                account={account}
                isChosen={account.id === chosenId}
                keepCase={keepCase}
                onChoose={onChoose}
              >
                {action?.(account)}
              </Entry>
            )}
          </VirtualList>
        )}
      </div>
    </section>
  );
}

/**
 * Explains an empty list. The order of the checks matters: once data has arrived, a reload in
 * progress or a failed one no longer changes the notice, because an empty list then means that the
 * search or the directory has no match.
 */
function PaneNotice({
  directory: { isLoading, problem, failure, data, reload },
}: Pick<AccountDirectoryPaneProps, "directory">) {
  if (isLoading && !data) return <Loading text="Syncing Operator Nodes..." />;
  // Retrying calls the load's own `reload`.
  if (failure && !data)
    return <LoadFailed title="The accounts could not be loaded" message={problem} onRetry={reload} />;
  return <EmptyState title="No nodes matched search criteria" />;
}

interface EntryProps extends Pick<AccountDirectoryPaneProps, "onChoose" | "keepCase"> {
  account: AccountRef;
  isChosen: boolean;
  children: ReactNode;
}

/**
 * The row's `h-13` is 52 px at the default spacing and root font size, the same as the `height`
 * given to `VirtualList`. Change both together, or rows will overlap or leave gaps.
 */
function Entry({ account, isChosen, keepCase, onChoose, children }: EntryProps) {
  // The choose button and the action are siblings because a button must not contain another
  // control. A click on the action therefore does not choose the account.
  return (
    <div
      className={cx(
        "flex h-13 items-center rounded-lg pr-2",
        isChosen ? "bg-brand/10 ring-1 ring-brand/40 ring-inset" : "hover:bg-hover",
      )}
    >
      <button
        type="button"
        aria-current={isChosen}
        onClick={() => onChoose(account)}
        className="h-full min-w-0 flex-1 rounded-lg px-2.5 text-left -outline-offset-2"
      >
        <span
          className={cx(
            "flex items-center gap-1.5 text-dense font-semibold",
            isChosen ? "text-brand" : "text-ink",
            !keepCase && "uppercase",
          )}
        >
          <span className="truncate">{nameOf(account)}</span>
          {isChosen && <span className="size-1.5 shrink-0 rounded-full bg-brand" />}
        </span>
        <span className="block text-2xs text-muted">ID #{account.id || "—"}</span>
      </button>
      {children}
    </div>
  );
}
