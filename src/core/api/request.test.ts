import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubBackend } from "../api/testing";
import { getSession } from "../session/session";
import { emptyDevice, storeSession } from "../session/testing";
import { sleep } from "../sleep";
import { shownToasts } from "../toast";
import { Refusal, request, requestWithPassword, SessionOver, toastFailure, UnknownOutcome } from "./request";
import type { SuccessRule } from "./success";

const answer = vi.fn<() => object>();

const logIn = (token: string) => storeSession({ token, appSound: "0" });

beforeEach(() => {
  stubBackend(answer);
  vi.spyOn(console, "warn").mockImplementation(() => {});
  logIn("first");
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  answer.mockReset();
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
  await expect(Promise.all([request("watchlist"), request("load_ledger")])).rejects.toThrow(SessionOver);
  await sleep(0);
  expect(getSession().isLoggedIn).toBe(false);
  expect(shownToasts.getState()).toMatchObject([{ message: "Logged in elsewhere", duration: Infinity }]);
  logIn("next");
  expect(shownToasts.getState()).toEqual([]);
});

test("a password's refusal ends the session only if another request says so too", async () => {
  const over = { error: "True", message: "Expired", logout: 1 };
  answer.mockReturnValueOnce({ ...over, message: "Wrong" }).mockReturnValueOnce({ error: "False" });
  await expect(requestWithPassword("verify_password", { password: "1" })).rejects.toThrow("Wrong");
  expect(getSession().isLoggedIn).toBe(true);
  answer.mockReturnValue(over);
  await expect(requestWithPassword("verify_password", { password: "1" })).rejects.toThrow(SessionOver);
  expect(getSession().isLoggedIn).toBe(false);
  expect(shownToasts.getState()).toMatchObject([{ message: "Expired" }]);
});

test("a response to an earlier login is ignored and shows no toast", async () => {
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

test.each<[SuccessRule, object, boolean]>([
  [{}, { error: false }, true],
  [{ strict: true, status: true }, { error: false }, false],
  [{ status: true }, { status: "success" }, true],
  [{ status: true }, { error: "True", status: "success" }, false],
  [{ missing: true }, {}, true],
  [{ missing: true }, Response.json({ message: "Forbidden" }, { status: 403 }), false],
  [{ missing: ["standing"] }, { standing: [] }, true],
  [{ missing: ["standing"] }, {}, false],
  [{ missing: ["standing"] }, { error: "True", standing: [] }, false],
  [{ carries: ["ledger"] }, { error: "True", ledger: [] }, true],
  [{ carries: ["ledger"] }, { error: "True", ledger: [], logout: 1 }, false],
])("under the rule %j the response %j succeeds: %s", async (success, response, succeeds) => {
  answer.mockReturnValue(response);
  const [{ status }] = await Promise.allSettled([request("load_ledger", {}, { success })]);
  expect(status).toBe(succeeds ? "fulfilled" : "rejected");
});

test.each([
  ["edit_user_ledger", {}, false],
  ["edit_user", { type: "edit_name" }, false],
  ["edit_user", { type: "dollar_rate_info" }, true],
  ["add_watchlist", {}, true],
  ["load_ledger", {}, true],
] as const)("a view-only login sends %s %j: %s", async (operation, fields, isSent) => {
  storeSession({ invester: "1" });
  answer.mockReturnValue({ error: "False" });
  const result = await request(operation, fields).catch((failure: unknown) => failure);
  expect(result instanceof Refusal).toBe(!isSent);
  expect(answer).toHaveBeenCalledTimes(isSent ? 1 : 0);
});

const disconnect = () => {
  throw new TypeError("Failed to fetch");
};

test.each([
  ["a broken connection", disconnect, UnknownOutcome],
  ["a gateway's page", () => new Response("<h1>Timeout</h1>", { status: 504 }), UnknownOutcome],
  ["a gateway's JSON", () => Response.json({ error: true }, { status: 502 }), UnknownOutcome],
  ["a cut-off body", () => new Response('{"error":"Fal'), UnknownOutcome],
  ["an empty record", () => ({}), UnknownOutcome],
  ["the backend's own 500", () => Response.json({ error: "True" }, { status: 500 }), Refusal],
  ["the backend's own 503", () => Response.json({ error: "True" }, { status: 503 }), Refusal],
])("classifies a change that meets %s", async (_, respond, failure) => {
  answer.mockImplementation(respond);
  await expect(request("edit_user_ledger")).rejects.toThrow(failure);
});

test.each([
  ["edit_user_ledger", 500, { error: "False" }],
  ["edit_user_ledger", 500, { error: false }],
  ["edit_watchlist", 200, {}],
  ["delete_watchlist", 200, {}],
] as const)("%s answered with status %i and %j is done", async (operation, status, body) => {
  answer.mockImplementation(() => Response.json(body, { status }));
  await expect(request(operation)).resolves.toEqual(body);
});

test("a load, and a change on a device that is offline, plainly fail without a connection", async () => {
  answer.mockImplementation(disconnect);
  await expect(request("load_ledger")).rejects.toThrow(TypeError);
  const refusal = new Refusal({ error: "True", message: "Network connection error." });
  await expect(request("daily_pl")).rejects.toEqual(refusal);
  vi.spyOn(navigator, "onLine", "get").mockReturnValue(false);
  await expect(request("edit_user_ledger")).rejects.toThrow(TypeError);
});
