import { type RefObject, useCallback, useLayoutEffect, useMemo, useRef, useState } from "react";
import { isTouchScreen } from "../device/focus";

/** What `submit` does with the entry that it sends. */
export interface GivenEntry {
  /** Empties the form for the next entry. Returns what takes this one back after a refusal. */
  giveUp: () => () => void;
}

export interface Entry<T> extends GivenEntry {
  value: T;
  set: (change: T | ((value: T) => T)) => void;
  clear: () => void;
}

const isSame = (a: unknown, b: unknown): boolean => JSON.stringify(a) === JSON.stringify(b);

/**
 * What is typed into a form for new entries. The form gives it up when it is sent and is ready for the next one, which
 * begins in the field `first`. After a refusal it takes the entry back, if it is still empty and on the same `record`.
 */
export function useEntry<T>(empty: T, record = "", first?: RefObject<HTMLInputElement | null>): Entry<T> {
  const [value, set] = useState(empty);
  const latest = useRef({ value, record });
  useLayoutEffect(() => {
    latest.current = { value, record };
  }, [value, record]);
  const clear = useCallback(() => set(empty), [empty]);
  const giveUp = useCallback(() => {
    const sent = latest.current;
    clear();
    if (first?.current && !isTouchScreen()) first.current.focus({ preventScroll: true });
    return () => {
      const now = latest.current;
      if (now.record === sent.record && isSame(now.value, empty)) set(() => sent.value);
    };
  }, [clear, empty, first]);
  return useMemo(() => ({ value, set, clear, giveUp }), [value, clear, giveUp]);
}
