/*
 * Joins a Base UI popover to the app's own overlay layers. The caller owns the open state: a wish
 * to open or close goes through `useOverlay` to `onChange`, and the new `open` comes back as a
 * prop. The layer from that hook both styles the positioner and is handed to the children by
 * context.
 */
import { Popover as Base } from "@base-ui/react/popover";
import type { ReactElement, ReactNode, RefObject } from "react";
import { cx } from "../ui/cx";
import { BAND, LayerContext, layerStyle } from "./layers";
import { popoverClass } from "./OverlayFrame";
import { NO_FINAL_FOCUS, PanelFocus } from "./PanelFocus";
import { useOverlay } from "./useOverlay";

interface PopoverProps {
  open: boolean;
  onChange: (open: boolean) => void;
  /** The button that opens and closes it. */
  trigger: ReactElement;
  /** Anchors it to this element instead of the trigger. */
  anchor?: RefObject<HTMLElement | null>;
  align?: "start" | "end";
  /** The accessible name. */
  label: string;
  className?: string;
  children: ReactNode;
}

/** A panel anchored to a button. For a list of actions use `DropdownMenu`. */
export function Popover({
  open,
  onChange,
  trigger,
  anchor,
  align = "start",
  label,
  className,
  children,
  ...popup
}: PopoverProps) {
  // Both callbacks end in the one `onChange`, so no second copy of the open state is kept here
  // that could drift from the caller's. `root` has to drive `Base.Root` in full, since passing
  // `open` and `onChange` there directly would go round the overlay hook.
  const { layer, root } = useOverlay({
    open,
    onOpen: () => onChange(true),
    onClose: () => onChange(false),
    priority: BAND.menu,
  });
  return (
    <LayerContext value={layer}>
      <Base.Root open={root.open} onOpenChange={root.onOpenChange}>
        <Base.Trigger render={trigger} />
        <Base.Portal>
          <Base.Positioner
            anchor={anchor}
            sideOffset={4}
            align={align}
            collisionPadding={8}
            style={layerStyle(layer)}
          >
            <Base.Popup
              {...NO_FINAL_FOCUS}
              {...popup}
              aria-label={label}
              className={cx(popoverClass, "overflow-y-auto overscroll-contain", className)}
            >
              {children}
              <PanelFocus open={open} />
            </Base.Popup>
          </Base.Positioner>
        </Base.Portal>
      </Base.Root>
    </LayerContext>
  );
}
