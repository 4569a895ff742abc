import { getSavedAccounts } from "@/auth";
import { isCurrentSession } from "@/core/api/request";
import { credentialVault } from "@/core/device/credential-vault";
import { DEVICE_DATABASE } from "@/core/device/device-id";
import { deviceStore, windowStore } from "@/core/platform/storage";
import { ERASED_WHEN_LEFT, getSession, type Session } from "@/core/session/session";
import { emit } from "@/core/signals";
import { openStartRoute } from "@/core/start-route";
import { keepToasts, toast } from "@/core/toast";

const DEVICE_ID = "device_uid";

/** Also resolves when the deletion fails or is blocked by another window. */
const deleteDatabase = (name: string): Promise<void> =>
  new Promise((resolve) => {
    const deletion = indexedDB.deleteDatabase(name);
    deletion.onsuccess = deletion.onerror = deletion.onblocked = () => resolve();
  });

async function deleteDatabases(): Promise<void> {
  const names = (await indexedDB.databases()).map(({ name }) => name ?? "");
  await Promise.all(names.filter((name) => name && name !== DEVICE_DATABASE).map(deleteDatabase));
}

async function deleteCaches(): Promise<void> {
  await Promise.all((await caches.keys()).map((name) => caches.delete(name)));
}

async function removeServiceWorkers(): Promise<void> {
  const workers = await navigator.serviceWorker.getRegistrations();
  await Promise.all(workers.map((worker) => worker.unregister()));
}

/** Erases all that the application keeps on this device, remembered passwords included; only the device's id stays. */
export async function wipeDevice(): Promise<void> {
  const accounts = getSavedAccounts();
  const deviceId = deviceStore.get(DEVICE_ID);
  deviceStore.clear();
  windowStore.clear();
  if (deviceId) deviceStore.set(DEVICE_ID, deviceId);
  // End the session at once, so that no late response writes anything back.
  emit("auth_state_changed");
  // Independently, so that one failure does not stop the others.
  await Promise.allSettled([
    ...accounts.map(({ username }) => credentialVault.remove(username)),
    deleteCaches(),
    removeServiceWorkers(),
  ]);
  await deleteDatabases().catch(() => undefined);
}

const ERASED = "All app data on this device is erased.";
const LOCKED = `Your account is locked until your broker or admin unlocks it. ${ERASED}`;
const UNSURE = `${ERASED} Your account is probably locked. If you can still log in, lock it again.`;

/** What follows the lock of the account: an empty device, where the user is told so. */
export async function startErased(isLocked: boolean): Promise<void> {
  await wipeDevice();
  toast.info(isLocked ? LOCKED : UNSURE, { duration: Number.POSITIVE_INFINITY });
  keepToasts();
  openStartRoute();
  window.location.reload();
}

/** Once nobody is logged in: does what a lost answer to the lock has announced, also after a restart. */
export function eraseIfLeft(): void {
  if (deviceStore.get(ERASED_WHEN_LEFT)) void startErased(false);
}

/**
 * After a lost answer to the lock, the end of its session erases the device, unless another login has taken or takes its
 * place.
 */
export function eraseAfter(session: Session): void {
  if (isCurrentSession(session)) deviceStore.set(ERASED_WHEN_LEFT, "1");
  else if (!getSession().isLoggedIn) void startErased(false);
}

export const keepAfterAll = (): void => deviceStore.remove(ERASED_WHEN_LEFT);
