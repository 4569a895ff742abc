import { inDatabase } from "../platform/database";
import { deviceStore } from "../platform/storage";
import { text } from "../read";

/** The database that keeps the device id; wiping the device leaves it alone. */
export const DEVICE_DATABASE = "app_device";
const STORE = "kv";
const RECORD = "uid";
const KEY = "device_uid";

/** A random UUID, also in insecure contexts, where `crypto.randomUUID` is missing. */
export function uuid(): string {
  if (crypto.randomUUID) return crypto.randomUUID();
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  const digits = Array.from(bytes, (byte) => byte.toString(16).padStart(2, "0")).join("");
  const variant = "89ab".charAt((bytes[8] ?? 0) & 3);
  return digits.replace(/^(.{8})(.{4}).(.{3}).(.{3})(.{12})$/, `$1-$2-4$3-${variant}$4-$5`);
}

async function lookUp(): Promise<string> {
  const stored = text(
    await inDatabase(DEVICE_DATABASE, STORE, (store) => store.get(RECORD)).catch(() => undefined),
  );
  const id = stored || deviceStore.get(KEY) || `dev-${uuid()}`;
  deviceStore.set(KEY, id);
  // `add` never overwrites an id that merely could not be read in time.
  if (!stored) inDatabase(DEVICE_DATABASE, STORE, (store) => store.add(id, RECORD)).catch(() => undefined);
  return id;
}

/** Started at load, so that it has resolved before a screen needs it. */
const found = lookUp();

/** The id of this device. It is kept in two stores, so that it survives a logout and the loss of either. */
export const getDeviceId = (): Promise<string> => found;
