/*
 * Lets the user lock their own account, opened by a shake of the phone or by a signal. Both ways
 * pass the same checks before the dialog appears. Confirming sends the lock request, and after its
 * success alone the device is wiped and the application starts afresh. A failure stays in the
 * dialog as a message, with the local data untouched.
 */
import { Dialog as Base } from "@base-ui/react/dialog";
import { TriangleAlert } from "lucide-react";
import { useRef, useState } from "react";
import { reloadUnasked } from "@/core/api/busy";
import { useSubmit } from "@/core/api/submit";
import { useFormError } from "@/core/api/useFormError";
import { CancelButton } from "@/core/overlay/CancelButton";
import { Dialog } from "@/core/overlay/Dialog";
import { BAND, isLockScreenUp } from "@/core/overlay/layers";
import { CloseButton } from "@/core/overlay/OverlayFrame";
import { getSession } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import { openStartRoute } from "@/core/start-route";
import { Button } from "@/core/ui/controls/Button";
import { lockOwnAccount } from "../actions";
import { useShake } from "./shake";
import { wipeDevice } from "./wipe-device";

/** Continued shaking must not reopen the dialog that was just closed. */
const REOPEN_PAUSE = 4000;
/**
 * Used both for a refusal and for a lost connection, so the text has to fit either.
 */
const FAILED = "Could not lock the account. Check your internet and try again.";

/**
 * Each sentence is also its list key, so no two may be the same.
 */
const CONSEQUENCES = [
  "You are logged out on every phone and computer.",
  "All app data saved on this phone is erased.",
  "Nobody can log in to your account until your broker or admin unlocks it.",
];

/** For a lost phone: locks the account everywhere and erases this device. */
export function LockAccountDialog() {
  const [isOpen, setOpen] = useState(false);
  // A ref keeps the time across renders without causing one. Starting at 0 lets the first shake
  // through.
  const lastOpened = useRef(0);
  const open = () => {
    const { id, token, viewOnly } = getSession();
    // Needs a full login that is not view-only, and the dialog must not open while a lock screen
    // is up.
    if (!id || !token || viewOnly || isLockScreenUp()) return;
    // The pause counts from the last opening. If the dialog opened at 10,000 ms, a shake at 13,999
    // ms is ignored and one at 14,000 ms opens it again.
    if (Date.now() - lastOpened.current < REOPEN_PAUSE) return;
    lastOpened.current = Date.now();
    setOpen(true);
  };
  useSignal("open_lock_account", open);
  useShake(open);

  const close = () => setOpen(false);
  return (
    <Dialog bare sheetOnPhones open={isOpen} onClose={close} priority={BAND.dialog} className="max-w-md">
      <LockForm onClose={close} />
    </Dialog>
  );
}

function LockForm({ onClose }: { onClose: () => void }) {
  const [error, showError] = useFormError();
  const [submit, isBusy] = useSubmit("lock-account");
  const lock = async () => {
    // Clears the message of an earlier attempt as part of sending, so an old error does not stand
    // beside a new request.
    const send = () => {
      showError("");
      return lockOwnAccount();
    };
    const { status } = await submit(send, {
      what: "Lock your account",
      where: "the login",
      refused: FAILED,
      network: FAILED,
      inlineError: showError,
    });
    if (status !== "done") return;
    // The order matters. Wiping before the lock is confirmed would erase this device while the
    // account is still open elsewhere. The start route is set before the reload so that the fresh
    // page begins there, and the reload drops what is still held in memory.
    await wipeDevice();
    openStartRoute();
    reloadUnasked();
  };
  return (
    <>
      <div className="grid gap-4 overflow-y-auto p-6">
        <span
          aria-hidden="true"
          className="grid size-12 place-items-center rounded-full bg-sell/12 text-sell"
        >
          <TriangleAlert />
        </span>
        <div>
          <Base.Title className="font-semibold text-lg">Lock your account?</Base.Title>
          <Base.Description className="mt-1 text-muted text-sm">
            Use this if your phone is lost or someone else is using it.
          </Base.Description>
        </div>
        <ul className="grid list-disc gap-2 pl-5 text-sm marker:text-sell">
          {CONSEQUENCES.map((consequence) => (
            <li key={consequence}>{consequence}</li>
          ))}
        </ul>
        {error && (
          <p role="alert" className="text-sell text-sm">
            {error}
          </p>
        )}
        <div className="flex flex-wrap gap-3 *:min-w-fit *:flex-1">
          <CancelButton busy={isBusy} size="large" onClick={onClose} />
          <Button variant="danger" size="large" busy={isBusy} onClick={lock}>
            {isBusy ? "Locking…" : "Lock my account"}
          </Button>
        </div>
      </div>
      <CloseButton />
    </>
  );
}
