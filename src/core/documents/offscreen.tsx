import { type ReactNode, startTransition } from "react";
import { createRoot, type Root } from "react-dom/client";
import { RenderAllRows } from "../table/useVisibleRows";
import { type Capture, capture, LIST_ROWS, nextTask } from "./capture";

const ROWS_PER_TASK = 60;

/** Adds the host to the page and shows its rows a few at a time: laying out all at once would freeze the page. */
async function attachGradually(host: HTMLElement): Promise<void> {
  const rows = [...host.querySelectorAll<HTMLElement>(LIST_ROWS)];
  for (const row of rows) row.hidden = true;
  document.body.append(host);
  while (rows.length > 0) {
    for (const row of rows.splice(0, ROWS_PER_TASK)) row.hidden = false;
    host.getBoundingClientRect();
    await nextTask();
  }
}

/**
 * Captures a view from a copy rendered outside the window. The copy has every row of its virtualised lists,
 * grows beyond `width` where a table would scroll sideways, and outlives a reload of the screen. It gets no React
 * context; `in-data-snapshot:` styles apply to it alone. It is removed before anything is drawn, because a long
 * copy slows every frame of the page.
 */
export async function captureOffscreen(view: ReactNode, width: number): Promise<Capture> {
  const host = document.createElement("div");
  // Contained, so that the page's own frames neither paint nor hit-test the copy.
  host.style.cssText = "position:fixed;top:0;left:0;width:0;height:0;contain:strict";
  host.inert = true;
  host.dataset.snapshot = "";
  let root: Root | undefined;
  try {
    const block = await new Promise<HTMLElement>((resolve, reject) => {
      root = createRoot(host, { onUncaughtError: reject });
      const copy = (
        <div
          ref={(element) => void (element && resolve(element))}
          style={{ width: "min-content", minWidth: width }}
        >
          <RenderAllRows value={true}>{view}</RenderAllRows>
        </div>
      );
      // A transition renders in short tasks.
      startTransition(() => root?.render(copy));
    });
    await attachGradually(host);
    return await capture(block);
  } finally {
    root?.unmount();
    host.remove();
  }
}
