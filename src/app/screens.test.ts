/*
 * Checks the route table through screensOf: which roles get a path, which routes a profile's flags
 * open, and that no role has a path twice.
 */
import { expect, test } from "vitest";
import type { UserRole } from "@/core/roles";
import { screensOf } from "./screens";

/**
 * Role 5 stands before 4, and the expected lists must follow this order, because filter keeps it.
 */
const ROLES: readonly UserRole[] = [0, 1, 2, 3, 5, 4, 6];
const pathsOf = (role: UserRole, profile: object): string[] =>
  screensOf(role, { ...profile }).map(({ path }) => path);

test.each([
  ["/AdminList", [0]],
  ["/SuperBill", [0, 1]],
  ["/CreateMaster", [0, 1, 2]],
  ["/BankAccount", [0, 1, 2, 3]],
  ["/CreateUser", [0, 1, 2, 3, 5]],
  ["/Sharing", [1, 2, 3, 5]],
  ["/Position", [1, 2, 3, 5, 4]],
  ["/Chart", [0, 1, 2, 3, 5, 4]],
  ["/Report", [4]],
  ["*", [6]],
])("%s is there for the roles %j", (path, roles) => {
  expect(ROLES.filter((role) => pathsOf(role, {}).includes(path))).toEqual(roles);
});

test.each([
  { role: 1, opens: ["/MTrade", "/Interest"] },
  { role: 4, opens: ["/Interest", "/Deposit", "/DepositList", "/Withdrawal", "/WithdrawalList"] },
] as const)("to role $role its profile opens $opens, with flags that are numbers", ({ role, opens }) => {
  const open = pathsOf(role, { mtrade: 1, nse_cash: 1, intraday_sq: 1 });
  // The gates compare with the number 1, so the text "1" leaves them shut. For role 1 the deposit
  // routes are missing from the difference, because that role has them without a gate.
  const closed = pathsOf(role, { mtrade: "1", nse_cash: "1" });
  expect(open.filter((path) => !closed.includes(path))).toEqual(opens);
});

test("no path leads an account to two screens", () => {
  for (const role of ROLES) {
    const paths = pathsOf(role, { mtrade: 1, nse_cash: 1, intraday_sq: 1 });
    expect(paths.filter((path, index) => paths.indexOf(path) !== index)).toEqual([]);
  }
});

test("a view-only login has no manual-trade route", () => {
  expect(screensOf(1, { mtrade: 1 }, true).map(({ path }) => path)).not.toContain("/MTrade");
});
