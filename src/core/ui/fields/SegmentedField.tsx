import type { ComponentProps } from "react";
import { SegmentedControl } from "../controls/SegmentedControl";

/** A `SegmentedControl` in a form: at full width, under its label. */
export const SegmentedField = <T extends string>(props: ComponentProps<typeof SegmentedControl<T>>) => (
  <div className="grid gap-1.5">
    <span className="text-xs font-medium text-muted">{props.label}</span>
    <SegmentedControl {...props} />
  </div>
);
