import { lazy } from "react";
import { sleep } from "./sleep";

const PAUSE = 5000;

/** Retries a dynamic import that the network may fail, up to `tries` times. Tries while offline do not count. */
export async function importWithRetry<T>(
  load: () => Promise<T>,
  tries = Number.POSITIVE_INFINITY,
): Promise<T> {
  try {
    return await load();
  } catch (failure) {
    const left = navigator.onLine ? tries - 1 : tries;
    if (left === 0) throw failure;
    await sleep(PAUSE);
    return importWithRetry(load, left);
  }
}

/** The entry script's URL, which differs per release. */
const entryOf = (page: Document) => page.querySelector("script[type=module][src]")?.getAttribute("src");

async function isReplaced(): Promise<boolean> {
  const page = await (await fetch(location.pathname, { cache: "no-store" })).text();
  const entry = entryOf(new DOMParser().parseFromString(page, "text/html"));
  return Boolean(entry) && entry !== entryOf(document);
}

/** A new release removes the old chunks from the server: reload the page when that is why an import failed. */
async function reloadIfOutdated<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load();
  } catch (failure) {
    if (await isReplaced().catch(() => false)) location.reload();
    throw failure;
  }
}

/** `React.lazy` with retries. */
export const lazyView: typeof lazy = (load) => lazy(() => importWithRetry(() => reloadIfOutdated(load), 3));
