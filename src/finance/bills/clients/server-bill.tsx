import { Refusal, request, toastFailure } from "@/core/api/request";
import { openAddress } from "@/core/device/open-address";
import { isServerAddress } from "@/core/documents/server-pdf";
import { getPlatform } from "@/core/platform/platform";
import { text } from "@/core/read";
import { toast } from "@/core/toast";
import type { WeeklyBill } from "../bills";

export interface ServerBill {
  url: string;
  /** Empty when the backend names none. */
  fileName: string;
  invoiceNumber: string;
}

/** Has the backend make a client's bill. A response without an address on the brand's own host is a refusal. */
export async function generateBillPdf(
  user_id: string,
  { start, end }: { start: string; end: string },
): Promise<ServerBill> {
  const answer = await request("generatepdf", { user_id, start, end });
  const url = text(answer.url);
  if (!isServerAddress(url)) throw new Refusal(url ? {} : answer);
  return { url, fileName: text(answer.fileName), invoiceNumber: text(answer.invoice_no) };
}

function missingDetail({ owner, start, end }: WeeklyBill): string | undefined {
  if (!owner.id) return "User ID not found!";
  if (!start) return "Please select start date!";
  return end ? undefined : "Please select end date!";
}

/**
 * Opens the document. False when a browser has blocked the new tab, as Safari does after any request: only a tab with an
 * opener tells, and this one shows the brand's own host.
 */
async function openDocument(url: string): Promise<boolean> {
  if (getPlatform().kind !== "browser") return openAddress(url);
  const tab = window.open(url, "_blank");
  if (tab) tab.opener = null;
  return tab !== null;
}

export async function openServerBillPdf(bill: WeeklyBill, networkText: string): Promise<void> {
  const missing = missingDetail(bill);
  if (missing) {
    toast.error(missing);
    return;
  }
  try {
    const { url } = await generateBillPdf(bill.owner.id, bill);
    if (await openDocument(url)) toast.success("Opening PDF...");
    else offerLink(url);
  } catch (failure) {
    toastFailure(failure, { refused: "Failed to generate URL", network: networkText });
  }
}

function offerLink(url: string): void {
  toast.info(
    <>
      The bill is ready.{" "}
      <a href={url} target="_blank" rel="noopener noreferrer" className="font-semibold underline">
        Open PDF
      </a>
    </>,
    { duration: 15_000 },
  );
}
