/*
 * Calls `createAccount` with a stubbed backend for pairs of new level and viewer role, and checks
 * which operation is sent and which upline ids it carries.
 */
import { afterEach, expect, test, vi } from "vitest";
import { LEVEL } from "@/core/accounts/levels";
import { stubBackend } from "@/core/api/testing";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { createAccount } from "./actions";

afterEach(() => {
  emptyDevice();
  vi.unstubAllGlobals();
});

/**
 * The outer spaces must still be there in the request, which shows that nothing is trimmed.
 */
const LOGIN = { username: " ravi ", name: "Ravi", password: "secret " };
const OWN = "7";

// Role 5 creating a user shows the fallback: the broker is the viewer, so `broker_id` is "7",
// while the master is neither viewer nor chosen, so `user_id` takes the own id.
test.each([
  [
    "user",
    0,
    { admin: 1, super: 2, master: 3, broker: 5 },
    { admin_id: 1, super_id: 2, master_id: 3, broker_id: 5, user_id: 3 },
  ],
  ["user", 3, {}, { admin_id: null, super_id: null, master_id: OWN, broker_id: null, user_id: OWN }],
  ["user", 5, {}, { admin_id: null, super_id: null, master_id: null, broker_id: OWN, user_id: OWN }],
  ["broker", 2, { master: "3" }, { admin_id: null, super_id: OWN, master_id: "3", user_id: "3" }],
  ["master", 1, { super: "2" }, { admin_id: OWN, user_id: "2" }],
  ["master", 2, {}, { admin_id: null, user_id: OWN }],
  ["super", 0, { admin: "1" }, { user_id: "1" }],
  ["admin", 0, {}, { user_id: OWN }],
] as const)("a new %s is placed by role %i", async (key, role, chosen, placement) => {
  storeSession({ userType: String(role) });
  const sent: Fields = {};
  // Four fields are taken out so that the comparison covers only the rest.
  stubBackend((operation, { server, id, token, username, ...fields }) => {
    sent[operation] = fields;
    return { error: "False" };
  });
  await createAccount(LEVEL[key], LOGIN, chosen);
  const login = { [`${key}_username`]: " ravi ", [`${key}_name`]: "Ravi", [`${key}_password`]: "secret " };
  expect(sent).toEqual({ [`create_${key}`]: { ...login, ...placement } });
});
