import { lazy } from "react";

const PAUSE = 5000;

/**
 * Fetches a part of the application that the network may hold back. It gives up after so many tries, of which those
 * without any network do not count.
 */
export async function untilFetched<T>(load: () => Promise<T>, tries = Number.POSITIVE_INFINITY): Promise<T> {
  try {
    return await load();
  } catch (failure) {
    const left = navigator.onLine ? tries - 1 : tries;
    if (left === 0) throw failure;
    await new Promise((resolve) => setTimeout(resolve, PAUSE));
    return untilFetched(load, left);
  }
}

/** A view that is fetched when it is first drawn. */
export const lazyView: typeof lazy = (load) => lazy(() => untilFetched(load, 3));
