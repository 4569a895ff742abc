/** Sets an element's `data-moved` for a while. One timer is extended, not restarted on every tick. */
export function moveMarker(element: HTMLElement) {
  let end = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const mark = (moved: string | undefined) => {
    if (moved === element.dataset.moved) return;
    if (moved) element.dataset.moved = moved;
    else delete element.dataset.moved;
  };
  const expire = () => {
    timer = undefined;
    const rest = end - performance.now();
    if (rest <= 0) mark(undefined);
    else if (Number.isFinite(rest)) timer = setTimeout(expire, rest);
  };
  return {
    /** Without a time, the mark stays until the next call. */
    show(moved: string | undefined, time = Number.POSITIVE_INFINITY) {
      mark(moved);
      end = performance.now() + time;
      if (Number.isFinite(time)) timer ??= setTimeout(expire, time);
    },
    clear: () => mark(undefined),
    stop() {
      clearTimeout(timer);
      mark(undefined);
    },
  };
}
