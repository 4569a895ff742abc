/*
 * Checks which data is asked for while the signed-in application is preloaded for a stored
 * session, once on the start route and once on another one.
 */
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { storeSession } from "@/core/session/testing";
import { SignedIn } from "./preload";

vi.mock("./SignedIn", () => ({ preloadFrame: async () => {} }));

afterEach(() => {
  vi.unstubAllGlobals();
  window.location.hash = "";
});

test.each([
  ["#/", ["watchlist"]],
  ["#/Position", []],
])("at %s the start page's data is requested ahead: %j", async (hash, expected) => {
  const asked: string[] = [];
  stubBackend((operation) => {
    asked.push(operation);
    // The answer carries no data, since only the names of the requested operations are compared.
    return { error: "False" };
  });
  storeSession();
  window.location.hash = hash;
  await SignedIn.preload();
  expect(asked).toEqual(expected);
});
