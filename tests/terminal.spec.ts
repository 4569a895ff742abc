/*
 * Drives the trading terminal in the desk and phone layouts against the terminal build, after
 * checking from the files on disk that the ordinary build lacks the layouts' code. The order tests
 * start recording requests before they sign in, act through the page, and then compare both the
 * page and the recorded requests with what was meant to happen. Read-only logins go through the
 * same controls and must leave those records empty. The last group puts each fault in place before
 * sign-in and inspects one window first at desk size and then at phone size.
 */
import { readdirSync } from "node:fs";
import { join } from "node:path";
import type { Page } from "@playwright/test";
import {
  BUILD,
  expect,
  INVESTOR_PASSWORD,
  PHONE,
  requestsOf,
  signIn,
  TERMINAL_BUILD,
  test,
} from "./fixtures";
import { inspect, trackRequests } from "./harness/inspect";
import { TROUBLES } from "./harness/troubles";
import { button, nextPress } from "./pages";

test.use({ build: TERMINAL_BUILD });
// Handlers still running when a test ends may fail because their page is going away; with
// "ignoreErrors" such late errors do not fail a test that has passed.
test.afterEach(({ page }) => page.unrouteAll({ behavior: "ignoreErrors" }));

const STANDSTILL = "No connection: prices stand still";

const tab = (page: Page, name: string) => page.getByRole("tab", { name }).click();

/** Opens a symbol's order entry, and waits for the lot size that its orders need. */
const withTerms = (page: Page, open: () => Promise<void>) =>
  Promise.all([page.waitForResponse(/\/symbol_qty$/), open()]);

/**
 * Clicks run strictly one after another, and each waits for its button, so a later name may belong
 * to a menu or dialog that an earlier press opens.
 */
async function press(page: Page, ...names: (string | RegExp)[]) {
  for (const name of names) await button(page, name).click();
}

test("a build without the switch has none of the layouts' code", () => {
  // Reads the folder directly, so both builds must exist before the run; a missing assets folder
  // throws instead of counting as empty.
  const layouts = (build: string) =>
    readdirSync(join(build, "assets")).filter((file) => /^(Desk|Mobile)Terminal/.test(file));
  expect(layouts(TERMINAL_BUILD)).toHaveLength(2);
  expect(layouts(BUILD)).toEqual([]);
});

