import { Dialog } from "@base-ui/react/dialog";
import type { RefObject } from "react";
import { BAND } from "@/core/overlay/layers";
import { useOverlay } from "@/core/overlay/useOverlay";
import type { ChartConfirm } from "./confirmations";

interface ChartConfirmDialogProps {
  confirm: ChartConfirm;
  /** The chart's root. The dialog lies over the chart alone, so the lines in question stay in view. */
  container: RefObject<HTMLElement | null>;
  isBusy: boolean;
  onAnswer: (isConfirmed: boolean) => void;
}

const BUTTON = "h-9 min-w-20 rounded-md px-4 font-semibold text-xs disabled:opacity-50";

export function ChartConfirmDialog({ confirm, container, isBusy, onAnswer }: ChartConfirmDialogProps) {
  const { root } = useOverlay({ open: true, onClose: () => onAnswer(false), priority: BAND.dialog });
  return (
    // The press that opened it is still in progress, and its release must not close it.
    <Dialog.Root {...root} disablePointerDismissal>
      <Dialog.Portal container={container}>
        <Dialog.Popup
          role="alertdialog"
          // The chart takes no focus. By default it would pass to "Back", where a second Enter leaves the screen.
          finalFocus={false}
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
              disabled={isBusy}
              onClick={() => onAnswer(true)}
              className={`${BUTTON} bg-(--chart-brand) text-(--chart-on-brand) hover:brightness-110`}
            >
              OK
            </button>
          </div>
        </Dialog.Popup>
      </Dialog.Portal>
    </Dialog.Root>
  );
}
