import type { ReactNode } from "react";
import { isDesktopShell } from "@/core/platform/platform";
import { cx } from "@/core/ui/cx";
import { useBrandColours } from "./brand";
import "./form.css";
import { useKeyboardRoom } from "./useKeyboardRoom";

const PHONE =
  "mx-auto h-full max-w-[440px] pt-[env(safe-area-inset-top)] pb-[env(safe-area-inset-bottom)] transition-transform duration-[220ms] ease-out";
/** Centred by its margins: in a lower window they shrink, and its top stays in reach. */
const WINDOW =
  "m-auto h-[clamp(560px,calc(100dvh-48px),700px)] w-[900px] max-w-full overflow-hidden rounded-[14px] border border-(--form-line) bg-(--form-card) shadow-card";
/** In the desktop shell the native window is the frame. */
const SHELL = "size-full overflow-hidden bg-(--form-card)";

interface SignInFrameProps {
  /** Wide: a window with a side pane. Otherwise a single column that avoids the on-screen keyboard. */
  isWide: boolean;
  /** The window's title bar; the desktop shell has its own. */
  bar: ReactNode;
  side: ReactNode;
  children: ReactNode;
}

/** The layout around all sign-in forms. Its children keep their state when the layout switches. */
export function SignInFrame({ isWide, bar, side, children }: SignInFrameProps) {
  const { frameStyle, columnStyle, column } = useKeyboardRoom(!isWide);
  const colours = useBrandColours();
  const isShell = isDesktopShell();
  return (
    <div
      style={{ ...colours, ...frameStyle }}
      className={cx(
        "text-(--form-text)",
        isWide
          ? "window-form flex h-full overflow-auto bg-(--form-page)"
          : "phone-form fixed inset-x-0 top-0 overflow-hidden bg-(--form-bar)",
      )}
    >
      <div
        ref={column}
        style={columnStyle}
        className={cx("flex flex-col", !isWide ? PHONE : isShell ? SHELL : WINDOW)}
      >
        {isWide && !isShell && bar}
        <div className="flex min-h-0 flex-1">
          {isWide && side}
          <div className="flex min-w-0 flex-1 flex-col">{children}</div>
        </div>
      </div>
    </div>
  );
}
