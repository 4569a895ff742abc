import { useState } from "react";

/** The value, or the last defined one, so that a closing view keeps its content while it fades. */
export function useLasting<T>(value: T | undefined): T | undefined {
  const [last, setLast] = useState(value);
  if (value !== undefined && value !== last) setLast(value);
  return value ?? last;
}
