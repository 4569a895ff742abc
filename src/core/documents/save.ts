import { isPhoneApp } from "../platform/platform";
import { failureText } from "../read";
import { loadOfRelease, Outdated, offerReload } from "../release";
import { toast } from "../toast";
import { deliverFile } from "./deliver";
import { type PdfDocument, writePdf } from "./pdf";
import { openProgress } from "./progress";
import { type Workbook, writeWorkbook } from "./workbook";
import type { OnProgress } from "./writers/connection";

/** The toast for each outcome; an empty text shows none. */
interface SaveTexts {
  shared: string;
  downloaded: string;
  failed: string;
  /** Replaces `failed` when the file was written but the phone app could not share it. */
  shareFailed?: string;
}

interface SaveRequest {
  /** With its extension. Characters that are not allowed in a file name are replaced. */
  fileName: string;
  /** The title of the phone's share sheet. */
  title?: string;
  /** The share dialog's own heading, where it differs from the title. */
  dialogTitle?: string;
  texts?: Partial<SaveTexts>;
}

/** For documents whose share sheet is titled with the file name. */
export const namedFile = (fileName: string) => ({
  fileName,
  title: fileName,
  dialogTitle: `Open ${fileName}`,
});

/** Writes a workbook, delivers it and shows the outcome as a toast. Never rejects; true when the user got the file. */
export const saveExcelFile = <Row>({ workbook, ...request }: SaveRequest & { workbook: Workbook<Row> }) =>
  saveFile("Excel", () => writeWorkbook(workbook), request);

/** The same for a PDF. */
export const savePdfFile = ({ doc, ...request }: SaveRequest & { doc: PdfDocument }) =>
  saveFile("PDF", (onProgress) => writePdf(doc, onProgress), request);

/** The same for any other file. `kind` names it in the default texts. A long work shows the progress it reports. */
export async function saveFile(
  kind: string,
  write: (onProgress: OnProgress) => Promise<Blob>,
  request: SaveRequest,
): Promise<boolean> {
  const { fileName, title = `Export ${kind} Document`, dialogTitle } = request;
  const texts: SaveTexts = {
    shared: `${kind} report generated successfully`,
    downloaded: `${kind} report downloaded successfully`,
    failed: `Failed to generate ${kind} document`,
    ...request.texts,
  };
  const progress = openProgress(kind);
  let file: Blob | undefined;
  try {
    file = await loadOfRelease(() => write(progress.report)).finally(progress.close);
    const titles = dialogTitle ? { title, dialogTitle } : { title, text: title, dialogTitle: title };
    const delivery = await deliverFile(file, fileName, titles);
    if (delivery !== "cancelled" && texts[delivery]) toast.success(texts[delivery]);
    return delivery !== "cancelled";
  } catch (failure) {
    console.warn(`${kind} export error:`, failureText(failure));
    const message = (file && isPhoneApp() && texts.shareFailed) || texts.failed;
    if (failure instanceof Outdated) offerReload();
    else if (message) toast.error(message);
    return false;
  }
}
