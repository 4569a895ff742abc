import { useState } from "react";
import { readDecimal } from "../../format/decimal";
import { toast } from "../../toast";

export interface Limit {
  amount: number;
  /** Toasted when an edit goes above the amount. */
  message: string;
}

/**
 * The text of a field whose number may have a limit. An edit above it is refused, and the field keeps its text. Since
 * "150" then leaves a "15" that nobody meant, there is a `refusal` until the next edit: as long as it is set, send
 * nothing.
 */
export function useLimitedText(initial: string, limit?: Limit) {
  const [{ typed, refusal }, setState] = useState({ typed: initial, refusal: "" });
  const onChange = (edit: string) => {
    const amount = readDecimal(edit) ?? 0;
    // A stored value above the limit can still be edited downwards.
    const isAbove = limit && amount > limit.amount && amount > (readDecimal(typed) ?? 0);
    if (isAbove) toast.error(limit.message);
    setState(isAbove ? { typed, refusal: limit.message } : { typed: edit, refusal: "" });
  };
  const error = refusal && "The last entry was above the limit. Type the number again.";
  return { field: { value: typed, onChange, error }, refusal };
}
