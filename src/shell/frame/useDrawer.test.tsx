import { act, renderHook } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { useDrawer } from "./useDrawer";

test("a side panel that was closed stays closed when the window is narrow for a time", () => {
  const media = Object.assign(new EventTarget(), { matches: false });
  vi.stubGlobal("matchMedia", () => media);
  const { result } = renderHook(useDrawer);
  const resize = (isNarrow: boolean) =>
    act(() => {
      media.matches = isNarrow;
      media.dispatchEvent(new Event("change"));
    });
  expect(result.current.isOpen).toBe(true);
  resize(true);
  expect(result.current.isOpen).toBe(false);
  resize(false);
  expect(result.current.isOpen).toBe(true);

  act(() => result.current.setOpen(false));
  resize(true);
  act(() => result.current.setOpen(true));
  resize(false);
  expect(result.current.isOpen).toBe(false);
  resize(true);
  expect(result.current.isOpen).toBe(false);
});
