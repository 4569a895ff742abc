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

/** Browsers block a new tab, without telling the page, once the click is a few seconds old. */
const mayBlockTab = (): boolean => getPlatform().kind === "browser" && !navigator.userActivation?.isActive;

export async function openServerBillPdf(bill: WeeklyBill, networkText: string): Promise<void> {
  const missing = missingDetail(bill);
  if (missing) {
    toast.error(missing);
    return;
  }
  try {
    const { url } = await generateBillPdf(bill.owner.id, bill);
    if (mayBlockTab()) offerLink(url);
    else toast.success("Opening PDF...");
    await openAddress(url);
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