test.describe("the desk layout", () => {
  const watchRow = (page: Page, symbol: string) =>
    page.getByRole("region", { name: "Market Watch" }).getByRole("row", { name: symbol });
  const tradeRow = (page: Page, text: RegExp) =>
    page.getByRole("table", { name: "Trade" }).getByRole("row", { name: text });

  test("a client orders, modifies, deletes and closes", async ({ page, broker }) => {
    const sent = requestsOf(page, "buy_sell");
    await signIn(page, "client");
    await expect(page.getByText("Lot size: 75")).toBeVisible();
    expect(await page.evaluate(() => localStorage.getItem("active_chart_symbol_name"))).toBe("INDIA50");
    // The wait for the response is set up before the double click, so even a very quick answer
    // cannot be missed.
    await withTerms(page, () => watchRow(page, "CRUDEOIL").dblclick());
    await expect(page.getByRole("img", { name: "Price chart of CRUDEOIL, H1" })).toBeVisible();
    await button(page, "Buy by Market").dblclick();
    await expect(tradeRow(page, /^CRUDEOIL .* buy 1\.00/)).toBeVisible();
    // The double click on the buy button must give one order. The array has to match in length, so
    // a second request would fail here, while extra fields in the request are allowed.
    expect(sent).toMatchObject([{ symbol: "CRUDEOIL", type: "0", buy_sell: 0, qty_order: "1" }]);

    await press(page, "Market Execution");
    await page.getByRole("menuitem", { name: "Buy Limit" }).click();
    const price = page.getByLabel("price", { exact: true });
    await expect(price).toHaveValue(/\d/);
    // Rounding to a whole number lets the later price be written as text: from 6000 the order goes
    // in at 5900, and one step of 0.05 down gives 5899.95, which is bid - 101 followed by ".95".
    const bid = Math.round(Number(await price.inputValue()));
    // A buy limit above the market has to be refused in the page. The check of the requests
    // further down counts only the accepted order and its change, so this attempt must send
    // nothing.
    await price.fill(String(bid + 100));
    await press(page, "Place Buy Limit");
    await expect(page.getByText(/^Buy Limit must be below the current price/)).toBeVisible();
    await price.fill(String(bid - 100));
    await press(page, "Place Buy Limit");
    await expect(tradeRow(page, /^CRUDEOIL .* buy limit/)).toBeVisible();
    await nextPress(page);
    await tradeRow(page, /^CRUDEOIL .* buy limit/).dblclick();
    await press(page, "Less price", "Modify Buy Limit");
    const order = tradeRow(page, new RegExp(`^CRUDEOIL .* ${bid - 101}\\.95`));
    await order.getByTitle("Delete order").click();
    await expect(order).toBeHidden();
    // Checked after the deletion on purpose: exactly two further requests may have gone out this
    // way, the placing and the change, so deleting must not add a third.
    expect(sent.slice(1)).toMatchObject([{ buy_sell: 1 }, { pending_edit: "1", qty_order: "1" }]);

    await press(page, "Depth of Market");
    await page
      .getByTitle(/^Sell at/)
      .last()
      .click();
    await expect(page.getByText(/^Sell Stop 1\.00 at/)).toBeVisible();
    await press(page, "Cancel", "Close");
    await expect(tradeRow(page, /^CRUDEOIL/)).toBeHidden();
    // This position is not opened by the test; the client's account must already hold it at
    // sign-in.
    const position = tradeRow(page, /^BELNORFOOD .* buy /);
    await position.getByTitle("Close position").click();
    await expect(position).toBeHidden();
    await tab(page, "History");
    await expect(page.getByRole("row", { name: /CRUDEOIL sell out 1\.00/ }).first()).toBeVisible();

    await watchRow(page, "SILVER").click({ button: "right" });
    await expect(page.getByRole("dialog", { name: "SILVER contract specification" })).toContainText(
      /\d+ points/,
    );
    await page.keyboard.press("Escape");
    // Comes last because prices stop for the rest of the test once the channel is closed.
    await broker.broker.channel?.close();
    await expect(page.getByText(STANDSTILL)).toBeVisible();
  });

  test("staff see whose positions they are, and cannot trade", async ({ page }) => {
    // Both arrays go on filling while the test runs, so they are flattened only at the end.
    const sent = [requestsOf(page, "buy_sell"), requestsOf(page, "sq_single")];
    await signIn(page, "master");
    await expect(page.getByRole("columnheader", { name: "Client" })).toBeVisible();
    await page.getByTitle("Close position").first().click();
    await press(page, "Buy by Market");
    // Waiting for this message before looking at the requests gives the press time to take effect;
    // an empty list checked straight away would prove little.
    await expect(page.getByText("Trading is done from the client's own login")).toBeVisible();
    expect(sent.flat()).toEqual([]);
  });
});

