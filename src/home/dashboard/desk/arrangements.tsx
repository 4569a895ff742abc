/*
 * Offers three ways to lay out the dashboard's blocks side by side or stacked, listed in
 * ARRANGEMENTS for the buttons and the page to use. Each view draws a BlockPanel for offered
 * blocks alone and passes the same dashboard on. They differ in where height is limited: by a
 * class on each list, or by the share a panel gets of the window.
 */
import { Columns2, Columns3, Rows3 } from "lucide-react";
import { cx } from "@/core/ui/cx";
import type { BlockKey } from "../blocks";
import type { Dashboard } from "../useDashboard";
import { BlockPanel } from "./BlockPanel";

interface ArrangementProps {
  dashboard: Dashboard;
}

/** Takes the rest of the window; in a narrow one the page scrolls instead. */
const FULL_HEIGHT = "flex flex-col gap-2 lg:min-h-0 lg:flex-1 lg:flex-row";

/**
 * Keeps the offered order and makes a new array, so the dashboard's own list stays as it is.
 */
const sideBlocks = ({ offered }: Dashboard): BlockKey[] => offered.filter((block) => block !== "TRADES");

/**
 * Each block has a list of limited height, trades the tallest, and the grid itself scrolls in a
 * wide window.
 */
function Stacked({ dashboard }: ArrangementProps) {
  const { offered } = dashboard;
  // The two blocks share a row just when both are offered. With TRANSACTIONS but no FSQ, isHalf is
  // false and the block spans both columns, so no half stays empty.
  const hasPair = offered.includes("TRANSACTIONS") && offered.includes("FSQ");
  const isHalf = (block: BlockKey) => hasPair && (block === "TRANSACTIONS" || block === "FSQ");
  return (
    <div className="grid auto-rows-max grid-cols-2 gap-2 lg:min-h-0 lg:overflow-y-auto">
      {offered.map((block) => (
        <BlockPanel
          key={block}
          block={block}
          dashboard={dashboard}
          className={cx("col-span-2", isHalf(block) && "lg:col-span-1")}
          listClass={block === "TRADES" ? "max-h-[380px]" : "max-h-[220px]"}
        />
      ))}
    </div>
  );
}

/**
 * Trades fill the height of their column, while the other blocks have limited lists and scroll
 * together beside them. If either side has no blocks, its column is left out and the other takes
 * the width.
 */
function Split({ dashboard }: ArrangementProps) {
  const side = sideBlocks(dashboard);
  return (
    <div className={FULL_HEIGHT}>
      {dashboard.offered.includes("TRADES") && (
        <BlockPanel block="TRADES" dashboard={dashboard} className="lg:flex-7 xl:flex-8" />
      )}
      {side.length > 0 && (
        <div className="grid min-w-0 auto-rows-max gap-2 lg:flex-5 lg:overflow-y-auto xl:flex-4">
          {side.map((block) => (
            <BlockPanel key={block} block={block} dashboard={dashboard} listClass="max-h-[240px]" />
          ))}
        </div>
      )}
    </div>
  );
}

/**
 * Up to three columns in a wide window. No panel gets a listClass, so those in the last column
 * share its height evenly.
 */
function ProBoard({ dashboard }: ArrangementProps) {
  const { offered } = dashboard;
  // Takes whatever has no column of its own: TRADES, TRANSACTIONS, FSQ and MARGIN_CALLS leave FSQ
  // and MARGIN_CALLS. A new kind of block would land here too.
  const risks = sideBlocks(dashboard).filter((block) => block !== "TRANSACTIONS");
  return (
    <div className={FULL_HEIGHT}>
      {offered.includes("TRADES") && (
        <BlockPanel block="TRADES" dashboard={dashboard} className="lg:flex-1 xl:flex-2" />
      )}
      {offered.includes("TRANSACTIONS") && (
        <BlockPanel block="TRANSACTIONS" dashboard={dashboard} className="lg:flex-1" />
      )}
      {risks.length > 0 && (
        <div className="flex min-w-0 flex-col gap-2 lg:flex-1">
          {risks.map((block) => (
            <BlockPanel key={block} block={block} dashboard={dashboard} className="lg:flex-1" />
          ))}
        </div>
      )}
    </div>
  );
}

/** How the blocks are laid out while all are shown. The values are stored on the device. */
export const ARRANGEMENTS = [
  { value: "DEFAULT", label: "Stacked View", Icon: Rows3, View: Stacked },
  { value: "SPLIT_TX", label: "Split View", Icon: Columns2, View: Split },
  { value: "PRO_TRADER", label: "Pro Board", Icon: Columns3, View: ProBoard },
] as const;
