/*
 * Turns one dashboard block into its loading text, its empty text or its rows. BLOCKS gives both
 * the texts and the name of the list in the summary that decides whether the block is empty.
 * Trades go back to the caller to be drawn, while the other blocks pass through Rows into a
 * virtual list with a card per entry.
 */
import type { ReactNode } from "react";
import type { Keyed } from "@/core/table/keyed";
import { VirtualList } from "@/core/table/VirtualList";
import { Loading } from "@/core/ui/states/Loading";
import { BLOCKS, type BlockKey } from "./blocks";
import { FinanceCard } from "./cards/FinanceCard";
import { MarginCallCard } from "./cards/MarginCallCard";
import { SquareOffLogCard } from "./cards/SquareOffLogCard";
import { type FundKindFilter, filterFunds } from "./filters";
import type { HomeSummary, HomeTradeEntry } from "./summary";
import type { Dashboard } from "./useDashboard";

interface RowsProps<Entry> extends Pick<Dashboard, "load"> {
  entries: readonly Keyed<Entry>[];
  children: (entry: Entry) => ReactNode;
}

/**
 * The comma in `<Entry,>` makes a .tsx file read it as a type parameter and not as a JSX tag. The
 * key comes from the Keyed wrapper, so entries need no id of their own.
 */
export const Rows = <Entry,>({ entries, load, children }: RowsProps<Entry>) => (
  <div data-figures="">
    <VirtualList
      items={entries}
      itemKey={({ key }) => key}
      height={60}
      load={load}
      className="divide-y divide-line"
    >
      {children}
    </VirtualList>
  </div>
);

interface BlockListProps {
  block: BlockKey;
  layout: "desk" | "phone";
  dashboard: Dashboard;
  fundFilter: FundKindFilter;
  /** Each layout has its own form for the trades. */
  renderTrades: (trades: readonly Keyed<HomeTradeEntry>[]) => ReactNode;
}

/** The entries of a block, or its loading or empty text. */
export function BlockList({ block, layout, dashboard, fundFilter, renderTrades }: BlockListProps) {
  // Filters a copy, so the dashboard's own summary stays whole. As the emptiness test below uses
  // this copy, a filter that leaves no funds brings up the empty text even if the summary has
  // some.
  const lists: HomeSummary = {
    ...dashboard.summary,
    funds: filterFunds(dashboard.summary.funds, fundFilter),
  };
  const { empty, emptyHint, loading = "Loading…" } = BLOCKS[block][layout];
  // Has to come before the emptiness test: a list still waiting for its first load would otherwise
  // be announced as empty.
  if (dashboard.load.isFirst) return <Loading text={loading} />;
  if (lists[BLOCKS[block].list].length === 0)
    return (
      <p className="flex flex-1 flex-col items-center justify-center gap-0.5 px-4 py-7 text-center text-muted text-sm">
        {empty}
        {emptyHint && <span className="text-xs">{emptyHint}</span>}
      </p>
    );
  // There is no default case, so a new BlockKey needs a case here as well as its entry in BLOCKS.
  switch (block) {
    case "TRADES":
      return renderTrades(lists.trades);
    case "TRANSACTIONS":
      return (
        <Rows load={dashboard.load} entries={lists.funds}>
          {(entry) => <FinanceCard entry={entry} />}
        </Rows>
      );
    case "FSQ":
      return (
        <Rows load={dashboard.load} entries={lists.squareOffs}>
          {(entry) => <SquareOffLogCard entry={entry} />}
        </Rows>
      );
    case "MARGIN_CALLS":
      return (
        <Rows load={dashboard.load} entries={lists.marginCalls}>
          {(entry) => <MarginCallCard entry={entry} />}
        </Rows>
      );
  }
}
