/*
 * Measures a screen of 10,000 live positions alone, then with an admin's own positions opened over
 * it and searched, and once more after closing that view. The steps depend on their order, since
 * each one starts from the screen that the step before it left open.
 */
import type { Page } from "@playwright/test";
import type { Bench } from "../bench.ts";
import { keyToPaint, report, responseToRows, steadyLoad } from "../measure.ts";

/**
 * Limited to the edit-user view, since `responseToRows` needs a selector that matches nothing
 * until the response has been drawn.
 */
const ROWS = "[data-tour=edit-user] table[aria-label='Positions'] tbody tr";

async function openAdmin(page: Page) {
  await page.locator("main").getByRole("button", { name: "admin", exact: true }).first().click();
  const tab = page.getByRole("tab", { name: "STANDING" });
  await tab.waitFor();
  return tab;
}

/** Targets: 60 frames a second over a live screen, and a key within 50 ms. */
export default async function workspace(bench: Bench) {
  const broker = await bench.startBroker({ clients: 10_000, ticksPerSecond: 10_000 });
  const page = await broker.signIn("owner", "/PositionAll");
  // A `data-sign` cell appearing is the signal that the screen is ready to be measured.
  await page.locator("main table [data-sign]").first().waitFor({ timeout: 120_000 });
  report("the screen below, alone", await steadyLoad(page));

  const standing = await openAdmin(page);
  report(
    "opening an admin's 10,000 positions",
    await responseToRows(page, "load_position", ROWS, () => standing.click()),
  );
  report("at 10,000 ticks/s, over that screen", await steadyLoad(page));
  await page.getByPlaceholder("Search Symbol / Instrument...").click();
  report("searching them", await keyToPaint(page, "gold"));

  await page.getByRole("button", { name: "CLOSE", exact: true }).click();
  report("the screen below, after closing", await steadyLoad(page));
}
