import { Dialog as Base } from "@base-ui/react/dialog";
import type { RefObject } from "react";
import { useBrandStyle } from "../ui/brand-style";
import { cx } from "../ui/cx";
import { LayerContext, layerStyle } from "./layers";
import { backdropClass, OverlayFrame, type OverlayTexts, surfaceClass } from "./OverlayFrame";
import { NO_FINAL_FOCUS, PanelFocus } from "./PanelFocus";
import { type OverlayProps, useOverlay } from "./useOverlay";

interface DialogProps extends OverlayProps, OverlayTexts {
  /** Renders only the children, without header, scrolling body and footer. */
  bare?: boolean;
  /** Docks to the bottom edge below 640 px. */
  sheetOnPhones?: boolean;
  /** Fills the window, inside the safe area. */
  fullPage?: boolean;
  /** Dims the page by 60 % instead of 50 %. */
  darkBackdrop?: boolean;
  /** The accessible name of a dialog without a title. */
  label?: string;
  /** The id of the full-window element around the dialog. */
  id?: string;
  /** The element to focus. By default the first control, and none on touch screens. */
  initialFocus?: RefObject<HTMLElement | null>;
}

/** A centred modal. `className` sets its width and style. */
export function Dialog({
  bare,
  sheetOnPhones,
  fullPage,
  darkBackdrop,
  label,
  id,
  initialFocus,
  className,
  children,
  ...props
}: DialogProps) {
  const { layer, root } = useOverlay(props);
  const style = layerStyle(layer);
  const { page } = useBrandStyle();
  return (
    <LayerContext value={layer}>
      <Base.Root {...root}>
        <Base.Portal>
          <Base.Backdrop
            forceRender
            className={cx(backdropClass, darkBackdrop && "bg-black/60!")}
            style={style}
          />
          <Base.Viewport
            id={id}
            className={cx(
              "fixed inset-0 top-(--title-bar,0px) grid grid-rows-[minmax(0,1fr)] place-items-center p-4",
              sheetOnPhones && "max-sm:items-end max-sm:p-0",
              fullPage && "p-0!",
            )}
            style={style}
            // A press beside the dialog leaves the focus in its field.
            onMouseDown={(event) => event.target === event.currentTarget && event.preventDefault()}
          >
            <Base.Popup
              {...NO_FINAL_FOCUS}
              aria-label={label}
              initialFocus={initialFocus}
              style={fullPage ? { background: page } : undefined}
              className={cx(
                surfaceClass,
                "relative max-h-full w-full overflow-hidden rounded-2xl border transition duration-200",
                "data-ending-style:scale-95 data-ending-style:opacity-0 data-starting-style:scale-95 data-starting-style:opacity-0",
                sheetOnPhones &&
                  "max-sm:max-h-[90dvh] max-sm:max-w-none! max-sm:rounded-b-none max-sm:pb-[env(safe-area-inset-bottom)] max-sm:data-ending-style:translate-y-full max-sm:data-starting-style:translate-y-full",
                fullPage &&
                  "h-full rounded-none! border-0! pt-[env(safe-area-inset-top)] pb-[env(safe-area-inset-bottom)]",
                className ?? (!fullPage && "max-w-lg"),
              )}
            >
              {bare ? children : <OverlayFrame {...props}>{children}</OverlayFrame>}
              <PanelFocus open={props.open} first={initialFocus} />
            </Base.Popup>
          </Base.Viewport>
        </Base.Portal>
      </Base.Root>
    </LayerContext>
  );
}
