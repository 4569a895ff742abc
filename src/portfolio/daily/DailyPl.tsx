/*
 * Shows a page of daily profit and loss as days, weeks or one month's calendar, with a summary and
 * a list of results. DailyPl holds the mode, the month and the picked day, and viewOf derives both
 * the rows and the summary from the loaded days on each render. Changing the mode or month
 * therefore only rearranges days that are already there. The trend bars belong to the day and week
 * modes, and the calendar takes their place in month mode.
 */
import dayjs from "dayjs";
import { CalendarDays } from "lucide-react";
import { useState } from "react";
import { today } from "@/core/format/periods";
import { useBrandStyle } from "@/core/ui/brand-style";
import { RefreshButton } from "@/core/ui/controls/RefreshButton";
import { RowCard } from "@/core/ui/display/RowCard";
import { BackHeader } from "@/core/ui/page/BackHeader";
import { StyledPage } from "@/core/ui/page/StyledPage";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { Loading } from "@/core/ui/states/Loading";
import { DailyPlMonthCalendar } from "./DailyPlMonthCalendar";
import { DailyPlTrendBars } from "./DailyPlTrendBars";
import type { DailyPlGroup, DailyPlMode } from "./days";
import { ResultLine, ResultSummary } from "./results";
import { useDailyPl } from "./useDailyPl";
import { TRENDS, viewOf } from "./views";

/**
 * Sets how much is loaded and also how far back the calendar may go: monthsBack runs from 0 to 11,
 * and beyond either end the calendar gets no handler.
 */
const MONTHS = 12;
const MODES = [
  ["day", "Day"],
  ["week", "Week"],
  ["month", "Month"],
] as const;

/**
 * Keeps no state of its own; the pressed button follows the mode that DailyPl passes in.
 */
function ModeSwitch({ mode, onChange }: { mode: DailyPlMode; onChange: (mode: DailyPlMode) => void }) {
  const { accent, onAccent, card, line } = useBrandStyle();
  return (
    <div className="flex rounded-xl border p-1" style={{ background: card, borderColor: line }}>
      {MODES.map(([value, label]) => (
        <button
          key={value}
          type="button"
          aria-pressed={value === mode}
          onClick={() => onChange(value)}
          className="h-9 flex-1 rounded-lg font-semibold text-muted text-sm transition-colors"
          style={value === mode ? { background: accent, color: onAccent } : undefined}
        >
          {label}
        </button>
      ))}
    </div>
  );
}

interface ResultListProps {
  load: ReturnType<typeof useDailyPl>;
  /**
   * Days or weeks according to the mode; in month mode they are the weeks of the chosen month.
   */
  rows: readonly DailyPlGroup[];
  mode: DailyPlMode;
  /**
   * Used in month mode alone, for the heading above the weeks.
   */
  monthName: string;
}

function ResultList({ load, rows, mode, monthName }: ResultListProps) {
  // The spinner is for the first load. During a reload the earlier days stay in view, since
  // load.days is not empty then.
  if (load.loading && load.days.length === 0) return <Loading />;
  // Tested before the rows, so after an error the retry replaces the list even if earlier days are
  // still held.
  if (load.error) return <LoadFailed title="Could not load" message={load.error} onRetry={load.reload} />;
  // Reached only without an error, so an empty list here means that there are no trades to show.
  // In month mode that concerns the chosen month, which the text says.
  if (rows.length === 0) {
    const sub = mode === "month" ? "No trades in this month" : "Your profit and loss shows here";
    return <EmptyState icon={<CalendarDays />} title="No trades" sub={sub} />;
  }
  return (
    <div className="grid grid-cols-1 gap-2">
      {mode === "month" && <h2 className="font-semibold text-muted text-sm">Weeks in {monthName}</h2>}
      <ul aria-label="Results" className="grid grid-cols-1 gap-2">
        {rows.map((row) => (
          <li key={row.key}>
            <RowCard>
              <ResultLine label={row.label} result={row} days={mode === "day" ? undefined : row.days} />
            </RowCard>
          </li>
        ))}
      </ul>
    </div>
  );
}

export default function DailyPl() {
  const load = useDailyPl(MONTHS);
  const [mode, setMode] = useState<DailyPlMode>("day");
  // Counted back from the current month, so 0 is this month and 1 the one before.
  const [monthsBack, setMonthsBack] = useState(0);
  // A day key from the calendar, or undefined while no day is picked.
  const [picked, setPicked] = useState<string>();
  // Goes to the first of the month before stepping back, because the calendar counts its squares
  // from that day. On 31 March with monthsBack 1 this gives 1 March and then 1 February.
  const month = dayjs(today()).startOf("month").subtract(monthsBack, "month");
  const { rows, summary } = viewOf(load.days, mode, month);

  // Drops the picked day, so that coming back to the calendar starts without a selection.
  const showMode = (next: DailyPlMode) => {
    setMode(next);
    setPicked(undefined);
  };
  // The picked day belongs to the month being left, so it is cleared together with the change.
  const showMonth = (back: number) => {
    setMonthsBack(back);
    setPicked(undefined);
  };

  // The button expects isLoading, while the hook calls it loading, hence the small object in
  // between.
  const refresh = <RefreshButton variant="brand" load={{ isLoading: load.loading, reload: load.reload }} />;
  return (
    <StyledPage>
      <BackHeader title="Daily P&L" border right={refresh} />
      <div className="mx-auto grid w-full max-w-5xl grid-cols-1 items-start gap-3 p-4 lg:grid-cols-2 lg:gap-5">
        <div className="grid grid-cols-1 gap-3">
          <ModeSwitch mode={mode} onChange={showMode} />
          <ResultSummary summary={summary} isKnown={load.isLoaded} />
          {mode !== "month" && rows.length > 0 && (
            <RowCard>
              <h2 className="mb-2 font-semibold text-sm">{TRENDS[mode].chartTitle}</h2>
              <DailyPlTrendBars rows={rows} tick={TRENDS[mode].tick} />
            </RowCard>
          )}
          {mode === "month" && (
            <RowCard>
              <DailyPlMonthCalendar
                days={load.days}
                month={month}
                picked={picked}
                onPick={setPicked}
                onPrevious={monthsBack < MONTHS - 1 ? () => showMonth(monthsBack + 1) : undefined}
                onNext={monthsBack > 0 ? () => showMonth(monthsBack - 1) : undefined}
              />
            </RowCard>
          )}
        </div>
        <ResultList load={load} rows={rows} mode={mode} monthName={month.format("MMMM")} />
      </div>
    </StyledPage>
  );
}
