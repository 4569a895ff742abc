/*
 * Lets the user choose a first and last day in a bottom sheet, by preset or by hand, and passes
 * the pair to `onApply`. Changes are kept in a local draft that takes precedence over the `start`
 * and `end` props. Closing and applying both discard the draft, so the next opening starts from
 * the props again.
 */
import { useState } from "react";
import { formatPeriod, lastDays, month, type Period, today, week, yesterday } from "../format/periods";
import { Button } from "../ui/Button";
import { BottomSheet } from "./BottomSheet";
import { PeriodFields } from "./PeriodFields";

interface DateRangePickerProps {
  open: boolean;
  onClose: () => void;
  title?: string;
  /** "YYYY-MM-DD"; today when missing. */
  start?: string;
  end?: string;
  applyLabel?: string;
  /** The caller closes it. */
  onApply: (start: string, end: string) => void;
}

export function DateRangePicker({
  open,
  onClose,
  title = "Choose dates",
  start,
  end,
  applyLabel = "Apply",
  onApply,
}: DateRangePickerProps) {
  // Undefined until the first change; until then the sheet follows the props.
  const [edited, setEdited] = useState<Period>();
  const period = edited ?? { start: start || today(), end: end || today() };
  // Comparing strings works because zero-padded "YYYY-MM-DD" sorts in date order. Equal days pass,
  // giving a range of one day.
  const isReversed = period.start > period.end;
  const close = () => {
    setEdited(undefined);
    onClose();
  };
  const apply = () => {
    setEdited(undefined);
    onApply(period.start, period.end);
  };
  return (
    <BottomSheet
      open={open}
      onClose={close}
      title={title}
      subtitle={formatPeriod(period)}
      footer={
        <>
          <Button size="large" onClick={close}>
            Cancel
          </Button>
          <Button size="large" variant="primary" disabled={isReversed} onClick={apply}>
            {applyLabel}
          </Button>
        </>
      }
    >
      <PeriodFields
        value={period}
        onChange={setEdited}
        presets={[
          { label: "Today", period: lastDays(0) },
          { label: "Yesterday", period: yesterday() },
          { label: "This week", period: week() },
          { label: "This month", period: month() },
        ]}
        caption="Custom range"
        labels={["From", "To"]}
      />
      {isReversed && (
        <p role="alert" className="mt-3 text-sm text-sell">
          "From" must be before "To"
        </p>
      )}
    </BottomSheet>
  );
}
