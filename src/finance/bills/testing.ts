import type { LevelKey } from "@/core/accounts/levels";
import type { BillFields, WeekFields } from "@/core/api/records";
import { type PdfDocument, PdfPages, type PdfRow } from "@/core/documents/pdf";
import type { Fields } from "@/core/read";
import { type BillForm, readBillBook } from "./bills";
import { BILL_LEVEL } from "./levels";
import { weekText } from "./weeks";

/** A level's response with one account per bill ("a1", "a2" ...), all of the running week unless they say otherwise. */
export function bookOf(key: LevelKey, rows: readonly WeekFields[], data: Fields<"nse_cash"> = {}) {
  // The level supplies the names of the id and list fields, so one helper fits every level. The
  // second row gets account id 2, username "a2" and bill id 71, and its own fields come last to
  // override these defaults.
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
  // Interest is shown or not as the reader decided from `data`, not by a setting of the test.
  const form: BillForm = { level, showsInterest: book.showsInterest };
  return { accounts: book.accounts, bills: book.accounts.flatMap(({ bills }) => bills), form };
}

/** The texts and table rows of a document, in their order. Cells are joined by "|". */
export async function printedLines(doc: PdfDocument): Promise<string[]> {
  const lines: string[] = [];
  // Cells may be plain strings or objects with a `text`; both end up as their text, so styles do
  // not affect a comparison.
  const join = (cells: PdfRow) =>
    cells.map((cell) => (typeof cell === "string" ? cell : cell.text)).join("|");
  // Records only texts, rows and the foot of a table. A table without a foot adds an empty line,
  // and other commands are ignored.
  const pages = new PdfPages(async (commands) => {
    for (const command of commands) {
      if (command.kind === "text") lines.push([command.text].flat().join("|"));
      if (command.kind === "rows") lines.push(...command.rows.map(join));
      if (command.kind === "table") lines.push(join(command.table.foot ?? []));
    }
    return { pageCount: 1, tableEnd: 150, file: new Blob() };
  }, false);
  // The lines are filled by the callback above, so drawing and finishing are both awaited before
  // they are returned.
  await doc.draw(pages);
  await pages.finish();
  return lines;
}
