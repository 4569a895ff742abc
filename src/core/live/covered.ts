import { useEffect } from "react";

const INTERVAL = 500;

let covers = 0;
const waiting = new Set<() => void>();

function flush(): void {
  for (const update of waiting) update();
  waiting.clear();
}

/** While the caller is mounted, the live figures of the screen behind it update twice a second, all together. */
export function useCoverScreen(): void {
  useEffect(() => {
    covers++;
    const timer = setInterval(flush, INTERVAL);
    return () => {
      covers--;
      clearInterval(timer);
      flush();
    };
  }, []);
}

/** Subscribes `update`, which is held back while the screen is covered. */
export function subscribeOnScreen(subscribe: (listener: () => void) => () => void, update: () => void) {
  const unsubscribe = subscribe(() => (covers ? waiting.add(update) : update()));
  return () => {
    unsubscribe();
    waiting.delete(update);
  };
}
