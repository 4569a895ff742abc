import { type Send, useSubmit } from "@/core/api/submit";

/** The dialogs that edit an account are open while they are mounted, so each opening starts afresh. */
export interface EditDialogProps<Saved> {
  onClose: () => void;
  onSaved?: (saved: Saved) => void;
  /** No response came, so the account may have changed: load it again. */
  onUnknown?: () => void;
}

export interface OutcomeTexts {
  done: string;
  refused: string;
  network?: string;
}

/** Sends a dialog's change and reports it. The dialog stays open only when the change certainly did not happen. */
export function useDialogSubmit<Saved>(
  { onClose, onSaved, onUnknown }: EditDialogProps<Saved>,
  texts: OutcomeTexts,
) {
  const [submit, busy] = useSubmit();
  const save = async (send: Send, saved: Saved) => {
    const { status } = await submit(send, { network: "Network connection error encountered.", ...texts });
    if (status === "done") onSaved?.(saved);
    else if (status === "unknown") onUnknown?.();
    else return;
    onClose();
  };
  return [save, busy] as const;
}
