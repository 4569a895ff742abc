/*
 * Asks the user to confirm logging out, in a bare dialog that lays out its own title, text and
 * buttons. It keeps no open state: Cancel and the dialog's own closing both call `onCancel`, and
 * the owner then changes `isOpen`.
 */
import { Dialog as Base } from "@base-ui/react/dialog";
import { LogOut } from "lucide-react";
import { useRef } from "react";
import { Button } from "../ui/controls/Button";
import { Avatar } from "../ui/display/Avatar";
import { Dialog } from "./Dialog";
import { BAND } from "./layers";

interface LogoutConfirmDialogProps {
  isOpen: boolean;
  /**
   * When empty, the name below the text is left out; the avatar is rendered all the same.
   */
  username: string;
  onCancel: () => void;
  /**
   * Does not close the dialog by itself: `onCancel` is not called as well, so hiding it is up to
   * the owner.
   */
  onConfirm: () => void;
}

export function LogoutConfirmDialog({ isOpen, username, onCancel, onConfirm }: LogoutConfirmDialogProps) {
  // Cancel is the initial focus, so that an Enter pressed by reflex does not log the user out.
  const cancel = useRef<HTMLButtonElement>(null);
  return (
    <Dialog
      bare
      open={isOpen}
      onClose={onCancel}
      initialFocus={cancel}
      priority={BAND.dialog}
      className="max-w-xs"
    >
      <div className="flex flex-col items-center overflow-y-auto p-6 text-center">
        <Avatar name={username} className="size-16 text-2xl!" />
        <Base.Title className="mt-4 text-lg font-semibold">Log out?</Base.Title>
        <Base.Description className="mt-1 text-sm text-muted">
          You'll need to sign in again to trade.
        </Base.Description>
        {username && (
          <span className="mt-3 max-w-full truncate rounded-full border border-line px-3 py-1 text-sm font-medium">
            {username}
          </span>
        )}
        <div className="mt-6 grid w-full gap-2.5">
          <Button wide size="large" variant="danger" icon={<LogOut className="size-4" />} onClick={onConfirm}>
            Log out
          </Button>
          <Button ref={cancel} wide size="large" onClick={onCancel}>
            Cancel
          </Button>
        </div>
      </div>
    </Dialog>
  );
}
