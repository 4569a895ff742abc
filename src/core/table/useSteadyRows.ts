import { type RefObject, useEffect, useLayoutEffect, useReducer, useRef } from "react";
import type { RowKey } from "./columns";

/** How long the rows stay in their places after the last move or touch in the list, in milliseconds. */
const REST = 1500;
const CHECK_EVERY = 200;
const CONTROL = ":is(button, a, input, select, label, [role=switch])";

/** The last time that the user typed or pressed somewhere, and where. */
const NOWHERE = { at: Number.NEGATIVE_INFINITY, target: null as EventTarget | null };
const elsewhere = { typed: NOWHERE, pressed: NOWHERE };
const pointer = { isMouse: false, x: 0, y: 0 };
const followPointer = ({ pointerType, clientX, clientY }: PointerEvent) =>
  Object.assign(pointer, { isMouse: pointerType === "mouse", x: clientX, y: clientY });
if (typeof window !== "undefined") {
  const options = { capture: true, passive: true };
  const typing = ({ target, timeStamp }: Event) => (elsewhere.typed = { at: timeStamp, target });
  window.addEventListener("beforeinput", typing, options);
  window.addEventListener(
    "pointerdown",
    (event) => {
      const { target, timeStamp } = event;
      followPointer(event);
      const isInRow = target instanceof Element && target.closest("[data-row-index]") !== null;
      // A removed row lets the press through to what is behind it.
      if (!isInRow && ![...document.querySelectorAll("[data-row-index][inert]")].some(isUnderPointer))
        elsewhere.pressed = { at: timeStamp, target };
    },
    options,
  );
  window.addEventListener("pointermove", followPointer, options);
}

/** What happens in a dialog is no search or sorting of a list behind it. */
function isBeside(list: Element, { target }: typeof NOWHERE): boolean {
  const dialog = target instanceof Element && target.closest("[role=dialog], [role=alertdialog]");
  return !dialog || dialog.contains(list);
}

/** Whether a list that changes now does so because the user has just searched, sorted or chosen something. */
export function isOwnDoing(list: Element): boolean {
  const { typed, pressed } = elsewhere;
  const now = performance.now();
  return (
    (now - typed.at < 1000 && isBeside(list, typed)) || (now - pressed.at < 500 && isBeside(list, pressed))
  );
}

/** By its place: a removed row is inert, and knows no pointer. */
function isUnderPointer(element: Element): boolean {
  const { left, right, top, bottom } = element.getBoundingClientRect();
  return pointer.x >= left && pointer.x < right && pointer.y >= top && pointer.y < bottom;
}

function isHandIn(list: HTMLElement | null, movedAt: number): boolean {
  if (!list || isOwnDoing(list)) return false;
  if (movedAt > elsewhere.pressed.at && performance.now() - movedAt < REST) return true;
  return (
    pointer.isMouse &&
    (list.querySelector(`[data-row-index] ${CONTROL}:hover`) !== null ||
      [...list.querySelectorAll(`[inert] ${CONTROL}`)].some(isUnderPointer))
  );
}

type KeyOf<Row> = (row: Row, index: number) => RowKey;

const keyed = <Row>(rows: readonly Row[], keyOf: KeyOf<Row>) =>
  new Map(rows.map((row, index) => [keyOf(row, index), row]));

/** Known rows keep their order, and a new one stands behind the row that precedes it. */
export function inKnownOrder<Row>(
  known: ReadonlyMap<RowKey, Row>,
  rows: ReadonlyMap<RowKey, Row>,
): ReadonlyMap<RowKey, Row> {
  const followers = new Map<RowKey | undefined, [RowKey, Row][]>([[undefined, []]]);
  let precedent: RowKey | undefined;
  for (const entry of rows) {
    if (known.has(entry[0])) {
      precedent = entry[0];
      followers.set(precedent, []);
    }
    followers.get(precedent)?.push(entry);
  }
  const places = [undefined, ...known.keys()];
  return new Map(places.flatMap((key) => followers.get(key) ?? []));
}

