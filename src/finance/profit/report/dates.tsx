import { CalendarDays } from "lucide-react";
import { useState } from "react";
import { weekFromMonday } from "@/core/format/periods";
import { BottomSheet } from "@/core/overlay/BottomSheet";
import { DayField } from "@/core/period/DateRangePicker";
import { PeriodInputs } from "@/core/period/PeriodInputs";
import type { PeriodLoad } from "@/core/period/usePeriodLoad";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";

interface DatesProps {
  load: Pick<PeriodLoad<unknown>, "period" | "setPeriod" | "show">;
}

export const DateInputs = ({ load: { period, setPeriod, show } }: DatesProps) => (
  <>
    <PeriodInputs value={period} onChange={setPeriod} labels={["Date:", "to"]} />
    <Button variant="primary" onClick={() => show(period)}>
      Apply
    </Button>
    <Button onClick={() => show(weekFromMonday())}>Reset</Button>
  </>
);

export function DateSheet({ load: { period, setPeriod, show } }: DatesProps) {
  const [isOpen, setOpen] = useState(false);
  const showAndClose = (shown: typeof period) => {
    show(shown);
    setOpen(false);
  };
  return (
    <>
      <IconButton label="Select Date Range" onClick={() => setOpen(true)}>
        <CalendarDays />
      </IconButton>
      <BottomSheet
        open={isOpen}
        onClose={() => setOpen(false)}
        title="Select Date Range"
        footer={
          <>
            <Button size="large" onClick={() => showAndClose(weekFromMonday())}>
              Reset
            </Button>
            <Button size="large" variant="primary" onClick={() => showAndClose(period)}>
              Apply
            </Button>
          </>
        }
      >
        <div className="grid gap-3 min-[360px]:grid-cols-2">
          <DayField
            label="Start Date"
            value={period.start}
            onChange={(start) => setPeriod({ ...period, start })}
          />
          <DayField label="End Date" value={period.end} onChange={(end) => setPeriod({ ...period, end })} />
        </div>
      </BottomSheet>
    </>
  );
}
