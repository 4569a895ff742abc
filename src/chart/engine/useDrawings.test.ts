/*
 * Covers the loading of stored drawing objects and their placing through the hook. Each test uses
 * its own symbol id, so the stored lists don't mix.
 */
import { act, renderHook } from "@testing-library/react";
import { expect, test } from "vitest";
import { deviceStore } from "@/core/platform/storage";
import { type DrawingTool, loadObjects } from "./objects";
import { useDrawings } from "./useDrawings";

const [A, B, C] = [
  { t: 60, p: 1 },
  { t: 120, p: 2 },
  { t: 180, p: 3 },
];

// Broken JSON and a value that isn't a list give no objects. In the list, only the last entry
// survives: the others are null, have a time that is no number, or lack the trend's second anchor.
test.each([
  ["{", 0],
  ['{"a":1}', 0],
  [
    JSON.stringify([
      null,
      { type: "hline", a: { t: "x" } },
      { type: "trend", a: A },
      { type: "hline", a: A },
    ]),
    1,
  ],
])("of the stored %s, %d objects are kept", (stored, count) => {
  deviceStore.set("metaObjs_1", stored);
  expect(loadObjects("1")).toHaveLength(count);
});

test("a cancelled tool drops its first anchor, and a finished object is stored", () => {
  const { result, rerender } = renderHook(({ tool }: { tool?: DrawingTool }) => useDrawings("2", tool), {
    initialProps: { tool: "ray" } as { tool?: DrawingTool },
  });
  act(() => void result.current.place(A));
  // Rendering without a tool must forget A; otherwise B would complete the fib at once, from A to
  // B.
  rerender({});
  rerender({ tool: "fib" });
  act(() => void result.current.place(B));
  act(() => void result.current.place(C));
  expect(deviceStore.json("metaObjs_2")).toEqual([{ id: expect.any(Number), type: "fib", a: B, b: C }]);
  act(() => result.current.remove("all"));
  expect(deviceStore.get("metaObjs_2")).toBe("[]");
});
