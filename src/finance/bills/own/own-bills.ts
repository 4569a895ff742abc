/*
 * Holds what the desktop and mobile views of a client's own bills have in common: their props, the
 * summary figures and the sharing of a PDF. Sharing first has the server generate the document,
 * then saves or shares the file, and reports the outcome in a toast.
 */
import { toastFailure } from "@/core/api/request";
import type { Load } from "@/core/api/useLoad";
import { saveFetchedPdf } from "@/core/documents/server-pdf";
import { sumOf } from "@/core/format/numbers";
import { getSession } from "@/core/session/session";
import type { Search } from "@/core/table/useSearch";
import { toast } from "@/core/toast";
import type { Figure } from "@/core/ui/display/figures";
import { toneOf } from "@/core/ui/tones";
import { billAmount } from "../amounts";
import type { BillAccount, BillBook, WeeklyBill } from "../bills";
import { generateBillPdf } from "../clients/server-bill";

export interface OwnBillsProps {
  load: Load<BillBook>;
  account: BillAccount | undefined;
  search: Search<WeeklyBill>;
}

/** Over all bills, whatever the search shows. */
export function totalsOf(bills: readonly WeeklyBill[], commission: Omit<Figure, "value">): Figure[] {
  const profitLoss = sumOf(bills, (bill) => bill.profitLoss);
  // The caller chooses the label and tone of the commission. Its value is set after the spread, so
  // it is always the sum worked out here.
  return [
    { label: "Total Bills", value: bills.length },
    { label: "Total P&L", value: billAmount(profitLoss, "plusFromZero"), tone: toneOf(profitLoss) },
    { ...commission, value: billAmount(sumOf(bills, (bill) => bill.commission)) },
  ];
}

const NOT_SHARED = "Could not share PDF file";

/** Through the share sheet in the phone app, as a download in a browser. */
export async function shareOwnBill(bill: WeeklyBill): Promise<void> {
  // Both dates of the week are needed, so nothing is requested without them.
  if (!bill.start || !bill.end) {
    toast.error("Missing bill details to share PDF");
    return;
  }
  try {
    // The first id that isn't empty or zero wins: the owner's id, then the row id, then the
    // signed-in user's.
    const { url } = await generateBillPdf(bill.owner.id || bill.owner.rowId || getSession().id, bill);
    // Bill 7 is saved as "Bill_7.pdf"; a bill without an id gets the current time in milliseconds.
    const name = `Bill_${bill.id || Date.now()}.pdf`;
    const outcome = await saveFetchedPdf(url, name, { title: name, dialogTitle: `Share ${name}` });
    // Cancelling is the user's own choice, so it shows no message; any other outcome counts as a
    // failure.
    if (outcome === "shared") toast.success("PDF file shared!");
    else if (outcome === "downloaded") toast.success("PDF downloaded!");
    else if (outcome !== "cancelled") toast.error(NOT_SHARED);
  } catch (failure) {
    toastFailure(failure, { refused: "Failed to generate PDF", network: NOT_SHARED });
  }
}
