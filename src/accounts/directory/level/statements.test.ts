/*
 * Checks the account list's Excel statement cell by cell for three combinations of list and role.
 * Raw backend records go through `readAccountRow` once, and each case stores a session before it
 * builds the workbook, because the columns depend on the role at that moment. The cells, the
 * status summary and the total row are then compared as text.
 */
import { expect, test } from "vitest";
import { LEVEL, type LevelKey } from "@/core/accounts/levels";
import type { AccountFields } from "@/core/api/records";
import { documentValue } from "@/core/documents/columns";
import { storeSession } from "@/core/session/testing";
import { readAccountRow } from "../account-row";
import { accountListWorkbook } from "./statements";

const LOADED: AccountFields[] = [
  {
    id: 4,
    username: "ravi",
    status: 1,
    only_sq: 0,
    sharing: "",
    bb_sharing: 12.5,
    tpassword: true,
    profit_loss: "-20",
    net_commission: 1.005,
  },
  { id: 5, status: 2, only_sq: 1, profit_loss: 7.5, commission: "n/a", net_profit_loss: 3 },
];
const ROWS = LOADED.map(readAccountRow);

test.each<[LevelKey, string, string[], string[]]>([
  ["broker", "3", ["0%", "••••••"], ["-", "-"]],
  ["user", "5", ["12.5%"], ["0%"]],
  ["user", "3", [], []],
])("the workbook of the %s list for role %s", (key, userType, first, second) => {
  storeSession({ userType });
  const { columns, above, below } = accountListWorkbook({ level: LEVEL[key], tab: "all", rows: ROWS });
  // `first` and `second` hold only the cells between username and gross P&L, the part that differs
  // by case.
  expect(ROWS.map((row, index) => columns.map((column) => documentValue(column, row, index)))).toEqual([
    [1, "4", "ravi", ...first, "-20.00", "0.00", "0.00", "1.01", "Active", "Suspended", "-"],
    [2, "5", "-", ...second, "7.50", "0.00", "3.00", "0.00", "Suspended", "Active", "-"],
  ]);
  expect(above?.[3]).toContain("1 Active / 1 Suspended");
  const blanks = (count: number) => Array(count).fill(undefined);
  // Gross is -20 + 7.5 = -12.50. The blanks cover ID, username and the case's own columns.
  expect(below?.[1]).toEqual([
    "TOTAL",
    ...blanks(2 + first.length),
    "-12.50",
    "0.00",
    "3.00",
    "1.01",
    ...blanks(3),
  ]);
});
