/*
 * Draws the window frame that the desktop shell leaves out: brand, page title and window buttons.
 * Its height lives in a CSS variable on the root element, which the bar itself also uses. The
 * buttons call the shell directly, and the maximized state is read back from it on mounting and
 * after each resize. Calls to the shell are optional, so a missing API or method leaves a button
 * without effect.
 */
import { Copy, Minus, Square, X } from "lucide-react";
import { useEffect, useLayoutEffect, useState } from "react";
import { useBrandConfig } from "@/core/brand/brand";
import { getPlatform } from "@/core/platform/platform";
import { failureText } from "@/core/read";
import { cx } from "@/core/ui/cx";
import { usePageTitle } from "../frame/DocumentHead";

/** The shell may inject its API after the page has started. */
const shell = () => getPlatform().shell;

/** The shell captures every press on the bar to drag the window, so overlays must start below it. */
function useTitleBarOffset(): void {
  // A layout effect runs before the browser paints, so the bar does not appear first without its
  // height.
  useLayoutEffect(() => {
    const { style } = document.documentElement;
    style.setProperty("--title-bar", "32px");
    // Removing the variable gives the space back when the bar goes away. `void` discards the
    // removed value, as a cleanup should return nothing.
    return () => void style.removeProperty("--title-bar");
  }, []);
}

/** The title bar of the desktop shell's frameless window. */
export default function DesktopTitleBar() {
  const { APP_NAME, LOGO } = useBrandConfig();
  useTitleBarOffset();
  const title = usePageTitle();
  return (
    <header className="relative z-10 grid h-(--title-bar) shrink-0 grid-cols-[1fr_minmax(0,auto)_1fr] items-center gap-3 border-line border-b bg-surface text-ink select-none [-webkit-app-region:drag]">
      <span className="flex items-center gap-2 pl-3 font-semibold text-2xs uppercase tracking-wide">
        <img
          src={LOGO}
          alt=""
          className="size-4 max-w-none object-contain"
          onError={({ currentTarget }) => {
            // Hides the broken-image icon; the name beside it still identifies the application.
            currentTarget.hidden = true;
          }}
        />
        {APP_NAME}
      </span>
      <span className="pointer-events-none max-w-[200px] truncate text-muted text-xs sm:max-w-[320px]">
        {title}
      </span>
      <WindowButtons />
    </header>
  );
}

function WindowButtons() {
  const [isMaximized, setMaximized] = useState(false);
  useEffect(() => {
    // The window can also be maximized without these buttons, so the shell is asked instead of
    // trusting the last click. No answer keeps the current state, while a failed call falls back
    // to "Maximize".
    const readState = async () => {
      try {
        const answer = await shell()?.isMaximized?.();
        if (answer !== undefined) setMaximized(answer);
      } catch (failure) {
        console.warn("Error checking window state:", failureText(failure));
        setMaximized(false);
      }
    };
    readState();
    window.addEventListener("resize", readState);
    return () => window.removeEventListener("resize", readState);
  }, []);
  const toggle = () => {
    // Maximizing and restoring use this same call, so the shell's method has to toggle.
    shell()?.maximize?.();
    // Optimistic: the next resize event corrects it.
    setMaximized(!isMaximized);
  };
  const buttonClass =
    "grid w-[44px] place-items-center text-muted hover:bg-hover hover:text-ink [&_svg]:size-3.5";
  // The buttons are excluded from the drag region, since the shell would otherwise take their
  // clicks as window drags.
  return (
    <div className="flex h-full justify-self-end [-webkit-app-region:no-drag]">
      <button type="button" title="Minimize" className={buttonClass} onClick={() => shell()?.minimize?.()}>
        <Minus />
      </button>
      <button
        type="button"
        title={isMaximized ? "Restore" : "Maximize"}
        className={buttonClass}
        onClick={toggle}
      >
        {isMaximized ? <Copy className="-scale-x-100" /> : <Square className="size-3!" />}
      </button>
      <button
        type="button"
        title="Close"
        className={cx(buttonClass, "hover:bg-[#e81123]! hover:text-white!")}
        onClick={() => shell()?.close?.()}
      >
        <X />
      </button>
    </div>
  );
}
