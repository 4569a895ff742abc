let running = 0;

/** Whether a change is being sent, or anything else runs that a reload of the page would cut off. */
export const isBusy = (): boolean => running > 0;

export async function whileBusy<T>(work: () => Promise<T>): Promise<T> {
  running++;
  try {
    return await work();
  } finally {
    running--;
  }
}
