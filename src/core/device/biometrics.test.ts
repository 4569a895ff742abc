import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { setPlatform } from "../platform/platform";
import { BiometricService } from "./biometrics";

beforeEach(() => vi.spyOn(console, "warn").mockReturnValue());
afterEach(() => setPlatform());

const phone = (verifyIdentity: () => Promise<void>, biometryType?: number | string) =>
  setPlatform({
    kind: "phone",
    biometrics: { verifyIdentity, isAvailable: async () => ({ isAvailable: true, biometryType }) },
  });

test.each([
  [{ code: 10, message: "Request canceled" }, "USER_CANCEL", ""],
  [{ code: "16" }, "USER_CANCEL", ""],
  [{ code: 17 }, "USER_FALLBACK", "Switched to passcode unlock."],
  [{ code: 3 }, "PLUGIN_NOT_INSTALLED", expect.stringContaining("PIN")],
  ["biometrics_not_enrolled", "PLUGIN_NOT_INSTALLED", expect.stringContaining("PIN")],
  [{ code: 10, message: "Wet finger" }, "FAILED", "Wet finger"],
  [{}, "FAILED", "Fingerprint / Face ID scan failed. Please try again."],
])("reports the failure %o as %s", async (failure, reason, message) => {
  phone(() => Promise.reject(failure));
  expect(await BiometricService.authenticate()).toEqual({ success: false, reason, message });
});

test("a second verification leaves the running one alone", async () => {
  let succeed = () => {};
  phone(
    () =>
      new Promise((resolve) => {
        succeed = resolve;
      }),
  );
  const first = BiometricService.authenticate();
  expect(await BiometricService.authenticate()).toMatchObject({ reason: "ALREADY_AUTHENTICATING" });
  succeed();
  expect(await first).toEqual({ success: true });
  expect(BiometricService.isAuthenticating).toBe(false);
});

test.each([
  [3, "Fingerprint"],
  ["TouchID", "Fingerprint"],
  [4, "Face ID"],
  [6, "Fingerprint / Face ID"],
  [undefined, "Fingerprint / Face ID"],
])("names the kind %s as %s", async (kind, name) => {
  phone(async () => {}, kind);
  expect(await BiometricService.checkAvailability()).toMatchObject({
    isAvailable: true,
    biometricType: name,
  });
});

test("a browser offers no biometrics", async () => {
  setPlatform({});
  expect(await BiometricService.checkAvailability()).toMatchObject({ isAvailable: false, isNative: false });
});
