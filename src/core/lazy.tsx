import {
  type ComponentType,
  createContext,
  type LazyExoticComponent,
  lazy,
  type ReactNode,
  Suspense,
  use,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useReducer,
} from "react";
import { loadOfRelease, mayReload, Outdated, offerReload, ReloadNotice, reloadPage } from "./release";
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
    if (left === 0 || failure instanceof Outdated) throw failure;
    await sleep(PAUSE);
    return importWithRetry(load, left);
  }
}

// biome-ignore lint/suspicious/noExplicitAny: the constraint of `React.lazy`
type AnyComponent = ComponentType<any>;
type LazyView<View extends AnyComponent> = LazyExoticComponent<View> & {
  /** Loads the view ahead of its first render. On a failure that render tries again. */
  preload: () => Promise<void>;
};

const boundaries = new Set<() => void>();
/** Whether the view shows its loading, so that there is a place for a notice too. */
const HasPlace = createContext(false);

/** Takes the place of a view whose script is gone. */
function OutdatedView({ onClose }: { onClose?: () => void }) {
  const hasPlace = use(HasPlace);
  const offer = useEffectEvent(() => {
    offerReload();
    // A dialog that cannot be shown is closed, so that the next press opens it again.
    onClose?.();
  });
  useEffect(() => {
    if (!hasPlace) offer();
  }, [hasPlace]);
  return hasPlace && <ReloadNotice />;
}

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
  return (
    <HasPlace value={Boolean(fallback)}>
      <Suspense fallback={fallback}>{children}</Suspense>
    </HasPlace>
  );
}

type Callbacks<T> = [resolve: (value: T) => void, reject: (reason: unknown) => void];
/** `React.lazy` takes any thenable. Unlike a promise, this one may call back at once. */
const thenable = <T,>(then: (...callbacks: Callbacks<T>) => void) => ({ then }) as Promise<T>;

interface LazyOptions {
  tries?: number;
  /** The view takes the place of the last screen: when a new release has removed its script, the page may reload. */
  isScreen?: boolean;
}

/** `React.lazy` with retries, to be rendered in a `LazyBoundary`. */
export function lazyView<View extends AnyComponent>(
  load: () => Promise<{ default: View }>,
  { tries = 3, isScreen = false }: LazyOptions = {},
): LazyView<View> {
  const replace = (failure: unknown) => {
    if (!(failure instanceof Outdated)) throw failure;
    if (!isScreen || !mayReload()) return { default: OutdatedView as AnyComponent as View };
    reloadPage();
    return new Promise<never>(() => undefined);
  };
  let preloaded: { default: View } | undefined;
  const view = lazy<View>(() => {
    const loaded = preloaded;
    if (loaded) return thenable((resolve) => resolve(loaded));
    const loading = importWithRetry(() => loadOfRelease(load), tries).catch(replace);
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
