import { type RefObject, useLayoutEffect, useMemo, useRef, useState } from "react";
import { isTouchScreen, rememberFocus } from "../device/focus";
import { nextPaint } from "../device/press-lock";

/** What `submit` does with the entry that it sends. */
export interface GivenEntry {
  /**
   * Empties the form for the next entry. Returns what takes this one back after a refusal, with the focus where it is
   * corrected; false when it does not, since the next one has been begun.
   */
  giveUp: () => (refusal: string) => boolean;
}

export interface Entry<T> extends GivenEntry {
  value: T;
  set: (change: T | ((value: T) => T)) => void;
  /** Whether the form is on screen and the next entry has not been begun: then it can be closed. */
  isIdle: () => boolean;
}

const isSame = (a: unknown, b: unknown): boolean => JSON.stringify(a) === JSON.stringify(b);

/**
 * What is typed into a form for new entries. The form gives it up when it is sent and is ready for the next one, which
 * begins in the field `first`. After a refusal it takes the entry back, if it is still empty and on the same `record`.
 */
export function useEntry<T>(empty: T, record = "", first?: RefObject<HTMLElement | null>): Entry<T> {
  const [value, set] = useState(empty);
  const shown = useRef<{ value: T; record: string }>(undefined);
  useLayoutEffect(() => {
    shown.current = { value, record };
    return () => {
      shown.current = undefined;
    };
  }, [value, record]);
  return useMemo(() => {
    const isIdle = () => shown.current !== undefined && isSame(shown.current.value, empty);
    const giveUp = () => {
      const sent = shown.current;
      const focusAgain = rememberFocus(first?.current);
      set(() => empty);
      if (first?.current && !isTouchScreen()) first.current.focus({ preventScroll: true });
      return (refusal: string) => {
        if (!sent || !isIdle() || shown.current?.record !== sent.record) return false;
        set(() => sent.value);
        void nextPaint().then(() => focusAgain(refusal));
        return true;
      };
    };
    return { value, set, isIdle, giveUp };
  }, [value, empty, first]);
}
