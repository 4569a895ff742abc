import { useRef, useState } from "react";

/**
 * One run at a time, locked the moment it starts and not at the next drawing: a double click cannot post twice.
 * Gives the action and whether it runs.
 */
export function useAction<A extends unknown[]>(
  act: (...args: A) => Promise<unknown>,
): [run: (...args: A) => Promise<void>, busy: boolean] {
  const locked = useRef(false);
  const [busy, setBusy] = useState(false);
  const run = async (...args: A) => {
    if (locked.current) return;
    locked.current = true;
    setBusy(true);
    try {
      await act(...args);
    } finally {
      locked.current = false;
      setBusy(false);
    }
  };
  return [run, busy];
}
