import { CalendarDays } from "lucide-react";
import { type ReactNode, useState } from "react";
import { lastDays, month, untilToday, week } from "@/core/format/periods";
import { BottomSheet } from "@/core/overlay/BottomSheet";
import { PeriodInputs } from "@/core/period/PeriodInputs";
import { Timeframe } from "@/core/period/Timeframe";
import { useBelow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { FilterChips } from "@/core/ui/controls/FilterChips";
import { Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { FilterButton, SheetFooter } from "../frame/controls";
import type { ClientRecords } from "./useClientRecords";

interface DateRangeBarProps {
  records: Pick<ClientRecords, "inputs" | "edit" | "apply" | "reset">;
  sheetTitle: string;
  /** The search box. */
  children: ReactNode;
}

/** The search and the date range of a client's list. On phones the dates move into a sheet. */
export function DateRangeBar({ records, sheetTitle, children }: DateRangeBarProps) {
  const isCompact = useBelow("sm");
  return (
    <Toolbar>
      {children}
      {isCompact ? (
        <PhoneRange records={records} sheetTitle={sheetTitle} />
      ) : (
        <ToolbarEnd>
          <span className="flex items-center gap-1.5 text-xs font-medium text-muted @max-xl:hidden">
            <CalendarDays aria-hidden="true" className="size-4" />
            Date Range:
          </span>
          <PeriodInputs
            value={records.inputs}
            onChange={records.edit}
            labels={["Start Date", "End Date"]}
            labelsHidden
          />
          <Button variant="primary" onClick={records.apply}>
            Apply
          </Button>
          <Button onClick={records.reset}>Reset</Button>
        </ToolbarEnd>
      )}
    </Toolbar>
  );
}

const presets = () => [
  { label: "Today", period: lastDays(0) },
  { label: "This Week", period: week() },
  { label: "This Month", period: month() },
];

function PhoneRange({
  records: { inputs, edit, apply, reset },
  sheetTitle,
}: Omit<DateRangeBarProps, "children">) {
  const [isOpen, setOpen] = useState(false);
  const { start, end } = untilToday(inputs);
  const closeAfter = (action: () => void) => () => {
    action();
    setOpen(false);
  };
  return (
    <>
      <FilterButton title="Filter Date Range" isActive onClick={() => setOpen(true)} />
      <div className="w-full">
        <FilterChips
          chips={[{ label: `${start} → ${end}`, onRemove: reset }]}
          clearLabel="Reset"
          onClear={reset}
        />
      </div>
      <BottomSheet
        open={isOpen}
        onClose={() => setOpen(false)}
        title={sheetTitle}
        subtitle="Select timeframe & custom date range"
        footer={<SheetFooter clearLabel="Reset" onClear={closeAfter(reset)} onApply={closeAfter(apply)} />}
      >
        <Timeframe
          title="Timeframe Presets"
          datesTitle="Custom Date Range"
          presets={presets()}
          period={inputs}
          onChange={edit}
        />
      </BottomSheet>
    </>
  );
}
