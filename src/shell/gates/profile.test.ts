/*
 * Checks how a backend answer is merged into the stored profile, and when two profiles count as
 * having the same open segments. Each test starts logged in as account 7 with a small stored
 * record, and the refresh tests compare the device store after refreshProfile has finished.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { AnswerOf } from "@/core/api/contract";
import { stubBackend } from "@/core/api/testing";
import { deviceStore } from "@/core/platform/storage";
import { getSession } from "@/core/session/session";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { openSegments, refreshProfile } from "./profile";

// logIn is declared further down; that works because the hook runs after the whole module has been
// evaluated.
beforeEach(() => logIn("7"));
afterEach(() => {
  emptyDevice();
  vi.unstubAllGlobals();
});

const logIn = (id: string) =>
  storeSession({ id, token: `token-${id}`, userdata: '{"username":"asha","nse":1,"map":{"a":1}}' });

type Answer = AnswerOf<"single_user">;

/**
 * `before` runs once the request has arrived and before it is answered, which lets a test change
 * the session in between.
 */
const answer = (answer: Answer, before = () => {}) =>
  stubBackend(() => {
    before();
    return answer;
  });

const stored = () => deviceStore.json("userdata");

test("copies plain values but no secrets or objects, and keeps fields that the response lacks", async () => {
  const data = {
    nse: 0,
    city: null,
    map: { b: 2 },
    token: "t",
    password: "p",
    otp: 1,
    meta_theme: "abc",
    trade_mode: "1",
  };
  answer({ error: false, data });
  await refreshProfile();
  // The token, password and otp are gone, and map keeps its stored object. A null is copied, "abc"
  // becomes 0 and "1" becomes 1.
  const fresh = { username: "asha", nse: 0, city: null, map: { a: 1 }, meta_theme: 0, trade_mode: 1 };
  expect(stored()).toEqual(fresh);
  expect(getSession().profile).toEqual(fresh);
});

test.each<[string, Answer]>([
  ["a refusal that would end the session", { error: "True", logout: 1, data: { nse: 0 } }],
  ["an answer without a record", { error: "False" }],
])("%s changes nothing and logs nobody out", async (_, refusal) => {
  answer(refusal);
  const before = stored();
  await refreshProfile();
  expect(stored()).toEqual(before);
  expect(getSession().isLoggedIn).toBe(true);
});

test("a response for the previous account is ignored", async () => {
  // The login changes to account 8 while the request of account 7 is under way.
  answer({ error: "False", data: { username: "asha", deposit_current: 5 } }, () => logIn("8"));
  await refreshProfile();
  expect(stored()).not.toHaveProperty("deposit_current");
});

test("a flag that only changes from number to text leaves the open segments as they are", () => {
  // Both profiles give the same string, since "1" counts as 1 and null as much as a missing flag.
  expect(openSegments({ nse: "1" })).toBe(openSegments({ nse: 1, mcx: null }));
  expect(openSegments({ nse: 1 })).not.toBe(openSegments({ nse: 1, index: 1 }));
});
