import { sleep } from "../sleep";

/** Longer than a double click, in milliseconds. */
export const LEAST_PAUSE = 500;
/** How long an event may take to reach the handler that acts on it. */
const SAME_PRESS = 1000;
/** The clicks of a double tap are at most this far apart, in pixels. */
const SAME_PLACE = 20;
/** A label passes its click on to its control, which is no second press. */
const PASSED_ON = 20;

const lastInput = { madeAt: 0, arrivedAt: Number.NEGATIVE_INFINITY, isRepeated: false };
const NO_CLICK = { madeAt: Number.NEGATIVE_INFINITY, x: 0, y: 0 };
/** The first of the clicks that follow each other in one place, without typing between them. */
let firstClick = NO_CLICK;

function isSecondClick({ timeStamp: madeAt, clientX: x, clientY: y, detail }: MouseEvent): boolean {
  const since = madeAt - firstClick.madeAt;
  const isSamePlace = Math.hypot(x - firstClick.x, y - firstClick.y) < SAME_PLACE;
  if (isSamePlace && since < LEAST_PAUSE) return since > PASSED_ON || detail > 1;
  firstClick = { madeAt, x, y };
  return false;
}

function noteInput(event: Event): void {
  const click = event.type === "click" ? (event as MouseEvent) : undefined;
  // Clicks that a key or a script causes have no detail, and can bear a later time than the key.
  const isOfKey = click?.detail === 0;
  lastInput.isRepeated = click !== undefined && !isOfKey && isSecondClick(click);
  if (isOfKey) return;
  lastInput.arrivedAt = performance.now();
  // A held key is one press.
  if (!(event as KeyboardEvent).repeat) lastInput.madeAt = event.timeStamp;
}
if (typeof window !== "undefined") {
  for (const type of ["pointerup", "click", "keydown", "keyup"])
    window.addEventListener(type, noteInput, { capture: true, passive: true });
  // Whoever has typed something means the next click.
  window.addEventListener("beforeinput", () => (firstClick = NO_CLICK), { capture: true, passive: true });
}

const isBeingHandled = () => performance.now() - lastInput.arrivedAt < SAME_PRESS;

/** When the user made the press that is being handled. A slow phone can deliver it seconds later. */
const pressedAt = () => (isBeingHandled() ? lastInput.madeAt : performance.now());

/**
 * Whether the click that is being handled is the second half of a double click or double tap, whose first half came
 * before `time`. It may hit a control that the first half has only just brought up. The event's `detail` does not tell:
 * on phones it is always 1.
 */
export const isRepeatedClick = (time = Number.POSITIVE_INFINITY): boolean =>
  lastInput.isRepeated && isBeingHandled() && firstClick.madeAt < time;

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
  #opensAt = 0;

  /** Whether the press may act. If so, the lock is taken until `release` or `settle`. */
  take(): boolean {
    if (isRepeatedClick() || pressedAt() < this.#opensAt) return false;
    this.#opensAt = Number.POSITIVE_INFINITY;
    return true;
  }

  /** Opens the lock at once: nothing was done. */
  release(): void {
    this.#opensAt = 0;
  }

  /** Opens the lock when the outcome has been painted, and half a second after the action began at the earliest. */
  async settle(begunAt: number): Promise<void> {
    await nextPaint();
    this.#opensAt = Math.max(performance.now(), begunAt + LEAST_PAUSE);
  }
}
