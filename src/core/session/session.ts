import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { withoutSecrets } from "../api/secrets";
import { getBrandConfig } from "../brand/brand";
import { deviceStore } from "../platform/storage";
import { type Fields, flag, isRecord, num, record, text } from "../read";
import { isOneOf, type UserRole } from "../roles";
import { emit, onSignal } from "../signals";
import { openStartRoute } from "../start-route";

/** The account record of the login response, kept fresh by the shell. */
export type StoredProfile = Fields;

export interface Session {
  id: string;
  server: string;
  username: string;
  token: string;
  /** Undefined while none is stored. */
  role: UserRole | undefined;
  /** A login with the investor password: it sees everything and changes nothing. */
  viewOnly: boolean;
  isLoggedIn: boolean;
  profile: StoredProfile;
}

const LOGGED_OUT = {
  id: "",
  username: "",
  token: "",
  role: undefined,
  viewOnly: false,
  isLoggedIn: false,
  profile: {},
};

/** Another window may be in the middle of writing a login: until it is complete, nobody is logged in. */
function readStore(): Session {
  const server = deviceStore.get("server") ?? "";
  if (deviceStore.get("IsLoggedIn") !== "1") return { ...LOGGED_OUT, server };
  const role = deviceStore.get("userType");
  return {
    id: deviceStore.get("id") ?? "",
    server,
    username: deviceStore.get("username") ?? "",
    token: deviceStore.get("token") ?? "",
    role: role === null || role === "" ? undefined : (num(role, -1) as UserRole),
    viewOnly: deviceStore.get("invester") === "1",
    isLoggedIn: true,
    profile: record(deviceStore.json("userdata")),
  };
}

const session = createStore<Session>(() => readStore());
const cleanUps = new Set<() => void>();

const sameLogin = (a: Session, b: Session): boolean =>
  a.id === b.id && a.token === b.token && a.server === b.server && a.isLoggedIn === b.isLoggedIn;

/** Re-reads the stored session; if it is another login, the previous one is cleaned up first. */
function refreshSession(): void {
  const before = session.getState();
  const now = readStore();
  // The profile is refreshed every minute: don't re-render when nothing changed.
  if (JSON.stringify(now) === JSON.stringify(before)) return;
  if (!sameLogin(before, now)) for (const end of cleanUps) end();
  session.setState(now, true);
}

/** Registers a clean-up for what belongs to a session: caches, lists, tallies, requests in flight. */
export function onSessionEnd(end: () => void): () => void {
  cleanUps.add(end);
  return () => cleanUps.delete(end);
}

export const getSession = (): Session => session.getState();
export const useSession = <T>(select: (session: Session) => T): T => useStore(session, select);

/** Whether to offer a control that changes something: the login has one of the roles and is not view-only. */
export const useMayAct = (roles: readonly UserRole[]): boolean =>
  useSession(({ role, viewOnly }) => !viewOnly && isOneOf(role, roles));

const SESSION_KEYS = [
  "userdata",
  "id",
  "server",
  "username",
  "token",
  "userType",
  "IsLoggedIn",
  "sound",
  "tpassword",
  "invester",
  "fcm_token",
] as const;
type SessionKey = (typeof SESSION_KEYS)[number];

/**
 * Stores the session of a login response; the caller then emits `auth_state_changed`. If the store refuses a value,
 * nothing of the new session is left behind and the result is false. Without a push token the stored one is kept.
 */
export function startSession(answer: Fields, pushToken?: string): boolean {
  const account = record(answer.userdata);
  const values: Partial<Record<SessionKey, string>> = {
    userdata: JSON.stringify(withoutSecrets(account)),
    id: text(answer.id),
    server: text(answer.server) || getBrandConfig().SERVER,
    username: text(answer.username),
    token: text(answer.token),
    userType: text(answer.type),
    sound: "true",
    tpassword: text(answer.tpassword),
    invester: text(answer.invester) || text(answer.investor) || "0",
    fcm_token: pushToken || deviceStore.get("fcm_token") || "",
    // Last, so that no half session ever counts as a login.
    IsLoggedIn: "1",
  };
  deviceStore.remove("IsLoggedIn");
  for (const [key, value] of Object.entries(values)) {
    if (!value) deviceStore.remove(key);
    else if (!deviceStore.set(key, value)) {
      for (const written of SESSION_KEYS) deviceStore.remove(written);
      return false;
    }
  }
  return true;
}

/**
 * Merges values into the stored profile, except nested values and secrets. Does nothing if another login is stored by
 * now.
 */
export function updateProfile(changes: Fields): void {
  if (!sameLogin(getSession(), readStore())) return;
  const stored = deviceStore.get("userdata");
  const profile = stored === null ? {} : deviceStore.json("userdata");
  if (!isRecord(profile)) return;
  const plain = Object.entries(withoutSecrets(changes)).filter(
    ([, value]) => typeof value !== "object" || value === null,
  );
  deviceStore.set("userdata", JSON.stringify({ ...profile, ...Object.fromEntries(plain) }));
  refreshSession();
}

const KEPT_AT_LOGOUT = [
  "accountsList",
  "themeType",
  "appLayout",
  "desktopView",
  "selectedServer",
  "server",
  "active_server",
];

/** Erases the session from the device, but keeps device and appearance settings. */
export function endSession(): void {
  const server = deviceStore.get("server") || deviceStore.get("active_server") || getBrandConfig().SERVER;
  deviceStore.remove("IsLoggedIn");
  // Remove key by key: clearing and restoring the brand would make other windows switch brands for a moment.
  for (const key of deviceStore.keys())
    if (!KEPT_AT_LOGOUT.includes(key) || !deviceStore.get(key)) deviceStore.remove(key);
  deviceStore.set("server", server);
  deviceStore.set("active_server", server);
  if (window.location.hash) openStartRoute();
  emit("auth_state_changed");
}

/** A demo session, by its server or its profile. */
export function isDemoAccount(): boolean {
  const { server, profile } = getSession();
  return [server, text(profile.server)].some((name) => name.toUpperCase() === "DEMO") || flag(profile.demo);
}

if (typeof window !== "undefined") {
  onSignal("auth_state_changed", refreshSession);
  // Another window logged in, logged out or switched accounts: follow it.
  const follow = () => {
    if (sameLogin(getSession(), readStore())) refreshSession();
    else emit("auth_state_changed");
  };
  window.addEventListener("storage", follow);
  // A page restored from the back/forward cache has missed its storage events.
  window.addEventListener("pageshow", follow);
}
