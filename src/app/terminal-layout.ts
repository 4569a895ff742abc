import { lazyView } from "@/core/lazy";

const terminalLayoutEnabled: boolean = import.meta.env.TERMINAL_LAYOUT;

/** The full-screen trading layout. A build without the switch does not contain its code. */
export const TerminalLayout = terminalLayoutEnabled
  ? lazyView(() => import("@/terminal").then(({ Terminal }) => ({ default: Terminal })))
  : undefined;
