/*
 * Writes the accounts of the map to an Excel file with one sheet, one row per account. Each column
 * reads its value straight from the node, and the labels of roles, uplines and statuses come from
 * the same sources as on screen. A new upline level in UPLINE_KEYS therefore brings its own
 * column.
 */
import { UPLINE_KEYS } from "@/core/accounts/levels";
import type { DocumentColumn } from "@/core/documents/columns";
import { saveExcelFile } from "@/core/documents/save";
import { optionalNum } from "@/core/read";
import { type HierarchyNode, levelKeyOf, statusText } from "./hierarchy";
import { ROLE_STYLES } from "./role-styles";

/**
 * The ID goes in as a number where it can be read as one, and otherwise stays text. Amounts are
 * passed on unformatted, and undefined where none was received.
 */
const COLUMNS: readonly DocumentColumn<HierarchyNode>[] = [
  { title: "User ID", value: ({ id }) => optionalNum(id) ?? id },
  { title: "Username", value: ({ username }) => username },
  { title: "Full Name", value: ({ name }) => name },
  { title: "Role", value: (node) => ROLE_STYLES[levelKeyOf(node)].label },
  { title: "Status", value: statusText },
  ...UPLINE_KEYS.map((key) => ({
    title: ROLE_STYLES[key].label,
    // An upline that the account lacks has an empty username, hence `||`.
    value: ({ chain }: HierarchyNode) => chain[key].username || "N/A",
  })),
  { title: "Current Balance", value: ({ balance }) => balance },
  { title: "Total Deposit", value: ({ credit }) => credit },
  { title: "Profit / Loss", value: ({ profitLoss }) => profitLoss },
  { title: "Sharing %", value: ({ sharing }) => sharing },
  { title: "Created Date", value: ({ createdAt }) => createdAt },
];

/** Every account of the map, whatever the view and the filters. */
export async function exportUserMapExcel(rows: readonly HierarchyNode[] = []) {
  // Also covers a call before the map has loaded, when the default gives an empty list.
  if (rows.length === 0) return;
  await saveExcelFile({
    fileName: `User_Map_Hierarchy_${Date.now()}.xlsx`,
    texts: { shared: "", downloaded: "" },
    workbook: { sheet: "User_Map_Hierarchy", columns: COLUMNS, rows },
  });
}
