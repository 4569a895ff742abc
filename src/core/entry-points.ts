import { useEffect, useEffectEvent } from "react";
import type { Fields } from "./read";
import type { Side } from "./valuation/positions";

/**
 * What one feature opens of another without importing it: the owner provides the entry point while it is mounted,
 * everybody else calls it. A call that nobody answers does nothing.
 */
export interface EntryPoint<A extends unknown[]> {
  (...args: A): void;
  readonly isThere: () => boolean;
  /** Registers the owner; gives how to leave. */
  readonly provide: (answer: (...args: A) => void) => () => void;
}

function entryPoint<A extends unknown[]>(): EntryPoint<A> {
  let owner: ((...args: A) => void) | undefined;
  return Object.assign((...args: A) => owner?.(...args), {
    isThere: () => owner !== undefined,
    provide(answer: (...args: A) => void) {
      owner = answer;
      return () => {
        if (owner === answer) owner = undefined;
      };
    },
  });
}

/** Provides an entry point while the calling view is mounted; the latest `answer` is the one called. */
export function useEntryPoint<A extends unknown[]>(point: EntryPoint<A>, answer: (...args: A) => void): void {
  const latest = useEffectEvent(answer);
  useEffect(() => point.provide((...args) => latest(...args)), [point]);
}

/**
 * The order panel for a symbol, position or pending order; `pending_edit` "1" in the record modifies that order.
 * Without a side the panel offers both.
 */
export const openOrderPanel = entryPoint<[symbol: Fields, side?: Side]>();
export const closeOrderPanel = entryPoint<[]>();

/** The edit-account overlay. */
export const openAccount = entryPoint<[id: string | number]>();
export const closeAccount = entryPoint<[]>();

/** The frame's side drawer. */
export const toggleDrawer = entryPoint<[]>();
export const closeDrawer = entryPoint<[]>();

export const openHelp = entryPoint<[]>();
