const REST = 300;

/**
 * Calls `start` once the element is in view and nothing has scrolled for a moment, and the function that it returns
 * when the element leaves the view. Returns a stop function.
 */
export function whenAtRest(element: Element, start: () => () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let end: (() => void) | undefined;
  const stopWaiting = () => {
    clearTimeout(timer);
    window.removeEventListener("scroll", wait, true);
  };
  const wait = () => {
    clearTimeout(timer);
    timer = setTimeout(() => {
      stopWaiting();
      end = start();
    }, REST);
  };
  const leave = () => {
    stopWaiting();
    end?.();
    end = undefined;
  };
  const observer = new IntersectionObserver((changes) => {
    leave();
    if (!changes.at(-1)?.isIntersecting) return;
    window.addEventListener("scroll", wait, true);
    wait();
  });
  observer.observe(element);
  return () => {
    observer.disconnect();
    leave();
  };
}
