import { type RefObject, useLayoutEffect, useMemo, useRef, useState } from "react";
import { isTouchScreen } from "../device/focus";

/** What `submit` does with the entry that it sends. */
export interface GivenEntry {
  /**
   * Empties the form for the next entry. Returns what takes this one back after a refusal; false when it does not, since
   * the next one has been begun.
   */
  giveUp: () => () => boolean;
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
 * begins in the field `first`. After a refusal it takes the entry back, if it is as it was left and on the same `record`.
 * `emptied` keeps choices that hold for the next entry too.
 */
export function useEntry<T>(
  opening: T,
  record = "",
  first?: RefObject<HTMLElement | null>,
  emptied?: (value: T) => T,
): Entry<T> {
  const [value, set] = useState(opening);
  const shown = useRef<{ value: T; record: string }>(undefined);
  useLayoutEffect(() => {
    shown.current = { value, record };
    return () => {
      shown.current = undefined;
    };
  }, [value, record]);
  /** What the last entry has left in the form. */
  const rest = useRef(opening);
  return useMemo(() => {
    const nextOf = (sent: T) => (emptied ? emptied(sent) : opening);
    const isIdle = () => shown.current !== undefined && isSame(shown.current.value, rest.current);
    const giveUp = () => {
      const sent = shown.current;
      const left = sent ? nextOf(sent.value) : opening;
      rest.current = left;
      set(nextOf);
      if (first?.current && !isTouchScreen()) first.current.focus({ preventScroll: true });
      return () => {
        if (!sent || !isSame(shown.current, { ...sent, value: left })) return false;
        set(() => sent.value);
        return true;
      };
    };
    return { value, set, isIdle, giveUp };
  }, [value, opening, first, emptied]);
}
