/*
 * Works the price chart with mouse, keyboard and touch, and checks the orders it sends and the
 * state it keeps. Trade lines are found by position: the tests take the chart's box once it has
 * loaded, compute points from it and read the cursor to learn what lies there. A change in the
 * size or layout of the chart therefore shifts these points. Menus, questions and the order panel
 * are reached by role and name.
 */
import type { Page } from "@playwright/test";
import {
  accountId,
  callAs,
  download,
  expect,
  INVESTOR_PASSWORD,
  PHONE,
  requestsOf,
  signIn,
  test,
} from "./fixtures";
import { orderPanel, priceChart, watchRow } from "./pages";

const menuItem = (page: Page, name: string | RegExp) => page.getByRole("menuitem", { name });
const question = (page: Page, name: string | RegExp) => page.getByRole("alertdialog", { name });

/** Waits for the candles, and returns the chart's box. */
async function loaded(page: Page, title: string) {
  // The title must come first, because the check below also passes while no loading text exists
  // yet.
  await expect(page.getByText(`${title}:`)).toBeVisible();
  await expect(page.getByText(`Loading ${title}…`)).toBeHidden();
  // boundingBox returns null for an element that is not visible. The cast hides that from the
  // compiler, so call this just where the chart is on screen.
  return (await priceChart(page).boundingBox()) as { x: number; y: number; width: number; height: number };
}

async function drag(page: Page, x: number, fromY: number, toY: number) {
  await page.mouse.move(x, fromY);
  await page.mouse.down();
  // The steps send moves in between, so the page sees a drag and not one jump.
  await page.mouse.move(x, toY, { steps: 3 });
  await page.mouse.up();
}

/** Waits until the pointer at this place finds a part of a trade line. */
const findsLine = (page: Page, x: number, y: number, cursor: string) =>
  expect(async () => {
    // Move and check are repeated together, because a line that appears under a resting pointer
    // may not change the cursor until the next move. The short timeout keeps a miss cheap.
    await page.mouse.move(x, y);
    await expect(priceChart(page)).toHaveCSS("cursor", cursor, { timeout: 200 });
  }).toPass();

