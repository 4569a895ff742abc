import { BackButtonManager } from "./back-button";
import { BAND, type Layer, useLayer } from "./layers";

export interface OverlayProps {
  open: boolean;
  /** The user wants to leave: by its cross, a press beside it, a swipe, Escape or the back button. */
  onClose: () => void;
  /** Something runs that the user must see the end of: until then it stays. */
  busy?: boolean;
  /** A press beside it and Escape leave it open, so that nothing typed is lost. */
  sticky?: boolean;
  /** Its band; what it is opened from never lies above it. */
  priority?: number;
}

interface ChangeDetails {
  reason: string;
  event: Event;
  cancel: () => void;
  allowPropagation: () => void;
}

/** Ties a dialog or sheet to the layer stack: gives its layer and what its root takes. */
export function useOverlay({
  open,
  onClose,
  onOpen,
  busy,
  sticky = false,
  priority = BAND.sheet,
}: OverlayProps & { onOpen?: () => void }): {
  layer: Layer;
  root: {
    open: boolean;
    disablePointerDismissal: boolean;
    onOpenChange: (next: boolean, details: ChangeDetails) => void;
  };
} {
  const close = () => {
    if (!busy) onClose();
  };
  const layer = useLayer(open, (gesture) => (gesture === "escape" && sticky ? undefined : close()), {
    priority,
  });
  const onOpenChange = (next: boolean, { reason, event, cancel, allowPropagation }: ChangeDetails) => {
    if (next) onOpen?.();
    // The second half of the double click that opened it closes nothing.
    else if (reason === "outside-press" && event instanceof MouseEvent && event.detail > 1) cancel();
    else if (reason === "escape-key") {
      // The stack knows which layer it is for.
      cancel();
      allowPropagation();
    } else if (reason === "close-watcher") {
      cancel();
      BackButtonManager.executeBackAction(false);
    } else close();
  };
  return { layer, root: { open, disablePointerDismissal: sticky, onOpenChange } };
}
