import { type Send, type SubmitOptions, useSubmit } from "@/core/api/submit";
import { useCloseWhenSent } from "@/core/overlay/useCloseWhenSent";

/** The dialogs that edit an account are open while they are mounted, so each opening starts afresh. */
export interface EditDialogProps {
  onClose: () => void;
  /** Loads the account again. */
  reload: () => unknown;
}

interface SaveOptions extends Omit<SubmitOptions, "reload"> {
  /** Shows the saved value until the account has been loaded again. */
  onSaved?: () => void;
}

/** Sends what was `typed` into a dialog, which stays open when the change certainly did not happen. */
export function useDialogSubmit(lock: string, { onClose, reload }: EditDialogProps, typed: unknown) {
  const [submit, busy, refuse] = useSubmit(lock);
  const closeWhenSent = useCloseWhenSent(onClose, typed);
  const save = async (send: Send, { onSaved, ...options }: SaveOptions) => {
    const close = closeWhenSent();
    const sendAndShow: Send = async (tpassword) => {
      const answer = await send(tpassword);
      onSaved?.();
      return answer;
    };
    const texts = { network: "Network connection error encountered.", ...options };
    const { status } = await submit(sendAndShow, { ...texts, reload });
    if (status === "done" || status === "unknown") close();
  };
  return [save, busy, refuse] as const;
}
