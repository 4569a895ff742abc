import type { ReactNode } from "react";
import { TerminalContext, useTerminalState } from "./terminal";

/** The state that the hooks of both layouts read. */
export const TestLayout = ({ children }: { children: ReactNode }) => (
  <TerminalContext value={useTerminalState({ noticeMs: 60_000, onReadOnly() {} })}>
    {children}
  </TerminalContext>
);
