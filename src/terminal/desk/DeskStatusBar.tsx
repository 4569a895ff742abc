/*
 * Draws the bar along the bottom of the desk: a hint or the active drawing tool on the left, the
 * account and chart details with a clock on the right. Links to bring back the toolbox and the
 * market watch appear only while those panes are hidden.
 */
import { useSession } from "@/core/session/session";
import { useCompanyName, useTerminal } from "../state/terminal";
import { toolLabel } from "./tools";
import type { DeskChart } from "./useDeskChart";
import type { Panes } from "./usePanes";
import { Clock } from "./widgets";

const HINT = "Double-click a symbol for New Order · right-click for Specification · F9 New Order";

export function DeskStatusBar({ chart, panes }: { chart: DeskChart; panes: Panes }) {
  const { selected } = useTerminal();
  const username = useSession((session) => session.username);
  const { tool } = chart.props;
  // Called as a function for its markup and not used as a component, so it must not contain hooks.
  const link = (label: string, show: () => void) => (
    <button type="button" onClick={show} className="text-brand hover:underline">
      {label}
    </button>
  );
  // `useCompanyName` is a hook called inside the markup. It runs at every render there; behind a
  // condition it would break React's order of hooks.
  return (
    <footer className="flex h-6 shrink-0 items-center gap-4 whitespace-nowrap border-line border-t bg-(--head) px-3 text-2xs text-muted">
      <span className="truncate">{tool ? `Drawing: ${toolLabel(tool)} · Esc to cancel` : HINT}</span>
      {!panes.showsToolbox && link("Show Toolbox", panes.toggleToolbox)}
      {!panes.showsWatch && link("Show Market Watch", panes.toggleWatch)}
      <span className="ml-auto">
        {useCompanyName()} · {username} · {selected && `${selected.name}, ${chart.timeframeLabel} · `}
        <Clock pattern="DD MMM HH:mm:ss" />
      </span>
    </footer>
  );
}
