import { act, renderHook } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { shownToasts } from "@/core/toast";
import { useOutcome } from "./outcome";

test("an outcome is shown on the screen, or waits as a toast while the window is out of sight", () => {
  const { result } = renderHook(() => useOutcome());
  const shown = (message: string) => {
    act(() => result.current[1]({ ok: true, message }));
    return [result.current[0]?.message, shownToasts.getState()[0]?.message];
  };
  expect(shown("Bought")).toEqual(["Bought", undefined]);
  vi.spyOn(document, "visibilityState", "get").mockReturnValue("hidden");
  expect(shown("Sold")).toEqual(["Bought", "Sold"]);
});
