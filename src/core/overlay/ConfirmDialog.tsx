/*
 * Asks the user to confirm an action, either as a controlled component or through a promise. With
 * `ConfirmDialog` the caller owns the open state, runs the action and can show it as busy.
 * `confirm` instead mounts that same dialog through `ask`, turns its two callbacks into true and
 * false, and leaves the action to the code after the `await`. The variant sets only colours; texts
 * and icon are separate props with defaults.
 */
import { Dialog as Base } from "@base-ui/react/dialog";
import { TriangleAlert } from "lucide-react";
import type { ReactNode } from "react";
import { Button } from "../ui/controls/Button";
import { cx } from "../ui/cx";
import { ask } from "./ask";
import { CancelButton } from "./CancelButton";
import { Dialog } from "./Dialog";
import { BAND } from "./layers";
import { CloseButton } from "./OverlayFrame";

export type ConfirmVariant = "danger" | "warning" | "info" | "success";

/**
 * The part of the props that a caller of `confirm` passes. Open state and callbacks are missing
 * because `confirm` supplies them, and `loading` because its promise is answered before the action
 * starts.
 */
export interface ConfirmTexts {
  title?: ReactNode;
  message?: ReactNode;
  confirmText?: string;
  cancelText?: string;
  variant?: ConfirmVariant;
  icon?: ReactNode;
  /** The content of a details box. */
  showDetails?: ReactNode;
  /**
   * Appears only together with `showDetails`.
   */
  detailsLabel?: string;
  className?: string;
}

interface ConfirmDialogProps extends ConfirmTexts {
  isOpen: boolean;
  /**
   * Stays available while `loading` is set. Closing then does not stop the running action, which
   * is why the cancel button reads "Close" during that time.
   */
  onClose: () => void;
  /**
   * Not called once `isOpen` is false, so another press while the dialog is animating out cannot
   * start the action again.
   */
  onConfirm: () => void;
  /** The confirmed action is running. */
  loading?: boolean;
  /** Docks to the bottom edge below 640 px. */
  sheetOnPhones?: boolean;
}

/**
 * `danger` needs no `button` class, since the confirm button is always rendered in the danger
 * variant. The other entries override its background, hence the "!" that makes their classes
 * important.
 */
const VARIANTS: Record<ConfirmVariant, { strip: string; badge: string; button?: string }> = {
  danger: { strip: "bg-sell", badge: "bg-sell/12 text-sell" },
  warning: { strip: "bg-amber-500", badge: "bg-amber-500/15 text-warning", button: "bg-amber-700!" },
  info: {
    strip: "bg-blue-600",
    badge: "bg-blue-600/12 text-blue-600 dark:text-blue-400",
    button: "bg-blue-600!",
  },
  success: { strip: "bg-buy", badge: "bg-buy/12 text-buy", button: "bg-buy!" },
};

/** A confirmation dialog. The caller runs the action, sets `loading` meanwhile and closes it. */
export function ConfirmDialog({
  isOpen,
  onClose,
  onConfirm,
  title = "Confirm Action",
  message = "Are you sure you want to proceed with this action?",
  confirmText = "Confirm",
  cancelText = "Cancel",
  variant = "danger",
  loading = false,
  icon = <TriangleAlert />,
  showDetails,
  detailsLabel = "Details",
  className,
  sheetOnPhones,
}: ConfirmDialogProps) {
  // The fallback covers a variant outside the type at run time, where reading `classes.strip` from
  // undefined would throw.
  const classes = VARIANTS[variant] ?? VARIANTS.danger;
  return (
    <Dialog
      bare
      sheetOnPhones={sheetOnPhones}
      open={isOpen}
      onClose={onClose}
      priority={BAND.dialog}
      className={cx("max-w-[28rem]", className)}
    >
      <span aria-hidden="true" className={cx("h-1 shrink-0", classes.strip)} />
      <div className="flex min-h-0 flex-col items-center overflow-y-auto px-6 pt-7 pb-6 text-center">
        <span
          aria-hidden="true"
          className={cx(
            "grid size-14 shrink-0 place-items-center rounded-full [&_svg]:size-7",
            classes.badge,
          )}
        >
          {icon}
        </span>
        <Base.Title className="mt-4 text-lg font-semibold">{title}</Base.Title>
        <Base.Description className="mt-1.5 text-sm text-muted">{message}</Base.Description>
        {showDetails && (
          <div className="mt-4 w-full rounded-xl bg-well px-4 py-3 text-left text-sm wrap-anywhere dark:bg-page">
            <p className="mb-1.5 text-2xs font-semibold tracking-wide text-muted uppercase">{detailsLabel}</p>
            {showDetails}
          </div>
        )}
        <div className="mt-6 flex w-full flex-wrap gap-3 *:min-w-max *:flex-1 *:px-2! *:max-sm:text-sm!">
          <CancelButton busy={loading} size="large" onClick={onClose}>
            {cancelText}
          </CancelButton>
          <Button
            variant="danger"
            size="large"
            busy={loading}
            className={classes.button}
            onClick={() => isOpen && onConfirm()}
          >
            {loading ? "Processing..." : confirmText}
          </Button>
        </div>
      </div>
      <CloseButton />
    </Dialog>
  );
}

/** True when the user confirms: `if (await confirm({ title, message })) ...`. */
export async function confirm(texts: ConfirmTexts): Promise<boolean> {
  // The callbacks come after the spread texts, so nothing in `texts` can replace them.
  const answer = await ask<boolean>((isOpen, give) => (
    <ConfirmDialog {...texts} isOpen={isOpen} onClose={() => give(false)} onConfirm={() => give(true)} />
  ));
  // Anything other than an explicit true counts as a refusal, so callers get a plain boolean.
  return answer === true;
}
