/*
 * Offers a list's Excel and PDF exports, pairing each with its file name and its messages for a
 * shared, downloaded or failed file.
 */
import type { PdfDocument } from "@/core/documents/pdf";
import { namedFile, saveExcelFile, savePdfFile } from "@/core/documents/save";
import type { Workbook } from "@/core/documents/workbook";
import { today } from "@/core/format/periods";
import { Exports } from "./controls";

const EXCEL_TEXTS = {
  shared: "Excel sheet generated & opened!",
  downloaded: "Excel sheet downloaded!",
  failed: "Failed to export Excel",
};
const PDF_TEXTS = {
  shared: "PDF generated & opened!",
  downloaded: "PDF downloaded!",
  failed: "Failed to export PDF",
};

interface ListExportsProps<Row> {
  /** The start of the file name; today's date follows. */
  name: string;
  disabled: boolean;
  /**
   * Passed as functions, like `pdf`, so a document is built at the press and from the rows of that
   * moment, not on each render.
   */
  workbook: () => Workbook<Row>;
  pdf: () => PdfDocument;
}

export function ListExports<Row>({ name, disabled, workbook, pdf }: ListExportsProps<Row>) {
  // Runs inside the press handlers, so the date is that of the export.
  const file = (extension: string) => namedFile(`${name}_${today()}.${extension}`);
  return (
    <Exports
      disabled={disabled}
      onExcel={() => saveExcelFile({ ...file("xlsx"), texts: EXCEL_TEXTS, workbook: workbook() })}
      onPdf={() => savePdfFile({ ...file("pdf"), texts: PDF_TEXTS, doc: pdf() })}
    />
  );
}
