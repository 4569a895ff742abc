/*
 * Writes the given address groups to an Excel file. Each group is flattened into rows that pair it
 * with one of its accounts, and the columns read from either half of the pair. The caller decides
 * which groups go in and in what order.
 */
import type { DocumentColumn } from "@/core/documents/columns";
import { saveExcelFile } from "@/core/documents/save";
import { fileDate } from "@/core/documents/statement";
import { optionalNum } from "@/core/read";
import { toast } from "@/core/toast";
import { type IpCheckAccount, type IpCheckGroup, ipRiskLevel, statusText } from "./groups";

/**
 * Group values repeat on each of its rows. A user ID that reads as a number is written as one, and
 * any other keeps its original form. Money stays unformatted, unlike on screen.
 */
const COLUMNS: readonly DocumentColumn<{ group: IpCheckGroup; account: IpCheckAccount }>[] = [
  { title: "IP Address", value: ({ group }) => group.ip },
  { title: "Location", value: ({ group }) => group.location || "-" },
  { title: "Accounts on IP", value: ({ group }) => group.userCount },
  { title: "Risk Level", value: ({ group }) => ipRiskLevel(group).label },
  { title: "User ID", value: ({ account }) => optionalNum(account.id) ?? account.id },
  { title: "Username", value: ({ account }) => account.username },
  { title: "Name", value: ({ account }) => account.name || "-" },
  { title: "Master", value: ({ account }) => account.master || "-" },
  { title: "Broker", value: ({ account }) => account.broker || "-" },
  { title: "Status", value: ({ account }) => statusText(account) },
  { title: "Balance ()", value: ({ account }) => account.balance },
  { title: "Deposit ()", value: ({ account }) => account.deposit },
  { title: "P&L ()", value: ({ account }) => account.profitLoss },
  { title: "Logins from IP", value: ({ account }) => account.logins },
  { title: "Last Login", value: ({ account }) => account.lastLogin },
  { title: "Devices", value: ({ account }) => account.devices.join(", ") || "-" },
];

/** One line per account and address. */
export async function exportIpCheckExcel(groups: readonly IpCheckGroup[]) {
  // Groups of three and two accounts give five rows, and a group without accounts gives none. An
  // account found on two addresses has two rows, so adding up the balance column counts it twice.
  const rows = groups.flatMap((group) => group.accounts.map((account) => ({ group, account })));
  if (rows.length === 0) return toast.error("No data available to export");
  // Read once, so that the file name and the title carry the same date.
  const day = fileDate();
  return saveExcelFile({
    fileName: `IP_Check_${day}.xlsx`,
    title: `IP Check Report (${day})`,
    workbook: { sheet: "Same IP Users", columns: COLUMNS, rows },
  });
}
