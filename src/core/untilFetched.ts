const PAUSE = 5000;

/** Fetches a part of the application that works unseen: again and again, until the network lets it through. */
export async function untilFetched<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load();
  } catch {
    await new Promise((resolve) => setTimeout(resolve, PAUSE));
    return untilFetched(load);
  }
}
