/*
 * Lays out the home page for the desk: tiles on top, then the section chips with the arrangement
 * buttons, then the content. The dashboard holds the chosen section and the loaded data, while the
 * arrangement is a stored choice of its own. Choosing a chip changes the section, and content()
 * then shows either that block alone or all offered blocks in the current arrangement.
 */
import { Activity } from "lucide-react";
import { useStoredChoice } from "@/core/platform/useStoredChoice";
import { cx } from "@/core/ui/cx";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { StaleNotice } from "@/core/ui/states/StaleNotice";
import { BLOCKS, type HomeSection } from "../blocks";
import { FilterButtons } from "../FilterButtons";
import type { Dashboard } from "../useDashboard";
import { ARRANGEMENTS } from "./arrangements";
import { BlockPanel } from "./BlockPanel";
import { Tiles } from "./Tiles";

/**
 * Built once, outside the component, since the icons and labels do not depend on its state.
 */
const ARRANGEMENT_BUTTONS = ARRANGEMENTS.map(({ value, label, Icon }) => ({
  value,
  label: (
    <>
      <Icon aria-hidden="true" className="size-3.5" />
      {label}
    </>
  ),
}));

export function HomeDesk({ dashboard }: { dashboard: Dashboard }) {
  const { load, section, offered } = dashboard;
  const [stored, setArrangement] = useStoredChoice("home_layout");
  // A stored value that matches no arrangement, or none at all, falls back to the first one,
  // Stacked View.
  const arrangement = ARRANGEMENTS.find(({ value }) => value === stored) ?? ARRANGEMENTS[0];

  // The order of the checks matters. A failure wins over everything; a chosen section is shown
  // even if it is not among the offered ones; the empty state is left for "ALL" with nothing
  // offered.
  function content() {
    if (dashboard.hasFailed) return <LoadFailed message={load.problem} onRetry={load.reload} />;
    if (section !== "ALL") return <BlockPanel block={section} dashboard={dashboard} className="flex-1" />;
    if (offered.length > 0) return <arrangement.View dashboard={dashboard} />;
    return (
      <EmptyState
        icon={<Activity />}
        title="No activity yet"
        sub="Trades, deposits, square-offs and margin calls of your accounts appear here as they happen."
      />
    );
  }

  // Tiles and chips stand outside content(), so they stay in place when loading has failed. The
  // arrangement buttons appear for "ALL" alone, because a single block has nothing to arrange.
  return (
    <div className="flex min-h-full flex-col gap-2 bg-page py-3 pr-3 pl-5 lg:h-full">
      <h1 className="sr-only">Home</h1>
      <Tiles counts={load.data?.counts} />
      <div className="flex shrink-0 flex-wrap items-center justify-between gap-x-2 gap-y-1">
        <SectionChips dashboard={dashboard} />
        {section === "ALL" && (
          <div className="rounded-md bg-card max-md:hidden">
            <FilterButtons
              label="Arrangement"
              options={ARRANGEMENT_BUTTONS}
              value={arrangement.value}
              onChange={setArrangement}
            />
          </div>
        )}
      </div>
      {load.data && <StaleNotice load={load} />}
      {content()}
    </div>
  );
}

/**
 * The chips follow the order of the offered blocks, with "ALL" in front. "ALL" is a section but
 * not a block, so it is sorted out before BLOCKS and countOf are asked for a title or a count.
 */
function SectionChips({ dashboard: { offered, section, setSection, countOf } }: { dashboard: Dashboard }) {
  const chips: HomeSection[] = ["ALL", ...offered];
  return (
    <fieldset aria-label="Sections" className="flex flex-wrap gap-1.5">
      {chips.map((key) => (
        <button
          key={key}
          type="button"
          aria-pressed={key === section}
          onClick={() => setSection(key)}
          className={cx(
            "flex h-7 items-center gap-1.5 rounded-full border px-3 font-semibold text-xs",
            key === section
              ? "border-transparent bg-brand text-on-brand"
              : "border-line bg-card text-muted hover:text-ink",
          )}
        >
          {key === "ALL" ? "All" : BLOCKS[key].desk.chip}{" "}
          {key !== "ALL" && (
            <span className={cx("tabular-nums", key !== section && "text-ink")}>{countOf(key)}</span>
          )}
        </button>
      ))}
    </fieldset>
  );
}
