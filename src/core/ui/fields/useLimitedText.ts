import { useState } from "react";
import { readDecimal } from "../../format/decimal";
import { toast } from "../../toast";

export interface Limit {
  amount: number;
  /** Toasted when the number goes above the amount, and shown below the field while it is. */
  message: string;
}

/**
 * The text of a field whose number may have a limit. It applies to what is typed: the stored value may be above it. While
 * there is a `refusal`, send nothing.
 */
export function useLimitedText(initial: string, limit?: Limit) {
  const [stored] = useState(initial);
  const [typed, setTyped] = useState(stored);
  const refusalOf = (text: string) =>
    limit && text !== stored && (readDecimal(text) ?? 0) > limit.amount ? limit.message : "";
  const refusal = refusalOf(typed);
  const onChange = (edit: string) => {
    if (!refusal && refusalOf(edit)) toast.error(refusalOf(edit));
    setTyped(edit);
  };
  return { field: { value: typed, onChange, error: refusal }, refusal };
}
