import { getSavedAccounts } from "@/auth";
import { credentialVault } from "@/core/device/credential-vault";
import { DEVICE_DATABASE } from "@/core/device/device-id";
import { deviceStore, windowStore } from "@/core/platform/storage";
import { emit } from "@/core/signals";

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
  if (deviceId) deviceStore.set(DEVICE_ID, deviceId);
  // End the session at once, so that no late response writes anything back.
  emit("auth_state_changed");
  // Not before: a warning that outlasts its session is kept there as that ends.
  windowStore.clear();
  // Independently, so that one failure does not stop the others.
  await Promise.allSettled([
    ...accounts.map(({ username }) => credentialVault.remove(username)),
    deleteCaches(),
    removeServiceWorkers(),
  ]);
  await deleteDatabases().catch(() => undefined);
}
