import type { Page } from "@playwright/test";
import type { Bench } from "../bench.ts";
import { loadDuring, report } from "../measure.ts";

const ZOOMS = [
  ["170 bars in view", 0],
  ["680 bars in view", 14],
] as const;

/** Sweeps the pointer right and back. The browser takes one move per frame. */
async function sweep(page: Page, times: number): Promise<void> {
  for (let round = 0; round < times; round++) {
    await page.mouse.move(800, 300, { steps: 60 });
    await page.mouse.move(200, 200, { steps: 60 });
  }
}

async function dragLoad(page: Page, wheelTurns: number) {
  await page.locator("canvas").first().waitFor();
  await page.mouse.move(200, 200);
  for (let turn = 0; turn < wheelTurns; turn++) await page.mouse.wheel(0, 100);
  await page.mouse.down();
  await sweep(page, 1);
  const load = await loadDuring(page, () => sweep(page, 3));
  await page.close();
  return load;
}

/** Runs in the page: counts the frames in which each canvas is painted from now on. */
function countPaints() {
  const counts = { "plot paints": 0, "overlay paints": 0 };
  const [plot, overlay] = [...document.querySelectorAll("canvas")].map((canvas) => canvas.getContext("2d"));
  if (!plot || !overlay) throw new Error("The chart has no canvases.");
  const { fillRect, clearRect } = plot;
  plot.fillRect = (...box) => {
    // Each frame begins with the background.
    if (box[2] === plot.canvas.clientWidth && box[1] === 0) counts["plot paints"]++;
    fillRect.apply(plot, box);
  };
  overlay.clearRect = (...box) => {
    counts["overlay paints"]++;
    clearRect.apply(overlay, box);
  };
  return counts;
}

/**
 * Target: dragging 1,000 bars with five indicators at 60 frames a second, no busier than 1.5 times a bare canvas.
 * At rest nothing is painted, and a moving crosshair paints no plot.
 */
export default async function chart(bench: Bench) {
  const live = await bench.startBroker();
  for (const [title, wheelTurns] of ZOOMS) {
    const ours = await dragLoad(await live.openPage("chart"), wheelTurns);
    const bare = await dragLoad(await live.openPage("bare-chart"), wheelTurns);
    report(`dragging the chart, ${title}`, { ...ours, "times bare": ours["busy %"] / bare["busy %"] });
    report("a bare canvas", bare);
  }

  const page = await live.openPage("chart");
  await page.getByText("Bollinger Bands").waitFor();
  await page.evaluate("window.stopMarket()");
  await page.waitForTimeout(2000);
  const counts = await page.evaluateHandle(countPaints);
  await page.waitForTimeout(3000);
  report("the chart at rest", await counts.jsonValue());
  await sweep(page, 1);
  report("then a moving crosshair", await counts.jsonValue());
  await page.mouse.wheel(0, 100);
  await page.waitForTimeout(500);
  report("then one turn of the wheel", await counts.jsonValue());
}
