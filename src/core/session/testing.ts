import { deviceStore, windowStore } from "../platform/storage";
import { emit } from "../signals";

/** Logs an account in for a test: a client, unless `keys` say otherwise. */
export function storeSession(keys: Record<string, string> = {}): void {
  const client = { id: "7", token: "t", username: "asha", server: "VELMORA", userType: "4", IsLoggedIn: "1" };
  for (const [key, value] of Object.entries({ ...client, ...keys })) deviceStore.set(key, value);
  emit("auth_state_changed");
}

/** Nobody is logged in, and nothing is stored. */
export function emptyDevice(): void {
  deviceStore.clear();
  emit("auth_state_changed");
  windowStore.clear();
}
