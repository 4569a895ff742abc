let running = 0;

/** Whether a change is being sent, or anything else runs that a reload of the page would cut off. */
export const isBusy = (): boolean => running > 0;

function askToStay(event: BeforeUnloadEvent): void {
  event.preventDefault();
  // For Chrome before version 119.
  event.returnValue = true;
}

export async function whileBusy<T>(work: () => Promise<T>): Promise<T> {
  running++;
  window.addEventListener("beforeunload", askToStay);
  try {
    return await work();
  } finally {
    running--;
    if (!isBusy()) window.removeEventListener("beforeunload", askToStay);
  }
}

/** For links into other apps: the browser does not ask whether to leave. */
export function unasked(leave: () => void): void {
  window.removeEventListener("beforeunload", askToStay);
  leave();
  // A link into another app leaves the page open.
  setTimeout(() => isBusy() && window.addEventListener("beforeunload", askToStay), 1000);
}

/** The application's own reload, at which the browser does not ask either. */
export const reloadUnasked = (): void => unasked(() => window.location.reload());
