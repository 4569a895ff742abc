/*
 * Has the backend generate a bill, shows it at once and fetches the PDF in the background for both
 * saving and preview. `generate` stores the address first, then `save` starts `fetchFile`, which
 * adds the document to the stored bill. Later saves reuse that document.
 */
import { useState } from "react";
import { explain, Refusal, toastFailure } from "@/core/api/request";
import { useAction } from "@/core/api/useAction";
import { fetchPdf, saveFetchedPdf } from "@/core/documents/server-pdf";
import { formatDay, type Period } from "@/core/format/periods";
import { failureText } from "@/core/read";
import { toast } from "@/core/toast";
import { generateBillPdf } from "../clients/server-bill";

export interface GeneratedBill {
  url: string;
  number: string;
  /** The document itself: undefined until it has been fetched, null if that has failed. */
  file?: Blob | null;
}

const TEXTS = { refused: "Failed to generate PDF", network: "An error occurred while generating the PDF" };

const fileDay = (day: string) => formatDay(day, "DDMMYYYY");

/** Generates a client's bill on the backend, saves it and keeps the last one. */
export function useGeneratedBill(userId: string) {
  const [bill, setBill] = useState<GeneratedBill>();
  const [savedUrl, setSavedUrl] = useState("");
  const [error, setError] = useState("");

  // Passes the file on to the save and also keeps it for the preview. A failed fetch still throws
  // to the caller after null has been stored.
  const fetchFile = async (url: string) => {
    let file: Blob | undefined;
    try {
      file = await fetchPdf(url);
      return file;
    } finally {
      // Runs after success and failure alike. The address check drops a late file: if bill B was
      // generated while A was loading, A's document must not end up under B.
      setBill((shown) => (shown?.url === url ? { ...shown, file: file ?? null } : shown));
    }
  };
  // A missing or failed file is fetched now, a kept one is reused. Outcomes other than the three
  // named here leave the state as it is and show no message.
  const save = async ({ url, file }: GeneratedBill, name: string) => {
    const titles = { title: name, dialogTitle: "Download Bill PDF" };
    const outcome = await saveFetchedPdf(url, name, titles, file ?? fetchFile(url));
    if (outcome === "downloaded" || outcome === "shared") setSavedUrl(url);
    else if (outcome === "failed") toast.error("The PDF could not be downloaded");
  };

  const [generate, isGenerating] = useAction(async (period: Period) => {
    // The period inputs may be empty, so the check comes before the old bill is cleared, which
    // then stays on screen.
    if (!period.start || !period.end) return void toast.error("Please select both start and end dates");
    setBill(undefined);
    setError("");
    try {
      const { url, fileName, invoiceNumber } = await generateBillPdf(userId, period);
      const made = { url, number: invoiceNumber || `INV-${Date.now()}` };
      setBill(made);
      toast.success("PDF generated! Starting download...");
      // Not awaited: the next bill may be generated while a share sheet is still open.
      void save(made, fileName || `Invoice_${userId}_${fileDay(period.start)}_${fileDay(period.end)}.pdf`);
    } catch (failure) {
      toastFailure(failure, TEXTS);
      // A refusal by the backend is only shown as a toast. Other failures also stay in the panel,
      // where the user can retry.
      if (!(failure instanceof Refusal)) setError(failureText(failure) || explain(failure, TEXTS));
    }
  });

  // Does nothing without a bill. Unlike the first save it is awaited, so `isSaving` lasts until
  // the save has ended.
  const [saveAgain, isSaving] = useAction(async () => bill && save(bill, `${bill.number}.pdf`));
  const isSaved = bill?.url === savedUrl;
  return { bill, isSaved, error, setError, generate, isGenerating, saveAgain, isSaving };
}
