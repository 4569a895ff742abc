import { sleep } from "../sleep";

/** Longer than a double click, in milliseconds. */
const LEAST_PAUSE = 500;
/** How long an event may take to reach the handler that acts on it. */
const SAME_PRESS = 1000;
/** The clicks of a double tap are at most this far apart, in pixels. */
const SAME_PLACE = 20;

const CONTROL = "button, a, input, select, textarea, label, summary, tr, li, [role], [tabindex]";

/** In development, tells why a press did nothing. */
export function traceIgnored(reason: string): void {
  if (import.meta.env.DEV) console.info(`Press ignored: ${reason}.`);
}

interface Hit {
  /** The control or row under the pointer. */
  control: unknown;
  /** A button that says something else by now is another one; a price on it may move. */
  words: string;
}

const controlOf = ({ target }: Event): unknown =>
  target instanceof Element ? (target.closest(CONTROL) ?? target) : target;

function hitBy(event: Event): Hit {
  const control = controlOf(event);
  const words = control instanceof HTMLButtonElement ? control.textContent.replace(/\P{L}/gu, "") : "";
  return { control, words };
}

const NO_CLICK = {
  madeAt: Number.NEGATIVE_INFINITY,
  x: 0,
  y: 0,
  hit: { control: undefined, words: "" } as Hit,
};
/** The first of the clicks that follow each other in one place, without typing between them. */
let firstClick = NO_CLICK;
/** Whether it has started an action. */
let hasStarted = false;

const followsFirst = ({ timeStamp, clientX, clientY }: MouseEvent): boolean =>
  timeStamp - firstClick.madeAt < LEAST_PAUSE &&
  Math.hypot(clientX - firstClick.x, clientY - firstClick.y) < SAME_PLACE;

/** The rows that have just taken another row's place, and when. */
const movedRows = new WeakMap<Element, number>();

/** From now on and for half a second, a press on one of these rows was meant for the row that was there before. */
export function markAsMoved(rows: Iterable<Element>): void {
  for (const row of rows) movedRows.set(row, performance.now());
}

function movedRowUnder({ target, timeStamp }: Event): Element | undefined {
  for (let element = target as Element | null; element; element = element.parentElement)
    if (timeStamp - (movedRows.get(element) ?? Number.NEGATIVE_INFINITY) < LEAST_PAUSE) return element;
  return undefined;
}

/**
 * Whether a press does nothing, since the user meant something else: the second click of a double click acts only on the
 * control that the first has hit, and only if that has not started an action. A row that has just moved under the pointer
 * flashes instead.
 */
function isMeantForOther(press: MouseEvent): boolean {
  const { control, words } = hitBy(press);
  const isOther = control !== firstClick.hit.control || words !== firstClick.hit.words;
  if (followsFirst(press) && (isOther || hasStarted)) {
    traceIgnored("it is the second half of a double click");
    return true;
  }
  const row = movedRowUnder(press);
  if (!row) return false;
  traceIgnored("the row has just moved under the pointer");
  row.animate?.({ opacity: [1, 0.3, 1, 0.3, 1] }, 600);
  return true;
}

/** Whoever has typed something since his last press means the next one. */
let typedAt = Number.NEGATIVE_INFINITY;
const lastInput = {
  madeAt: 0,
  arrivedAt: Number.NEGATIVE_INFINITY,
  control: undefined as unknown,
  isKey: false,
};
/** Whether the press that is in progress is held off, from its first event to its click. */
let isHeldOff = false;

