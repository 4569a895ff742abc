import type { ReactNode } from "react";
import { Button } from "@/core/ui/controls/Button";
import { TextField, type TextFieldProps } from "@/core/ui/fields/TextField";

interface InlineFormProps {
  /** The setting's current value, at the left. */
  children: ReactNode;
  field: TextFieldProps;
  busy: boolean;
  onSubmit: () => void;
}

const bringIntoSight = (reason: HTMLElement | null) => reason?.scrollIntoView({ block: "nearest" });

/** A setting that is changed in place: its value, a field and "SUBMIT". An error is shown below, where it has room. */
export const InlineForm = ({ children, field, busy, onSubmit }: InlineFormProps) => (
  <form
    noValidate
    className="flex flex-wrap items-center gap-x-2 gap-y-1 py-1"
    onSubmit={(event) => {
      event.preventDefault();
      onSubmit();
    }}
  >
    <p className="min-w-0 flex-1 break-words font-medium text-muted text-xs max-[359px]:basis-full [&_b]:font-semibold [&_b]:text-ink [&_b]:tabular-nums">
      {children}
    </p>
    <TextField
      labelHidden
      autoComplete="off"
      placeholder="Enter value"
      className="w-28 shrink-0 max-[359px]:grow [&_input]:placeholder:text-sm"
      {...field}
      noteHidden
    />
    <Button type="submit" className="w-16 px-0! text-xs" busy={busy}>
      {busy ? <span className="sr-only">SUBMIT</span> : "SUBMIT"}
    </Button>
    {field.error && (
      <p ref={bringIntoSight} aria-hidden="true" className="basis-full text-sell text-xs">
        {field.error}
      </p>
    )}
  </form>
);
