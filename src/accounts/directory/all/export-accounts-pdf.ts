/*
 * Saves the given accounts as a landscape PDF table. An empty list ends at `requireRows`, which
 * shows its toast. Otherwise the columns are put together first, and the `draw` callback given to
 * `savePdfFile` uses them for the table.
 */
import { accountAt } from "@/core/accounts/chain";
import { type Level, levelOf } from "@/core/accounts/levels";
import { amountColumn, type DocumentColumn } from "@/core/documents/columns";
import { savePdfFile } from "@/core/documents/save";
import { fileDate } from "@/core/documents/statement";
import type { AccountRow } from "../account-row";
import { activeText, requireRows } from "../exports";

/** `uplines` are the upline columns that the table shows. */
export async function exportAccountsPdf(
  rows: readonly AccountRow[],
  uplines: readonly Level[],
): Promise<void> {
  if (!requireRows(rows)) return;
  const columns: DocumentColumn<AccountRow>[] = [
    { title: "ID", value: ({ id }) => id },
    { title: "Username", value: ({ username }) => username },
    ...uplines.map(({ key, word }) => ({
      title: word,
      // `key` picks the account of that level from the row's chain; an empty name there prints as
      // a dash.
      value: (row: AccountRow) => accountAt(row, key).username || "-",
    })),
    { title: "Role", value: ({ role }) => levelOf(role)?.word ?? "Unknown" },
    amountColumn("P&L", (row) => row.profitLoss ?? 0),
    { title: "Status", value: ({ isActive }) => activeText(isActive) },
  ];
  await savePdfFile({
    fileName: `Accounts_List_${fileDate()}.pdf`,
    texts: { downloaded: "" },
    doc: {
      landscape: true,
      // Awaits the table so that drawing counts as finished only when the table is.
      async draw(pages) {
        pages.text("ACCOUNTS LEVERAGE REPORTS LIST", 14, 15, { size: 12 });
        await pages.table({ columns, rows, top: 22, size: 8, head: { fill: [40, 40, 40] } });
      },
    },
  });
}
