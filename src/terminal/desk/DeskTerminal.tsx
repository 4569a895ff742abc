/*
 * Builds the desk layout: top bar, drawing tools, an optional side panel, the chart with the
 * toolbox below it, the market watch and the status bar. The outer component creates the terminal
 * state and provides it through context, and the layout inside reads it from there. The chart,
 * side panel and pane states are created once in the layout and handed to the parts, which is how
 * a press in one part changes another. Keyboard shortcuts act on those same objects.
 */
import { CandleChart, READ_ONLY_RESULT } from "@/chart";
import { LazyBoundary } from "@/core/lazy";
import { useKeys } from "@/core/overlay/layers";
import { DESK_PALETTES, usePalette } from "../palettes";
import { LoadProblem, Notice } from "../parts";
import { TerminalContext, useTerminal, useTerminalState } from "../state/terminal";
import { DepthOfMarket } from "./DepthOfMarket";
import { DeskMarketWatch } from "./DeskMarketWatch";
import { DeskOrderPanel } from "./DeskOrderPanel";
import { DeskStatusBar } from "./DeskStatusBar";
import { DeskToolbox } from "./DeskToolbox";
import { ToolColumn } from "./ToolColumn";
import { TopBar } from "./TopBar";
import { type DeskChart, useDeskChart } from "./useDeskChart";
import { usePanes } from "./usePanes";
import { type SidePanelState, useSidePanel } from "./useSidePanel";

/**
 * `DeskLayout` is a component of its own because `useTerminal` reads the context, which exists
 * only below the provider drawn here.
 */
export default function DeskTerminal() {
  // Notices last 2800 ms, or 2.8 seconds. The `onReadOnly` callback answers with the chart's
  // standard read-only result as a notice.
  const terminal = useTerminalState({ noticeMs: 2800, onReadOnly: ({ notify }) => notify(READ_ONLY_RESULT) });
  return (
    <TerminalContext value={terminal}>
      <DeskLayout />
      <Notice notice={terminal.notice} className="bottom-10 flex justify-center" successClass="bg-brand" />
    </TerminalContext>
  );
}

/**
 * F9 opens a new order, Escape drops the drawing tool, and plus and minus zoom the chart. Only F9
 * has its default action prevented.
 */
function useShortcuts({ clearTool, zoomIn, zoomOut }: DeskChart, { newOrder }: SidePanelState): void {
  useKeys((event) => {
    const { key, target } = event;
    // Keys pressed in a text field belong to the field; otherwise a "-" typed there would also
    // zoom the chart. The target may be something other than an element, which has no `matches`.
    const isTyping = target instanceof Element && target.matches("input, textarea");
    // Leaves combinations such as Ctrl and plus to the browser, which zooms the page with them.
    if (isTyping || event.ctrlKey || event.metaKey) return;
    if (key === "F9") {
      event.preventDefault();
      newOrder();
    } else if (key === "Escape") clearTool();
    else if (key === "+" || key === "=") zoomIn();
    else if (key === "-") zoomOut();
  });
}

/**
 * Owns the state that the parts share, so hiding a pane or closing a side panel does not throw
 * that state away.
 */
function DeskLayout() {
  const terminal = useTerminal();
  const { selected } = terminal;
  const palette = usePalette(DESK_PALETTES);
  const chart = useDeskChart();
  const sidePanel = useSidePanel();
  const panes = usePanes();
  useShortcuts(chart, sidePanel);
  // `shown` has one value at a time, so the order panel and the depth of market never appear
  // together, and both need a selected symbol. The order panel has no key, so it stays mounted
  // when the symbol changes or an edit ends, and its ticket has to follow the new props. The chart
  // has a lazy boundary of its own, which lets the rest of the desk be used while it loads.
  return (
    <main className="flex min-h-0 flex-1 flex-col bg-surface text-ink text-xs">
      <TopBar chart={chart} sidePanel={sidePanel} panes={panes} />
      <LoadProblem />
      <div className="flex min-h-0 flex-1">
        <ToolColumn chart={chart} sidePanel={sidePanel} />
        {selected && sidePanel.shown === "order" && (
          <DeskOrderPanel
            instrument={selected}
            pending={sidePanel.modified}
            onClose={() => sidePanel.toggle("order")}
            onDoneEditing={sidePanel.stopModifying}
          />
        )}
        {selected && sidePanel.shown === "dom" && (
          <DepthOfMarket instrument={selected} onClose={() => sidePanel.toggle("dom")} />
        )}
        <div className="flex min-w-0 flex-1 flex-col">
          <div className="min-h-0 flex-1">
            {selected ? (
              <LazyBoundary>
                <CandleChart
                  {...chart.props}
                  c={palette}
                  d={terminal}
                  symbol={selected}
                  readOnly={terminal.readOnly}
                  notify={terminal.showNotice}
                  visit="desk"
                />
              </LazyBoundary>
            ) : (
              <p className="grid h-full place-items-center p-4 text-center text-muted text-sm">
                {terminal.emptyText("market", "Add a symbol to Market Watch to see its chart")}
              </p>
            )}
          </div>
          {panes.showsToolbox && <DeskToolbox panes={panes} sidePanel={sidePanel} />}
        </div>
        {panes.showsWatch && <DeskMarketWatch panes={panes} sidePanel={sidePanel} />}
      </div>
      <DeskStatusBar chart={chart} panes={panes} />
    </main>
  );
}
