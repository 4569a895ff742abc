import type { LevelKey } from "@/core/accounts/levels";
import type { BillFields, WeekFields } from "@/core/api/records";
import type { Fields } from "@/core/read";
import { type BillForm, readBillBook } from "./bills";
import { BILL_LEVEL } from "./levels";
import { weekText } from "./weeks";

/** A level's response with one account per bill ("a1", "a2" ...), all of the running week unless they say otherwise. */
export function bookOf(key: LevelKey, rows: readonly WeekFields[], data: Fields<"nse_cash"> = {}) {
  const level = BILL_LEVEL[key];
  const accounts = rows.map(
    (row, index): BillFields => ({
      [level.idField]: index + 1,
      [`${key}_username`]: `a${index + 1}`,
      weekly_bills: [
        { id: 70 + index, weekRange: weekText(), start: "2026-12-13", end: "2026-12-19", ...row },
      ],
    }),
  );
  const book = readBillBook({ data: { [level.listField]: accounts, ...data } }, level);
  const form: BillForm = { level, showsInterestReturn: book.showsInterestReturn };
  return { accounts: book.accounts, bills: book.accounts.flatMap(({ bills }) => bills), form };
}
