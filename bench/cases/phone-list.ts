import type { Page } from "@playwright/test";
import type { Bench } from "../bench.ts";
import { loadDuring, report, showStatic, steadyLoad } from "../measure.ts";

const SPEED = 1500;
const FRAME = 1000 / 60;

/** Drags a finger up the screen at `SPEED` pixels a second and lets the list run on, ten times. */
async function swipe(page: Page): Promise<void> {
  const session = await page.context().newCDPSession(page);
  for (let count = 0; count < 10; count++) {
    const touch = (type: "touchStart" | "touchMove" | "touchEnd", time: number, distance = 0) =>
      session.send("Input.dispatchTouchEvent", {
        type,
        touchPoints: type === "touchEnd" ? [] : [{ x: 200, y: 760 - distance }],
        timestamp: time / 1000,
      });
    await touch("touchStart", Date.now());
    // Without this pause the browser adds each swipe's speed to that of the last.
    await page.waitForTimeout(100);
    const start = Date.now();
    for (let time = FRAME; time < 20.5 * FRAME; time += FRAME)
      await touch("touchMove", start + time, (time * SPEED) / 1000);
    await touch("touchEnd", start + 20 * FRAME);
    await page.waitForTimeout(400);
  }
}

/** Runs in the page. */
const copyRow = () => document.querySelector("[data-row-index]")?.innerHTML.repeat(500) ?? "";

/** Target: 60 frames a second while a phone with a four times slower processor scrolls 500 live symbols. */
export default async function phoneList(bench: Bench) {
  const broker = await bench.startBroker();
  const page = await broker.openPage("watch", { phone: true, slowdown: 4 });
  report("500 live symbols on a slow phone", await steadyLoad(page));

  const load = await loadDuring(page, () => swipe(page));
  const firstRow = await page.locator("[data-row-index]").first().getAttribute("data-row-index");
  report("scrolling them", { ...load, "rows passed": firstRow ?? "0" });

  // The slowdown is relative to this machine, so this shows the most that it can do.
  await showStatic(page, copyRow);
  report("scrolling such rows as static HTML", await loadDuring(page, () => swipe(page)));
}
