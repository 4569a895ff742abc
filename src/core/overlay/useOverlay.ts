import { BackButtonManager } from "./back-button";
import { BAND, type Layer, useLayer, useTurn } from "./layers";

export interface OverlayProps {
  open: boolean;
  /**
   * Called for the close button, an outside click, a swipe, Escape and the back button, also while a request is running:
   * no overlay holds the window until an answer comes. The outcome follows as a toast.
   */
  onClose: () => void;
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

/** Registers a dialog or sheet on the layer stack. Returns its layer and the props for its root. */
export function useOverlay({
  open,
  onClose,
  onOpen,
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
} {
  const onGesture = (gesture: "back" | "escape") => {
    if (gesture === "back" && passesBack) return false;
    return gesture === "escape" && sticky === true ? undefined : onClose();
  };
  const isShown = useTurn(open, priority);
  const layer = useLayer(isShown, onGesture, { priority });
  const onOpenChange = (next: boolean, { reason, cancel, allowPropagation }: ChangeDetails) => {
    if (next) onOpen?.();
    else if (reason === "escape-key") {
      // The layer stack sends Escape to the top layer itself.
      cancel();
      allowPropagation();
    } else if (reason === "close-watcher") {
      cancel();
      BackButtonManager.executeBackAction(false);
    } else onClose();
  };
  return { layer, root: { open: isShown, disablePointerDismissal: sticky !== false, onOpenChange } };
}
