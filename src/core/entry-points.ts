import { useEffect, useEffectEvent, useSyncExternalStore } from "react";
import type { PlacedOrder } from "./placed-order";
import { onSessionEnd } from "./session/session";
import type { Instrument } from "./symbols/instruments";
import type { Side } from "./valuation/positions";

/**
 * Lets a feature open another feature's UI without importing it: the owner provides a handler while it is mounted,
 * and everybody else calls the entry point. Without a handler a call does nothing, unless the entry point is patient:
 * then the latest call is made when the handler's script arrives within a few seconds, so that no press is lost.
 */
interface EntryPoint<A extends unknown[]> {
  (...args: A): void;
  readonly isProvided: () => boolean;
  /** Subscribes to the handler being added or removed. */
  readonly onProviderChange: (listener: () => void) => () => void;
  /** Registers the handler; returns a function that removes it. */
  readonly provide: (handler: (...args: A) => void) => () => void;
}

const PATIENCE = 5000;

function entryPoint<A extends unknown[]>({ isPatient = false } = {}): EntryPoint<A> {
  let current: ((...args: A) => void) | undefined;
  let waiting: { args: A; calledAt: number } | undefined;
  const listeners = new Set<() => void>();
  const setHandler = (next: typeof current) => {
    current = next;
    for (const listener of listeners) listener();
  };
  onSessionEnd(() => {
    waiting = undefined;
  });
  const call = (...args: A) => {
    if (current) current(...args);
    else if (isPatient) waiting = { args, calledAt: Date.now() };
  };
  return Object.assign(call, {
    isProvided: () => current !== undefined,
    onProviderChange(listener: () => void) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    provide(handler: (...args: A) => void) {
      setHandler(handler);
      if (waiting && Date.now() - waiting.calledAt < PATIENCE) handler(...waiting.args);
      waiting = undefined;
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

/** The order panel for a symbol; with `pending` it modifies that order. Without a side the panel offers both. */
export const openOrderPanel = entryPoint<[symbol: Instrument, side?: Side, pending?: PlacedOrder]>({
  isPatient: true,
});
export const closeOrderPanel = entryPoint<[]>();

/** The edit-account overlay. */
export const openAccount = entryPoint<[id: string | number]>({ isPatient: true });
export const closeAccount = entryPoint<[]>();

/** The frame's side drawer. */
export const toggleDrawer = entryPoint<[]>();
export const closeDrawer = entryPoint<[]>();

/** The help centre, and one of its guides. */
export const openHelp = entryPoint<[]>();
export const startTour = entryPoint<[guideId: string]>();
