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

/** The script that starts the application; each release has its own. */
const entryOf = (page: Document) => page.querySelector("script[type=module][src]")?.getAttribute("src");

async function isReplaced(): Promise<boolean> {
  const page = await (await fetch(location.pathname, { cache: "no-store" })).text();
  const entry = entryOf(new DOMParser().parseFromString(page, "text/html"));
  return Boolean(entry) && entry !== entryOf(document);
}

/** A new release takes the views of the one before off the server: who still runs that one is carried over. */
async function ofThisRelease<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load();
  } catch (failure) {
    if (await isReplaced().catch(() => false)) location.reload();
    throw failure;
  }
}

/** A view that is fetched when it is first drawn. */
export const lazyView: typeof lazy = (load) => lazy(() => untilFetched(() => ofThisRelease(load), 3));
