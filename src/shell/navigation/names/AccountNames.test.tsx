import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { openAccount } from "@/core/entry-points";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { AccountNames, AccountNamesToggle } from "./AccountNames";

let asked: Fields[];
let opened: unknown[];
let leave: () => void;

function start({ count = 3, invester = "0" } = {}) {
  emptyDevice();
  storeSession({ userType: "1", invester });
  const data = Array.from({ length: count }, (_, id) => ({ id, username: `u${id}`, name: `Name ${id}` }));
  stubBackend((_operation, request) => {
    asked.push(request);
    return { error: "False", data };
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
  asked = [];
  opened = [];
  leave = openAccount.provide((id) => opened.push(id));
});
afterEach(() => {
  cleanup();
  leave();
  vi.unstubAllGlobals();
});

test("the names of a kind open in every menu at once, with one request, and stay open after a reload", async () => {
  start();
  expect(asked).toEqual([]);
  fireEvent.click(screen.getByTitle("Show names"));
  expect(await screen.findAllByTitle("Edit u2")).toHaveLength(2);
  expect(asked).toMatchObject([{ id: "7", broker: "1" }]);
  expect(asked[0]).not.toHaveProperty("user_id");
  expect(localStorage.getItem("menu_broker_names_open")).toBe("1");
});

test.each([
  ["0", ["2"]],
  ["1", []],
])("a tapped name opens its account, unless the login is view-only (%s)", async (invester, expected) => {
  start({ invester });
  fireEvent.click(screen.getByTitle("Show names"));
  fireEvent.click((await screen.findAllByTitle("Edit u2"))[0] as Element);
  expect(opened).toEqual(expected);
});

test.each([
  [12, 0],
  [13, 2],
])("%i names come with %i search boxes", async (count, boxes) => {
  start({ count });
  fireEvent.click(screen.getByTitle("Show names"));
  await screen.findAllByTitle("Edit u2");
  expect(screen.queryAllByPlaceholderText(`Search ${count}...`)).toHaveLength(boxes);
});
