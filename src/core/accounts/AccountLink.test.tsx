/*
 * Checks which upline tags become buttons for different viewers, by storing a session, rendering
 * the tags of one fixed chain and comparing the button texts.
 */
import { cleanup, render, screen } from "@testing-library/react";
import { afterEach, expect, test } from "vitest";
import { emptyDevice, storeSession } from "../session/testing";
import { UplineTags } from "./AccountLink";
import { readChain } from "./chain";
import { LEVEL, levelsAbove } from "./levels";

afterEach(() => {
  cleanup();
  emptyDevice();
});

const chain = readChain({
  admin_id: 1,
  admin_username: "anil",
  super_id: 2,
  super_username: "sonal",
  master_id: 3,
  master_username: "mohan",
  broker_id: 5,
  broker_username: "bina",
});

// Tags the viewer may not open render as plain spans, so they are missing from the expected list.
test.each([
  ["the owner", { userType: "0" }, ["A: anil", "S: sonal", "M: mohan", "B: bina"]],
  ["a super", { userType: "2" }, ["S: sonal", "M: mohan", "B: bina"]],
  ["a broker", { userType: "5" }, ["B: bina"]],
  ["a view-only super", { userType: "2", invester: "1" }, []],
])("%s can open his own account and those below him", (_, keys, links) => {
  // The session must be stored before rendering, since each link reads the role and view-only flag
  // from it.
  storeSession(keys);
  render(<UplineTags row={{ chain }} levels={levelsAbove(LEVEL.user)} />);
  expect(screen.queryAllByRole("button").map(({ textContent }) => textContent)).toEqual(links);
});
