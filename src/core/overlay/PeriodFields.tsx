/*
 * Lets the user choose a period with a preset button or by setting its first and last day. The
 * period belongs to the caller: each change is reported as a whole new period, and the preset to
 * highlight is derived again from `value` on every render.
 */
import { CalendarDays } from "lucide-react";
import { formatDay, type Period, type Preset, presetOf, today } from "../format/periods";
import { cx } from "../ui/cx";
import { Field, inputBox } from "../ui/Field";

/** Shows the day in words; a tap opens the platform's calendar. */
function DayField({
  label,
  value,
  onChange,
}: {
  label: string;
  value: string;
  /**
   * Never called with an empty string: clearing the input is ignored and the previous day stays.
   */
  onChange: (day: string) => void;
}) {
  // The real date input lies transparent over the whole box, so a tap anywhere reaches it while
  // the formatted day shows through. A click on a date input does not open the calendar in every
  // browser, hence `showPicker`, called only where it exists.
  return (
    <Field label={label}>
      {(control) => (
        <span className={cx(inputBox, "relative justify-between")}>
          {value && formatDay(value)}
          <CalendarDays aria-hidden="true" className="size-4 shrink-0 text-muted" />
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

interface PeriodFieldsProps {
  value: Period;
  onChange: (period: Period) => void;
  presets: readonly Preset[];
  /** Stands above the two days. */
  caption: string;
  labels: readonly [start: string, end: string];
}

/** A period by one tap, or by its two days. */
export function PeriodFields({ value, onChange, presets, caption, labels }: PeriodFieldsProps) {
  // Compared by identity below, so a button is highlighted only if this is the very object from
  // `presets`.
  const chosen = presetOf(value, presets);
  // Three columns are used only when they fill up evenly: 6 presets give three columns, 4 give
  // two. Changing one day copies the other from `value`.
  return (
    <div className="grid gap-4">
      <div className={cx("grid gap-2.5", presets.length % 3 ? "grid-cols-2" : "grid-cols-3")}>
        {presets.map((preset) => (
          <button
            key={preset.label}
            type="button"
            aria-pressed={preset === chosen}
            onClick={() => onChange(preset.period)}
            className={cx(
              "h-11 rounded-xl border text-sm font-medium transition-colors",
              preset === chosen
                ? "border-brand bg-brand/10 text-brand"
                : "border-line text-ink hover:bg-hover",
            )}
          >
            {preset.label}
          </button>
        ))}
      </div>
      <fieldset className="grid grid-cols-2 gap-3">
        <legend className="mb-2 text-sm font-semibold text-muted">{caption}</legend>
        <DayField label={labels[0]} value={value.start} onChange={(start) => onChange({ ...value, start })} />
        <DayField label={labels[1]} value={value.end} onChange={(end) => onChange({ ...value, end })} />
      </fieldset>
    </div>
  );
}
