/*
 * Turns trade log entries into a PDF and passes it to savePdfFile. A constant column list turns
 * each entry into cell text, and the draw callback places three heading lines before the table,
 * with the newest entry first.
 */
import { BORDER, WHITE } from "@/core/documents/colours";
import type { DocumentColumn } from "@/core/documents/columns";
import { savePdfFile } from "@/core/documents/save";
import { formatTime } from "@/core/format/dates";
import { plainRate } from "@/portfolio";
import type { TradeLogEntry } from "./entries";
import type { ActiveAccount } from "./useAuditTarget";

/**
 * An empty script, quantity or message prints as N/A, 0 or a dash, so no cell in those columns
 * stays blank.
 */
const COLUMNS: readonly DocumentColumn<TradeLogEntry>[] = [
  { title: "Date & Time", paperWidth: 36, value: ({ time }) => formatTime(time, "DD MMM YY | hh:mm A") },
  { title: "Script", value: ({ script }) => script || "N/A" },
  { title: "Type", value: ({ isBuy }) => (isBuy ? "BUY" : "SELL") },
  { title: "Qty", align: "right", value: ({ qty }) => qty || "0" },
  { title: "Price", align: "right", value: ({ price }) => plainRate(price) },
  { title: "Message", value: ({ message }) => message || "-" },
];

export function exportTradeLogsPdf(entries: readonly TradeLogEntry[], { name, role }: ActiveAccount) {
  // Read once, so that the file name and the "Generated" line carry the same second however long
  // the drawing takes.
  const now = Date.now();
  return savePdfFile({
    fileName: `Trade_Logs_${name}_${formatTime(now, "YYYYMMDD_HHmmss")}.pdf`,
    title: "Share Trade Logs PDF",
    dialogTitle: "Export Trade Logs",
    texts: { shared: "", downloaded: "Trade Logs PDF downloaded" },
    doc: {
      async draw(pages) {
        pages.text("TRADE & TRANSACTION LOGS", 14, 15, { size: 14, bold: true });
        pages.text(`Account Target: ${name} (${role})`, 14, 22, { size: 9 });
        pages.text(`Generated: ${formatTime(now, "DD-MM-YYYY HH:mm:ss")}`, 14, 27, { size: 9 });
        // Sorts a copy, because sort works in place and the entries belong to the caller. An entry
        // without a time counts as 0 and so ends up last.
        await pages.table({
          columns: COLUMNS,
          rows: [...entries].sort((a, b) => (b.time ?? 0) - (a.time ?? 0)),
          top: 32,
          margin: 14,
          size: 8,
          padding: 2.5,
          lines: BORDER,
          head: { fill: [41, 128, 185], color: WHITE },
          stripe: [245, 247, 250],
        });
      },
    },
  });
}
