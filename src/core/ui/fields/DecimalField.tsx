import { numberProblem } from "../../format/decimal";
import { TextField, type TextFieldProps } from "./TextField";

export interface DecimalFieldProps extends Omit<TextFieldProps, "type"> {
  /** Takes whole numbers only. */
  whole?: boolean;
  /** Those of a price. */
  decimals?: number;
}

/**
 * An input for a quantity, price, amount or percentage. It keeps the text as typed, since dropping a character turns
 * "0,5" into 5, and says below when that is no number. Read the value with `readDecimal`, and send nothing without one.
 */
export const DecimalField = ({ whole = false, decimals, error, ...field }: DecimalFieldProps) => (
  <TextField
    autoComplete="off"
    inputMode={whole ? "numeric" : "decimal"}
    {...field}
    // A disabled field cannot be corrected.
    error={error || (!field.disabled && numberProblem(field.value, whole, decimals))}
  />
);
