import { getPlatform } from "../platform/platform";
import { deviceStore } from "../platform/storage";
import { num, record, text } from "../read";

const SWITCH = "velmora_biometric_lock_enabled";
/** Whose session left the lock closed. A logout keeps it. */
export const LEFT_LOCKED = "left_locked";
/** For so long after he proved who he is, the owner of the phone is not asked again. */
const PROOF_TIME = 60_000;

type BiometricType = "Fingerprint" | "Face ID" | "Fingerprint / Face ID";

interface BiometricAvailability {
  isAvailable: boolean;
  biometricType: BiometricType;
  rawType?: number | string;
  isNative: boolean;
}

type BiometricFailure =
  "ALREADY_AUTHENTICATING" | "USER_CANCEL" | "USER_FALLBACK" | "PLUGIN_NOT_INSTALLED" | "FAILED";

type BiometricResult =
  | { success: true }
  /** The message is for the user and may be empty. */
  | { success: false; reason: BiometricFailure; message: string };

/** The bridge reports the type as a number or as a name. */
function typeOf(kind: number | string | undefined): BiometricType {
  const name = text(kind).toLowerCase();
  if (["1", "3"].includes(name) || /finger|touch/.test(name)) return "Fingerprint";
  return ["2", "4"].includes(name) || name.includes("face") ? "Face ID" : "Fingerprint / Face ID";
}

/** The first row whose code or pattern matches the error wins. */
const FAILURES: readonly [codes: number[], words: RegExp, reason: BiometricFailure, message: string][] = [
  [[16], /cancel/, "USER_CANCEL", ""],
  [[17], /fallback/, "USER_FALLBACK", "Switched to passcode unlock."],
  [
    [1, 3, 14],
    /not_enrolled|unavailable|not_set/,
    "PLUGIN_NOT_INSTALLED",
    "No biometric credentials enrolled on this device. Please unlock with PIN.",
  ],
];

function explain(failure: unknown): BiometricResult {
  const { code, message } =
    failure instanceof Error ? (failure as Error & { code?: unknown }) : record(failure);
  const reported = text(message) || text(failure);
  const known = FAILURES.find(
    ([codes, words]) => codes.includes(num(code, -1)) || words.test(reported.toLowerCase()),
  );
  if (known) return { success: false, reason: known[2], message: known[3] };
  return {
    success: false,
    reason: "FAILED",
    message: reported || "Fingerprint / Face ID scan failed. Please try again.",
  };
}

/** The fingerprint or face lock of the phone app: its switch, and one verification at a time. */
export const BiometricService = {
  isAuthenticating: false,
  /** Milliseconds since the epoch; a password unlock sets it too. */
  lastAuthSuccessTime: 0,
  /** Whether the lock was opened since it last closed. */
  isOpen: false,

  isEnabled: (): boolean => deviceStore.get(SWITCH) === "true",

  /** Only the owner of the phone can turn it on. */
  setEnabled(on: boolean): void {
    if (on) deviceStore.remove(LEFT_LOCKED);
    if (!deviceStore.set(SWITCH, String(on))) console.warn("[BiometricService] The switch was not stored");
  },

  /** A session that ends behind the closed lock leaves it closed for the remembered passwords. */
  leave(account: string): void {
    if (getPlatform().kind !== "phone" || !this.isEnabled() || this.isOpen) return;
    deviceStore.set(LEFT_LOCKED, account);
    // Somebody else may hold the phone since.
    this.lastAuthSuccessTime = 0;
  },

  /** Whether the owner of the phone has proved himself since the lock was left closed, and not long ago. */
  hasProof(): boolean {
    return Math.abs(Date.now() - this.lastAuthSuccessTime) < PROOF_TIME;
  },

  /** After a login of the owner the lock is on again. The full login of the account that had the lock proves him too. */
  comeBack(account: string): void {
    const left = deviceStore.get(LEFT_LOCKED);
    if (left === account) this.lastAuthSuccessTime = Date.now();
    if (left === null || !this.hasProof()) return;
    this.setEnabled(true);
    this.isOpen = true;
  },

  /** Whether the remembered passwords may be used. Behind a lock that was left closed, the owner proves himself first. */
  async mayUsePasswords(): Promise<boolean> {
    if (deviceStore.get(LEFT_LOCKED) === null || this.hasProof()) return true;
    return (await this.authenticate("Use your saved password")).success;
  },

  async checkAvailability(): Promise<BiometricAvailability> {
    const { kind, biometrics } = getPlatform();
    const isNative = kind === "phone";
    const none = { isAvailable: false, biometricType: typeOf(undefined), isNative };
    if (!isNative || !biometrics) return none;
    try {
      const { isAvailable, biometryType } = await biometrics.isAvailable({ useFallback: true });
      const biometricType = typeOf(biometryType);
      return { isAvailable: isAvailable !== false, biometricType, rawType: biometryType, isNative };
    } catch {
      return none;
    }
  },

  /** Outside the phone app there is nothing to unlock, and it succeeds at once. */
  async authenticate(reason = "Unlock Velmora Trading Terminal"): Promise<BiometricResult> {
    if (this.isAuthenticating) return { success: false, reason: "ALREADY_AUTHENTICATING", message: "" };
    this.isAuthenticating = true;
    try {
      await verify(reason);
      this.lastAuthSuccessTime = Date.now();
      return { success: true };
    } catch (failure) {
      const result = explain(failure);
      console.warn("[BiometricService] Not verified:", result.success || result.reason);
      return result;
    } finally {
      this.isAuthenticating = false;
    }
  },
};

async function verify(reason: string): Promise<void> {
  const { kind, biometrics } = getPlatform();
  if (kind !== "phone") return;
  if (!biometrics) throw new Error("unavailable");
  await biometrics.verifyIdentity({
    reason,
    title: "Biometric Security Lock",
    subtitle: "Use Fingerprint or Face ID to verify your identity",
    description: "Touch fingerprint sensor or glance at screen",
    negativeButtonText: "Use Passcode",
    maxAttempts: 5,
    useFallback: true,
  });
}
