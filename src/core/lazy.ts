import { type ComponentType, type LazyExoticComponent, lazy } from "react";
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

// biome-ignore lint/suspicious/noExplicitAny: the constraint of `React.lazy`
type AnyComponent = ComponentType<any>;
type LazyView<View extends AnyComponent> = LazyExoticComponent<View> & {
  /** Loads the view ahead of its first render. On a failure that render tries again. */
  preload: () => Promise<void>;
};

/** A promise that has resolved calls back only after the render, which would show the fallback for 300 ms. */
const resolved = <T>(value: T) =>
  // biome-ignore lint/suspicious/noThenProperty: `React.lazy` takes any thenable
  ({ then: (resolve: (value: T) => void) => resolve(value) }) as Promise<T>;

/** `React.lazy` with retries. */
export function lazyView<View extends AnyComponent>(
  load: () => Promise<{ default: View }>,
  tries = 3,
): LazyView<View> {
  let preloaded: { default: View } | undefined;
  const view = lazy(() =>
    preloaded ? resolved(preloaded) : importWithRetry(() => reloadIfOutdated(load), tries),
  );
  const preload = async () => {
    preloaded = await load().catch(() => undefined);
  };
  return Object.assign(view, { preload });
}