/** Every row keeps its place, also one that is gone; new ones wait at the end. */
export const inPlace = <Row>(
  shown: ReadonlyMap<RowKey, Row>,
  rows: ReadonlyMap<RowKey, Row>,
): ReadonlyMap<RowKey, Row> => new Map([...shown, ...rows]);

interface Arranged<Row> {
  given: readonly Row[];
  arrangement: string;
  /** The order in which the rows stand as soon as no hand holds them. */
  order: ReadonlyMap<RowKey, Row>;
  /** What is on screen. */
  shown: ReadonlyMap<RowKey, Row>;
  rows: readonly Row[];
  gone: ReadonlySet<Row>;
  isHeld: boolean;
}

const NONE: ReadonlySet<never> = new Set();

function arrange<Row>(
  before: Arranged<Row> | undefined,
  given: readonly Row[],
  keyOf: KeyOf<Row>,
  arrangement: string,
  isHandThere: () => boolean,
): Arranged<Row> {
  const fresh = keyed(given, keyOf);
  const asGiven = { given, arrangement, order: fresh, shown: fresh, rows: given, gone: NONE, isHeld: false };
  // Rows without a key of their own cannot be told apart, and a list without a known row is another list.
  const isOther = before?.arrangement !== arrangement || fresh.size < given.length;
  if (!before || isOther || !given.some((row, index) => before.order.has(keyOf(row, index)))) return asGiven;
  const order = inKnownOrder(before.order, fresh);
  const held = inPlace(before.shown, fresh);
  const orderedRows = [...order.values()];
  const heldRows = [...held.values()];
  const isMoved = heldRows.length > given.length || heldRows.some((row, index) => row !== orderedRows[index]);
  if (isMoved && isHandThere()) {
    const gone = new Set([...held].flatMap(([key, row]) => (fresh.has(key) ? [] : row)));
    return { given, arrangement, order, shown: held, rows: heldRows, gone, isHeld: true };
  }
  const isAsGiven = orderedRows.every((row, index) => row === given[index]);
  return { ...asGiven, order, shown: order, rows: isAsGiven ? given : orderedRows };
}

/**
 * The rows of a list that loads again while somebody works in it. Figures are always new, but no row slides under a
 * resting pointer: while a hand is in the list, every row keeps its place. Otherwise known rows keep their order until
 * `arrangement` changes, which names the user's search, sorting and period.
 */
export function useSteadyRows<Row>(
  given: readonly Row[],
  keyOf: KeyOf<Row>,
  list: RefObject<HTMLElement | null>,
  arrangement = "",
): { rows: readonly Row[]; gone: ReadonlySet<Row> } {
  const last = useRef<Arranged<Row>>(undefined);
  const movedAt = useRef(Number.NEGATIVE_INFINITY);
  const [, checkAgain] = useReducer((count: number) => count + 1, 0);
  const before = last.current;
  const isHandThere = () => isHandIn(list.current, movedAt.current);
  const isSame = before?.given === given && before.arrangement === arrangement;
  const now =
    isSame && (!before.isHeld || isHandThere())
      ? before
      : arrange(before, given, keyOf, arrangement, isHandThere);
  useLayoutEffect(() => {
    last.current = now;
  }, [now]);

  useEffect(() => {
    const element = list.current;
    const note = ({ timeStamp }: Event) => {
      movedAt.current = timeStamp;
    };
    const events = ["pointermove", "pointerdown", "touchmove", "wheel"] as const;
    for (const event of events) element?.addEventListener(event, note, { passive: true });
    return () => {
      for (const event of events) element?.removeEventListener(event, note);
    };
  }, [list]);

  useEffect(() => {
    if (!now.isHeld) return;
    const timer = setInterval(() => {
      if (!isHandIn(list.current, movedAt.current)) checkAgain();
    }, CHECK_EVERY);
    return () => clearInterval(timer);
  }, [now.isHeld, list]);
  return now;
}
