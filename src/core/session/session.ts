import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import type { AnswerOf } from "../api/contract";
import type { ProfileFields } from "../api/records";
import { withoutSecrets } from "../api/secrets";
import { findBrand, getBrandConfig, refreshBrand } from "../brand/brand";
import { isLeftOut } from "../brand/brands";
import { BiometricService, LEFT_LOCKED } from "../device/biometrics";
import { deviceStore, windowStore } from "../platform/storage";
import { flag, isRecord, num, record, text } from "../read";
import { isOneOf, type UserRole } from "../roles";
import { emit, onSignal } from "../signals";
import { openStartRoute } from "../start-route";

/** The account record of the login response, kept fresh by the shell. */
export type StoredProfile = ProfileFields;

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

/**
 * Another window may be in the middle of writing a login: until it is complete, nobody is logged in. Neither is who
 * logged in at a brand that the build has no longer: the active brand's backend must not get his token.
 */
function readStore(): Session {
  const server = deviceStore.get("server") ?? "";
  if (deviceStore.get("IsLoggedIn") !== "1" || isLeftOut(deviceStore.get("selectedServer") ?? ""))
    return { ...LOGGED_OUT, server };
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

/** Whose login it is, whatever its token; "" while nobody is logged in. The view-only password is somebody else's. */
export const accountOf = ({ server, id, viewOnly }: Session = session.getState()): string =>
  id && [server, id, viewOnly].join(" ");

/** The account that this window shows, or showed before the logout. */
let lastAccount = accountOf();

/** Where a hidden window keeps it: the browser may drop the page. */
const HIDDEN_ACCOUNT = "hidden_account";

function keepWhileHidden(): void {
  if (document.visibilityState === "hidden") windowStore.set(HIDDEN_ACCOUNT, lastAccount);
  else windowStore.remove(HIDDEN_ACCOUNT);
}

const cleanUps = new Set<() => void>();

/** While nobody is logged in, `server` is only the brand on offer: another window's choice ends nothing here. */
const sameLogin = (a: Session, b: Session): boolean =>
  a.isLoggedIn === b.isLoggedIn &&
  (!a.isLoggedIn || (a.id === b.id && a.token === b.token && a.server === b.server));

/**
 * Re-reads the stored session and its brand in one step, so that every request takes its token and its address from
 * the same login. If it is another login, the previous one is cleaned up first.
 */
function refreshSession(): void {
  const before = session.getState();
  const now = readStore();
  if (!sameLogin(before, now)) {
    for (const end of cleanUps) end();
    // Nobody is logged in while the brand changes, so not even its listeners can mix the two.
    session.setState({ ...LOGGED_OUT, server: now.server }, true);
  }
  // While another window is writing a login, the stored brand belongs to a session that is not there yet.
  if (now.isLoggedIn || deviceStore.get("token") === null) refreshBrand();
  // The profile is refreshed every minute: don't re-render when nothing changed.
  if (JSON.stringify(now) !== JSON.stringify(session.getState())) session.setState(now, true);
  lastAccount = accountOf() || lastAccount;
  keepWhileHidden();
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

type StoredValue = readonly [key: string, value: string];

/** Stores a value, or removes an empty one. False when the store refused it. */
function storeValue([key, value]: StoredValue): boolean {
  if (value) return deviceStore.set(key, value);
  deviceStore.remove(key);
  return true;
}

interface SessionStart {
  /** The brand that the login was sent to, by default the active one: it becomes the chosen brand. */
  brand?: string;
  /** Without one the stored token is kept. */
  pushToken?: string;
}

/**
 * Changes to the session of a login response, and to its brand, in one synchronous step, and opens the start page. If
 * the store refuses a value, everything stays as it was and the result is false.
 */
export function startSession(
  answer: AnswerOf<"login">,
  { brand = "", pushToken }: SessionStart = {},
): boolean {
  const { SERVER } = findBrand(brand) ?? getBrandConfig();
  const values = {
    userdata: JSON.stringify(withoutSecrets(record(answer.userdata))),
    id: text(answer.id),
    server: text(answer.server) || SERVER,
    username: text(answer.username),
    token: text(answer.token),
    userType: text(answer.type),
    sound: "true",
    tpassword: text(answer.tpassword),
    invester: text(answer.invester) || text(answer.investor) || "0",
    fcm_token: pushToken || deviceStore.get("fcm_token") || "",
    // After the token: see `refreshSession`.
    selectedServer: SERVER,
    // Last, so that no half session ever counts as a login.
    IsLoggedIn: "1",
  };
  const previous = Object.keys(values).map((key): StoredValue => [key, deviceStore.get(key) ?? ""]);
  deviceStore.remove("IsLoggedIn");
  if (!Object.entries(values).every(storeValue)) {
    // Removed first, because a full store has no room for both.
    for (const [key] of previous) deviceStore.remove(key);
    previous.forEach(storeValue);
    return false;
  }
  openStartRoute();
  emit("auth_state_changed");
  BiometricService.comeBack(accountOf());
  return true;
}

/**
 * Merges values into the stored profile, except nested values and secrets. Does nothing if another login is stored by
 * now.
 */
export function updateProfile(changes: StoredProfile): void {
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
  "metaSavePw",
  "themeType",
  "appLayout",
  "desktopView",
  "selectedServer",
  "server",
  "active_server",
  "tour_seen_v1",
  "tour_tips_off",
  "staying_orders",
  LEFT_LOCKED,
];

/** Erases the `deviceStore` but `KEPT_AT_LOGOUT`: a setting of `useStoredSetting` goes too, unless named there. */
export function endSession(): void {
  const server = deviceStore.get("server") || deviceStore.get("active_server") || getBrandConfig().SERVER;
  BiometricService.leave(accountOf());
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

/**
 * Takes over what another window stored: its brand, and its login, logout or account switch. The next account may not
 * have the screen that was open.
 */
export function followStore(): void {
  if (sameLogin(getSession(), readStore())) refreshSession();
  else {
    const before = lastAccount;
    openStartRoute();
    emit("auth_state_changed");
    if (before && lastAccount !== before) emit("account_followed");
  }
}

if (typeof window !== "undefined") {
  const before = windowStore.get(HIDDEN_ACCOUNT);
  if (before && lastAccount && lastAccount !== before) setTimeout(() => emit("account_followed"));
  keepWhileHidden();
  document.addEventListener("visibilitychange", keepWhileHidden);
  onSignal("auth_state_changed", refreshSession);
  window.addEventListener("storage", followStore);
  // A page restored from the back/forward cache has missed its storage events.
  window.addEventListener("pageshow", followStore);
}
