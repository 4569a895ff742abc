/*
 * Shows the trade report as a full screen with one tab per section. The history and the date range
 * come from the terminal's state, are reduced to one report, and that report is handed to the
 * chosen section. Until the history is loaded, a placeholder text takes the section's place and
 * the number of deals is left out.
 */
import { X } from "lucide-react";
import { useMemo, useState } from "react";
import { centreInRow } from "@/core/ui/centre-in-row";
import { tradeReport } from "../../model/report";
import { LoadProblem, TextScroller } from "../../parts";
import { useTerminal } from "../../state/terminal";
import { HeaderIconButton, SCROLLER } from "../ui/bars";
import { TerminalScreen } from "../ui/overlays";
import { EmptyText } from "../ui/rows";
import { REPORT_SECTIONS } from "./sections";

type Tab = keyof typeof REPORT_SECTIONS;
/**
 * Object.keys returns plain strings, hence the cast. The tabs follow the order in which the
 * sections are written.
 */
const TABS = Object.keys(REPORT_SECTIONS) as Tab[];

/**
 * The scroller is keyed by the tab, so each change of tab mounts a new one that starts at the top.
 * The ref moves to the selected button, which brings it into view in the scrolling tab row.
 */
export function TerminalReport({ onClose }: { onClose: () => void }) {
  const { history, range, loaded, emptyText } = useTerminal();
  const { start, end } = range;
  const [tab, setTab] = useState<Tab>("Summary");
  // Depends on the two ends and not on the range object, so a new object with the same days does
  // not calculate the report again.
  const report = useMemo(() => tradeReport(history, { start, end }), [history, start, end]);
  const Section = REPORT_SECTIONS[tab];
  return (
    <TerminalScreen label="Trade report" onClose={onClose}>
      <header className="flex h-12 shrink-0 items-center border-line border-b bg-(--head) pr-1.5">
        <div role="tablist" className="no-scrollbar relative flex h-full flex-1 overflow-x-auto">
          {TABS.map((name) => (
            <button
              key={name}
              type="button"
              ref={name === tab ? centreInRow : undefined}
              role="tab"
              aria-selected={name === tab}
              onClick={() => setTab(name)}
              className="shrink-0 border-transparent border-b-2 px-3 font-medium text-dense text-muted -outline-offset-2 aria-selected:border-brand aria-selected:text-brand"
            >
              {name}
            </button>
          ))}
        </div>
        <HeaderIconButton label="Close report" icon={X} onClick={onClose} />
      </header>
      <LoadProblem />
      <p className="border-line border-b bg-page px-4 py-1.5 text-muted text-xs">
        {start} – {end}
        {loaded.history && ` · ${report.deals} closed deals`}
      </p>
      <TextScroller key={tab} role="tabpanel" className={SCROLLER}>
        <div className="mx-auto grid max-w-lg grid-cols-1 gap-4 p-4">
          {loaded.history ? <Section report={report} /> : <EmptyText>{emptyText("history", "")}</EmptyText>}
        </div>
      </TextScroller>
    </TerminalScreen>
  );
}
