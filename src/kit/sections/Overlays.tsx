/*
 * Opens each kind of overlay from a button, with picks and menus among them. A single state value
 * says which of the dialog, sheet, drawer, date picker or popover is open, so two of these can't
 * be open together. The confirm and password questions are awaited calls outside that state, which
 * lets them appear above an overlay that stays open. The first three overlays show the same
 * content.
 */
import { Ellipsis, LogOut, Pencil, Trash2 } from "lucide-react";
import { useState } from "react";
import { formatPeriod } from "@/core/format/periods";
import { askToLogOut } from "@/core/overlay/ask-to-log-out";
import { BottomSheet } from "@/core/overlay/BottomSheet";
import { type ConfirmVariant, confirm } from "@/core/overlay/ConfirmDialog";
import { Dialog } from "@/core/overlay/Dialog";
import { Drawer } from "@/core/overlay/Drawer";
import { DropdownMenu, MenuItem, MenuLabel, MenuSeparator } from "@/core/overlay/DropdownMenu";
import { PickList, SearchList } from "@/core/overlay/PickList";
import { Popover } from "@/core/overlay/Popover";
import { askQuestion } from "@/core/overlay/QuestionDialog";
import { DateRangePicker } from "@/core/period/DateRangePicker";
import { toast } from "@/core/toast";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { TextField } from "@/core/ui/fields/TextField";

/**
 * Five thousand options, built once, to give the lists a realistic load. Index 0 gives value "1",
 * label "RAVI0001" and badge "Master"; index 9 gives "10", "MEERA0010" and "Master" again, since
 * every ninth account gets that badge.
 */
const ACCOUNTS = Array.from({ length: 5000 }, (_, index) => ({
  value: String(index + 1),
  label: `${["RAVI", "MEERA", "ARJUN", "KAVYA"][index % 4]}${String(index + 1).padStart(4, "0")}`,
  badge: index % 9 ? "User" : "Master",
}));
/**
 * Its empty value equals the initial account state, so this is the choice at the start. No entry
 * in ACCOUNTS has an empty value.
 */
const EVERYBODY = { value: "", label: "All Accounts" };

/** Everything that opens over the page. */
export default function Overlays() {
  // Undefined means all five are closed. Opening another one replaces the value, which closes the
  // one before.
  const [open, setOpen] = useState<"dialog" | "sheet" | "drawer" | "dates" | "popover">();
  // Shared by the dialog, sheet and drawer, so a name typed in one is still there when another
  // opens.
  const [name, setName] = useState("");
  // Both are empty until a range is applied; the button tests start to choose between its prompt
  // and the formatted period.
  const [dates, setDates] = useState({ start: "", end: "" });
  // Also shared with the separate pick list on the page: choosing an account in an overlay changes
  // it there too.
  const [account, setAccount] = useState("");
  const [isLive, setLive] = useState(true);
  // Used by every overlay in this state but the popover, which reports opening and closing alike
  // through onChange.
  const close = () => setOpen(undefined);

  const askFirst = async (variant: ConfirmVariant) => {
    // This is the imported confirm, not the browser's own: it returns a promise, and without the
    // await the promise itself would count as a yes.
    const isSure = await confirm({
      variant,
      title: "Cancel Pending Order",
      message: "Are you sure you want to cancel this order?",
      confirmText: "Yes, Cancel",
      cancelText: "Keep",
      detailsLabel: "Order Details",
      showDetails: "GOLD 05 FEB · BUY 2 at 1,46,408.00",
    });
    // The answer picks both the toast method and its text.
    toast[isSure ? "success" : "info"](isSure ? "Confirmed" : "Left as it was");
  };

  const askPassword = async () => {
    // A cancelled question gives a falsy answer, which has to be ruled out before tpassword is
    // read.
    const answer = await askQuestion({
      what: "Approve deposit #4711 of ₹25,000 by RAVI01",
      password: {
        title: "Approve Deposit",
        subtitle: "Please enter your Transaction Password to approve deposit #4711",
      },
    });
    // Shows just the length, so the password itself does not appear on the screen.
    toast.info(answer ? `${answer.tpassword.length} characters typed` : "Cancelled");
  };

  // One element placed in three overlays. Its button asks for confirmation without touching the
  // open state, so the overlay around it is left as it is.
  const content = (
    <>
      <TextField label="Name" value={name} onChange={setName} className="mb-4" />
      <SearchList
        options={ACCOUNTS}
        first={EVERYBODY}
        value={account}
        onChange={setAccount}
        className="h-56"
      />
      <Button className="mt-4" onClick={() => void askFirst("warning")}>
        Ask from in here
      </Button>
    </>
  );

  return (
    <section className="flex flex-wrap gap-3">
      <Button onClick={() => setOpen("dialog")}>Dialog</Button>
      <Button onClick={() => setOpen("sheet")}>Bottom sheet</Button>
      <Button onClick={() => setOpen("drawer")}>Drawer</Button>
      <Button onClick={() => setOpen("dates")}>{dates.start ? formatPeriod(dates) : "Choose dates"}</Button>
      <Button onClick={() => void askPassword()}>Transaction password</Button>
      <Button onClick={() => void askToLogOut()}>Log out</Button>
      {(["danger", "warning", "info", "success"] as const).map((variant) => (
        <Button key={variant} onClick={() => void askFirst(variant)}>
          Confirm: {variant}
        </Button>
      ))}
      <PickList
        label="Account"
        labelHidden
        className="w-56"
        options={ACCOUNTS}
        first={EVERYBODY}
        value={account}
        onChange={setAccount}
        searchLabel="Search account..."
        emptyText="No accounts match"
      />
      <Popover
        open={open === "popover"}
        onChange={(isOpen) => setOpen(isOpen ? "popover" : undefined)}
        trigger={<Button>Popover</Button>}
        label="Market hours"
        className="w-56 p-4 text-sm"
      >
        The market closes at 15:30.
      </Popover>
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
        sheetOnPhones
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
      <Drawer open={open === "drawer"} onClose={close} title="Columns">
        {content}
      </Drawer>
      <DateRangePicker
        open={open === "dates"}
        onClose={close}
        {...dates}
        title="Trade dates"
        applyLabel="Show trades"
        onApply={(start, end) => {
          // Stores the range under the names that the picker receives back through the spread, so
          // it reopens with the last applied dates.
          setDates({ start, end });
          // Applying does not change the open state by itself; without this the picker would still
          // be told to stay open.
          close();
        }}
      />
    </section>
  );
}
