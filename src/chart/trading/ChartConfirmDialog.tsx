/*
 * Asks the user to confirm or refuse a trading action, in a dialog laid over the chart. OK answers
 * true; Cancel closes through the root that useOverlay supplies, whose onClose answers false.
 */
import { Dialog } from "@base-ui/react/dialog";
import type { RefObject } from "react";
import { BAND } from "@/core/overlay/layers";
import { NO_FINAL_FOCUS, PanelFocus } from "@/core/overlay/PanelFocus";
import { useOverlay } from "@/core/overlay/useOverlay";
import type { ChartConfirm } from "./confirmations";

/**
 * The dialog has no closed state, it is open as long as it is mounted. The parent mounts it to ask
 * and has to remove it once onAnswer has been called.
 */
interface ChartConfirmDialogProps {
  confirm: ChartConfirm;
  /** The chart's root. The dialog lies over the chart alone, so the lines in question stay in view. */
  container: RefObject<HTMLElement | null>;
  /**
   * False stands for every way of closing without OK, so the caller needs no separate handler for
   * a cancelled question.
   */
  onAnswer: (isConfirmed: boolean) => void;
}

const BUTTON = "h-9 min-w-20 rounded-md px-4 font-semibold text-xs";

export function ChartConfirmDialog({ confirm, container, onAnswer }: ChartConfirmDialogProps) {
  // The dialog band sets its rank among the open overlays, and closing it from there counts as a
  // refusal.
  const { root } = useOverlay({ open: true, onClose: () => onAnswer(false), priority: BAND.dialog });
  return (
    // The press that opened it is still in progress, and its release must not close it.
    <Dialog.Root {...root} disablePointerDismissal>
      <Dialog.Portal container={container}>
        <Dialog.Popup
          role="alertdialog"
          {...NO_FINAL_FOCUS}
          className="absolute top-[clamp(4px,100%-170px,110px)] left-1/2 z-40 w-[300px] -translate-x-1/2 rounded-xl border border-(--chart-line) bg-(--chart-panel) p-4 shadow-2xl outline-none"
        >
          <Dialog.Title className="font-semibold text-sm">{confirm.title}</Dialog.Title>
          <Dialog.Description className="mt-1.5 text-(--chart-sub) text-dense tabular-nums">
            {confirm.text}
          </Dialog.Description>
          <div className="mt-4 flex justify-end gap-2">
            <Dialog.Close className={`${BUTTON} border border-(--chart-line) hover:bg-(--chart-hover)`}>
              Cancel
            </Dialog.Close>
            <button
              type="button"
              onClick={() => onAnswer(true)}
              className={`${BUTTON} bg-(--chart-brand) text-(--chart-on-brand) hover:brightness-110`}
            >
              OK
            </button>
          </div>
          <PanelFocus open />
        </Dialog.Popup>
      </Dialog.Portal>
    </Dialog.Root>
  );
}
