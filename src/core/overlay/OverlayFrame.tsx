import { Dialog } from "@base-ui/react/dialog";
import { X } from "lucide-react";
import type { ReactNode } from "react";
import { IconButton } from "../ui/controls/IconButton";
import { cx } from "../ui/cx";

/**
 * Fades with the overlay and follows a swipe. It blocks the pointer while fading out, so the second click of a double
 * click cannot reach the page. It is never blurred: each price tick behind it would repaint the blur, which is very
 * slow without a GPU.
 */
export const backdropClass =
  "pointer-events-auto! fixed inset-0 top-(--title-bar,0px) min-h-dvh bg-black/50 opacity-[calc(1-var(--drawer-swipe-progress,0))] transition-opacity duration-200 data-ending-style:opacity-0 data-starting-style:opacity-0 data-swiping:duration-0";

export const surfaceClass = "flex flex-col border-line bg-card text-ink shadow-2xl outline-none";

/** The panel of a menu, popover or pick-list. */
export const popoverClass =
  "flex max-h-(--available-height) max-w-(--available-width) origin-(--transform-origin) flex-col rounded-xl border border-line bg-card text-ink shadow-xl outline-none transition duration-100 data-ending-style:scale-98 data-ending-style:opacity-0 data-starting-style:scale-98 data-starting-style:opacity-0";

export interface OverlayTexts {
  title?: ReactNode;
  subtitle?: ReactNode;
  children?: ReactNode;
  /** The buttons, fixed below the scrolling content. */
  footer?: ReactNode;
  className?: string;
}

/** Header, scrolling body and footer of a dialog, sheet or drawer. */
export function OverlayFrame({ title, subtitle, children, footer }: OverlayTexts) {
  return (
    <>
      {title && (
        <header className="shrink-0 pt-4 pr-14 pb-4 pl-5">
          <Dialog.Title className="wrap-anywhere text-base font-semibold text-ink">{title}</Dialog.Title>
          {subtitle && (
            <Dialog.Description className="mt-0.5 text-sm text-muted">{subtitle}</Dialog.Description>
          )}
        </header>
      )}
      <div className={cx("min-h-0 flex-1 overflow-y-auto overscroll-contain px-5 pb-5", !title && "pt-5")}>
        {children}
      </div>
      {footer && (
        <footer className="flex shrink-0 gap-3 border-t border-line px-5 py-3 *:flex-1">{footer}</footer>
      )}
      {title && <CloseButton />}
    </>
  );
}

/** Rendered last, so the initial focus goes to the content. */
export function CloseButton() {
  return (
    <Dialog.Close
      render={<IconButton label="Close" className="absolute! top-2 right-2 lg:top-3 lg:right-3" />}
    >
      <X />
    </Dialog.Close>
  );
}
