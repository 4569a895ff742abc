/*
 * Demonstrates the dialog, the bottom sheet, the confirmation and the dropdown menu from one set
 * of buttons. A single `open` state decides whether the dialog or the sheet shows, and both
 * display the same content, which can itself ask for confirmation on top of them. Confirmations do
 * not use that state: they are awaited as promises, and their outcome is reported by a toast.
 */
import { Ellipsis, LogOut, Pencil, Trash2 } from "lucide-react";
import { useState } from "react";
import { BottomSheet } from "@/core/overlay/BottomSheet";
import { type ConfirmVariant, confirm } from "@/core/overlay/ConfirmDialog";
import { Dialog } from "@/core/overlay/Dialog";
import { DropdownMenu, MenuItem, MenuLabel, MenuSeparator } from "@/core/overlay/DropdownMenu";
import { toast } from "@/core/toast";
import { Button } from "@/core/ui/Button";
import { IconButton } from "@/core/ui/IconButton";
import { TextField } from "@/core/ui/TextField";

/** Everything that opens over the page. */
export default function Overlays() {
  // One value for both overlays, so the dialog and the sheet cannot be open together; undefined
  // means neither.
  const [open, setOpen] = useState<"dialog" | "sheet">();
  // Held here rather than in the overlay, so the typed name survives closing and appears in the
  // other one too.
  const [name, setName] = useState("");
  const [isLive, setLive] = useState(true);
  const close = () => setOpen(undefined);

  // Click handlers call this with `void`, as nothing waits for its promise.
  const askFirst = async (variant: ConfirmVariant) => {
    // This is the imported `confirm`, which hides the browser's blocking function of the same
    // name. The code below runs only once the user has answered.
    const isSure = await confirm({
      variant,
      title: "Cancel Pending Order",
      message: "Are you sure you want to cancel this order?",
      confirmText: "Yes, Cancel",
      cancelText: "Keep",
      detailsLabel: "Order Details",
      showDetails: "GOLD 05 FEB · BUY 2 at 1,46,408.00",
    });
    // The answer picks both the toast method and its text: true gives
    // `toast.success("Confirmed")`, false gives `toast.info("Left as it was")`.
    toast[isSure ? "success" : "info"](isSure ? "Confirmed" : "Left as it was");
  };

  // Its button opens a confirmation while the dialog or the sheet is still open, which shows how
  // overlays stack.
  const content = (
    <>
      <TextField label="Name" value={name} onChange={setName} />
      <Button className="mt-4" onClick={() => void askFirst("warning")}>
        Ask from in here
      </Button>
    </>
  );

  return (
    <section className="flex flex-wrap gap-3">
      <Button onClick={() => setOpen("dialog")}>Dialog</Button>
      <Button onClick={() => setOpen("sheet")}>Bottom sheet</Button>
      {(["danger", "warning", "info", "success"] as const).map((variant) => (
        <Button key={variant} onClick={() => void askFirst(variant)}>
          Confirm: {variant}
        </Button>
      ))}
      <DropdownMenu
        trigger={
          <IconButton label="More">
            <Ellipsis />
          </IconButton>
        }
      >
        <MenuLabel>RAVI01</MenuLabel>
        <MenuItem icon={<Pencil />} onSelect={() => setOpen("dialog")}>
          Edit
        </MenuItem>
        <MenuItem icon={<Trash2 />} disabled onSelect={() => {}}>
          Delete
        </MenuItem>
        <MenuItem checked={isLive} onSelect={() => setLive(!isLive)}>
          Live prices
        </MenuItem>
        <MenuSeparator />
        <MenuItem icon={<LogOut />} tone="danger" onSelect={() => toast.info("Log out")}>
          Log out
        </MenuItem>
      </DropdownMenu>

      <Dialog
        open={open === "dialog"}
        onClose={close}
        title="Edit account"
        subtitle="RAVI01"
        footer={
          <>
            <Button onClick={close}>Cancel</Button>
            <Button variant="primary" onClick={close}>
              Save
            </Button>
          </>
        }
      >
        {content}
      </Dialog>
      <BottomSheet
        open={open === "sheet"}
        onClose={close}
        title="Filter trades"
        subtitle="Select timeframe & account"
      >
        {content}
      </BottomSheet>
    </section>
  );
}
