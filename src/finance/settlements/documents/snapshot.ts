/*
 * Saves a rendered statement as a PDF, PNG or JPG. The format picks an entry of FORMATS, whose
 * write function turns the capture into the file while its remaining fields go to saveFile as
 * wording. Capturing happens inside the callback given to saveFile, before write is called.
 */
import type { ReactNode } from "react";
import type { Capture } from "@/core/documents/capture";
import { captureOffscreen } from "@/core/documents/offscreen";
import { writePdf } from "@/core/documents/pdf";
import { saveFile } from "@/core/documents/save";
import { snapshot, snapshotPdf } from "@/core/documents/snapshot";
import type { OnProgress } from "@/core/documents/writers/connection";
import type { Statement } from "../useSettlement";

/**
 * Images take no progress callback, so the one passed by writeBlock goes unused here; format is
 * the wording, type the encoding.
 */
const picture = (format: string, type: "png" | "jpeg") => ({
  write: (source: Capture) => snapshot(source, type),
  title: "Settlement Bill Image",
  dialogTitle: "Export Settlement Image",
  texts: {
    shared: `Settlement Image (${format}) generated`,
    downloaded: `Settlement Image (${format}) downloaded`,
    failed: "Failed to export Image",
  },
});

const FORMATS = {
  PNG: picture("PNG", "png"),
  JPG: picture("JPG", "jpeg"),
  PDF: {
    write: (source: Capture, onProgress: OnProgress) => writePdf(snapshotPdf(source), onProgress),
    title: "Settlement Bill PDF",
    dialogTitle: "Export Settlement PDF",
    texts: {
      shared: "Settlement PDF generated successfully",
      downloaded: "Settlement PDF downloaded successfully",
      failed: "Failed to generate PDF document",
    },
  },
};

export type SnapshotFormat = keyof typeof FORMATS;

interface SettlementSnapshot {
  statement: Statement;
  levelWord: string;
  /** The statement as the screen renders it, and its width there in pixels. */
  block: ReactNode;
  width: number;
}

export function exportSettlementSnapshot(
  format: SnapshotFormat,
  { statement: { settlement, period }, levelWord, block, width }: SettlementSnapshot,
): Promise<boolean> {
  // Separates the writer from the texts, so that only the latter are spread into saveFile's
  // options.
  const { write, ...delivery } = FORMATS[format];
  // A broker without a username yields Settlement_Broker_Bill_ followed by the start and end of
  // the period.
  const name = ["Settlement", levelWord, settlement.username || "Bill", period.start, period.end].join("_");
  const writeBlock = async (onProgress: OnProgress) =>
    write(await captureOffscreen(block, width), onProgress);
  return saveFile(format, writeBlock, {
    ...delivery,
    fileName: `${name}.${format.toLowerCase()}`,
  });
}
