/*
 * Shows the home page's activity on a phone: section chips and, below them, one block after
 * another. ActivityCard holds the fund filter and takes the section from the dashboard; each Block
 * draws its list and opens a detail sheet for the trade that is tapped. A choice of chip goes
 * through the dashboard's setSection and comes back as the new section.
 */
import { useState } from "react";
import { useOwnPlace } from "@/core/table/useOwnPlace";
import { cx } from "@/core/ui/cx";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { StaleNotice } from "@/core/ui/states/StaleNotice";
import { BlockFilter } from "../BlockFilter";
import { BlockList, Rows } from "../BlockList";
import { BLOCK_KEYS, BLOCKS, type BlockKey, type HomeSection } from "../blocks";
import type { FundKindFilter } from "../filters";
import type { HomeTradeEntry } from "../summary";
import type { Dashboard } from "../useDashboard";
import { PhoneTradeRow } from "./PhoneTradeRow";
import { TradeDetailSheet } from "./TradeDetailSheet";

/**
 * On a failure the message replaces chips, notice and blocks, and the heading stays. The fund
 * filter outlives this too, because its state is in the card and not in the part that is replaced.
 */
export function ActivityCard({ dashboard }: { dashboard: Dashboard }) {
  const { load, section } = dashboard;
  // Kept here, since a block unmounts while another section is shown.
  const [fundFilter, setFundFilter] = useState<FundKindFilter>("all");
  // "ALL" goes through BLOCK_KEYS, not the offered blocks, so a block without a chip still appears
  // with its title and count. A single section becomes a list of one, which lets both cases share
  // the same code.
  return (
    <section className="isolate mx-3 mt-2 overflow-hidden rounded-xl border border-line bg-card">
      <header className="flex items-center justify-between gap-2 px-3 py-2.5">
        <h2 className="font-bold text-md">Activity</h2>
        <p className="text-2xs text-muted">Live · updates on every trade</p>
      </header>
      {dashboard.hasFailed ? (
        <LoadFailed message={load.problem} onRetry={load.reload} />
      ) : (
        <>
          <SectionChips dashboard={dashboard} />
          <StaleNotice load={load} />
          {(section === "ALL" ? BLOCK_KEYS : [section]).map((block) => (
            <Block
              key={block}
              block={block}
              dashboard={dashboard}
              fundFilter={fundFilter}
              onFundFilter={setFundFilter}
            />
          ))}
        </>
      )}
    </section>
  );
}

interface BlockProps {
  block: BlockKey;
  dashboard: Dashboard;
  fundFilter: FundKindFilter;
  /**
   * Changes the state in ActivityCard; the block keeps no filter of its own.
   */
  onFundFilter: (filter: FundKindFilter) => void;
}

/**
 * One block with its heading, filter and list. The trade rows are drawn here through renderTrades,
 * because a tap on them has to set this block's selection.
 */
function Block({ block, dashboard, fundFilter, onFundFilter }: BlockProps) {
  // Holds the trade itself, not its key. The open sheet therefore keeps the trade as it was when
  // tapped, even if a filter or a new load takes it out of the list. Undefined means that no sheet
  // is open, and the selection is lost when the block unmounts.
  const [selected, setSelected] = useState<HomeTradeEntry>();
  const { title } = BLOCKS[block].phone;
  return (
    <section ref={useOwnPlace(dashboard.placeOf(block))} aria-label={title} className="border-line border-t">
      <header className="grid gap-1 px-3 pt-2.5 pb-1.5">
        <h3 className="font-semibold text-sm">
          <span>{title}</span> <span className="ml-1 font-medium text-muted">{dashboard.countOf(block)}</span>
        </h3>
        <BlockFilter
          block={block}
          layout="phone"
          dashboard={dashboard}
          fundFilter={fundFilter}
          onFundFilter={onFundFilter}
        />
      </header>
      <BlockList
        block={block}
        layout="phone"
        dashboard={dashboard}
        fundFilter={fundFilter}
        renderTrades={(trades) => (
          <Rows load={dashboard.load} entries={trades}>
            {(trade) => <PhoneTradeRow trade={trade} onSelect={() => setSelected(trade)} />}
          </Rows>
        )}
      />
      {selected && <TradeDetailSheet trade={selected} onClose={() => setSelected(undefined)} />}
    </section>
  );
}

/**
 * The chips share the width in equal columns, however many blocks are offered. "ALL" has no entry
 * of its own in the block texts and no count, so it is handled apart from the rest.
 */
function SectionChips({ dashboard: { offered, section, setSection, countOf } }: { dashboard: Dashboard }) {
  const chips: HomeSection[] = ["ALL", ...offered];
  return (
    <fieldset
      aria-label="Sections"
      className="mx-2 mb-2 grid min-w-0 auto-cols-fr grid-flow-col rounded-lg bg-well p-0.5"
    >
      {chips.map((key) => (
        <button
          key={key}
          type="button"
          aria-pressed={key === section}
          onClick={() => setSection(key)}
          className={cx(
            "min-h-11 rounded-md py-1 font-semibold text-3xs leading-tight -outline-offset-2 sm:text-xs",
            key === section ? "bg-surface shadow-sm dark:bg-line" : "text-muted",
          )}
        >
          {key === "ALL" ? <span className="text-xs">All</span> : BLOCKS[key].phone.chip}{" "}
          {key !== "ALL" && <span className="block text-ink text-xs tabular-nums">{countOf(key)}</span>}
        </button>
      ))}
    </fieldset>
  );
}
