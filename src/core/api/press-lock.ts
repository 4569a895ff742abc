import { sleep } from "../sleep";

/** Longer than a double click, in milliseconds. */
const LEAST_PAUSE = 500;
/** A click follows its pointer or key event at once, even on a busy device. */
const SAME_PRESS = 300;

let lastInput = { madeAt: 0, arrivedAt: Number.NEGATIVE_INFINITY };
const noteInput = ({ timeStamp }: Event) => {
  lastInput = { madeAt: timeStamp, arrivedAt: performance.now() };
};
if (typeof window !== "undefined")
  for (const type of ["pointerup", "keydown", "keyup"])
    window.addEventListener(type, noteInput, { capture: true, passive: true });

/** When the user made the press that is being handled. A slow phone can deliver it seconds later. */
function pressedAt(): number {
  const now = performance.now();
  return now - lastInput.arrivedAt < SAME_PRESS ? lastInput.madeAt : now;
}

const nextTask = () => sleep(0);
const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve));

/**
 * Lets one press through at a time. It ignores every press that was made before the outcome of the previous one was on
 * screen: the user meant the button as he saw it, and its answer can arrive between the two halves of a double tap.
 */
export class PressLock {
  #opensAt = 0;

  /** Whether the press may act. If so, the lock is taken until `release` or `settle`. */
  take(): boolean {
    if (pressedAt() < this.#opensAt) return false;
    this.#opensAt = Number.POSITIVE_INFINITY;
    return true;
  }

  /** Opens the lock at once: nothing was done. */
  release(): void {
    this.#opensAt = 0;
  }

  /** Opens the lock when the outcome has been painted, and half a second after the action began at the earliest. */
  async settle(begunAt: number): Promise<void> {
    // React renders in the next task, and the frame after that shows it.
    await nextTask();
    await nextFrame();
    await nextTask();
    this.#opensAt = Math.max(performance.now(), begunAt + LEAST_PAUSE);
  }
}
