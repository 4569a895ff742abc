import { type RefObject, useEffect, useLayoutEffect, useReducer, useRef } from "react";
import type { RowKey } from "./columns";

/** How long the rows hold still at most, in milliseconds. */
const LONGEST = 5000;
/** A hand that has moved so recently is on its way to a row. */
const ON_ITS_WAY = 1500;

/** A load, by what it has asked and which answer it shows. */
export interface Answered {
  asked?: unknown;
  receivedAt?: number;
}

type KeyOf<Row> = (row: Row, index: number) => RowKey;
type KeyedRows<Row> = ReadonlyMap<RowKey, Row>;

/** Known rows keep their order, and a new one stands behind the row that precedes it. */
function inKnownOrder<Row>(known: KeyedRows<Row>, rows: KeyedRows<Row>): KeyedRows<Row> {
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

const areSame = <Row>(a: readonly Row[], b: readonly Row[]): boolean =>
  a === b || (a.length === b.length && a.every((row, index) => row === b[index]));

interface Hand {
  movedAt: number;
  /** Whether a mouse is in the list. */
  isMouse: boolean;
}

const NO_HAND: Hand = { movedAt: Number.NEGATIVE_INFINITY, isMouse: false };

interface Arranged<Row> {
  given: readonly Row[];
  question: string | undefined;
  receivedAt: number | undefined;
  /** The rows as they stood before they were held. */
  free: KeyedRows<Row>;
  shown: KeyedRows<Row>;
  rows: readonly Row[];
  gone: ReadonlySet<Row>;
  /** When the hold has begun and when it ends or loosens; undefined while the rows stand as they are given. */
  held?: { since: number; until: number };
  /** Counts how often the rows have changed by themselves. */
  shifts: number;
}

function arrange<Row>(
  before: Arranged<Row> | undefined,
  given: readonly Row[],
  keyOf: KeyOf<Row>,
  { asked, receivedAt }: Answered,
  { movedAt, isMouse }: Hand,
): Arranged<Row> {
  const question = JSON.stringify(asked);
  const fresh = new Map(given.map((row, index) => [keyOf(row, index), row]));
  const asGiven = {
    given,
    question,
    receivedAt,
    free: fresh,
    shown: fresh,
    rows: given,
    gone: new Set<Row>(),
  };
  if (!before) return { ...asGiven, shifts: 0 };
  // Without another answer to the same question, the user has searched, sorted or changed the rows himself.
  const isReloaded = before.receivedAt !== receivedAt || before.given === given;
  if (!isReloaded || before.question !== question) return { ...asGiven, shifts: before.shifts };

  const now = performance.now();
  const since = before.held?.since ?? now;
  const isOnItsWay = now - movedAt < ON_ITS_WAY;
  const shifts = before.shifts + 1;
  // Rows without a key of their own cannot be told apart.
  const hasKeys = fresh.size === given.length;
  if (!hasKeys || (!isOnItsWay && !isMouse) || now - since >= LONGEST) return { ...asGiven, shifts };
  // On its way to a row, the hand finds even those in their places that are gone by now; new ones wait at the end.
  const shown = isOnItsWay ? new Map([...before.shown, ...fresh]) : inKnownOrder(before.free, fresh);
  const rows = [...shown.values()];
  if (areSame(rows, given)) return { ...asGiven, shifts };
  const gone = new Set([...shown].flatMap(([key, row]) => (fresh.has(key) ? [] : row)));
  const until = Math.min(since + LONGEST, isOnItsWay ? movedAt + ON_ITS_WAY : Number.POSITIVE_INFINITY);
  return { ...asGiven, free: before.free, shown, rows, gone, held: { since, until }, shifts };
}

/**
 * The rows of a list that loads again while somebody works in it. They stand as they are given, except that a new answer
 * to the same question holds still for a hand that is on its way, for five seconds at most: all rows keep their places
 * while it moves in the list, and their order while a mouse rests there. Figures are always new. Without its `load` a list
 * never holds still.
 */
export function useSteadyRows<Row>(
  offered: readonly Row[],
  keyOf: KeyOf<Row>,
  list: RefObject<HTMLElement | null>,
  load: Answered = {},
): Pick<Arranged<Row>, "rows" | "gone" | "shifts"> {
  const last = useRef<Arranged<Row>>(undefined);
  const hand = useRef(NO_HAND);
  const [, arrangeAgain] = useReducer((count: number) => count + 1, 0);
  const before = last.current;
  // Some lists make a new array of the same rows at every render.
  const given = before && areSame(before.given, offered) ? before.given : offered;
  const isDue = before?.held !== undefined && performance.now() >= before.held.until;
  const isSame = before?.given === given && before.receivedAt === load.receivedAt;
  const now = isSame && !isDue ? before : arrange(before, given, keyOf, load, hand.current);
  useLayoutEffect(() => {
    last.current = now;
  }, [now]);

  useEffect(() => {
    const element = list.current;
    const onMove = (event: Event) => {
      const isMouse = event instanceof PointerEvent && event.pointerType === "mouse";
      hand.current = { movedAt: performance.now(), isMouse: isMouse || hand.current.isMouse };
    };
    const onLeave = ({ pointerType }: PointerEvent) => {
      if (pointerType !== "mouse") return;
      hand.current = NO_HAND;
      if (!last.current?.held) return;
      last.current.held.until = 0;
      arrangeAgain();
    };
    const events = ["pointerdown", "pointermove", "touchmove", "wheel"] as const;
    for (const event of events) element?.addEventListener(event, onMove, { passive: true });
    element?.addEventListener("pointerleave", onLeave);
    return () => {
      for (const event of events) element?.removeEventListener(event, onMove);
      element?.removeEventListener("pointerleave", onLeave);
    };
  }, [list]);

  const until = now.held?.until;
  useEffect(() => {
    if (until === undefined) return;
    const timer = setTimeout(arrangeAgain, until - performance.now() + 1);
    return () => clearTimeout(timer);
  }, [until]);
  return now;
}
