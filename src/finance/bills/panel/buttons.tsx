/*
 * Gives a bill its download buttons: a labelled one, an icon, and the icon with the share menu for
 * a table row. Both `DownloadButton` and `RowActions` run `downloadBill` through `useAction`,
 * whose busy flag drives the spinner or the changed label until the PDF is done.
 */
import { Download } from "lucide-react";
import { useAction } from "@/core/api/useAction";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { Spinner } from "@/core/ui/states/Spinner";
import type { BillForm, WeeklyBill } from "../bills";
import { openServerBillPdf } from "../clients/server-bill";
import { exportBillInvoicePdf } from "../documents/exports";
import { BillShareMenu } from "./BillShareMenu";

export interface BillProps {
  bill: WeeklyBill;
  form: BillForm;
}

/** A client's bill is made by the backend; every other invoice is written on the device. */
const downloadBill = ({ bill, form }: BillProps) =>
  form.level.key === "user"
    ? openServerBillPdf(bill, "Something went wrong generating PDF!")
    : exportBillInvoicePdf(bill, form);

interface DownloadIconButtonProps {
  bill: WeeklyBill;
  busy: boolean;
  onClick: () => void;
}

/**
 * Holds no state of its own: the caller starts the download and passes `busy`, which disables the
 * button and swaps the icon for a spinner.
 */
export const DownloadIconButton = ({ bill, busy, onClick }: DownloadIconButtonProps) => (
  <IconButton label={`Download Block ${bill.id}`} disabled={busy} onClick={onClick}>
    {busy ? <Spinner /> : <Download />}
  </IconButton>
);

export function DownloadButton(props: BillProps) {
  const [download, busy] = useAction(() => downloadBill(props));
  return (
    <Button
      size="small"
      icon={<Download aria-hidden="true" className="size-4" />}
      busy={busy}
      onClick={() => download()}
    >
      {busy ? "Generating..." : "Download PDF"}
    </Button>
  );
}

export function RowActions({ bill, form }: BillProps) {
  // One action serves both the icon and the share menu, so a download started by the menu as its
  // fallback also shows the spinner here. The menu is added for the admin level only.
  const [download, busy] = useAction(() => downloadBill({ bill, form }));
  return (
    <span className="flex justify-center">
      <DownloadIconButton bill={bill} busy={busy} onClick={() => download()} />
      {form.level.key === "admin" && <BillShareMenu bill={bill} form={form} download={download} />}
    </span>
  );
}
