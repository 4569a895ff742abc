/**
 * Carries out one request per call on an IndexedDB store: `run` opens the database, creates the
 * store if the database is new, and closes the connection even after a failure. `inDatabase` races
 * that against a timer.
 */
const answerOf = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

async function run<T>(
  name: string,
  store: string,
  use: (entries: IDBObjectStore) => IDBRequest<T>,
): Promise<T> {
  const opening = indexedDB.open(name, 1);
  opening.onupgradeneeded = () => opening.result.createObjectStore(store);
  const database = await answerOf(opening);
  try {
    return await answerOf(use(database.transaction(store, "readwrite").objectStore(store)));
  } finally {
    database.close();
  }
}

const PATIENCE = 3000;

/** One request to an IndexedDB database with a single store. It times out, because some browsers never respond. */
export function inDatabase<T>(...args: Parameters<typeof run<T>>): Promise<T> {
  // Losing the race does not cancel `run`, so a write may still take effect after this error.
  const tooLate = new Promise<never>((_, reject) => {
    setTimeout(() => reject(new Error("The browser's database does not answer")), PATIENCE);
  });
  return Promise.race([run(...args), tooLate]);
}
