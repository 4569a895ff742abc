import type { Credentials } from "./bridge";
import { inDatabase } from "./database";

/**
 * Remembered passwords in a browser: encrypted with a non-extractable key, in a database of their own. It survives a
 * logout and is deleted when the account is locked from this device.
 */
const DATABASE = "remembered_accounts";
const ENTRIES = "entries";
const KEY = "key";

interface Sealed {
  username: string;
  iv: Uint8Array<ArrayBuffer>;
  password: ArrayBuffer;
}

const onStore = <T>(use: (entries: IDBObjectStore) => IDBRequest<T>): Promise<T> =>
  inDatabase(DATABASE, ENTRIES, use);

const readKey = () => onStore<CryptoKey | undefined>((entries) => entries.get(KEY));

async function sealingKey(): Promise<CryptoKey> {
  const present = await readKey();
  if (present) return present;
  const made = await crypto.subtle.generateKey({ name: "AES-GCM", length: 256 }, false, [
    "encrypt",
    "decrypt",
  ]);
  try {
    await onStore((entries) => entries.add(made, KEY));
    return made;
  } catch (failure) {
    // Another window stored a key first: use that one.
    const other = await readKey();
    if (other) return other;
    throw failure;
  }
}

const credentials: Credentials = {
  async getCredentials({ server }) {
    const sealed = await onStore<Sealed | undefined>((entries) => entries.get(server));
    if (!sealed) throw new Error("Nothing is remembered under this name.");
    const { username, iv, password } = sealed;
    const opened = await crypto.subtle.decrypt({ name: "AES-GCM", iv }, await sealingKey(), password);
    return { username, password: new TextDecoder().decode(opened) };
  },

  async setCredentials({ server, username, password }) {
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const text = new TextEncoder().encode(password);
    const sealed = await crypto.subtle.encrypt({ name: "AES-GCM", iv }, await sealingKey(), text);
    await onStore((entries) => entries.put({ username, iv, password: sealed } satisfies Sealed, server));
  },

  async deleteCredentials({ server }) {
    await onStore((entries) => entries.delete(server));
  },
};

/** A browser that blocks storage may throw on the mere access. */
function hasDatabases(): boolean {
  try {
    return Boolean(globalThis.indexedDB);
  } catch {
    return false;
  }
}

/** Undefined without Web Crypto, as on a page that is not served securely. */
export const browserCredentials = (): Credentials | undefined =>
  globalThis.crypto?.subtle && hasDatabases() ? credentials : undefined;
