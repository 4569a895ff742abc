import { Drawer } from "@base-ui/react/drawer";
import { cx } from "../ui/cx";
import { LayerContext, layerStyle } from "./layers";
import { backdropLook, OverlayFrame, type OverlayTexts, surfaceLook } from "./OverlayFrame";
import { type OverlayProps, useOverlay } from "./useOverlay";

/** Rises from the bottom edge and is dragged back there to close. `className` may widen it. */
export function BottomSheet({ className, ...props }: OverlayProps & OverlayTexts) {
  const { layer, root } = useOverlay(props);
  const style = layerStyle(layer);
  return (
    <LayerContext value={layer}>
      <Drawer.Root {...root}>
        <Drawer.Portal>
          <Drawer.Backdrop forceRender className={backdropLook} style={style} />
          <Drawer.Viewport
            data-back-close="true"
            className="fixed inset-0 flex items-end justify-center"
            style={style}
          >
            <Drawer.Popup
              className={cx(
                surfaceLook,
                "max-h-[90dvh] w-full rounded-t-2xl border-t pb-[env(safe-area-inset-bottom)]",
                "translate-y-(--drawer-swipe-movement-y) transition-transform duration-300 ease-out data-swiping:duration-0",
                "data-ending-style:translate-y-full data-starting-style:translate-y-full",
                className ?? "max-w-md",
              )}
            >
              <span aria-hidden="true" className="mx-auto mt-2 h-1 w-10 shrink-0 rounded-full bg-off" />
              <OverlayFrame {...props} />
            </Drawer.Popup>
          </Drawer.Viewport>
        </Drawer.Portal>
      </Drawer.Root>
    </LayerContext>
  );
}
