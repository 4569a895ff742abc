import { parseJson } from "../read";

/** A key-value store whose failures never reach the caller: it then reads as empty and writes nothing. */
interface KeyValueStore {
  get(key: string): string | null;
  /** False when the store refused the value. */
  set(key: string, value: string): boolean;
  remove(key: string): void;
  clear(): void;
  keys(): string[];
  /** The value as JSON; undefined when missing or unreadable. */
  json(key: string): unknown;
}

function keyValueStore(area: () => Storage): KeyValueStore {
  function attempt<T>(use: (store: Storage) => T, otherwise: T): T {
    try {
      return use(area());
    } catch {
      return otherwise;
    }
  }
  const get = (key: string) => attempt((store) => store.getItem(key), null);
  return {
    get,
    set: (key, value) =>
      attempt((store) => {
        store.setItem(key, value);
        return true;
      }, false),
    remove: (key) => attempt((store) => store.removeItem(key), undefined),
    clear: () => attempt((store) => store.clear(), undefined),
    keys: () => attempt((store) => Object.keys(store), []),
    json: (key) => parseJson(get(key)),
  };
}

/** Persistent: the session, preferences, saved accounts. */
export const deviceStore = keyValueStore(() => window.localStorage);

/** Cleared when the window closes. */
export const windowStore = keyValueStore(() => window.sessionStorage);
