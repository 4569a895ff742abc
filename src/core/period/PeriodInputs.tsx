import { useReducer, useState } from "react";
import { type Period, today, week } from "../format/periods";
import { cx } from "../ui/cx";
import { inputBox } from "../ui/fields/Field";

interface DayInputProps {
  label: string;
  value: string;
  onChange: (day: string) => void;
  /** The value that an emptied field falls back to. */
  whenEmpty: string;
  labelHidden?: boolean;
}

/** While a year is being typed the input reports years such as 0002, so `onChange` fires only from 2000 on. */
function DayInput({ label, value, onChange, whenEmpty, labelHidden }: DayInputProps) {
  const [typed, setTyped] = useState<string>();
  const [, renderAgain] = useReducer((count: number) => count + 1, 0);
  const last = today();
  const type = (day: string) => {
    setTyped(day);
    if (day >= "2000" || day === whenEmpty) onChange(day < today() ? day : today());
  };
  const leave = () => {
    if (typed === "") onChange(whenEmpty);
    setTyped(undefined);
  };
  return (
    <label className="flex items-center gap-2 text-xs font-medium text-muted">
      <span className={labelHidden ? "sr-only" : undefined}>{label}</span>
      <input
        type="date"
        max={last}
        // The current week is requested to its end, but the input shows today at most.
        value={typed ?? (value < last ? value : last)}
        // A new day may have begun since the last render.
        onFocus={renderAgain}
        onChange={(event) => type(event.target.value)}
        onBlur={leave}
        className={cx(inputBox, "outline-none focus:border-brand focus:ring-3 focus:ring-brand/20")}
      />
    </label>
  );
}

const NO_DAYS: Period = { start: "", end: "" };

interface PeriodInputsProps {
  value: Period;
  onChange: (period: Period) => void;
  labels?: readonly [start: string, end: string];
  /** Only assistive technology reads the labels. */
  labelsHidden?: boolean;
  /** Shown between the two inputs. */
  separator?: string;
  /** An emptied input stays empty, and its day is then "". */
  mayBeEmpty?: boolean;
}

/** The two days of a period in a toolbar; by default an emptied one goes back to this week's. */
export function PeriodInputs({
  value,
  onChange,
  labels = ["From:", "To:"],
  labelsHidden,
  separator,
  mayBeEmpty,
}: PeriodInputsProps) {
  const { start, end } = mayBeEmpty ? NO_DAYS : week();
  return (
    <>
      <DayInput
        label={labels[0]}
        labelHidden={labelsHidden}
        value={value.start}
        whenEmpty={start}
        onChange={(day) => onChange({ ...value, start: day })}
      />
      {separator && (
        <span aria-hidden="true" className="text-muted">
          {separator}
        </span>
      )}
      <DayInput
        label={labels[1]}
        labelHidden={labelsHidden}
        value={value.end}
        whenEmpty={end}
        onChange={(day) => onChange({ ...value, end: day })}
      />
    </>
  );
}
