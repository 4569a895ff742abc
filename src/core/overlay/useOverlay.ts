import { type MouseEvent, useMemo } from "react";
import { isRepeatedClick, LEAST_PAUSE } from "../api/press-lock";
import { BackButtonManager } from "./back-button";
import { BAND, type Layer, useLayer } from "./layers";

export interface OverlayProps {
  open: boolean;
  /** Called for the close button, an outside click, a swipe, Escape and the back button. */
  onClose: () => void;
  /** Prevents closing while a request is running. */
  busy?: boolean;
  /** Ignores outside clicks and Escape, so typed input is not lost; "pointer" ignores only the clicks. */
  sticky?: boolean | "pointer";
  /** The back gesture passes to whatever lies beneath, for an overlay that only its own button closes. */
  passesBack?: boolean;
  /** One of `BAND`; raised to the priority of the layer it is opened from. */
  priority?: number;
}

interface ChangeDetails {
  reason: string;
  cancel: () => void;
  allowPropagation: () => void;
}

/** Registers a dialog or sheet on the layer stack. Returns its layer and the props for its root and its panel. */
export function useOverlay({
  open,
  onClose,
  onOpen,
  busy,
  sticky = false,
  passesBack = false,
  priority = BAND.sheet,
}: OverlayProps & { onOpen?: () => void }): {
  layer: Layer;
  root: {
    open: boolean;
    disablePointerDismissal: boolean;
    onOpenChange: (next: boolean, details: ChangeDetails) => void;
  };
  panel: Record<"onMouseDown" | "onClickCapture", (event: MouseEvent) => void>;
} {
  const close = () => {
    if (!busy) onClose();
  };
  const onGesture = (gesture: "back" | "escape") => {
    if (gesture === "back" && passesBack) return false;
    return gesture === "escape" && sticky === true ? undefined : close();
  };
  const layer = useLayer(open, onGesture, { priority });
  const onOpenChange = (next: boolean, { reason, cancel, allowPropagation }: ChangeDetails) => {
    if (next) onOpen?.();
    // The second click of the double click that opened it must not close it.
    else if (reason === "outside-press" && isRepeatedClick()) cancel();
    else if (reason === "escape-key") {
      // The layer stack sends Escape to the top layer itself.
      cancel();
      allowPropagation();
    } else if (reason === "close-watcher") {
      cancel();
      BackButtonManager.executeBackAction(false);
    } else close();
  };
  const openedAt = useMemo(() => (open ? performance.now() : 0), [open]);
  // Nor may it take the focus from the first field, or press the control that has come up under the pointer.
  const onMouseDown = (event: MouseEvent) => {
    if (event.detail > 1 && event.timeStamp < openedAt + LEAST_PAUSE) event.preventDefault();
  };
  const onClickCapture = (event: MouseEvent) => {
    if (!isRepeatedClick(openedAt)) return;
    event.preventDefault();
    event.stopPropagation();
  };
  return {
    layer,
    root: { open, disablePointerDismissal: sticky !== false, onOpenChange },
    panel: { onMouseDown, onClickCapture },
  };
}
