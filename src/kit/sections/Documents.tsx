/*
 * Exports made-up trades in two ways: through the statement template as Excel or PDF, and as a
 * picture of the table on the page. The typed row count decides how many trades are generated on
 * each render. The template exports take all of those rows, while the snapshots can hold just what
 * the table has rendered.
 */
import { useRef, useState } from "react";
import { capture } from "@/core/documents/capture";
import { amountColumn, type DocumentColumn, serialColumn } from "@/core/documents/columns";
import { ExportButton, ExportButtons } from "@/core/documents/ExportButtons";
import { saveExcelFile, saveFile, savePdfFile } from "@/core/documents/save";
import { snapshot, snapshotPdf } from "@/core/documents/snapshot";
import {
  fileDate,
  generatedAt,
  signedFigure,
  statementPdf,
  statementWorkbook,
} from "@/core/documents/statement";
import { fixed } from "@/core/format/numbers";
import { NumberField } from "@/core/ui/fields/NumberField";
import { Row } from "../Row";

/**
 * One generated trade, the row type that the column definitions read from.
 */
interface Trade {
  id: number;
  client: string;
  symbol: string;
  result: number;
  remark: string;
}

/**
 * Names in several scripts, with punctuation, a currency sign and one that starts like a
 * spreadsheet formula, so that both exports have to cope with them as plain text.
 */
const CLIENTS = ["Ramesh", "સંજય પટેલ", "अनिल कुमार शर्मा", "ராஜேஷ்", "=1+1", "Zoë — “VIP” •", "₹ club"];
/**
 * Depends on the index alone, so the same length gives the same trades on every render. Results
 * lie between -50,000 and 50,000 with two decimals: id 1 gives sin(1) × 5,000,000, rounded to
 * 4207355, then 42073.55. Ids 0, 9, 18 and so on carry the long remark.
 */
const sampleTrades = (length: number): Trade[] =>
  Array.from({ length }, (_, id) => ({
    id,
    client: CLIENTS[id % CLIENTS.length] ?? "",
    symbol: id % 2 ? "GOLD 05-DEC" : "NIFTY 26-DEC",
    result: Math.round(Math.sin(id) * 5_000_000) / 100,
    remark: id % 9 ? "" : "ग्राहक के अनुरोध पर सौदा बंद किया गया और राशि खाते में जमा की गई",
  }));

/**
 * Shared by the Excel and PDF exports; paperTitle, paperWidth and sheetWidth hold what differs
 * between them.
 */
const columns: readonly DocumentColumn<Trade>[] = [
  serialColumn({ paperWidth: 14 }),
  { title: "Client", value: ({ client }) => client, bold: true },
  { title: "Symbol / Instrument", paperTitle: "Symbol", value: ({ symbol }) => symbol },
  amountColumn("P&L", ({ result }) => result, { signed: true, summed: true, bold: true }),
  { title: "Remark", value: ({ remark }) => remark, paperWidth: 60, sheetWidth: 40 },
];

const TITLE = "TRADE STATEMENT";
/**
 * Starts from 0, so an empty list nets 0. It must read the same field as the summed P&L column, or
 * the headline and the column total would disagree.
 */
const netOf = (rows: readonly Trade[]) => rows.reduce((sum, { result }) => sum + result, 0);

const exportExcel = (rows: readonly Trade[]) =>
  saveExcelFile({
    fileName: `Trades_${fileDate()}.xlsx`,
    workbook: statementWorkbook({
      sheet: "Trades",
      title: TITLE,
      facts: [`Generated: ${generatedAt()}`, `Trades: ${rows.length}`],
      figures: [["NET P&L", fixed(netOf(rows))]],
      columns,
      rows,
    }),
  });

const exportPdf = (rows: readonly Trade[]) =>
  savePdfFile({
    fileName: `Trades_${fileDate()}.pdf`,
    doc: statementPdf({
      title: TITLE,
      subtitle: `Account: अनिल   |   Generated: ${generatedAt()}`,
      count: `TRADES: ${rows.length}`,
      boxes: [signedFigure("NET P&L", netOf(rows)), { label: "CLIENTS", value: String(CLIENTS.length) }],
      totals: { label: "TOTALS:", figures: [signedFigure("Net P&L:", netOf(rows))] },
      footer: "Confidential Trade Statement",
      footerNote: "Automated System Report",
      columns,
      rows,
    }),
  });

export default function Documents() {
  const [count, setCount] = useState("60");
  // The field holds text; an empty one becomes 0 and gives no rows.
  const rows = sampleTrades(Number(count));
  const block = useRef<HTMLTableElement>(null);
  const exportImage = async () => {
    const table = block.current;
    // The local constant keeps its non-null type inside the callback, which block.current would
    // not. The capture itself is handed over as a function for saveFile to run.
    if (table) await saveFile("Image", () => capture(table).then(snapshot), { fileName: "Snapshot.png" });
  };
  // Here the capture is finished before savePdfFile is called, so if it fails this function
  // rejects and no save begins.
  const exportPages = async () => {
    if (block.current)
      await savePdfFile({ fileName: "Snapshot.pdf", doc: snapshotPdf(await capture(block.current)) });
  };
  return (
    <div className="grid gap-4">
      <NumberField whole label="Rows" value={count} onChange={setCount} step={1000} className="w-48" />
      <Row title="The statement template">
        <ExportButtons onExcel={() => exportExcel(rows)} onPdf={() => exportPdf(rows)} />
      </Row>
      <Row title="A snapshot of the table below (its first 1,000 rows)">
        <ExportButton kind="Image" onExport={exportImage} />
        <ExportButton kind="PDF" label="Pages" title="Export pages" onExport={exportPages} />
      </Row>
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard must be able to scroll it */}
      <div tabIndex={0} className="max-h-40 overflow-auto whitespace-nowrap">
        <table ref={block} className="w-full bg-card text-sm">
          <tbody>
            {rows.slice(0, 1000).map(({ id, client, symbol, result }) => (
              <tr key={id} className="border-b border-line *:p-2.5">
                <td>{id + 1}</td>
                <td>{client}</td>
                <td>{symbol}</td>
                <td className="text-right">{fixed(result)}</td>
              </tr>
            ))}
          </tbody>
        </table>
      </div>
    </div>
  );
}
