/*
 * Runs the frame on fake timers to check that a desktop API which appears after the first render
 * still brings the title bar, and that its button follows the real window state.
 */
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { DesktopShell } from "@/core/platform/platform";
import { AppFrame } from "./AppFrame";
// Preloads the lazy component.
import "./DesktopTitleBar";

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  window.desktopShell = undefined;
});

const pass = (time: number) => act(() => vi.advanceTimersByTimeAsync(time));
const button = (title: string) => screen.queryByTitle(title);

test("a desktop shell that announces itself late gets its title bar, which follows the window", async () => {
  const isMaximized = async () => true;
  const shell: DesktopShell = { isDesktop: true, isMaximized, maximize: vi.fn() };
  render(<AppFrame>Page</AppFrame>);
  // The frame looks again at 100 and 500 ms. Setting the shell at 300 misses the first look; 300 +
  // 199 is one short of the second.
  await pass(300);
  window.desktopShell = shell;
  await pass(199);
  expect(button("Close")).toBeNull();
  await pass(1);
  await vi.waitFor(() => expect(button("Restore")).not.toBeNull());

  fireEvent.click(button("Restore") as HTMLElement);
  expect(shell.maximize).toHaveBeenCalledOnce();
  expect(button("Maximize")).not.toBeNull();
  // The shell has left the window as it was.
  await act(async () => window.dispatchEvent(new Event("resize")));
  // The click switched the title at once, but the resize asks the shell again, which still answers
  // that it is maximized.
  expect(button("Restore")).not.toBeNull();
  // A function that the shell lacks does nothing.
  fireEvent.click(button("Close") as HTMLElement);
});
