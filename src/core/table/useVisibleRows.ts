import {
  defaultRangeExtractor,
  elementScroll,
  measureElement,
  observeElementOffset,
  observeElementRect,
  observeWindowOffset,
  observeWindowRect,
  type Range,
  useVirtualizer,
  windowScroll,
} from "@tanstack/react-virtual";
import {
  createContext,
  type RefObject,
  useCallback,
  useContext,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from "react";
import { markAsMoved } from "../device/press-lock";
import type { RowKey } from "./columns";
import { useFocusAfterRemoval } from "./useFocusAfterRemoval";

/** Short lists are not virtualised, so the browser's find-in-page sees every row. */
export const isVirtualised = (count: number): boolean => count > 60;

/** The row being dragged: it stays mounted however far the list scrolls. */
export const Dragged = createContext<RowKey | undefined>(undefined);

/** True in a copy that is rendered for a snapshot. */
export const RenderAllRows = createContext(false);

type Scroller = HTMLElement | Window;

function scrollerOf(element: Element): Scroller {
  for (let parent = element.parentElement; parent && parent !== document.body; parent = parent.parentElement)
    if (/auto|scroll/.test(getComputedStyle(parent).overflowY)) return parent;
  return window;
}

/** How far down its scroller's content a list begins. */
function offsetIn(scroller: Scroller, list: Element): number {
  const { top } = list.getBoundingClientRect();
  return scroller instanceof Window
    ? top + scroller.scrollY
    : top - scroller.getBoundingClientRect().top + scroller.scrollTop;
}

const inElement = { observeElementRect, observeElementOffset, scrollToFn: elementScroll };
const inWindow = {
  observeElementRect: observeWindowRect,
  observeElementOffset: observeWindowOffset,
  scrollToFn: windowScroll,
} as unknown as typeof inElement;

/** How far beyond the viewport rows are rendered, in pixels. */
const OVERSCAN = 240;

/**
 * Estimates unseen rows by the smallest one measured so far. A row that turns out as estimated costs no second render
 * and does not move the rows around it.
 */
function createSizing(firstGuess: number) {
  let smallest: number | undefined;
  const estimateSize = () => smallest ?? firstGuess;
  const measure: typeof measureElement = (row, entry, list) => {
    if (entry) {
      const size = measureElement(row, entry, list);
      if (size > 0) smallest = Math.min(smallest ?? size, size);
      return size;
    }
    // Measuring a new row now would force a layout, and the resize observer reports its height anyway.
    const index = list.indexFromElement(row);
    return list.itemSizeCache.get(list.options.getItemKey(index)) ?? estimateSize();
  };
  return { estimateSize, measureElement: measure };
}

interface VisibleRow {
  index: number;
  /** The height of the rows left out above it. */
  gap: number;
  /** Its distance from the top of a virtualised list. */
  top: number;
}

/** A press on a row that has just taken another's place was meant for the other one. */
function useMovedRows(
  list: RefObject<HTMLElement | null>,
  count: number,
  keyOf: (index: number) => RowKey,
  shifts: number | undefined,
) {
  const last = useRef({ count: 0, keyOf, shifts });
  useLayoutEffect(() => {
    const before = last.current;
    last.current = { count, keyOf, shifts };
    if (!list.current || before.shifts === shifts || before.count === 0) return;
    const isMoved = (row: Element) => {
      const index = Number((row as HTMLElement).dataset.rowIndex ?? Number.POSITIVE_INFINITY);
      return index < count && (index >= before.count || before.keyOf(index) !== keyOf(index));
    };
    markAsMoved([...list.current.children].filter(isMoved));
  }, [list, count, keyOf, shifts]);
}

interface VisibleRowsOptions<List> {
  /** Renders the same number of rows at every scroll position, for a list that reuses them. */
  keepsCount?: boolean;
  /** The list's element, where the caller needs it too. */
  list?: RefObject<List | null>;
  /** Changes whenever the rows change by themselves. */
  shifts?: number;
}

/**
 * Virtualises a list against its nearest scrolling ancestor. `height` is an estimate; each row is measured once it
 * is rendered.
 */
export function useVisibleRows<List extends HTMLElement>(
  count: number,
  keyOf: (index: number) => RowKey,
  height: number,
  { keepsCount = false, list: given, shifts }: VisibleRowsOptions<List> = {},
) {
  const own = useRef<List>(null);
  const list = given ?? own;
  const [scroller, setScroller] = useState<Scroller | null>(null);
  const [scrollMargin, setScrollMargin] = useState(0);
  const isWhole = useContext(RenderAllRows) || !isVirtualised(count);
  const dragged = useContext(Dragged);
  const sizing = useMemo(() => createSizing(height), [height]);
  useFocusAfterRemoval(list, count);
  useMovedRows(list, count, keyOf, shifts);

  // Runs after every render, because the content above the list may have grown.
  useLayoutEffect(() => {
    const element = list.current;
    if (isWhole || !element || virtualizer.isScrolling) return;
    if (!scroller) {
      const found = scrollerOf(element);
      setScroller(found);
      setScrollMargin(offsetIn(found, element));
      return;
    }
    // Reading the offset now would force a layout. A new observer reports once, after the frame's own layout.
    const observer = new ResizeObserver(() => {
      observer.disconnect();
      setScrollMargin(offsetIn(scroller, element));
    });
    observer.observe(element);
    return () => observer.disconnect();
  });

  const virtualizer = useVirtualizer<HTMLElement, HTMLElement, RowKey>({
    ...(scroller instanceof Window ? inWindow : inElement),
    count,
    enabled: !isWhole,
    getScrollElement: () => scroller as HTMLElement | null,
    getItemKey: keyOf,
    ...sizing,
    indexAttribute: "data-row-index",
    overscan: Math.max(2, Math.round(OVERSCAN / height)),
    // New rows render between frames: rendering and laying them out in the scroll's own frame is too much for a phone.
    useFlushSync: false,
    scrollMargin,
    rangeExtractor: (range: Range): number[] => {
      const viewHeight = virtualizer.scrollRect?.height ?? 0;
      const endIndex = keepsCount ? range.startIndex + Math.ceil(viewHeight / sizing.estimateSize()) : 0;
      const indexes = defaultRangeExtractor({ ...range, endIndex: Math.max(range.endIndex, endIndex) });
      if (dragged === undefined) return indexes;
      const held = Array.from({ length: count }, (_, index) => keyOf(index)).indexOf(dragged);
      return held < 0 || indexes.includes(held) ? indexes : [...indexes, held].sort((a, b) => a - b);
    },
  });

  /** Scrolls a row into view, if it is not there. */
  const scrollToRow = useCallback(
    (index: number) => {
      const row = list.current?.querySelector(`:scope > [data-row-index="${index}"]`);
      if (row) row.scrollIntoView({ block: "nearest" });
      else virtualizer.scrollToIndex(index, { align: "center" });
    },
    [list, virtualizer],
  );

  if (isWhole) {
    const rows: VisibleRow[] = Array.from({ length: count }, (_, index) => ({ index, gap: 0, top: 0 }));
    return { list, rows, rest: 0, totalHeight: 0, isScrolling: false, measure: undefined, scrollToRow };
  }
  let end = scrollMargin;
  const rows = virtualizer.getVirtualItems().map((item): VisibleRow => {
    const gap = item.start - end;
    end = item.end;
    return { index: item.index, gap, top: item.start - scrollMargin };
  });
  const totalHeight = virtualizer.getTotalSize();
  const { isScrolling, measureElement: measure } = virtualizer;
  return {
    list,
    rows,
    rest: totalHeight + scrollMargin - end,
    totalHeight,
    isScrolling,
    measure,
    scrollToRow,
  };
}
