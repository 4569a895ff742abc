/*
 * Lets the user pick the report's period, as inline fields or in a bottom sheet. Both edit the
 * period held by `load` and start loading only through `show`: "Apply" passes the edited period,
 * "Reset" a fresh default week.
 */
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

/**
 * An empty date is an empty string and stops the load, so the inline field can be cleared and
 * retyped without a request for half a period.
 */
const apply = ({ period, show }: DatesProps["load"]) => {
  if (period.start && period.end) show(period);
};

export const DateInputs = ({ load }: DatesProps) => (
  <>
    <PeriodInputs value={load.period} onChange={load.setPeriod} labels={["Date:", "to"]} mayBeEmpty />
    <Button variant="primary" onClick={() => apply(load)}>
      Apply
    </Button>
    <Button onClick={() => load.show(weekFromMonday())}>Reset</Button>
  </>
);

export function DateSheet({ load }: DatesProps) {
  const { period, setPeriod } = load;
  // Only the open state is local. Edited dates live in `load`, so they are still there after the
  // sheet is closed without "Apply".
  const [isOpen, setOpen] = useState(false);
  // Computes the week at the moment of the click and loads it whatever the fields hold.
  const reset = () => {
    load.show(weekFromMonday());
    setOpen(false);
  };
  // The sheet closes in either case; with an empty date no load is started.
  const applyAndClose = () => {
    apply(load);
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
            <Button size="large" onClick={reset}>
              Reset
            </Button>
            <Button size="large" variant="primary" onClick={applyAndClose}>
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
