import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubBackend } from "../api/testing";
import { getSession } from "../session/session";
import { emptyDevice, storeSession } from "../session/testing";
import { shownToasts } from "../toast";
import { Refusal, request, SessionOver, toastFailure } from "./request";

const answer = vi.fn<() => object>();

const logIn = (token: string) => storeSession({ token, appSound: "0" });

beforeEach(() => {
  stubBackend(answer);
  logIn("first");
});
afterEach(() => {
  vi.unstubAllGlobals();
  emptyDevice();
  shownToasts.setState([], true);
});

test.each([
  [false, "profile", true],
  [false, "symbols", false],
  ["False", "symbols", true],
  [undefined, "profile", false],
] as const)("`error` %s to %s is accepted: %s", async (error, operation, isAccepted) => {
  answer.mockReturnValue({ error, message: "Closed" });
  const asked = request(operation);
  if (isAccepted) await expect(asked).resolves.toMatchObject({ message: "Closed" });
  else await expect(asked).rejects.toThrow(Refusal);
});

test("an answer that ends the session logs out, unless its caller keeps it", async () => {
  answer.mockReturnValue({ error: "True", message: "Logged in elsewhere", logout: "1" });
  await expect(request("single_user", {}, { keepSession: true })).rejects.toThrow(Refusal);
  expect(getSession().isLoggedIn).toBe(true);
  await expect(request("watchlist")).rejects.toThrow(SessionOver);
  expect(getSession().isLoggedIn).toBe(false);
});

test("what an earlier login asked changes nothing and is told to nobody", async () => {
  answer.mockImplementation(() => {
    logIn("second");
    return { error: "True", message: "Token expired", logout: 1 };
  });
  const failure = await request("watchlist").catch((over: unknown) => over);
  expect(failure).toBeInstanceOf(SessionOver);
  toastFailure(failure);
  expect(shownToasts.getState()).toEqual([]);
  expect(getSession()).toMatchObject({ isLoggedIn: true, token: "second" });
});