test("a client places, moves and deletes an order on the chart", async ({ page }) => {
  const sent = requestsOf(page, "buy_sell");
  await signIn(page, "meera");
  await watchRow(page, "US30").getByRole("button", { name: /^Buy/ }).click();
  await page.getByTitle("Open Technical Chart").click();
  await expect(orderPanel(page)).toBeHidden();
  await page.getByRole("button", { name: "1m", exact: true }).click();
  const { x, y, width, height } = await loaded(page, "US30, M1");

  // A wider, fixed price scale puts the bottom of the chart well below the market.
  await drag(page, x + width - 30, y + 50, y + 200);
  // Counted from the bottom edge: in a chart 600 pixels high these lie 540 and 510 pixels down.
  // The drag from first to second goes up by 30, which must raise the price.
  const [first, second] = [y + height - 60, y + height - 90];
  await page.mouse.click(x + 200, first, { button: "right" });
  // The menu offers a limit for a buy because the point lies below the market.
  await menuItem(page, /^Buy Limit 1.00 at/).click();
  await findsLine(page, x + 200, first, "ns-resize");

  await drag(page, x + 200, first, second);
  await question(page, /^Modify #/)
    .getByRole("button", { name: "OK" })
    .click();
  // Where the line's closing square is expected: a chart 878 pixels wide gives 0.35 * 800 + 9, so
  // 289 pixels from its left edge. The formula has to agree with how the chart places it, or the
  // pointer cursor is not found.
  const closeSquare = x + 0.35 * (width - 78) + 9;
  await findsLine(page, closeSquare, second, "pointer");
  // Exactly two requests in this order, the new order and its change. The second carries the mark
  // of an edit.
  expect(sent).toMatchObject([
    { qty_order: "1", buy_sell: 1 },
    { qty_order: "1", pending_edit: "1" },
  ]);
  // A missing price becomes NaN, and a comparison with NaN fails, so this also proves that both
  // prices were sent.
  expect(Number(sent[1]?.price)).toBeGreaterThan(Number(sent[0]?.price));

  await page.mouse.click(closeSquare, second);
  await question(page, /^Delete order #/)
    .getByRole("button", { name: "OK" })
    .click();
  // The plain crosshair shows that no line is left at this place.
  await findsLine(page, closeSquare, second, "crosshair");

  await page.getByRole("button", { name: /^SELL/ }).click();
  await expect(orderPanel(page)).toContainText("US30");

  await page.keyboard.press("Escape");
  await expect(orderPanel(page)).toBeHidden();
  await page.getByText("GOLD", { exact: true }).click();
  await expect(orderPanel(page)).toContainText("GOLD");
  // The chart follows the symbol that was picked, and keeps the one-minute period chosen earlier.
  await expect(page.getByText("GOLD, M1:")).toBeVisible();
});

test("the lots typed into the chart outlast a dropped page and a switched segment, but not the visit", async ({
  page,
}) => {
  await signIn(page, "meera");
  await page.evaluate(() => localStorage.setItem("velmoOneClick", "1"));
  const openChart = async () => {
    await watchRow(page, "US30").getByRole("button", { name: /^Buy/ }).click();
    await page.getByTitle("Open Technical Chart").click();
  };
  const lots = page.getByLabel("Volume", { exact: true });
  await openChart();
  await expect(lots).toHaveValue("1.00");
  await lots.fill("3");
  await page.reload();
  await expect(lots).toHaveValue("3");

  const user_id = await accountId("meera");
  // Switches the segment off and on again, so the frame is rebuilt twice and the account ends with
  // the segment on.
  for (const status of [0, 1]) {
    // Marks the present frame. A rebuilt one lacks the attribute, so the wait below cannot be met
    // by the old frame, which would still show the 3.
    await page.locator("main").evaluate((main) => main.setAttribute("data-old", ""));
    await callAs("owner", "update_status", { user_id, status_name: "mcx", status });
    // The frame is rebuilt.
    await expect(page.locator("main[data-old]")).toHaveCount(0);
    await expect(lots).toHaveValue("3");
  }
  // Leaving by Back ends the visit, so the next chart starts from 1.00 again.
  await page.getByTitle("Back", { exact: true }).click();
  await openChart();
  await expect(lots).toHaveValue("1.00");
});

test("a view-only login studies the chart, keeps its drawings and cannot trade", async ({ page }) => {
  await signIn(page, "client", { password: INVESTOR_PASSWORD });
  await watchRow(page, "GOLD")
    .getByRole("button", { name: /^Chart of/ })
    .first()
    .click();
  await page.getByTitle("Indicators").click();
  await page.getByRole("button", { name: /^Bollinger Bands/ }).click();
  await page.keyboard.press("Escape");
  await loaded(page, "GOLD, M5");
  await page.getByTitle("Drawing tools").click();
  await menuItem(page, "Trend line").click();
  await priceChart(page).click({ position: { x: 200, y: 200 } });
  // The prompt shows that the first point was taken. A second click sent earlier might not count
  // as the end of the line.
  await expect(page.getByText("Click the second point")).toBeVisible();
  await priceChart(page).click({ position: { x: 400, y: 100 } });

  // After the reload, the indicator's legend and the count of one drawing in the menu below show
  // what was kept.
  await page.reload();
  await expect(page.getByText(/^Bollinger Bands \(20, 2\) [\d.]+ /)).toBeVisible();
  const picture = await download(page.getByTitle("Save picture"));
  expect(picture.name).toBe("GOLD_M5.png");
  await priceChart(page).click({ button: "right" });
  // The menu still offers the order to a view-only login; the press is answered with a message,
  // and there is no BUY button.
  await menuItem(page, /^Buy 1.00 at market/).click();
  await expect(page.getByText("Trading is done from the client's own login")).toBeVisible();
  await expect(page.getByRole("button", { name: /^BUY/ })).toHaveCount(0);
  await page.getByTitle("Drawing tools").click();
  await menuItem(page, "Hide drawings").click();
  // The entry changes its name in the menu that is still open, so the menu is not opened again
  // here.
  await expect(menuItem(page, "Show drawings")).toBeVisible();
  await expect(menuItem(page, "Delete all drawings (1)")).toBeVisible();

  await page.keyboard.press("Escape");
  const watchlistButton = page.locator("main").getByTitle("Watchlist", { exact: true });
  const drawer = page.locator("[data-drawer-open]");
  await watchlistButton.click();
  await expect(drawer).toHaveAttribute("data-drawer-open", "false");
  await page.getByTitle("Full screen", { exact: true }).click();
  // The first press closed the drawer. From full screen the same button has to do two things:
  // leave that mode and open the drawer.
  await watchlistButton.click();
  await expect(page.getByTitle("Exit full screen")).toHaveCount(0);
  await expect(drawer).toHaveAttribute("data-drawer-open", "true");
});

test.describe("on a phone", () => {
  test.use(PHONE);

  test("a long press opens the menu, and lifting the finger orders nothing", async ({ page }) => {
    const sent = requestsOf(page, "buy_sell");
    await signIn(page, "meera", { path: "/Chart" });
    await page.getByRole("button", { name: "Select symbol" }).tap();
    await page.getByPlaceholder("Search NIFTY").fill("us30");
    await page.getByRole("button", { name: /^US30/ }).tap();
    await expect(page.getByRole("dialog")).toBeHidden();
    const { x, y, height } = await loaded(page, "US30, M5");

    // The menu opens so that its "Buy at market" row lies under the finger.
    const touch = await page.context().newCDPSession(page);
    // Raw touch events are needed because a tap presses and lifts at once. Here the finger stays
    // down until the menu has been seen. Such a session works in Chromium browsers.
    await touch.send("Input.dispatchTouchEvent", {
      type: "touchStart",
      touchPoints: [{ x: x + 200, y: y + height - 292 }],
    });
    await expect(menuItem(page, /^Buy 1.00 at market/)).toBeVisible();
    await touch.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
    // This tap needs the menu to be open still, so lifting the finger has neither chosen the row
    // beneath it nor closed the menu.
    await menuItem(page, /^One Click Trading/).tap();
    expect(sent).toEqual([]);

    // With one-click trading on, the press goes straight to the executed order, with no question
    // in between.
    await page.getByRole("group", { name: "One Click Trading" }).getByRole("button", { name: /^BUY/ }).tap();
    await expect(page.getByText(/^BUY 1 US30 @ [\d.]+ executed\.$/)).toBeVisible();
  });
});
