import { act } from "@testing-library/react";
import { vi } from "vitest";
import type { Fields } from "../read";
import "../device/press-lock";

/**
 * Stubs the backend in a test. `answer` returns the response body, or a whole `Response`; when it throws, the
 * connection is lost.
 */
export function stubBackend(answer: (operation: string, data: Fields) => unknown): void {
  vi.stubGlobal("fetch", async (address: string, { body }: { body: string }) => {
    const operation = address.split("/").at(-1) ?? "";
    const result = await answer(operation, JSON.parse(body).data);
    return result instanceof Response ? result : Response.json(result);
  });
}

/** Clicks under the rules of `press-lock.ts`, as a mouse or a finger does, `ago` milliseconds before now. */
export function clickAt(target: Element, x: number, ago = 0): void {
  for (const type of ["pointerdown", "mousedown", "click"]) {
    const event = new MouseEvent(type, { clientX: x, detail: 1, bubbles: true, cancelable: true });
    Object.defineProperty(event, "timeStamp", { value: performance.now() - ago });
    act(() => void target.dispatchEvent(event));
  }
}
