/*
 * Offers the extra actions for one client in a menu behind an icon button. Most entries call
 * `open` with a dialog kind and the account, while the welcome message is copied at once. The
 * session's role is applied in two ways: some entries stay visible and refuse with a toast, and
 * one is left out altogether.
 */
import { Copy, EllipsisVertical, MessageSquareText, Percent, RotateCcw, Scale, Trash2 } from "lucide-react";
import { MenuItem, RowMenu } from "@/core/overlay/DropdownMenu";
import { ABOVE_BROKER, ABOVE_SUPER, isOneOf, type UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { toast } from "@/core/toast";
import { IconButton } from "@/core/ui/controls/IconButton";
import type { AccountRow } from "../account-row";
import { copyWelcomeMessage } from "../welcome";
import type { DialogKind, OpenDialog } from "./useListDialogs";

interface ClientToolsMenuProps {
  account: AccountRow;
  open: OpenDialog;
}

export const ClientToolsMenu = (props: ClientToolsMenuProps) => (
  <RowMenu
    align="end"
    trigger={
      <IconButton label="More Options" className="size-8!">
        <EllipsisVertical />
      </IconButton>
    }
    className="font-medium *:text-xs"
  >
    <Entries {...props} />
  </RowMenu>
);

/**
 * A component of its own, so a change of role renders the entries again and not the trigger.
 */
function Entries({ account, open }: ClientToolsMenuProps) {
  const role = useSession((session) => session.role);
  // Checks the role at the click: a role outside `roles` gets the toast, and `open` is not called.
  const openFor = (roles: readonly UserRole[], kind: DialogKind) =>
    isOneOf(role, roles) ? open(kind, account) : toast.error("Permission Not Allowed.");
  return (
    <>
      <MenuItem icon={<Trash2 />} tone="danger" onSelect={() => openFor(ABOVE_SUPER, "clear")}>
        CLEAR USER DATA
      </MenuItem>
      <MenuItem icon={<MessageSquareText />} onSelect={() => copyWelcomeMessage(account)}>
        COPY WELCOME MSG
      </MenuItem>
      <MenuItem icon={<Copy />} onSelect={() => openFor(ABOVE_BROKER, "copy")}>
        COPY USER DATA
      </MenuItem>
      <MenuItem icon={<Scale />} tone="buy" onSelect={() => open("settle", account)}>
        SETTLE EXTRA BALANCE
      </MenuItem>
      <MenuItem icon={<Percent />} onSelect={() => open("brokerage", account)}>
        BROKERAGE EDIT
      </MenuItem>
      {isOneOf(role, ABOVE_SUPER) && (
        <MenuItem icon={<RotateCcw />} onSelect={() => open("reopen", account)}>
          REOPEN STANDING
        </MenuItem>
      )}
    </>
  );
}
