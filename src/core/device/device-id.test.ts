import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { deviceStore } from "../platform/storage";

beforeEach(() => vi.resetModules());
afterEach(() => deviceStore.clear());

const lookUp = async () => (await import("./device-id")).getDeviceId();

test("makes an id once and finds it again after a restart", async () => {
  const id = await lookUp();
  expect(id).toMatch(/^dev-[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/);
  expect(deviceStore.get("device_uid")).toBe(id);
  vi.resetModules();
  expect(await lookUp()).toBe(id);
});

test("makes a proper UUID without `crypto.randomUUID`", async () => {
  Object.defineProperty(crypto, "randomUUID", { value: undefined, configurable: true });
  const { uuid } = await import("./device-id");
  expect(uuid()).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/);
});

test("is found although the browser's database never answers", async () => {
  vi.useFakeTimers();
  vi.stubGlobal("indexedDB", { open: () => ({}) });
  const id = lookUp();
  await vi.waitFor(async () => expect(deviceStore.get("device_uid")).toMatch(/^dev-/), { timeout: 5000 });
  expect(await id).toBe(deviceStore.get("device_uid"));
  vi.unstubAllGlobals();
  vi.useRealTimers();
});
