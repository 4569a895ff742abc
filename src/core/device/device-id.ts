import { inDatabase } from "../platform/database";
import { deviceStore } from "../platform/storage";
import { text } from "../read";

/** The database that keeps the device's id; whoever erases the device leaves this one alone. */
export const DEVICE_DATABASE = "app_device";
const STORE = "kv";
const RECORD = "uid";
const KEY = "device_uid";

/** A random UUID, also on pages where the browser withholds its own generator. */
export function uuid(): string {
  if (crypto.randomUUID) return crypto.randomUUID();
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  const digits = Array.from(bytes, (byte) => byte.toString(16).padStart(2, "0")).join("");
  const variant = "89ab".charAt((bytes[8] ?? 0) & 3);
  return digits.replace(/^(.{8})(.{4}).(.{3}).(.{3})(.{12})$/, `$1-$2-4$3-${variant}$4-$5`);
}

async function lookUp(): Promise<string> {
  const kept = text(
    await inDatabase(DEVICE_DATABASE, STORE, (store) => store.get(RECORD)).catch(() => undefined),
  );
  const id = kept || deviceStore.get(KEY) || `dev-${uuid()}`;
  deviceStore.set(KEY, id);
  // Never over an id that only could not be read in time.
  if (!kept) inDatabase(DEVICE_DATABASE, STORE, (store) => store.add(id, RECORD)).catch(() => undefined);
  return id;
}

/** Started with the application, so that it is settled before a screen asks. */
const found = lookUp();

/**
 * The identifier of this device. It stands in two stores, so that neither a logout nor cleared site data alone
 * makes it a new device.
 */
export const getDeviceId = (): Promise<string> => found;
