import type { Page } from "@playwright/test";
import { records } from "../../src/core/read.ts";
import type { Bench } from "../bench.ts";
import { loadDuring, report, steadyLoad } from "../measure.ts";

const QUOTES = 400;

/** Replaces the watchlist by the first symbols of the broker's lists. */
async function watchMany(page: Page): Promise<void> {
  const [response] = await Promise.all([page.waitForResponse(/\/symbols$/), page.reload()]);
  const watchlist = Object.values(await response.json())
    .flatMap(records)
    .slice(0, QUOTES);
  await page.route(/\/watchlist$/, (route) => route.fulfill({ json: { error: "False", watchlist } }));
  await page.reload();
  await page.getByText(`${QUOTES} / ${QUOTES} symbols`).waitFor();
  await page.unrouteAll();
}

/** Target: the desk layout with 400 quotes, a chart and 200 positions holds 60 frames a second at 10,000 ticks a second. */
export default async function terminal(bench: Bench) {
  const broker = await bench.startBroker({ clients: 200, ticksPerSecond: 10_000 });
  const page = await broker.signIn("master101", "/", { terminalLayout: true });
  await watchMany(page);
  await page.getByTitle("Trade (200)").waitFor();
  await page.locator("canvas").first().waitFor();
  report("the desk layout", await steadyLoad(page));

  await page.getByRole("region", { name: "Market Watch" }).hover();
  const scroll = async () => {
    for (let step = 0; step < 60; step++) await page.mouse.wheel(0, 120);
  };
  report("scrolling its market watch", await loadDuring(page, scroll));
}
