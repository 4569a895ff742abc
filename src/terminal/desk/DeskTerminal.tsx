import { Suspense } from "react";
import { CandleChart, READ_ONLY_RESULT } from "@/chart";
import { useKeys } from "@/core/overlay/layers";
import { DESK_PALETTES, usePalette } from "../palettes";
import { LoadProblem, Notice } from "../parts";
import { TerminalContext, useTerminal, useTerminalState } from "../state/terminal";
import { DepthOfMarket } from "./DepthOfMarket";
import { DeskMarketWatch } from "./DeskMarketWatch";
import { DeskOrderPanel } from "./DeskOrderPanel";
import { DeskStatusBar } from "./DeskStatusBar";
import { DeskToolbox } from "./DeskToolbox";
import { ContractSpecDialog, IndicatorPickerDialog } from "./dialogs";
import { ToolColumn } from "./ToolColumn";
import { TopBar } from "./TopBar";
import { type Desk, useDesk } from "./useDesk";

export default function DeskTerminal() {
  const terminal = useTerminalState({ noticeMs: 2800, onReadOnly: ({ notify }) => notify(READ_ONLY_RESULT) });
  return (
    <TerminalContext value={terminal}>
      <DeskLayout />
      <Notice notice={terminal.notice} className="bottom-10 flex justify-center" successClass="bg-brand" />
    </TerminalContext>
  );
}

function useShortcuts({ chart, newOrder, zoomIn, zoomOut }: Desk): void {
  useKeys((event) => {
    const { key, target } = event;
    const isTyping = target instanceof Element && target.matches("input, textarea");
    if (isTyping || event.ctrlKey || event.metaKey) return;
    if (key === "F9") {
      event.preventDefault();
      newOrder();
    } else if (key === "Escape") chart.clearTool();
    else if (key === "+" || key === "=") zoomIn();
    else if (key === "-") zoomOut();
  });
}

function DeskLayout() {
  const terminal = useTerminal();
  const { selected } = terminal;
  const palette = usePalette(DESK_PALETTES);
  const desk = useDesk();
  useShortcuts(desk);
  return (
    <main className="flex min-h-0 flex-1 flex-col bg-surface text-ink text-xs">
      <TopBar desk={desk} />
      <LoadProblem />
      <div className="flex min-h-0 flex-1">
        <ToolColumn desk={desk} />
        {selected && desk.side === "order" && (
          <DeskOrderPanel
            instrument={selected}
            pending={desk.modified}
            onClose={() => desk.toggleSide("order")}
            onDoneEditing={desk.stopModifying}
          />
        )}
        {selected && desk.side === "dom" && (
          <DepthOfMarket instrument={selected} onClose={() => desk.toggleSide("dom")} />
        )}
        <div className="flex min-w-0 flex-1 flex-col">
          <div className="min-h-0 flex-1">
            {selected ? (
              <Suspense>
                <CandleChart
                  {...desk.chart.props}
                  c={palette}
                  d={terminal}
                  symbol={selected.record}
                  showObjects={desk.showsObjects}
                  locked={desk.isLocked}
                  separators={desk.hasSeparators}
                  readOnly={terminal.readOnly}
                  notify={terminal.showNotice}
                  onObjects={desk.setObjects}
                />
              </Suspense>
            ) : (
              <p className="grid h-full place-items-center p-4 text-center text-muted text-sm">
                {terminal.emptyText("market", "Add a symbol to Market Watch to see its chart")}
              </p>
            )}
          </div>
          {desk.showsToolbox && <DeskToolbox desk={desk} />}
        </div>
        {desk.showsWatch && <DeskMarketWatch desk={desk} />}
      </div>
      <DeskStatusBar desk={desk} />
      {desk.isPickingIndicator && (
        <IndicatorPickerDialog chart={desk.chart} onClose={() => desk.setPickingIndicator(false)} />
      )}
      {desk.specified && (
        <ContractSpecDialog instrument={desk.specified} onClose={() => desk.specify(undefined)} />
      )}
    </main>
  );
}
