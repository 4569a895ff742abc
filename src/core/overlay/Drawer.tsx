/*
 * Renders a panel that slides in from the left, right or bottom edge. Whether it is open is
 * decided by its owner: `useOverlay` turns the props into those of the library's root and a layer,
 * which styles both backdrop and viewport and reaches nested overlays through the context. The
 * chosen entry of the edge table sets the swipe direction, alignment, shape and slide of the
 * panel, which holds either the bare children or the common frame.
 */
import { Drawer as Base } from "@base-ui/react/drawer";
import type { RefObject } from "react";
import { cx } from "../ui/cx";
import { LayerContext, layerStyle } from "./layers";
import { backdropClass, OverlayFrame, type OverlayTexts, surfaceClass } from "./OverlayFrame";
import { NO_FINAL_FOCUS, PanelFocus } from "./PanelFocus";
import { type OverlayProps, useOverlay } from "./useOverlay";

/**
 * In each entry `swipe` and `away` must point the same way, or a swipe and the closing transition
 * would move the panel in different directions: `bottom` pairs "down" with a positive y
 * translation. `width` is only a default, which a `className` replaces entirely.
 */
const EDGES = {
  left: {
    swipe: "left",
    viewport: "justify-start",
    panel: "h-full max-w-[85vw] border-r pl-[env(safe-area-inset-left)]",
    away: "data-ending-style:-translate-x-full data-starting-style:-translate-x-full",
    width: "w-80",
  },
  right: {
    swipe: "right",
    viewport: "justify-end",
    panel: "h-full max-w-[85vw] border-l pr-[env(safe-area-inset-right)]",
    away: "data-ending-style:translate-x-full data-starting-style:translate-x-full",
    width: "w-96",
  },
  bottom: {
    swipe: "down",
    viewport: "items-end justify-center",
    panel: "max-h-[90dvh] w-full rounded-t-2xl border-t",
    away: "data-ending-style:translate-y-full data-starting-style:translate-y-full",
    width: "max-w-md",
  },
} as const;

export interface DrawerProps extends OverlayProps, OverlayTexts {
  from?: keyof typeof EDGES;
  /** Renders only the children, without handle, header, scrolling body and footer. */
  bare?: boolean;
  /** The element to focus. By default the drawer itself. */
  initialFocus?: RefObject<HTMLElement | null>;
}

/** Slides in from an edge of the window and closes with a swipe. `className` sets its width. */
export function Drawer({ from = "right", bare, initialFocus, className, ...props }: DrawerProps) {
  const { layer, root } = useOverlay(props);
  const style = layerStyle(layer);
  const edge = EDGES[from];
  // `PanelFocus` takes its parent element for the panel, so it must stay a direct child of the
  // popup. Without `initialFocus` it is told "panel" and focuses the popup itself instead of the
  // first control.
  return (
    <LayerContext value={layer}>
      <Base.Root {...root} swipeDirection={edge.swipe}>
        <Base.Portal>
          <Base.Backdrop forceRender className={cx(backdropClass, "bg-black/55!")} style={style} />
          <Base.Viewport
            data-back-close="true"
            className={cx("fixed inset-0 top-(--title-bar,0px) flex", edge.viewport)}
            style={style}
          >
            <Base.Popup
              {...NO_FINAL_FOCUS}
              initialFocus={initialFocus}
              className={cx(
                surfaceClass,
                "relative pb-[env(safe-area-inset-bottom)] transition-transform duration-300 ease-out data-swiping:duration-0",
                "translate-x-(--drawer-swipe-movement-x) translate-y-(--drawer-swipe-movement-y)",
                edge.panel,
                edge.away,
                className ?? edge.width,
              )}
            >
              {from === "bottom" && !bare && <DragHandle />}
              {bare ? props.children : <OverlayFrame {...props} />}
              <PanelFocus open={props.open} first={initialFocus ?? "panel"} />
            </Base.Popup>
          </Base.Viewport>
        </Base.Portal>
      </Base.Root>
    </LayerContext>
  );
}

/**
 * Decoration without handlers of its own; the library's drawer handles the swipe. Being absolute,
 * it needs a positioned ancestor, here the `relative` popup.
 */
export const DragHandle = () => (
  <span
    aria-hidden="true"
    className="absolute top-2 left-1/2 h-1 w-10 -translate-x-1/2 rounded-full bg-off"
  />
);
