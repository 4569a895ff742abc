/*
 * Exercises the market lists in their three forms: the desktop table, the market map and the
 * phone's list. Prices keep moving while the tests run, so they match the shape of a figure and
 * not its value, and hold on to a contract by its name. The lists are long and draw only part of
 * their rows, which is why totals and positions are read from ARIA attributes and not by counting
 * elements.
 */
import { expect, PHONE, signIn, test } from "./fixtures";

test("a contract is found among thousands, with live prices, and traded from the map", async ({ page }) => {
  await signIn(page, "demo", { path: "/WatchlistNseOptions" });
  const table = page.getByRole("table", { name: "NSE-OPTIONS" });
  const row = table.locator("tbody tr[data-row-index]").first();
  await expect(row).toContainText(/\d\.\d\d/);
  expect(Number(await table.getAttribute("aria-rowcount"))).toBeGreaterThan(1000);
  // Both sides have to use innerText. Compared with textContent, which joins the cells
  // differently, the text could differ at once without any price having moved.
  const quote = await row.innerText();
  await expect(row).not.toHaveText(quote, { useInnerText: true });

  await page.getByPlaceholder("Search...").fill("bankindex 5");
  // The search ignores case and takes the start of a number: "bankindex 5" finds, for example,
  // BANKINDEX 51200 CE.
  await expect(row).toContainText(/BANKINDEX 5\d+ [CP]E/);
  await page.getByTitle("Switch to Market Map").click();
  const map = page.getByRole("region", { name: "Market Heatmap" });
  const name = (await map.locator("button[title^='BANKINDEX 5']").first().getAttribute("title")) ?? "";
  // By its name: the moving market puts the tiles into another order.
  const tile = map.locator(`button[title="${name}"]`).first();
  await expect(tile).toContainText(/[+-]\d+\.\d\d%/);
  await tile.click();
  await expect(page.getByRole("dialog")).toContainText(name);
});

test.describe("on a phone", () => {
  // The preset also turns on touch, without which tap() throws.
  test.use(PHONE);

  test("a symbol's depth opens from its row, fills with real figures and closes", async ({ page }) => {
    await signIn(page, "client", { path: "/WatchlistMcxFuture" });
    await page
      .getByRole("main")
      .getByRole("button", { name: /SILVERM/ })
      .first()
      .tap();
    await page.getByRole("button", { name: "MarketDepth" }).tap();
    const depth = page.getByRole("dialog", { name: "Market depth" });
    // The s flag lets the dot run across line breaks between the symbol and the label.
    await expect(depth).toContainText(/SILVERM.*Upper Circuit/s);
    await expect(depth).not.toContainText("--");
    await depth.getByRole("button", { name: "Go Back" }).tap();
    await expect(page.getByRole("dialog")).toHaveCount(0);
    await expect(page).toHaveURL(/#\/WatchlistMcxFuture$/);
  });

  test("a long list reuses its rows while it scrolls, and rests in order without gaps", async ({ page }) => {
    await signIn(page, "demo", { path: "/WatchlistNseOptions" });
    const rows = page.getByRole("main").getByRole("listitem");
    // Wheel events go to what lies under the pointer, so it has to rest on the list first. The
    // steps below add up to 25 × 150 = 3,750 pixels.
    await rows.first().hover();
    for (let step = 0; step < 25; step++) await page.mouse.wheel(0, 150);
    // The wheel call returns before the scrolling has ended, so the whole measurement is repeated
    // until it holds. One evaluateAll reads all rows at the same moment; separate calls could mix
    // two scroll positions.
    await expect(async () => {
      const shown = await rows.evaluateAll((items) =>
        items.map((item) => ({
          position: Number(item.ariaPosInSet),
          ...item.getBoundingClientRect().toJSON(),
        })),
      );
      // The first row has to begin above the window and the last to end below it, so the rows
      // cover its full height.
      expect(shown[0].position).toBeGreaterThan(20);
      expect(shown[0].top).toBeLessThan(0);
      expect(shown.at(-1).bottom).toBeGreaterThan(PHONE.viewport.height);
      // After slice(1) the index counts from 0, so shown[index] is the row before: index 0
      // compares shown[1] with shown[0]. With 0 digits, toBeCloseTo forgives less than half a
      // pixel of rounding.
      for (const [index, row] of shown.slice(1).entries()) {
        expect(row.position).toBe(shown[index].position + 1);
        expect(row.top).toBeCloseTo(shown[index].bottom, 0);
      }
    }).toPass({ timeout: 10_000 });
    for (const row of await rows.all()) await expect(row).toContainText(/H : [\d.]+/);
  });
});
