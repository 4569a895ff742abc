import { useState } from "react";
import { PressLock } from "../device/press-lock";
import { whileBusy } from "./busy";

/**
 * Runs an async action once per press and returns it with its busy state. For exports, sign-in and the like; changes on
 * the backend go through `useSubmit`.
 */
export function useAction<A extends unknown[]>(
  act: (...args: A) => Promise<unknown>,
): [run: (...args: A) => Promise<void>, busy: boolean] {
  const [lock] = useState(() => new PressLock());
  const [busy, setBusy] = useState(false);
  const run = async (...args: A) => {
    if (!lock.take()) return;
    setBusy(true);
    try {
      await whileBusy(() => act(...args));
    } finally {
      setBusy(false);
      void lock.settle();
    }
  };
  return [run, busy];
}
