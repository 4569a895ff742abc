import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import type { AnswerOf } from "@/core/api/contract";
import { getBrandConfig } from "@/core/brand/brand";
import { isLeftOut } from "@/core/brand/brands";
import { BiometricService } from "@/core/device/biometrics";
import { credentialVault } from "@/core/device/credential-vault";
import { deviceStore } from "@/core/platform/storage";
import { type Fields, flag, num, records, text } from "@/core/read";
import { onSignal } from "@/core/signals";

/** An account remembered on this device. Its password, if remembered, is kept in the credential vault only. */
export interface SavedAccount {
  server: string;
  username: string;
  user_type: number | undefined;
  invester: string | number;
  logo: string;
  /** The brand that holds a demo account, whose `server` does not say. */
  brand?: string;
}

const KEY = "accountsList";

/** The "Save password" switch, on until the user turns it off. */
export const mayRemember = (): boolean => deviceStore.get("metaSavePw") !== "0";

const isNamed =
  (username: string) =>
  (account: { username: string }): boolean =>
    account.username.toLowerCase() === username.toLowerCase();

type StoredAccount = Pick<AnswerOf<"login">, "server" | "username" | "invester" | "investor" | "logo"> &
  Fields<"user_type" | "brand">;

function accountFrom(stored: StoredAccount): SavedAccount {
  return {
    server: text(stored.server).toUpperCase(),
    username: text(stored.username),
    user_type: text(stored.user_type) === "" ? undefined : num(stored.user_type),
    invester: text(stored.invester ?? stored.investor) || 0,
    logo: text(stored.logo),
    brand: text(stored.brand) || undefined,
  };
}

const accounts = createStore<readonly SavedAccount[]>(() => []);

function write(next: readonly SavedAccount[]): void {
  deviceStore.set(KEY, JSON.stringify(next));
  accounts.setState(next, true);
}

/** The running migration of passwords that earlier versions stored in the clear. */
let migration: Promise<unknown> = Promise.resolve();

/** Reads the stored list; an unreadable one counts as empty. Accounts of brands that are gone have no backend. */
function refresh(): void {
  const stored = records(deviceStore.json(KEY)).filter(
    ({ username, server, brand }) =>
      text(username) && ![server, brand].some((name) => isLeftOut(text(name).toUpperCase())),
  );
  const clear = stored.filter(({ password }) => password !== undefined);
  const next = stored.map(accountFrom);
  if (clear.length === 0) {
    accounts.setState(next, true);
    return;
  }
  write(next);
  const passwords = clear.filter(({ password }) => text(password));
  migration = Promise.all(
    passwords.map(({ username, password }) => credentialVault.set(text(username), text(password))),
  );
}

refresh();
onSignal("auth_state_changed", refresh);
window.addEventListener("storage", refresh);

export const getSavedAccounts = (): readonly SavedAccount[] => accounts.getState();
export const useSavedAccounts = (): readonly SavedAccount[] => useStore(accounts);

export async function isPasswordRemembered(username: string): Promise<boolean> {
  await migration;
  return (await credentialVault.get(username)) !== undefined;
}

/** The one place that gives out a remembered password; undefined also to somebody who cannot open the lock. */
export async function rememberedPassword(username: string): Promise<string | undefined> {
  if (!(await isPasswordRemembered(username)) || !(await BiometricService.mayUsePasswords()))
    return undefined;
  return credentialVault.get(username);
}

/** Saves the account of a login response. Without a password, a previously remembered one is removed. */
export async function rememberAccount(answer: AnswerOf<"login">, password: string): Promise<void> {
  refresh();
  const username = text(answer.username);
  const known = getSavedAccounts().find(isNamed(username));
  const fresh = accountFrom({ ...answer, user_type: answer.type });
  const account: SavedAccount = {
    username: known?.username ?? fresh.username,
    server: fresh.server || known?.server || getBrandConfig().SERVER,
    user_type: fresh.user_type ?? known?.user_type,
    invester: fresh.invester,
    logo: known?.logo ?? fresh.logo,
    brand: fresh.server === "DEMO" ? getBrandConfig().SERVER : undefined,
  };
  write(
    known
      ? getSavedAccounts().map((one) => (one === known ? account : one))
      : [...getSavedAccounts(), account],
  );
  await migration;
  if (password) await credentialVault.set(username, password);
  else await credentialVault.remove(username);
}

/** After a password change. A view-only entry holds the investor password, which has not changed. */
export async function updateRememberedPassword(
  { server, username }: { server: string; username: string },
  password: string,
): Promise<void> {
  const account = getSavedAccounts().find(isNamed(username));
  if (account?.server !== server.toUpperCase() || flag(account.invester)) return;
  if (await isPasswordRemembered(username)) await credentialVault.set(username, password);
}

export async function removeSavedAccount(username: string): Promise<void> {
  const others = getSavedAccounts().filter((account) => account.username !== username);
  write(others);
  // An older list may hold a name in several letter cases: they share one password.
  if (!others.some(isNamed(username))) await credentialVault.remove(username);
}
