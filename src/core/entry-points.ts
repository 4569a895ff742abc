import { useEffect, useEffectEvent, useSyncExternalStore } from "react";
import type { PlacedOrder } from "./placed-order";
import type { SymbolFields } from "./symbols/record";
import type { Side } from "./valuation/positions";

/**
 * Lets a feature open another feature's UI without importing it: the owner provides a handler while it is mounted,
 * and everybody else calls the entry point. Without a handler a call does nothing.
 */
interface EntryPoint<A extends unknown[]> {
  (...args: A): void;
  readonly isProvided: () => boolean;
  /** Subscribes to the handler being added or removed. */
  readonly onProviderChange: (listener: () => void) => () => void;
  /** Registers the handler; returns a function that removes it. */
  readonly provide: (handler: (...args: A) => void) => () => void;
}

function entryPoint<A extends unknown[]>(): EntryPoint<A> {
  let current: ((...args: A) => void) | undefined;
  const listeners = new Set<() => void>();
  const setHandler = (next: typeof current) => {
    current = next;
    for (const listener of listeners) listener();
  };
  return Object.assign((...args: A) => current?.(...args), {
    isProvided: () => current !== undefined,
    onProviderChange(listener: () => void) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    provide(handler: (...args: A) => void) {
      setHandler(handler);
      return () => {
        if (current === handler) setHandler(undefined);
      };
    },
  });
}

/** Provides an entry point while the component is mounted; the latest `handler` is the one called. */
export function useEntryPoint<A extends unknown[]>(
  point: EntryPoint<A>,
  handler: (...args: A) => void,
): void {
  const latest = useEffectEvent(handler);
  useEffect(() => point.provide((...args) => latest(...args)), [point]);
}

/** Whether the entry point has a handler: for a button that is hidden without one. */
export const useIsProvided = <A extends unknown[]>(point: EntryPoint<A>): boolean =>
  useSyncExternalStore(point.onProviderChange, point.isProvided);

/**
 * The order panel for a symbol's record; with `pending` it modifies that order. Without a side the panel offers both.
 */
export const openOrderPanel = entryPoint<[symbol: SymbolFields, side?: Side, pending?: PlacedOrder]>();
export const closeOrderPanel = entryPoint<[]>();

/** The edit-account overlay. */
export const openAccount = entryPoint<[id: string | number]>();
export const closeAccount = entryPoint<[]>();

/** The frame's side drawer. */
export const toggleDrawer = entryPoint<[]>();
export const closeDrawer = entryPoint<[]>();

/** The help centre, and one of its guides. */
export const openHelp = entryPoint<[]>();
export const startTour = entryPoint<[guideId: string]>();