test.describe("the phone layout", () => {
  test.use(PHONE);

  test("a client orders, modifies, closes and reads the report", async ({ page, broker }) => {
    const sent = requestsOf(page, "buy_sell");
    await signIn(page, "client");
    await press(page, /CRUDEOIL/);
    await withTerms(page, () => press(page, "Trade"));
    // Raises the volume from 1 to 1.1, the quantity expected in the request and in the names of
    // the order and position below.
    await press(page, "+0.1");
    await button(page, "Sell by Market").dblclick();
    await expect(page.getByRole("dialog")).toBeHidden();
    expect(sent).toMatchObject([{ symbol: "CRUDEOIL", type: "1", buy_sell: 0, qty_order: "1.1" }]);

    await press(page, /CRUDEOIL/);
    await withTerms(page, () => press(page, "Trade"));
    await press(page, "Market Execution", "Buy Stop");
    const price = page.getByLabel("Order price");
    await expect(price).toHaveValue(/\d/);
    // A buy stop waits for the price to rise, so its trigger must lie above the market; 100 more
    // keeps it from being reached at once.
    const trigger = Math.round(Number(await price.inputValue())) + 100;
    await price.fill(String(trigger));
    await press(page, "Place");
    await tab(page, "Trade");
    await press(page, /^CRUDEOIL buy stop/);
    await withTerms(page, () => press(page, "Modify"));
    // The plus adds 0.05 to the price, so a trigger of 6100 must be listed as "1.1 / 0 at
    // 6100.05". Pressing that entry also proves that the change has arrived before the bulk menu
    // is opened.
    await press(page, "+", "Modify", new RegExp(`1\\.1 / 0 at ${trigger}\\.05`), "Bulk Operations…");
    // It may appear under the pointer, where a double click must not hit it.
    await nextPress(page);
    await press(page, "Delete CRUDEOIL Buy Stop Orders");
    await expect(button(page, /^CRUDEOIL buy stop/)).toBeHidden();

    await press(page, /^CRUDEOIL, sell 1\.1/, "Close position", "Close");
    // Matches orders and positions alike, so nothing in this symbol may be left.
    await expect(button(page, /^CRUDEOIL/)).toHaveCount(0);

    await tab(page, "History");
    await press(page, "Period", "Today", /^Create a trade report/);
    await tab(page, "Symbols");
    const report = page.getByRole("dialog", { name: "Trade report" });
    // The symbol and the number of deals are neighbouring elements, whose texts join without a
    // space.
    await expect(report).toContainText(/CRUDEOIL\d+ deals/);
    await broker.broker.channel?.close();
    await expect(page.getByText(STANDSTILL)).toBeVisible();
  });

  for (const [login, password, dialogs] of [
    ["master", undefined, 1],
    ["client", INVESTOR_PASSWORD, 0],
  ] as const) {
    // The last value of each row is the number of "Read-only mode" dialogs expected: one for the
    // master, none for a client with the investor password. Neither login may send an order or a
    // square-off.
    test(`a read-only ${login} sends nothing`, async ({ page }) => {
      const sent = [requestsOf(page, "buy_sell"), requestsOf(page, "sq_single")];
      await signIn(page, login, { password });
      await tab(page, "Trade");
      await press(page, "Positions bulk operations", "Close All Positions");
      await expect(page.getByRole("dialog", { name: "Read-only mode" })).toHaveCount(dialogs);
      await page.keyboard.press("Escape");
      await tab(page, "Quotes");
      await press(page, /CRUDEOIL/, "Depth of Market", "Buy");
      await expect(page.getByRole("dialog", { name: "Read-only mode" })).toHaveCount(dialogs);
      expect(sent.flat()).toEqual([]);
    });
  }
});

/** Each fault is tried in both layouts of one window; a client and staff take turns. */
for (const [turn, trouble] of TROUBLES.entries()) {
  test(`both layouts still render while ${trouble.name}`, async ({ page }) => {
    if (!trouble.hangs) await trackRequests(page);
    // The fault must be in force before sign-in, so that the first requests of the application
    // meet it too.
    await trouble.cause(page);
    // Even positions in the list sign in as the client and odd ones as the master, so inserting a
    // fault in the middle changes the login for those after it.
    await signIn(page, turn % 2 ? "master" : "client");
    const faults = await inspect(page);
    await press(page, "Depth of Market", "Specification");
    faults.push(...(await inspect(page, "[role=dialog]")));

    // The window is resized without a reload, so the phone layout has to take over from the desk
    // layout in the same session, with the fault still present.
    await page.setViewportSize(PHONE.viewport);
    await tab(page, "Quotes");
    faults.push(...(await inspect(page)));
    await tab(page, "History");
    await press(page, "Period", /^Create a trade report/);
    faults.push(...(await inspect(page, "[role=dialog]")));
    // Findings from all four inspections are gathered first, so one failure shows the faults of
    // both layouts together.
    expect(faults).toEqual([]);
  });
}
