/*
 * A bottom sheet that edits a period as a draft and hands it over only when Apply is pressed.
 * Until something is edited, the sheet follows the `start` and `end` it is given; a preset or a
 * day field then replaces them with a draft. Closing and applying both discard the draft, so the
 * next opening starts from the caller's dates again.
 */
import { CalendarDays } from "lucide-react";
import { useState } from "react";
import {
  formatDay,
  formatPeriod,
  lastDays,
  month,
  type Period,
  type Preset,
  presetOf,
  today,
  untilToday,
  week,
  yesterday,
} from "../format/periods";
import { BottomSheet } from "../overlay/BottomSheet";
import { Button } from "../ui/controls/Button";
import { cx } from "../ui/cx";
import { Field, inputBox } from "../ui/fields/Field";

interface DateRangePickerProps {
  open: boolean;
  /**
   * Called for Cancel and when the sheet itself asks to close, in both cases after the draft is
   * dropped.
   */
  onClose: () => void;
  title?: string;
  /** "YYYY-MM-DD"; today when missing. */
  start?: string;
  end?: string;
  applyLabel?: string;
  /** Does not close the sheet; the caller does. */
  onApply: (start: string, end: string) => void;
}

/** Picks a period from a preset or by its first and last day. */
export function DateRangePicker({
  open,
  onClose,
  title = "Choose dates",
  start,
  end,
  applyLabel = "Apply",
  onApply,
}: DateRangePickerProps) {
  // Undefined means that nothing has been edited, and the period then comes from the props.
  const [edited, setEdited] = useState<Period>();
  // Not beyond today: the fields would be set back to it, which counts as an edit, even while the sheet is closing.
  const period = edited ?? untilToday({ start: start || today(), end: end || today() });
  // Days in the form YYYY-MM-DD sort as text in date order: "2025-03-05" to "2025-03-02" is
  // reversed and disables Apply, while a period of one day is allowed.
  const isReversed = period.start > period.end;
  const close = () => {
    setEdited(undefined);
    onClose();
  };
  // `period` belongs to this render, so the edited days still reach `onApply` although the draft
  // has just been cleared.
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
      <Presets period={period} onChoose={setEdited} />
      <fieldset className="mt-4 grid grid-cols-2 gap-3">
        <legend className="mb-2 text-sm font-semibold text-muted">Custom range</legend>
        <DayField
          label="From"
          value={period.start}
          onChange={(day) => setEdited({ ...period, start: day })}
        />
        <DayField label="To" value={period.end} onChange={(day) => setEdited({ ...period, end: day })} />
      </fieldset>
      {isReversed && (
        <p role="alert" className="mt-3 text-sm text-sell">
          "From" must be before "To"
        </p>
      )}
    </BottomSheet>
  );
}

/**
 * Built anew on each call, so that a page left open past midnight does not offer yesterday as
 * today.
 */
const usualPeriods = (): Preset[] => [
  { label: "Today", period: lastDays(0) },
  { label: "Yesterday", period: yesterday() },
  { label: "This week", period: week() },
  { label: "This month", period: month() },
];

/**
 * The list is built once per render because the buttons compare `chosen` by identity: a preset
 * from a second list would not match, even with equal days.
 */
function Presets({ period, onChoose }: { period: Period; onChoose: (period: Period) => void }) {
  const presets = usualPeriods();
  const chosen = presetOf(period, presets);
  return (
    <div className="grid grid-cols-2 gap-2.5">
      {presets.map((preset) => (
        <button
          key={preset.label}
          type="button"
          aria-pressed={preset === chosen}
          onClick={() => onChoose(preset.period)}
          className={cx(
            "h-11 rounded-xl border text-sm font-medium transition-colors",
            preset === chosen ? "border-brand bg-brand/10 text-brand" : "border-line text-ink hover:bg-hover",
          )}
        >
          {preset.label}
        </button>
      ))}
    </div>
  );
}

interface DayFieldProps {
  label: string;
  value: string;
  /**
   * Not called when the input is emptied, so it receives no "".
   */
  onChange: (day: string) => void;
}

/** Shows the formatted day; a tap opens the native date picker. */
export function DayField({ label, value, onChange }: DayFieldProps) {
  // The real input lies invisible over the formatted text and takes the tap. `showPicker` is
  // called only where the browser has it; otherwise the input reacts in its own way.
  return (
    <Field label={label}>
      {(control) => (
        <span
          className={cx(inputBox, "@container relative justify-between whitespace-nowrap max-[380px]:px-2")}
        >
          {formatDay(value)}
          <CalendarDays aria-hidden="true" className="size-4 shrink-0 text-muted @max-[7.5rem]:hidden" />
          <input
            {...control}
            type="date"
            max={today()}
            value={value}
            onClick={(event) => event.currentTarget.showPicker?.()}
            onChange={(event) => event.target.value && onChange(event.target.value)}
            className="absolute inset-0 size-full cursor-pointer opacity-0"
          />
        </span>
      )}
    </Field>
  );
}