function onInput(event: Event): void {
  // Clicks that a key or a script causes have no detail, and can bear a later time than the key.
  const isOfKey = event.type === "click" && (event as MouseEvent).detail === 0;
  if (isOfKey) return;
  if (event.type === "pointerdown") isHeldOff = isMeantForOther(event as MouseEvent);
  if (event.type === "click" && !followsFirst(event as MouseEvent)) {
    const { timeStamp: madeAt, clientX: x, clientY: y } = event as MouseEvent;
    firstClick = { madeAt, x, y, hit: hitBy(event) };
    hasStarted = false;
  }
  lastInput.arrivedAt = performance.now();
  lastInput.control = controlOf(event);
  lastInput.isKey = event instanceof KeyboardEvent;
  // A held key is one press.
  if (!(event as KeyboardEvent).repeat) lastInput.madeAt = event.timeStamp;
  if (!isHeldOff || event instanceof KeyboardEvent) return;
  event.stopImmediatePropagation();
  // Otherwise the focus would leave the field that the first click has brought up.
  if (event.type === "mousedown" || event.type === "click") event.preventDefault();
}

const POINTER_EVENTS = ["pointerdown", "pointerup", "mouseup", "touchstart", "touchend", "dblclick"] as const;
if (typeof window !== "undefined") {
  for (const type of [...POINTER_EVENTS, "keydown", "keyup"])
    window.addEventListener(type, onInput, { capture: true, passive: true });
  for (const type of ["mousedown", "click"]) window.addEventListener(type, onInput, { capture: true });
  const onTyping = ({ timeStamp, inputType }: InputEvent) => {
    // Enter, which submits a form, is announced as a line break.
    if (inputType === "insertLineBreak") return;
    firstClick = NO_CLICK;
    typedAt = timeStamp;
  };
  window.addEventListener("beforeinput", onTyping, { capture: true, passive: true });
}

/** When the user made the press that is being handled. A slow phone can deliver it seconds later. */
const pressedAt = () =>
  performance.now() - lastInput.arrivedAt < SAME_PRESS ? lastInput.madeAt : performance.now();

/** What the user has pressed last, whether or not it got the focus: Safari gives none to a button. */
export const lastPressed = () => (lastInput.control instanceof Element ? lastInput.control : undefined);

const nextTask = () => sleep(0);
const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve));

/** Resolves when a change of state that was just made is on screen. */
export async function nextPaint(): Promise<void> {
  // React renders in the next task, and the frame after that shows it.
  await nextTask();
  await nextFrame();
  await nextTask();
}

/**
 * Lets one press through at a time. It ignores every press that was made before the outcome of the previous one was on
 * screen: the user meant the button as he saw it, and its answer can arrive between the two halves of a double tap.
 */
export class PressLock {
  #isTaken = false;
  #takenAt = Number.NEGATIVE_INFINITY;
  /** The control whose press took it. */
  #takenBy: unknown;
  #paintedAt = 0;

  constructor(readonly name = "the last action") {}

  /** Whether the press may act. If so, the lock is taken until `release` or `settle`. */
  take(): boolean {
    const isTooEarly = pressedAt() < this.#paintedAt || (this.#paintedAt > 0 && !this.isPressedAgain);
    if (this.#isTaken || (isTooEarly && typedAt < this.#takenAt)) {
      traceIgnored(
        this.#isTaken ? `"${this.name}" has not finished` : `it came too soon after "${this.name}"`,
      );
      return false;
    }
    this.#isTaken = true;
    this.#takenAt = performance.now();
    this.#takenBy = lastInput.control;
    hasStarted = true;
    return true;
  }

  /** Whether a press is no second half of the one that took the lock, but meant by itself. */
  get isPressedAgain(): boolean {
    // A form may have moved the focus since, so that the second of two quick Enters hits another field.
    const isOther = !lastInput.isKey && lastInput.control !== this.#takenBy;
    return isOther || typedAt > this.#takenAt || pressedAt() - this.#takenAt >= LEAST_PAUSE;
  }

  /** Opens the lock at once: nothing was done. */
  release(): void {
    this.#isTaken = false;
    this.#paintedAt = 0;
  }

  /** Opens the lock when the outcome has been painted. */
  async settle(): Promise<void> {
    const takenAt = this.#takenAt;
    this.#isTaken = false;
    this.#paintedAt = Number.POSITIVE_INFINITY;
    await nextPaint();
    if (takenAt === this.#takenAt) this.#paintedAt = performance.now();
  }
}
