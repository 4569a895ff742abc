import { useEffect, useEffectEvent, useSyncExternalStore } from "react";
import type { Fields } from "./read";
import type { Side } from "./valuation/positions";

/**
 * What one feature opens of another without importing it: the owner provides the entry point while it is mounted,
 * everybody else calls it. A call that nobody answers does nothing.
 */
interface EntryPoint<A extends unknown[]> {
  (...args: A): void;
  readonly isThere: () => boolean;
  /** Hears when an owner comes or goes. */
  readonly onOwner: (hear: () => void) => () => void;
  /** Registers the owner; gives how to leave. */
  readonly provide: (answer: (...args: A) => void) => () => void;
}

function entryPoint<A extends unknown[]>(): EntryPoint<A> {
  let owner: ((...args: A) => void) | undefined;
  const hearers = new Set<() => void>();
  const setOwner = (next: typeof owner) => {
    owner = next;
    for (const hear of hearers) hear();
  };
  return Object.assign((...args: A) => owner?.(...args), {
    isThere: () => owner !== undefined,
    onOwner(hear: () => void) {
      hearers.add(hear);
      return () => hearers.delete(hear);
    },
    provide(answer: (...args: A) => void) {
      setOwner(answer);
      return () => {
        if (owner === answer) setOwner(undefined);
      };
    },
  });
}

/** Provides an entry point while the calling view is mounted; the latest `answer` is the one called. */
export function useEntryPoint<A extends unknown[]>(point: EntryPoint<A>, answer: (...args: A) => void): void {
  const latest = useEffectEvent(answer);
  useEffect(() => point.provide((...args) => latest(...args)), [point]);
}

/** Whether somebody answers the entry point: for a button that is only there with what it opens. */
export const useIsThere = <A extends unknown[]>(point: EntryPoint<A>): boolean =>
  useSyncExternalStore(point.onOwner, point.isThere);

/**
 * The order panel for a symbol, position or pending order; `pending_edit` "1" in the record modifies that order.
 * Without a side the panel offers both.
 */
export const openOrderPanel = entryPoint<[symbol: Fields, side?: Side]>();
export const closeOrderPanel = entryPoint<[]>();

/** The edit-account overlay. */
export const openAccount = entryPoint<[id: string | number]>();

/** The frame's side drawer. */
export const toggleDrawer = entryPoint<[]>();
export const closeDrawer = entryPoint<[]>();

export const openHelp = entryPoint<[]>();
