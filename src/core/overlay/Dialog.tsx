import { Dialog as Base } from "@base-ui/react/dialog";
import { cx } from "../ui/cx";
import { LayerContext, layerStyle } from "./layers";
import { backdropLook, OverlayFrame, type OverlayTexts, surfaceLook } from "./OverlayFrame";
import { type OverlayProps, useOverlay } from "./useOverlay";

interface DialogProps extends OverlayProps, OverlayTexts {
  /** Its content alone, without head, scrolling body and footer. */
  bare?: boolean;
  /** The accessible name of a dialog without a title. */
  label?: string;
}

/** A card in the middle of the window. `className` sets its width and look. */
export function Dialog({ bare, label, className, children, ...props }: DialogProps) {
  const { layer, root } = useOverlay(props);
  const style = layerStyle(layer);
  return (
    <LayerContext value={layer}>
      <Base.Root {...root}>
        <Base.Portal>
          <Base.Backdrop forceRender className={backdropLook} style={style} />
          <Base.Viewport className="fixed inset-0 grid place-items-center p-4" style={style}>
            <Base.Popup
              aria-label={label}
              className={cx(
                surfaceLook,
                "relative max-h-full w-full overflow-hidden rounded-2xl border transition duration-200",
                "data-ending-style:scale-95 data-ending-style:opacity-0 data-starting-style:scale-95 data-starting-style:opacity-0",
                className ?? "max-w-lg",
              )}
            >
              {bare ? children : <OverlayFrame {...props}>{children}</OverlayFrame>}
            </Base.Popup>
          </Base.Viewport>
        </Base.Portal>
      </Base.Root>
    </LayerContext>
  );
}
