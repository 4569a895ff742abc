import { Copy, Minus, Square, X } from "lucide-react";
import { useEffect, useLayoutEffect, useState } from "react";
import { failureText } from "@/core/api/client";
import { useBrandConfig } from "@/core/brand/brand";
import { getPlatform } from "@/core/platform/platform";
import { cx } from "@/core/ui/cx";

/** The shell may announce itself only after the page has started. */
const shell = () => getPlatform().shell;

/**
 * Presses on a handle move the window, also through what lies over it: while a dialog is open, it is none.
 */
const HANDLE =
  "[-webkit-app-region:drag] [body:has([role=dialog],[role=alertdialog])_&]:[-webkit-app-region:no-drag]";

/** What the desktop shell's window is moved and closed by: it has no bar of the system's own. */
export default function DesktopTitleBar() {
  const { APP_NAME, LOGO } = useBrandConfig();
  const [title, setTitle] = useState("");
  // Read whenever the bar is drawn, after the page's head has written it.
  useLayoutEffect(() => setTitle(document.title));
  return (
    <header
      className={cx(
        HANDLE,
        "relative flex h-8 shrink-0 items-center justify-between border-line border-b bg-surface text-ink select-none",
      )}
    >
      <span className="flex min-w-0 items-center gap-2 pl-3 font-semibold text-[0.6875rem] uppercase tracking-wide">
        <img
          src={LOGO}
          alt=""
          className="size-4 object-contain"
          onError={({ currentTarget }) => {
            currentTarget.hidden = true;
          }}
        />
        {APP_NAME}
      </span>
      <span className="pointer-events-none absolute left-1/2 max-w-[200px] -translate-x-1/2 truncate text-muted text-xs sm:max-w-[320px]">
        {title || APP_NAME}
      </span>
      <WindowButtons />
    </header>
  );
}

function WindowButtons() {
  const [isMaximized, setMaximized] = useState(false);
  useEffect(() => {
    const look = async () => {
      try {
        const answer = await shell()?.isMaximized?.();
        if (answer !== undefined) setMaximized(answer);
      } catch (failure) {
        console.warn("Error checking window state:", failureText(failure));
        setMaximized(false);
      }
    };
    look();
    window.addEventListener("resize", look);
    return () => window.removeEventListener("resize", look);
  }, []);
  const toggle = () => {
    shell()?.maximize?.();
    // The next resize tells how the window really is.
    setMaximized(!isMaximized);
  };
  const look = "grid h-8 w-11 place-items-center text-muted hover:bg-hover hover:text-ink [&_svg]:size-3.5";
  return (
    <div className="flex [-webkit-app-region:no-drag]">
      <button type="button" title="Minimize" className={look} onClick={() => shell()?.minimize?.()}>
        <Minus />
      </button>
      <button type="button" title={isMaximized ? "Restore" : "Maximize"} className={look} onClick={toggle}>
        {isMaximized ? <Copy className="-scale-x-100" /> : <Square className="size-3!" />}
      </button>
      <button
        type="button"
        title="Close"
        className={cx(look, "hover:bg-[#e81123]! hover:text-white!")}
        onClick={() => shell()?.close?.()}
      >
        <X />
      </button>
    </div>
  );
}
