import { failureText } from "../read";
import { toast } from "../toast";
import { deliverFile } from "./deliver";
import { type PdfDocument, writePdf } from "./pdf";
import { type Workbook, writeWorkbook } from "./workbook";

/** What the user is told; an empty text says nothing. */
interface SaveTexts {
  shared: string;
  downloaded: string;
  failed: string;
}

interface SaveRequest {
  /** With its extension; signs that a file's name cannot have are replaced. */
  fileName: string;
  /** Of the phone's share sheet. */
  title?: string;
  /** Stands over the share sheet in place of the title. */
  dialogTitle?: string;
  texts?: Partial<SaveTexts>;
}

const textsOf = (kind: string): SaveTexts => ({
  shared: `${kind} report generated successfully`,
  downloaded: `${kind} report downloaded successfully`,
  failed: `Failed to generate ${kind} document`,
});

/** Makes a workbook and hands it to the user. It tells the outcome itself and never fails; true when he got it. */
export const saveExcelFile = <Row>({ workbook, ...request }: SaveRequest & { workbook: Workbook<Row> }) =>
  save("Excel", () => writeWorkbook(workbook), request);

/** The same for a PDF. */
export const savePdfFile = ({ doc, ...request }: SaveRequest & { doc: PdfDocument }) =>
  save("PDF", () => writePdf(doc), request);

async function save(
  kind: "Excel" | "PDF",
  write: () => Promise<Blob>,
  request: SaveRequest,
): Promise<boolean> {
  const { fileName, title = `Export ${kind} Document`, dialogTitle, texts } = request;
  const told = { ...textsOf(kind), ...texts };
  try {
    // A long document holds the window up: the busy state is drawn first.
    await new Promise((resolve) => setTimeout(resolve, 30));
    const titles = dialogTitle ? { title, dialogTitle } : { title, text: title, dialogTitle: title };
    const delivery = await deliverFile(await write(), fileName, titles);
    if (delivery !== "cancelled" && told[delivery]) toast.success(told[delivery]);
    return delivery !== "cancelled";
  } catch (failure) {
    console.warn(`${kind} export error:`, failureText(failure));
    if (told.failed) toast.error(told.failed);
    return false;
  }
}
