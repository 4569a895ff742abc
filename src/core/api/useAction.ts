import { useRef, useState } from "react";

/**
 * Runs an async action once at a time and returns it with its busy state. The lock is a ref, so it holds before the
 * next render. For exports, sign-in and the like; changes on the backend go through `useSubmit`.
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
