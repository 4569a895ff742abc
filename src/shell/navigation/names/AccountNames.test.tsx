/*
 * Renders one toggle and two lists of the same kind over a stubbed backend, to check that they
 * share their open state and a single request. `start` empties the device, stores a session,
 * installs the stub and only then renders. The stub logs what is asked into `requests`, and the
 * `openAccount` handler provided before each test logs the opened ids into `opened`.
 */
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { openAccount } from "@/core/entry-points";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { AccountNames, AccountNamesToggle } from "./AccountNames";

let requests: Fields[];
let opened: unknown[];
let unregister: () => void;

function start({ count = 3, invester = "0", error = "False" } = {}) {
  emptyDevice();
  storeSession({ userType: "1", invester });
  // Ids count from 0, so the default three accounts are u0 to u2.
  const data = Array.from({ length: count }, (_, id) => ({ id, username: `u${id}`, name: `Name ${id}` }));
  stubBackend((_operation, request) => {
    requests.push(request);
    return { error, message: "Try later", data };
  });
  render(
    <>
      <AccountNamesToggle kind="broker" />
      <AccountNames kind="broker" />
      <AccountNames kind="broker" size="md" />
    </>,
  );
}

beforeEach(() => {
  requests = [];
  opened = [];
  unregister = openAccount.provide((id) => opened.push(id));
});
afterEach(() => {
  cleanup();
  unregister();
  vi.unstubAllGlobals();
});

test("the names of a kind open in every menu at once, with one request, and stay open after a reload", async () => {
  start();
  expect(requests).toEqual([]);
  fireEvent.click(screen.getByTitle("Show names"));
  // Two lists are mounted, so a name that is shown once in each is found twice.
  expect(await screen.findAllByTitle("Edit u2")).toHaveLength(2);
  expect(requests).toMatchObject([{ id: "7", broker: "1" }]);
  expect(requests[0]).not.toHaveProperty("user_id");
  expect(localStorage.getItem("menu_broker_names_open")).toBe("1");
});

test.each([
  ["0", ["2"]],
  ["1", []],
])("a tapped name opens its account, unless the login is view-only (%s)", async (invester, expected) => {
  start({ invester });
  fireEvent.click(screen.getByTitle("Show names"));
  // The stub sends the number 2 as the id, and the handler receives it as the text "2".
  fireEvent.click((await screen.findAllByTitle("Edit u2"))[0] as Element);
  expect(opened).toEqual(expected);
});

// Twelve names are the most that go without a search box; the thirteenth brings one into each of
// the two lists.
test.each([
  [12, 0],
  [13, 2],
])("%i names come with %i search boxes", async (count, boxes) => {
  start({ count });
  fireEvent.click(screen.getByTitle("Show names"));
  await screen.findAllByTitle("Edit u2");
  expect(screen.queryAllByPlaceholderText(`Search ${count}...`)).toHaveLength(boxes);
});

test("a failed load says so instead of loading forever", async () => {
  start({ error: "True" });
  fireEvent.click(screen.getByTitle("Show names"));
  expect(await screen.findAllByText("Try later")).toHaveLength(2);
});
