/*
 * Frames one block of the desk view: a header with title and filter above a scrolling list. The
 * fund filter lives here and goes to both BlockFilter, which changes it, and BlockList, which
 * applies to it; everything else comes from the shared dashboard. For trades, BlockList calls back
 * with the rows and the panel draws them as MarketOrders.
 */
import { useState } from "react";
import { useOwnPlace } from "@/core/table/useOwnPlace";
import { cx } from "@/core/ui/cx";
import { BlockFilter } from "../BlockFilter";
import { BlockList } from "../BlockList";
import { BLOCKS, type BlockKey } from "../blocks";
import type { FundKindFilter } from "../filters";
import type { Dashboard } from "../useDashboard";
import { MarketOrders } from "./MarketOrders";

/**
 * The two classes go to different elements: className places the panel in its arrangement,
 * listClass reaches the scrolling list inside it.
 */
interface BlockPanelProps {
  block: BlockKey;
  dashboard: Dashboard;
  className?: string;
  /** Limits the height of the list. */
  listClass?: string;
}

/**
 * The root must stay a section element: MarketOrders climbs to the nearest one and measures its
 * width to choose between table and compact rows. Without listClass the list just fills the
 * panel's height, and the extra height during the first load does not apply.
 */
export function BlockPanel({ block, dashboard, className, listClass }: BlockPanelProps) {
  // Starts at "all" whenever the panel mounts, and is not shared with other panels.
  const [fundFilter, setFundFilter] = useState<FundKindFilter>("all");
  const { title } = BLOCKS[block].desk;
  return (
    <section
      ref={useOwnPlace(dashboard.placeOf(block))}
      aria-label={title}
      className={cx(
        "flex min-h-0 min-w-0 flex-col overflow-hidden rounded-xl border border-line bg-card",
        className,
      )}
    >
      <header className="flex min-h-10 shrink-0 flex-wrap items-center justify-between gap-x-3 border-line border-b py-1 pr-1.5 pl-3">
        <h2 className="py-1 font-semibold text-dense">{title}</h2>
        <BlockFilter
          block={block}
          layout="desk"
          dashboard={dashboard}
          fundFilter={fundFilter}
          onFundFilter={setFundFilter}
        />
        {block === "MARGIN_CALLS" && (
          <p className="flex items-center gap-1.5 pr-1.5 font-semibold text-2xs text-sell">
            <span className="size-2 rounded-full bg-sell motion-safe:animate-pulse" />
            {dashboard.countOf(block)} Active
          </p>
        )}
      </header>
      <div
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard must be able to scroll it
        tabIndex={0}
        className={cx(
          "isolate flex min-h-0 grow flex-col overflow-y-auto -outline-offset-2",
          listClass,
          // As high as its limit allows, so that the blocks below stay where they are when the rows come.
          listClass && dashboard.load.isFirst && "h-dvh",
        )}
      >
        <BlockList
          block={block}
          layout="desk"
          dashboard={dashboard}
          fundFilter={fundFilter}
          renderTrades={(trades) => <MarketOrders trades={trades} dashboard={dashboard} />}
        />
      </div>
    </section>
  );
}
