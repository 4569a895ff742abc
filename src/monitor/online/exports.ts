/*
 * Exports the online users to Excel or PDF. Both functions take the rows and the visible column
 * keys, refuse an empty list with a toast, and build their columns through the same helper, so the
 * two files match in content. One list column can become several file columns, since a file has no
 * room for the combined cells of the screen.
 */
import { WHITE } from "@/core/documents/colours";
import type { DocumentColumn } from "@/core/documents/columns";
import { namedFile, saveExcelFile, savePdfFile } from "@/core/documents/save";
import { fileDate, generatedAt } from "@/core/documents/statement";
import { toast } from "@/core/toast";
import { coordinatesText, locationQuality, locationText } from "./location";
import { deviceLabel, formatOpenTime, type OnlineUserRecord, onlineRoleLabel } from "./records";

type Users = readonly OnlineUserRecord[];

/**
 * A role without a label keeps its number, so 12 would print as "Role (12)"; only a missing role
 * becomes "Unknown".
 */
const roleText = ({ role }: OnlineUserRecord): string =>
  onlineRoleLabel(role) ?? (role === undefined ? "Unknown" : `Role (${role})`);

/** By the key of the list's column that they follow. */
const FIELDS: Record<string, DocumentColumn<OnlineUserRecord>[]> = {
  location: [
    { title: "Location", value: locationText },
    { title: "Location accuracy", value: (user) => locationQuality(user).label },
    { title: "Coordinates", value: coordinatesText },
  ],
  id: [
    { title: "Username / ID", paperTitle: "Username / Account ID", value: ({ username }) => username || "-" },
  ],
  type: [{ title: "Role Type", paperTitle: "Role Group", value: roleText }],
  device: [
    { title: "Device Type", paperTitle: "Connected Device", value: ({ device }) => deviceLabel(device) },
  ],
  time: [
    { title: "Open now", value: ({ openSeconds }) => formatOpenTime(openSeconds) },
    { title: "Open today", value: ({ todaySeconds }) => formatOpenTime(todaySeconds) },
  ],
  status: [{ title: "Current Status", paperTitle: "Status", value: ({ status }) => status }],
};

/**
 * The row number comes first, counted from 1 in the order of the rows given. The keys "location"
 * and "status" then yield three columns and one, five in total. A key without an entry in FIELDS
 * adds nothing.
 */
const columnsOf = (shown: readonly string[]): DocumentColumn<OnlineUserRecord>[] => [
  { title: "No.", exported: (_, index) => index + 1 },
  ...shown.flatMap((key) => FIELDS[key] ?? []),
];

const NOTHING_TO_EXPORT = "No online user records found to export";

export async function exportOnlineUsersExcel(rows: Users, shown: readonly string[]) {
  // Checked before any file is built. The function is async, so the caller gets a promise on this
  // path as well.
  if (rows.length === 0) return toast.error(NOTHING_TO_EXPORT);
  return saveExcelFile({
    ...namedFile(`Live_Online_Users_${fileDate()}.xlsx`),
    texts: {
      shared: "Excel sheet generated & opened!",
      downloaded: "Excel sheet downloaded!",
      failed: "Failed to export Excel",
    },
    workbook: { sheet: "Live Monitors", columns: columnsOf(shown), rows },
  });
}

/**
 * Takes the same rows and keys as the Excel export, but adds a heading with the time and the
 * number of rows.
 */
export async function exportOnlineUsersPdf(rows: Users, shown: readonly string[]) {
  if (rows.length === 0) return toast.error(NOTHING_TO_EXPORT);
  return savePdfFile({
    ...namedFile(`Live_Online_Users_${fileDate()}.pdf`),
    texts: {
      shared: "PDF generated & opened!",
      downloaded: "PDF downloaded!",
      failed: "Failed to export PDF",
    },
    doc: {
      async draw(pages) {
        pages.text("EXCHANGES TERMINAL — LIVE ONLINE USERS REPORT", 14, 15, { size: 14 });
        pages.text(`Generated on: ${generatedAt()} | Total Active Threads: ${rows.length}`, 14, 21, {
          size: 9,
        });
        // Awaited so that draw does not resolve before the table is finished. The top of 26 places
        // it below the text line at 21.
        await pages.table({
          columns: columnsOf(shown),
          rows,
          top: 26,
          topMargin: 30,
          margin: 14,
          size: 8,
          head: { fill: [30, 80, 255], color: WHITE },
        });
      },
    },
  });
}
