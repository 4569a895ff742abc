import {
  type ComponentType,
  type LazyExoticComponent,
  lazy,
  type ReactNode,
  Suspense,
  useLayoutEffect,
  useReducer,
} from "react";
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

const boundaries = new Set<() => void>();

/**
 * A `Suspense` for lazy views. React shows a view whose script has just arrived only 300 ms after the last change of any
 * fallback, unless the boundary renders for another reason: this one does.
 */
export function LazyBoundary({ children, fallback }: { children: ReactNode; fallback?: ReactNode }) {
  const [, render] = useReducer((count: number) => count + 1, 0);
  useLayoutEffect(() => {
    boundaries.add(render);
    return () => void boundaries.delete(render);
  }, []);
  return <Suspense fallback={fallback}>{children}</Suspense>;
}

type Callbacks<T> = [resolve: (value: T) => void, reject: (reason: unknown) => void];
/** `React.lazy` takes any thenable. Unlike a promise, this one may call back at once. */
const thenable = <T,>(then: (...callbacks: Callbacks<T>) => void) => ({ then }) as Promise<T>;

/** `React.lazy` with retries, to be rendered in a `LazyBoundary`. */
export function lazyView<View extends AnyComponent>(
  load: () => Promise<{ default: View }>,
  tries = 3,
): LazyView<View> {
  let preloaded: { default: View } | undefined;
  const view = lazy<View>(() => {
    const loaded = preloaded;
    if (loaded) return thenable((resolve) => resolve(loaded));
    const loading = importWithRetry(() => reloadIfOutdated(load), tries);
    return thenable((resolve, reject) => {
      loading.then((loaded) => {
        resolve(loaded);
        for (const render of boundaries) render();
      }, reject);
    });
  });
  const preload = async () => {
    preloaded = await load().catch(() => undefined);
  };
  return Object.assign(view, { preload });
}
