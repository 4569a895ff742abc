import { isAborted } from "@/core/api/client";
import { services } from "@/core/brand/brands";
import { cleanFileName, deliverFile } from "@/core/documents/deliver";
import { writePdf } from "@/core/documents/pdf";
import { isPhoneApp } from "@/core/platform/platform";
import { failureText } from "@/core/read";
import { loadOfRelease, Outdated, offerReload } from "@/core/release";
import { owedAmount } from "../amounts";
import type { BillForm, WeeklyBill } from "../bills";
import { invoiceFileName, invoicePdf } from "../documents/invoices";

/** The asterisks make the first line bold in both messengers. */
const shareText = ({ id, weekRange, net }: WeeklyBill): string =>
  encodeURIComponent(`*ADMIN INVOICE INV-${id}*\nPeriod: ${weekRange}\nNet Settlement: ${owedAmount(net)}`);

export const whatsAppLink = (bill: WeeklyBill): string => `${services.whatsAppShare}?text=${shareText(bill)}`;

export function telegramLink(bill: WeeklyBill): string {
  // Without any query, which may hold start parameters that are not meant for others.
  const page = location.origin + location.pathname + location.hash.split("?")[0];
  return `${services.telegramShare}?url=${encodeURIComponent(page)}&text=${shareText(bill)}`;
}

export const hasShareSheet = (): boolean => isPhoneApp() || "share" in navigator;

/** Hands the invoice to the system's share sheet, or only its title where that takes no files. */
export async function shareInvoice(bill: WeeklyBill, form: BillForm): Promise<void> {
  const titles = { title: `Invoice INV-${bill.id}`, text: `Billing Statement for ${bill.weekRange}` };
  const name = cleanFileName(invoiceFileName(bill, form));
  try {
    const pdf = await loadOfRelease(() => writePdf(invoicePdf(bill, form)));
    const files = [new File([pdf], name, { type: "application/pdf" })];
    if (isPhoneApp()) await deliverFile(pdf, name, titles);
    else await navigator.share(navigator.canShare?.({ files }) ? { ...titles, files } : titles);
  } catch (failure) {
    if (failure instanceof Outdated) offerReload();
    else if (!isAborted(failure)) console.warn("Share error:", failureText(failure));
  }
}
