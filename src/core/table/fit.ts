import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useMemo, useRef, useState } from "react";
import { type Column, type Value, valueText } from "./columns";

/** A column as the table shows it: `joined` columns stand below its own value in the same cell. */
export interface FittedColumn<Row> extends Column<Row> {
  joined?: readonly Column<Row>[];
}

export const widthOf = ({ width = 110 }: Column<never>): number => width;

/** Widths are in rem so that they follow the text-size setting. */
export const rem = (pixels: number): string => `${pixels / 16}rem`;

/** The columns that a cell shows, one per line. */
export const partsOf = <Row>(column: FittedColumn<Row>): readonly Column<Row>[] => [
  column,
  ...(column.joined ?? []),
];

/** The columns that can join the one before them, in the order in which they do. */
export const joinableColumns = <Row>(columns: readonly Column<Row>[]): Column<Row>[] =>
  columns
    .slice(1)
    .filter(({ joins }) => joins)
    .sort((a, b) => (a.joins ?? 0) - (b.joins ?? 0));

export function joinColumns<Row>(
  columns: readonly Column<Row>[],
  joining: readonly Column<Row>[],
): readonly FittedColumn<Row>[] {
  const fitted: FittedColumn<Row>[] = [];
  for (const column of columns) {
    const host = joining.includes(column) && fitted.pop();
    fitted.push(host ? { ...host, joined: [...(host.joined ?? []), column] } : column);
  }
  return fitted;
}

/** How many more columns have to join for `excess` pixels to disappear. */
export function stepsFor(excess: number, widths: readonly number[]): number {
  let saved = 0;
  const enough = widths.findIndex((width) => {
    saved += width;
    return saved >= excess;
  });
  return enough < 0 ? widths.length : enough + 1;
}

/** How a table uses its room. `small` is the last resort, when every column that can join another has done so. */
export type Density = "normal" | "tight" | "small";

/**
 * Fits a table into its own room, whatever panels and panes leave of the window: first with tighter cells, then by
 * joining columns, at last with smaller text. It is measured before the browser paints.
 */
export function useFit<Row>(
  frame: RefObject<HTMLElement | null>,
  all: readonly Column<Row>[],
  isOn: boolean,
) {
  const keys = all.map(({ key }) => key).join();
  const [room, setRoom] = useState(0);
  const measuredRoom = useRef(0);
  const loose = { keys, room, density: "normal" as Density, joining: 0 };
  const [fit, setFit] = useState(loose);
  if (fit.keys !== keys || fit.room !== room) setFit(loose);
  const joinable = useMemo(() => joinableColumns(all), [all]);
  const columns = useMemo(
    () => joinColumns(all, joinable.slice(0, fit.joining)),
    [all, joinable, fit.joining],
  );

  const tighten = () => {
    const element = frame.current;
    if (!element || !isOn) return;
    measuredRoom.current = element.clientWidth;
    const excess = element.scrollWidth - element.clientWidth;
    if (excess <= 0 || fit.density === "small") return;
    if (fit.density === "normal") setFit({ ...fit, density: "tight" });
    else if (fit.joining === joinable.length) setFit({ ...fit, density: "small" });
    else {
      const heads = [...element.querySelectorAll<HTMLElement>(":scope > table > thead th")];
      const shownWidth = (column: Column<Row>) =>
        heads[columns.findIndex(({ key }) => key === column.key)]?.offsetWidth ?? 0;
      const more = stepsFor(excess, joinable.slice(fit.joining).map(shownWidth));
      setFit({ ...fit, joining: fit.joining + more });
    }
  };
  // After every render, since the rows may have grown.
  useLayoutEffect(tighten);

  const onResize = useEffectEvent(() => {
    const width = frame.current?.clientWidth ?? 0;
    if (width === measuredRoom.current) tighten();
    else setRoom(width);
  });
  useEffect(() => {
    const table = frame.current?.querySelector(":scope > table");
    if (!frame.current || !table || !isOn) return;
    const observer = new ResizeObserver(() => onResize());
    observer.observe(frame.current);
    observer.observe(table);
    return () => observer.disconnect();
  }, [frame, isOn]);

  return { columns, density: fit.density };
}

/** How long a value is on screen, roughly. Formatting every value of a long list would take too long. */
const lengthOf = (value: Value): number =>
  typeof value === "number" ? String(Math.trunc(value)).length : (value?.length ?? 0);

/** A truncated column whose texts are known: it takes the width of the longest, but can shrink to its minimum. */
export const isElastic = <Row>({ truncate, value, share }: Column<Row>): boolean =>
  Boolean(truncate && value && !share);

/** The longer of the texts in a cell, as the `value` of its column. */
export const longerOf = (a: string, b: string): string => (a.length > b.length ? a : b);

/** Of a longer list, only so many rows are measured: evenly spaced ones, since writing every date takes too long. */
const MEASURED_ROWS = 500;

/** A column's longest text, also in rows that are not on screen, so that its width hardly changes while scrolling. */
export function longestText<Row>(column: Column<Row>, rows: readonly Row[]): string {
  const { value, cell } = column;
  if (!value || (cell && !isElastic(column))) return "";
  let longest: Value;
  const step = Math.ceil(rows.length / MEASURED_ROWS);
  for (let index = 0; index < rows.length; index += step) {
    const candidate = value(rows[index] as Row);
    if (lengthOf(candidate) > lengthOf(longest)) longest = candidate;
  }
  return longest === undefined ? "" : valueText(column, longest);
}
