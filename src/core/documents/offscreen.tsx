import type { ReactNode } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { RenderAllRows } from "../table/useVisibleRows";

/**
 * Renders a copy of a view outside the window while `capture` runs. The copy has every row of its virtualised lists,
 * grows beyond `width` where a table would scroll sideways, and outlives a reload of the screen. It gets no React
 * context; `in-data-snapshot:` styles apply to it alone.
 */
export async function withOffscreenCopy<T>(
  view: ReactNode,
  width: number,
  capture: (block: HTMLElement) => Promise<T>,
): Promise<T> {
  const host = document.createElement("div");
  host.style.cssText = "position:fixed;top:0;right:200vw";
  host.inert = true;
  host.dataset.snapshot = "";
  const block = host.appendChild(document.createElement("div"));
  block.style.cssText = `width:min-content;min-width:${width}px`;
  document.body.append(host);
  const root = createRoot(block);
  try {
    flushSync(() => root.render(<RenderAllRows value={true}>{view}</RenderAllRows>));
    return await capture(block);
  } finally {
    root.unmount();
    host.remove();
  }
}
