/*
 * Runs the account hooks against a stubbed backend and checks both the results and the requests
 * they send. One test drives `useAccounts` with notices on a test channel; the others drive
 * `useParentCascade` through its steps. Each logs in first, since the hooks depend on the viewer's
 * role and id.
 */
import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "../api/testing";
import { openTestChannel } from "../channel/testing";
import type { Fields } from "../read";
import { emptyDevice, storeSession } from "../session/testing";
import { useAccounts } from "./directory";
import { useParentCascade } from "./useParentCascade";

/**
 * Returns the live array that the stub keeps filling, so a test can read it again after later
 * requests.
 */
function logIn(userType: string, data: (request: Fields) => Fields[]) {
  const requests: Fields[] = [];
  emptyDevice();
  storeSession({ userType });
  // The session's fields are taken out, so expectations list only what the hooks themselves ask
  // for.
  stubBackend((_operation, { server: _s, id: _i, username: _u, token: _t, ...request }) => {
    requests.push(request);
    return { error: "False", data: data(request) };
  });
  return requests;
}

afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

test("the directory holds no secret and reloads only for a new account below the viewer", async () => {
  const channel = await openTestChannel();
  const requests = logIn("3", () => [{ id: 9, username: "dev", tpassword: "246810" }]);
  const { result } = renderHook(() => useAccounts());
  await waitFor(() => expect(result.current.data).toHaveLength(1));
  expect(JSON.stringify(result.current.data)).not.toContain("246810");
  // The viewer's id is 7, so a notice naming 8 as the master must not trigger a second request.
  await act(async () => channel.say("add_user", { master_id: 8 }));
  expect(requests).toHaveLength(1);
  // The notice carries the number 7 while the session holds text; the hook compares both as text,
  // so this one matches.
  await act(async () => channel.say("add_user", { master_id: 7 }));
  await waitFor(() => expect(requests).toHaveLength(2));
});

test("each picker lists the accounts under the choice above it, and a choice clears those below", async () => {
  // Child ids extend the parent's: 7 yields 71 and 72, and 71 yields 711 and 712. An id thus shows
  // which parent its list was requested for.
  const requests = logIn("1", ({ user_id }) =>
    [1, 2].map((last) => ({ id: Number(`${user_id}${last}`), username: "child" })),
  );
  const { result } = renderHook(() => useParentCascade({ lowest: "broker", sendsAdminId: true }));
  const step = (index: number) => result.current.steps[index];
  expect(result.current.steps.map(({ key, waitsFor }) => [key, waitsFor?.key])).toEqual([
    ["super", undefined],
    ["master", "super"],
    ["broker", "master"],
  ]);
  // Each list must arrive before its first entry is chosen, because that choice is what lets the
  // next level load.
  for (const [index, id] of ["71", "711", "7111"].entries()) {
    await waitFor(() => expect(step(index)?.list.data?.[0]?.id).toBe(id));
    act(() => step(index)?.choose(id));
  }
  // The viewer's own id goes out as text, while chosen ids go out as the numbers the backend sent.
  expect(requests).toEqual([
    { admin_id: "7", user_id: "7", super: "1", list: "1" },
    { super_id: 71, user_id: 71, master: "1", list: "1" },
    { master_id: 711, user_id: 711, broker: "1", list: "1" },
  ]);
  act(() => step(0)?.choose("72"));
  expect(result.current.ids).toEqual({ admin: "", super: "72", master: "", broker: "" });
  expect(step(1)?.list.data).toBeUndefined();
  expect(step(2)?.list.data).toBeUndefined();
});

// The first row has both kinds of fields, and its own id 9 wins over `broker_id` 4. The second has
// only the level's fields, so the text "4" is used and stays text.
test.each([
  [{ id: 9, broker_id: 4, username: "own", broker_username: "other" }, 9, "own"],
  [{ broker_id: "4", broker_username: "other" }, "4", "other"],
])("a parent is named by its own fields first, and its id keeps its type: %o", async (row, id, username) => {
  logIn("3", () => [row]);
  const { result } = renderHook(() => useParentCascade({ lowest: "broker" }));
  await waitFor(() => expect(result.current.steps[0]?.list.data).toMatchObject([{ username }]));
  act(() => result.current.steps[0]?.choose(String(id)));
  expect(result.current.receivedIds).toEqual({ broker: id });
});
