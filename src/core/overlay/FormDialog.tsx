import { type ReactNode, type RefObject, type SyntheticEvent, useId } from "react";
import { Button, type ButtonVariant } from "../ui/controls/Button";
import { CancelButton } from "./CancelButton";
import { Dialog } from "./Dialog";
import type { OverlayTexts } from "./OverlayFrame";
import type { OverlayProps } from "./useOverlay";

interface FormDialogProps extends Omit<OverlayProps, "sticky">, Omit<OverlayTexts, "footer"> {
  onSubmit?: () => void;
  /** False disables the submit button and Enter. */
  canSubmit?: boolean;
  submitLabel?: string;
  /** The change is being sent: it is not sent again, while the dialog can be closed and typed into. */
  busy?: boolean;
  /** Shown beside the spinner while busy; without it the spinner stands alone. */
  busyLabel?: string;
  submitVariant?: ButtonVariant;
  /** Replaces the submit button, for a form with several actions. Enter then does nothing. */
  actions?: ReactNode;
  /** The element to focus; by default the first control. */
  initialFocus?: RefObject<HTMLElement | null>;
}

/** A modal form. Clicks outside are ignored, and Enter submits. */
export function FormDialog({
  onSubmit,
  canSubmit = true,
  busy,
  submitLabel = "Save",
  busyLabel,
  submitVariant = "primary",
  actions,
  className = "max-w-md",
  children,
  ...dialog
}: FormDialogProps) {
  const formId = useId();
  const { open, onClose } = dialog;
  const submit = (event: SyntheticEvent) => {
    event.preventDefault();
    // React bubbles events out of portals, so this would also submit the form of a dialog underneath.
    event.stopPropagation();
    if (open && canSubmit && !actions) onSubmit?.();
  };
  const footer = (
    <>
      <CancelButton busy={busy} onClick={onClose} />
      {actions ?? (
        <Button type="submit" form={formId} variant={submitVariant} busy={busy} disabled={!canSubmit}>
          {busy ? (busyLabel ?? <span className="sr-only">{submitLabel}</span>) : submitLabel}
        </Button>
      )}
    </>
  );
  return (
    <Dialog {...dialog} sticky sheetOnPhones className={className} footer={footer}>
      <form id={formId} noValidate onSubmit={submit} className="grid gap-4">
        {children}
      </form>
    </Dialog>
  );
}
