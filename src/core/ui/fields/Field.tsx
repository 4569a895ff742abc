import { type ReactNode, useId } from "react";
import { cx } from "../cx";

export interface FieldTexts {
  label: ReactNode;
  /** Only assistive technology reads the label: for toolbars, where the context makes it obvious. */
  labelHidden?: boolean;
  hint?: ReactNode;
  /** Replaces the hint and marks the field as invalid. */
  error?: ReactNode;
  /** Only assistive technology reads the hint or error: for a narrow field whose form shows it elsewhere. */
  noteHidden?: boolean;
  required?: boolean;
  /** Leaves out the asterisk of a required field. */
  unmarked?: boolean;
  className?: string;
  id?: string;
}

/** Splits the frame's props from the control's. */
export function splitFieldProps<Props extends FieldTexts>(props: Props) {
  const { label, labelHidden, hint, error, noteHidden, required, unmarked, className, id, ...control } =
    props;
  const texts = { label, labelHidden, hint, error, noteHidden, required, unmarked, className, id };
  return [texts, control] as const;
}

interface FieldControl {
  id: string;
  required: boolean | undefined;
  "aria-invalid": boolean | undefined;
  "aria-describedby": string | undefined;
}

/** The frame of a form control: its label above, its hint or error below. */
export function Field({
  label,
  labelHidden,
  hint,
  error,
  noteHidden,
  required,
  unmarked,
  className,
  id: givenId,
  children,
}: FieldTexts & { children: (control: FieldControl) => ReactNode }) {
  const ownId = useId();
  const id = givenId ?? ownId;
  const note = error || hint;
  return (
    <div className={cx("grid min-w-0 content-start gap-1.5", className)}>
      <label htmlFor={id} className={labelHidden ? "sr-only" : "text-xs font-medium text-muted"}>
        {label}
        {required && !unmarked && (
          <span aria-hidden="true" className="text-sell">
            {" *"}
          </span>
        )}
      </label>
      {children({
        id,
        required,
        "aria-invalid": error ? true : undefined,
        "aria-describedby": note ? `${id}-note` : undefined,
      })}
      {note && (
        <p
          id={`${id}-note`}
          role={error ? "alert" : undefined}
          className={noteHidden ? "sr-only" : cx("text-xs", error ? "text-sell" : "text-muted")}
        >
          {note}
        </p>
      )}
    </div>
  );
}

/** The box around an input; it shows the input's focus and error states. */
export const inputBox = cx(
  "flex h-10 w-full min-w-0 items-center gap-2 rounded-lg border border-line bg-surface px-3 text-base text-ink lg:h-9 lg:text-sm",
  "transition-colors focus-within:border-brand focus-within:ring-3 focus-within:ring-brand/20",
  "has-aria-invalid:border-sell has-aria-invalid:ring-sell/20 has-[input:disabled]:opacity-60",
);

/** The input within the box; the box shows its focus. */
export const bareInput =
  "h-full w-full min-w-0 flex-1 bg-transparent outline-none placeholder-shown:text-ellipsis placeholder:text-muted/70 max-[359px]:placeholder:text-sm disabled:cursor-not-allowed";
