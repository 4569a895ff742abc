import type { Page } from "@playwright/test";

const WARM_UP = 3000;
const MEASURED = 8000;

/** Returns a reader of the processor time that the page's main thread has used, in ms. Other processes do not count. */
async function mainThreadClock(page: Page): Promise<() => Promise<number>> {
  const session = await page.context().newCDPSession(page);
  await session.send("Performance.enable", { timeDomain: "threadTicks" });
  return async () => {
    const { metrics } = await session.send("Performance.getMetrics");
    return (metrics.find(({ name }) => name === "TaskDuration")?.value ?? 0) * 1000;
  };
}

/** Runs in the page: counts frames and long tasks until `stop` is called. */
function startRecording() {
  const start = performance.now();
  let frames = 0;
  let frame = requestAnimationFrame(function count() {
    frames++;
    frame = requestAnimationFrame(count);
  });
  const tasks: PerformanceEntry[] = [];
  const observer = new PerformanceObserver((list) => tasks.push(...list.getEntries()));
  observer.observe({ type: "longtask" });
  return {
    stop() {
      const elapsed = performance.now() - start;
      cancelAnimationFrame(frame);
      const durations = [...tasks, ...observer.takeRecords()].map(({ duration }) => duration);
      observer.disconnect();
      return { elapsed, frames, longestTask: Math.max(0, ...durations) };
    },
  };
}

/** The load on the page while `action` runs: a scroll, a drag, an export. */
export async function loadDuring(page: Page, action: () => Promise<unknown>) {
  const clock = await mainThreadClock(page);
  const recording = await page.evaluateHandle(startRecording);
  const before = await clock();
  await action();
  const { elapsed, frames, longestTask } = await recording.evaluate((running) => running.stop());
  const mainThread = (await clock()) - before;
  return {
    "frames/s": (frames * 1000) / elapsed,
    "busy %": (mainThread * 100) / elapsed,
    // The browser reports only tasks of 50 ms and more.
    "longest task ms": longestTask || "< 50",
  };
}

/** The load on a page that is left alone, after a warm-up. */
export async function steadyLoad(page: Page) {
  await page.waitForTimeout(WARM_UP);
  return loadDuring(page, () => page.waitForTimeout(MEASURED));
}

/** Presses the keys one by one, and returns the slowest time from a key to the end of the next frame. */
export async function keyToPaint(page: Page, keys: Iterable<string>) {
  const times: number[] = [];
  for (const key of keys) {
    const press = await page.evaluateHandle(() => ({
      time: new Promise<number>((resolve) => {
        const onKey = ({ timeStamp }: Event) =>
          requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - timeStamp)));
        window.addEventListener("keydown", onKey, { capture: true, once: true });
      }),
    }));
    await page.keyboard.press(key);
    times.push(await press.evaluate(({ time }) => time));
    // A typist's pace.
    await page.waitForTimeout(150);
  }
  return { "key to paint ms": Math.max(...times) };
}

/**
 * Playwright's network recording copies every response on the page's main thread, which costs more than the application
 * does for a large list. Only its internal session can switch that off.
 */
function setNetworkRecording(page: Page, isOn: boolean): Promise<unknown> {
  // biome-ignore lint/suspicious/noExplicitAny: Playwright's internals have no types
  const { delegate } = (page as any)._connection.toImpl(page);
  return delegate._mainFrameSession._client.send(isOn ? "Network.enable" : "Network.disable");
}

/**
 * Runs `open`, and returns the time from the last byte of the operation's response to the end of the first frame in
 * which the CSS selector `rows` matches. It must not match before.
 */
export async function responseToRows(
  page: Page,
  operation: string,
  rows: string,
  open: () => Promise<unknown>,
) {
  const watch = await page.evaluateHandle(
    ([path, selector]) => {
      performance.clearResourceTimings();
      const time = async () => {
        const deadline = performance.now() + 60_000;
        while (!document.querySelector(selector)) {
          if (performance.now() > deadline) throw new Error(`Nothing matches ${selector}.`);
          await new Promise(requestAnimationFrame);
        }
        await new Promise((painted) => setTimeout(painted));
        const requests = performance.getEntriesByType("resource") as PerformanceResourceTiming[];
        const request = requests.findLast(({ name }) => name.endsWith(path));
        if (!request) throw new Error(`${selector} matches without a response from ${path}.`);
        return performance.now() - request.responseEnd;
      };
      return { time: time() };
    },
    [`/${operation}`, rows] as const,
  );
  await setNetworkRecording(page, false);
  await open();
  const elapsed = await watch.evaluate(({ time }) => time);
  await setNetworkRecording(page, true);
  return { "response to rows ms": elapsed };
}

/** Replaces the page by HTML in the same styles and without scripts: what this machine can do at best. */
export async function showStatic(page: Page, copy: () => string): Promise<void> {
  const css = await page.evaluate(() =>
    [...document.styleSheets].flatMap(({ cssRules }) => [...cssRules].map((rule) => rule.cssText)).join(""),
  );
  const html = await page.evaluate(copy);
  await page.goto("about:blank");
  await page.setContent(`<meta name="viewport" content="width=device-width"><style>${css}</style>${html}`);
}

/** Prints one line of results. */
export function report(name: string, figures: Record<string, number | string>): void {
  const shown = Object.entries(figures).map(
    ([unit, value]) => `${unit}: ${typeof value === "number" ? value.toFixed(1) : value}`,
  );
  console.log(`  ${name.padEnd(52)}${shown.join("   ")}`);
}
