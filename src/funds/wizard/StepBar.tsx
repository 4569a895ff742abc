/*
 * Derives the look of a wizard's progress from the labels and the step number alone, without
 * state. aria-current marks the current step for screen readers and for the styles alike. The
 * labels are the React keys, so they must differ. The phone's strip also fills the bar of the
 * current step: at step 2 of 3 it has two filled bars, while the desktop's circles show one step
 * as done.
 */
import { Check } from "lucide-react";
import { cx } from "@/core/ui/cx";

interface StepsProps {
  labels: readonly string[];
  /** Counted from 1. */
  step: number;
}

/** The progress of a desktop wizard: numbered circles, joined by lines. */
export const StepBar = ({ labels, step }: StepsProps) => (
  <ol aria-label="Progress" className="flex items-center gap-2">
    {labels.map((label, index) => {
      // The index starts at 0 and the step at 1, hence the + 1. At step 2 of 3, index 0 is done,
      // index 1 is current and index 2 lies ahead.
      const isDone = index + 1 < step;
      const isCurrent = index + 1 === step;
      return (
        <li
          key={label}
          aria-current={isCurrent ? "step" : undefined}
          className="group flex items-center gap-2 text-xs font-semibold text-muted not-last:flex-1 aria-[current]:text-ink"
        >
          <span
            className={cx(
              "grid size-6 place-items-center rounded-full",
              isDone ? "bg-buy text-white" : isCurrent ? "bg-brand text-on-brand" : "bg-well",
            )}
          >
            {isDone ? <Check aria-label="Done" className="size-3.5" strokeWidth={3} /> : index + 1}
          </span>
          {label}
          <span
            className={cx("h-0.5 flex-1 rounded-full group-last:hidden", isDone ? "bg-buy" : "bg-line")}
          />
        </li>
      );
    })}
  </ol>
);

/** The same progress on a phone: one bar per step. */
export const StepStrip = ({ labels, step }: StepsProps) => (
  <ol aria-label="Progress" className="flex gap-1.5">
    {labels.map((label, index) => (
      <li
        key={label}
        aria-current={index + 1 === step ? "step" : undefined}
        className="flex-1 text-xs font-medium text-muted aria-[current]:font-semibold aria-[current]:text-brand"
      >
        <span className={cx("mb-1.5 block h-1 rounded-full", index < step ? "bg-brand" : "bg-line")} />
        {label}
      </li>
    ))}
  </ol>
);
