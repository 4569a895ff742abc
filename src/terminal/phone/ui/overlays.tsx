/*
 * Builds the phone terminal's full page, action sheet and alert on one shared modal dialog. Each
 * passes its own placement and content to Modal, which takes a layer from useOverlay, styles the
 * backdrop and the popup with it and hands it down by context. None of them has an open flag: the
 * parent mounts one to show it and has to unmount it in onClose.
 */
import { Dialog } from "@base-ui/react/dialog";
import { type ReactNode, useRef } from "react";
import { LayerContext, layerStyle } from "@/core/overlay/layers";
import { NO_FINAL_FOCUS, PanelFocus } from "@/core/overlay/PanelFocus";
import { useOverlay } from "@/core/overlay/useOverlay";
import { cx } from "@/core/ui/cx";

interface ModalProps {
  label: string;
  onClose: () => void;
  className: string;
  children: ReactNode;
}

/** Open while it is mounted. */
function Modal({ label, onClose, className, children }: ModalProps) {
  // open is constant because mounting is what opens the dialog. Calling onClose only asks the
  // parent to close; the dialog stays until the parent stops rendering it.
  const { layer, root } = useOverlay({ open: true, onClose });
  const popup = useRef<HTMLDivElement>(null);
  // The backdrop and the popup share one style, so they stay on the same layer; the popup is drawn
  // above because it comes later.
  const style = layerStyle(layer);
  return (
    <LayerContext value={layer}>
      <Dialog.Root {...root}>
        <Dialog.Portal>
          <Dialog.Backdrop forceRender style={style} className="fixed inset-0 bg-black/40" />
          {/* The popup itself takes the focus, so that Enter cannot press an order button by accident. */}
          <Dialog.Popup
            ref={popup}
            {...NO_FINAL_FOCUS}
            initialFocus={popup}
            aria-label={label}
            style={style}
            className={cx("fixed flex flex-col text-ink outline-none", className)}
          >
            {children}
            <PanelFocus open first="panel" />
          </Dialog.Popup>
        </Dialog.Portal>
      </Dialog.Root>
    </LayerContext>
  );
}

/** A page over the whole window. */
export const TerminalScreen = ({ children, ...modal }: Omit<ModalProps, "className">) => (
  <Modal
    {...modal}
    className="inset-0 bg-surface pt-[env(safe-area-inset-top)] pr-[env(safe-area-inset-right)] pb-[env(safe-area-inset-bottom)] pl-[env(safe-area-inset-left)]"
  >
    {children}
  </Modal>
);

export interface SheetItem {
  label: string;
  /** Identifies an item whose label changes or may repeat. */
  key?: string | number;
  /**
   * Its result is ignored and a promise is not awaited, so an action has to report its own
   * failure. Without it the item only closes the overlay.
   */
  run?: () => unknown;
  /** Its text colour; the accent by default. */
  className?: string;
}

/**
 * Marks the chosen item in the text itself, so the label changes with the choice: "Line" becomes
 * "✓ Line". Such an item needs a key of its own to stay the same button.
 */
export const ticked = (isOn: boolean, label: string): string => (isOn ? `✓ ${label}` : label);

interface ActionSheetProps {
  title?: string;
  subtitle?: string;
  card?: ReactNode;
  items: readonly SheetItem[];
  onClose: () => void;
}

/**
 * The negative offset draws the focus outline inside the button, where the scrolling list with its
 * rounded corners cannot clip it.
 */
const SHEET_BUTTON = "w-full px-3 py-3 text-title -outline-offset-2 active:bg-hover";

export function TerminalActionSheet({ title, subtitle, card, items, onClose }: ActionSheetProps) {
  return (
    <Modal
      label={title ?? "Actions"}
      onClose={onClose}
      className="inset-x-2 bottom-[calc(0.5rem+env(safe-area-inset-bottom))] mx-auto max-h-[95dvh] max-w-lg gap-2 transition-transform duration-200 starting:translate-y-8"
    >
      {card && <div className="rounded-xl bg-card p-3.5">{card}</div>}
      <div className="max-h-[60dvh] divide-y divide-line overflow-y-auto overscroll-contain rounded-xl bg-card">
        {title && (
          <header className="px-3 py-2.5 text-center text-muted">
            <h2 className="font-semibold text-dense">{title}</h2>
            {subtitle && <p className="text-xs">{subtitle}</p>}
          </header>
        )}
        {items.map(({ label, key = label, run, className = "text-brand" }) => (
          <button
            key={key}
            type="button"
            onClick={() => {
              // Closing comes first because run may open another overlay. If the parent keeps both
              // in one state, a later onClose would clear what run has just set.
              onClose();
              run?.();
            }}
            className={cx(SHEET_BUTTON, className)}
          >
            {label}
          </button>
        ))}
      </div>
      <button
        type="button"
        onClick={onClose}
        className={cx(SHEET_BUTTON, "rounded-xl bg-card font-semibold text-brand")}
      >
        Cancel
      </button>
    </Modal>
  );
}

interface AlertProps {
  title: string;
  children: ReactNode;
  cancelText?: string;
  /**
   * Without it the cancel button stands alone, and cancelText can then read as a plain
   * acknowledgement. Its key is not used here, and no colour is filled in when className is
   * missing.
   */
  ok?: SheetItem;
  onClose: () => void;
}

export function TerminalAlert({ title, children, cancelText = "Cancel", ok, onClose }: AlertProps) {
  // The same order as in the action sheet: close, then run.
  const confirm = () => {
    onClose();
    ok?.run?.();
  };
  return (
    <Modal
      label={title}
      onClose={onClose}
      className="-translate-1/2 top-1/2 left-1/2 w-[min(290px,100%-80px)] overflow-hidden rounded-xl bg-card text-center"
    >
      <h2 className="px-4 pt-4 font-semibold text-base">{title}</h2>
      <div className="px-4 pt-1 pb-4 text-dense">{children}</div>
      <div className="flex h-11 divide-x divide-line border-line border-t text-base *:flex-1 *:-outline-offset-2">
        <button type="button" onClick={onClose} className="text-brand">
          {cancelText}
        </button>
        {ok && (
          <button type="button" onClick={confirm} className={cx("font-semibold", ok.className)}>
            {ok.label}
          </button>
        )}
      </div>
    </Modal>
  );
}
