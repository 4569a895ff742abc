import { expect, test } from "vitest";
import type { UserRole } from "@/core/roles";
import { screensOf } from "./screens";

const OPEN = { mtrade: 1, nse_cash: 1, intraday_sq: 1 };

function pathsOf(role: UserRole, profile: object): string[] {
  return screensOf(role, { ...profile }).flatMap(({ paths }) => paths);
}

test.each([
  { role: 0, open: 87, closed: 85 },
  { role: 1, open: 86, closed: 84 },
  { role: 2, open: 81, closed: 79 },
  { role: 3, open: 76, closed: 74 },
  { role: 5, open: 64, closed: 62 },
  { role: 4, open: 47, closed: 42 },
  { role: 6, open: 1, closed: 1 },
] as const)("role $role reaches $open paths, each once, $closed with the profile's gates shut", (row) => {
  const paths = pathsOf(row.role, OPEN);
  expect(new Set(paths).size).toBe(paths.length);
  expect(paths).toHaveLength(row.open);
  expect(pathsOf(row.role, {})).toHaveLength(row.closed);
});

test("a profile flag that arrives as text opens no trading screen", () => {
  expect(pathsOf(1, { mtrade: "1", nse_cash: "1" })).toHaveLength(pathsOf(1, {}).length);
});
