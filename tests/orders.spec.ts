/*
 * Drives the order panel on a desktop and on a phone, and checks what the screen says against the
 * buy_sell requests that really left the page. The list of requests is started before the first
 * press, so an order sent too often shows up in its length. Where timing matters, slowDown keeps
 * the page busy and returns a session through which pressThrice sends raw input. Calls with callAs
 * change the account behind the page's back, to show how an open panel takes it.
 */
import { subscribe, unsubscribe } from "node:diagnostics_channel";
import type { IncomingMessage } from "node:http";
import type { CDPSession, Page } from "@playwright/test";
import { records } from "../src/core/read.ts";
import { sleep } from "../src/core/sleep.ts";
import { accountId, callAs, expect, INVESTOR_PASSWORD, PHONE, requestsOf, signIn, test } from "./fixtures";
import { holdAnswer } from "./harness/answers";
import {
  becomesTrue,
  button,
  doubleClick,
  expectText,
  nextPress,
  orderPanel,
  placeOf,
  watchRow,
} from "./pages";

const submit = (page: Page) => orderPanel(page).getByRole("button", { name: "Submit Order" });

test("a market order is sent once however it is pressed, becomes a position and takes its margin", async ({
  page,
}) => {
  const sent = requestsOf(page, "buy_sell");
  await signIn(page, "meera");
  const margin = page.getByText("Margin Used").locator("..");
  // Waits for a figure, or the mere loading of it would count as the change that is checked at the
  // end.
  await expect(margin).toContainText(/\d/);
  const before = await margin.innerText();

  await watchRow(page, "US30").getByRole("button", { name: /^Buy/ }).dblclick();
  await expect(orderPanel(page)).toContainText("No Active Position");
  await page.keyboard.type("99999");
  await page.keyboard.press("Tab");
  // This Enter is not released before it goes down again below, which the browser reports as a
  // repeated key. The repeat must not send the order again.
  await page.keyboard.down("Enter");
  await expectText(page, /^The maximum quantity of one order is/);
  // Still held down.
  await page.keyboard.down("Enter");
  await page.keyboard.up("Enter");

  await page.getByLabel("Lot", { exact: true }).fill("2");
  await nextPress(page);
  await submit(page).dblclick();
  await expectText(page, /^BUY 2 US30 @ [\d.]+ executed\.$/);
  await expect(orderPanel(page)).toContainText("QTY : 2 BUY");
  // The order for 99999 was sent and refused, the one for 2 was executed. Neither the repeated key
  // nor the second click added one.
  expect(sent).toHaveLength(2);
  await expect(margin).not.toHaveText(before);

  await page.keyboard.press("Escape");
  await page.goto("/#/Position");
  const position = page.locator("main table[aria-label='Open positions'] tbody tr", { hasText: "US30" });
  // Anchored, so a position of 4, as two orders would make, does not match.
  await expect(position.locator("td").nth(1)).toHaveText(/^2\s*BUY$/);
});

test("a double click on a price opens the panel ready for typing", async ({ page }) => {
  // Here the second half of the click lands on the panel.
  await page.setViewportSize({ width: 1280, height: 720 });
  await signIn(page, "meera");
  const lots = orderPanel(page).getByLabel("Lot", { exact: true });
  await doubleClick(watchRow(page, "GOLD").getByRole("button", { name: /^Buy/ }), () =>
    expect(lots).toBeFocused(),
  );
  await page.keyboard.type("0.2");
  await expect(lots).toHaveValue("0.2");
});

test("a comma in the lots is refused, and never read as ten times as many", async ({ page }) => {
  const sent = requestsOf(page, "buy_sell");
  await signIn(page, "meera");
  await watchRow(page, "CRUDEOIL").getByRole("button", { name: /^Buy/ }).click();
  await expect(orderPanel(page)).toContainText("No Active Position");
  await page.keyboard.type("0,5");
  await expectText(page, "Not a number. Write decimals with a point: 0.5");
  await submit(page).click();
  await expectText(page, "Please enter a valid quantity");
  expect(sent).toEqual([]);

  await page.getByLabel("Lot", { exact: true }).press("ControlOrMeta+a");
  await page.keyboard.type("0.5");
  await submit(page).click();
  // One lot of CRUDEOIL is 100, so 0.5 becomes 50. Had the comma been dropped, 05 would have
  // bought 500.
  await expect(orderPanel(page)).toContainText("QTY : 50 BUY");
  expect(sent).toMatchObject([{ qty_order: "0.5" }]);
});

/** Keeps the page busy while it reads the answer to an order, as a slow phone is. Presses made meanwhile wait. */
async function slowDown(page: Page): Promise<CDPSession> {
  // The replacement lives in the loaded document, so a reload undoes it: call this after the last
  // one.
  await page.evaluate(() => {
    const send = window.fetch;
    window.fetch = async (address, options) => {
      const answer = await send(address, options);
      if (!String(address).endsWith("/buy_sell")) return answer;
      const bytes = await answer.bytes();
      const end = performance.now() + 400;
      // Spinning holds the page's main thread; a timer would let the presses through at once and
      // test nothing.
      while (performance.now() < end);
      // The first body has been read, so the page gets a new response with the same bytes. It has
      // status 200 and none of the headers.
      return new Response(
        new ReadableStream({
          start(body) {
            body.enqueue(bytes);
            body.close();
          },
        }),
      );
    };
  });
  return page.context().newCDPSession(page);
}

/** Three presses at a hasty user's pace, without waiting for the page to handle them. */
async function pressThrice(press: () => Promise<unknown>[]): Promise<void> {
  // The presses are collected and not awaited one by one, as each settles when the page has
  // handled it, and a busy page would stretch the pace. The third goes out about 180 ms after the
  // first, less than the 400 ms for which slowDown blocks.
  const presses: Promise<unknown>[] = [];
  for (const _ of [1, 2, 3]) {
    presses.push(...press());
    await sleep(90);
  }
  await Promise.all(presses);
}

test("three quick Enters send one order", async ({ page }) => {
  const sent = requestsOf(page, "buy_sell");
  await signIn(page, "meera");
  await watchRow(page, "US30").getByRole("button", { name: /^Buy/ }).click();
  await expect(orderPanel(page)).toContainText("No Active Position");
  const browser = await slowDown(page);
  for (const count of [1, 2, 3]) {
    await page.getByLabel("Lot", { exact: true }).fill("1");
    await submit(page).focus();
    // The carriage return makes this a key that produces text; without it the browser would fire
    // no keypress, and a focused button would not be pressed.
    const key = { key: "Enter", code: "Enter", windowsVirtualKeyCode: 13, text: "\r" };
    await pressThrice(() => [
      browser.send("Input.dispatchKeyEvent", { type: "keyDown", ...key }),
      browser.send("Input.dispatchKeyEvent", { type: "keyUp", ...key }),
    ]);
    await expect(orderPanel(page)).toContainText(`QTY : ${count} BUY`);
    await expect(page.getByText("ORDER EXECUTED!")).toBeHidden();
    // Counted after the message has gone, which gives a late press time to show. In round 2 the
    // position is 2 and two requests have left.
    expect(sent).toHaveLength(count);
  }
});

test("an order whose response is lost is looked up, and never reported as failed", async ({ page }) => {
  const sent = requestsOf(page, "buy_sell");
  await signIn(page, "arjun");
  await watchRow(page, "US30").getByRole("button", { name: /^Buy/ }).click();
  await expect(orderPanel(page)).toContainText("No Active Position");

  // The first order is answered here and never reaches the broker, so no position may appear. With
  // times set to 1, the next one goes through.
  await page.route("**/buy_sell", (route) => route.fulfill({ status: 504 }), { times: 1 });
  await page.keyboard.type("1");
  await submit(page).click();
  // The account is checked for ten seconds before the outcome is called unknown.
  await expect(page.getByText(/^No answer came/)).toBeVisible({ timeout: 20_000 });
  await expect(orderPanel(page)).toContainText("No Active Position");

  // This one arrives, but its answer does not.
  await page.evaluate(() => {
    const send = window.fetch;
    window.fetch = async (address, options) => {
      const answer = await send(address, options);
      // fetch rejects with a TypeError when the network fails, so to the page this looks like a
      // broken connection after the order was taken.
      if (String(address).endsWith("/buy_sell")) throw new TypeError("Failed to fetch");
      return answer;
    };
  });
  // No filled form stands ready after a lost answer.
  await expect(page.getByLabel("Lot", { exact: true })).toHaveValue("");
  await page.keyboard.type("1");
  await submit(page).click();
  await expectText(page, "Order Executed Successfully!");
  await expect(orderPanel(page)).toContainText("QTY : 1 BUY");
  // One request for each press: looking an order up must not send it again.
  expect(sent).toHaveLength(2);
});

test("an order whose connection drops unanswered is not repeated by the browser", async ({
  page,
  broker,
}) => {
  let arrivals = 0;
  // Node publishes each request that an HTTP server in this process starts to handle, so this
  // needs the broker to run in the same process as the test.
  const drop = (message: unknown) => {
    const { request } = message as { request: IncomingMessage };
    if (request.method !== "POST" || request.url !== "/buy_sell") return;
    arrivals++;
    // The connection is cut once the body has arrived: the broker has the whole order, but its
    // answer has no way back.
    request.once("end", () => request.socket.destroy());
  };
  subscribe("http.server.request.start", drop);
  await signIn(page, "meera");
  await watchRow(page, "US30").getByRole("button", { name: /^Buy/ }).click();
  await expect(orderPanel(page)).toContainText("No Active Position");
  await page.keyboard.type("1");
  // Leaves the browser with as many idle connections as it may have, if the broker keeps them alive.
  await page.evaluate(async (api) => {
    await Promise.all([1, 2, 3, 4, 5, 6].map((count) => fetch(`${api}/?${count}`)));
  }, `http://localhost:${broker.apiPort}`);
  await submit(page).click();
  await expect(orderPanel(page)).toContainText("QTY : 1 BUY");
  // Counted at the server, because a resend by the browser itself may not show among the page's
  // requests.
  expect(arrivals).toBe(1);
  // The channel outlives the test, so the same function has to be taken off again.
  unsubscribe("http.server.request.start", drop);
});

test("an order that a reload cuts off is named until that is closed, and to no other login", async ({
  page,
}) => {
  const warning = page.getByRole("alert").filter({ hasText: "BUY US30 (2)" });
  await signIn(page, "meera");
  await watchRow(page, "US30").getByRole("button", { name: /^Buy/ }).click();
  await page.getByLabel("Lot", { exact: true }).fill("2");
  const { isHeld } = await holdAnswer(page, "buy_sell");
  await submit(page).click();
  // The reload has to come while the answer is still out, or there would be nothing to warn about.
  await isHeld;
  for (const _ of ["cut off", "not closed yet"]) {
    await page.reload();
    await expect(warning).toContainText(/No answer came.* look at your positions and pending orders/);
  }
  await signIn(page, "client");
  // The watchlist has to be there before the absence is checked, as a page that is still loading
  // shows no warning either.
  await expect(watchRow(page, "US30")).toBeVisible();
  await expect(warning).toHaveCount(0);
  await signIn(page, "meera");
  await button(warning, "Dismiss").click();
  await page.reload();
  await expect(watchRow(page, "US30")).toBeVisible();
  await expect(warning).toHaveCount(0);
});

test("a view-only login cannot trade, even with its stored flag changed", async ({ page }) => {
  const sent = requestsOf(page, "buy_sell");
  await signIn(page, "tara", { password: INVESTOR_PASSWORD });
  await watchRow(page, "US30").click();
  await page.keyboard.press("+");
  await page.goto("/#/Position");
  await expect(page.locator("main table tbody tr").first()).toBeVisible();
  await expect(page.getByRole("button", { name: "SQ OFF" })).toHaveCount(0);
  await expect(orderPanel(page)).toHaveCount(0);

  // The flag in the browser is changed by hand and read again after the reload. The panel then
  // opens and one request leaves, so the refusal has to come with the answer.
  await page.evaluate(() => localStorage.setItem("invester", "0"));
  await page.goto("/#/Watchlist");
  await page.reload();
  await watchRow(page, "US30").getByRole("button", { name: /^Buy/ }).click();
  await page.keyboard.type("1");
  await submit(page).click();
  await expectText(page, "A view-only login cannot do this.");
  expect(sent).toHaveLength(1);
  await expect(orderPanel(page)).toContainText("No Active Position");
});

test.describe("on a phone", () => {
  test.use(PHONE);

  // Leaves the panel of CRUDEOIL open for rohan with market execution chosen. It taps, so it needs
  // a context with touch, as PHONE gives.
  async function openOrder(page: Page) {
    await signIn(page, "rohan");
    await page
      .getByRole("main")
      .getByRole("button", { name: /CRUDEOIL/ })
      .tap();
    await page.getByRole("button", { name: "New Order" }).tap();
  }

  test("the buttons stay where they are when the position has loaded", async ({ page }) => {
    await openOrder(page);
    const buy = page.getByRole("button", { name: /^BUY BY MARKET/ });
    // The close button that comes with the position must not push this one aside, or the next tap
    // would land on something else.
    const before = await placeOf(buy);
    await page.getByLabel("Lots").fill("1");
    await buy.tap();
    await expect(page.getByRole("button", { name: /^CLOSE/ })).toBeVisible();
    expect(await placeOf(buy)).toEqual(before);
  });

  test("staff change the price of a client's order, and nothing else of it", async ({ page }) => {
    const { watchlist = [] } = await callAs("rohan", "watchlist", { type: "WATCHLIST" });
    const crude = records(watchlist).find(({ symbol_display }) => symbol_display === "CRUDEOIL");
    const order = { symbol_id: crude?.symbol_id, symbol_type: "mcx", type: "0", buy_sell: 1, price: 5000 };
    const user_id = await accountId("rohan");
    // With a lot of 25, the order for 3 lots is 75 and the cut to 1 lot leaves 25.
    await callAs("admin", "edit_user_symbols", { user_id, symbol: "CRUDEOIL", type: "mcx", lot_size: 25 });
    await callAs("rohan", "buy_sell", { ...order, qty_order: "3" });
    const waiting = async () => records((await callAs("rohan", "load_pending")).pending)[0];

    await signIn(page, "master");
    await becomesTrue(page, "window.EditUserOpen");
    await page.evaluate(`window.user_id = ${user_id}; window.EditUserOpen()`);
    await page.getByText("PENDING", { exact: true }).tap();
    await page.getByRole("button", { name: "Modify" }).first().tap();
    await expect(page.getByLabel("Lots")).toHaveValue("3");
    // The client cuts it meanwhile.
    const { id } = (await waiting()) ?? {};
    await callAs("rohan", "buy_sell", { ...order, qty_order: "1", pending_edit: "1", pending_id: id });
    await page.getByLabel("LIMIT", { exact: true }).fill("5010");
    await page.getByRole("button", { name: "BUY BY LIMIT" }).tap();
    await expectText(page, /^Sent: Change order #\d+ of rohan to /);
    // The staff form still showed 3 lots when it was sent. The quantity must stay at the client's
    // 25 while the price becomes 5010.
    expect(await waiting()).toMatchObject({ id, qty: 25, price: 5010 });
  });

  test("a grouped quantity is sent whole, and a comma for a point is refused", async ({ page }) => {
    const sent = requestsOf(page, "buy_sell");
    await openOrder(page);
    await page.getByLabel("Lots").pressSequentially("0,5");
    await page.getByRole("button", { name: /^BUY BY MARKET/ }).tap();
    await expectText(page, "Please enter a valid lot (e.g. 0.01, 0.05, 1)");
    expect(sent).toEqual([]);

    await orderPanel(page).getByRole("button", { name: "QTY", exact: true }).tap();
    await page.getByLabel("Quantity").pressSequentially("1,250");
    await page.getByRole("button", { name: /^BUY BY MARKET/ }).tap();
    // The comma groups digits here: 1250 at 100 to the lot is 12.5 lots.
    await expect.poll(() => sent).toMatchObject([{ qty_order: "12.5" }]);
  });

  test("three quick taps send one order", async ({ page }) => {
    const sent = requestsOf(page, "buy_sell");
    await openOrder(page);
    const buy = page.getByRole("button", { name: /^BUY BY MARKET/ });
    const browser = await slowDown(page);
    for (const count of [1, 2, 3]) {
      await page.getByLabel("Lots").fill("1");
      const { x, y, height } = await placeOf(buy);
      // One button height in from the left and halfway down, so the finger lands inside a button
      // that is wider than high.
      const touchPoints = [{ x: x + height, y: y + height / 2 }];
      await pressThrice(() => [
        browser.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints }),
        browser.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] }),
      ]);
      await expectText(page, "ORDER EXECUTED!");
      await expect(page.getByText("ORDER EXECUTED!")).toBeHidden();
      expect(sent).toHaveLength(count);
    }
  });

  test("while an order is on its way, the position and the panel can be closed", async ({ page }) => {
    await openOrder(page);
    await page.getByLabel("Lots").fill("1");
    await page.getByRole("button", { name: /^BUY BY MARKET/ }).tap();
    await expectText(page, "ORDER EXECUTED!");
    await expect(page.getByText("ORDER EXECUTED!")).toBeHidden();
    // A handler that does nothing leaves the request open for good, so the order stays on its way.
    // The position can still be closed, as that does not go through buy_sell.
    await page.route("**/buy_sell", () => {});
    await page.getByLabel("Lots").fill("1");
    await page.getByRole("button", { name: /^BUY BY MARKET/ }).tap();
    await expectText(page, "Processing Order...");
    await page.getByRole("button", { name: /^CLOSE WITH/ }).tap();
    await page.getByRole("button", { name: "Yes, Square Off" }).tap();
    await expect(orderPanel(page)).toContainText("No Active Position");
    await expectText(page, "Processing Order...");
    await page.getByRole("button", { name: "Back" }).tap();
    await expect(orderPanel(page)).toHaveCount(0);
  });

  test("a position that ends elsewhere is not closed once more, and the order that stays is named", async ({
    page,
  }) => {
    const sent = requestsOf(page, "buy_sell");
    await openOrder(page);
    await page.getByLabel("Lots").fill("2");
    await page.getByRole("button", { name: /^BUY BY MARKET/ }).tap();
    await expectText(page, "ORDER EXECUTED!");
    await expect(page.getByText("ORDER EXECUTED!")).toBeHidden();
    await expect(page.getByRole("button", { name: /^CLOSE WITH/ })).toBeVisible();

    // The page's own order is sent again from outside with other fields, which makes it a sell
    // stop loss that waits at 5000. Calls from here do not show up in sent.
    await callAs("rohan", "buy_sell", { ...sent[0], type: "1", buy_sell: 2, price: "5000" });
    await page.getByLabel("Lots").fill("2");
    await callAs("rohan", "sq_off_all_user");
    await expect(orderPanel(page)).toContainText("No Active Position");
    await expectText(page, /^\d waiting orders stay .*: SELL STOP LOSS CRUDEOIL/);
    // With the position gone, this sale would open a new one, so the page has to ask. After
    // Cancel, sent still holds the first order alone.
    await page.getByRole("button", { name: /^SELL BY MARKET/ }).tap();
    await expectText(page, "Open a New Position?");
    await page.getByRole("dialog").getByRole("button", { name: "Cancel" }).tap();
    expect(sent).toHaveLength(1);

    await page.reload();
    const orders = records((await callAs("rohan", "load_pending")).pending);
    // The first waiting order in the answer is set apart from the rest. Without an argument cancel
    // picks that one, and the loop then clears the others.
    const [newest, ...others] = orders.filter(({ status }) => status === 0);
    const cancel = (order = newest) =>
      callAs("rohan", "cancel_pending", { pending_id: order?.id, user: "1" });
    const notice = page.getByText(/waiting orders? stays?/);
    await cancel();
    await expect(notice).toHaveText(/^1 waiting order stays .*: SELL STOP LOSS LOHITRAPOWER/);
    for (const order of others) await cancel(order);
    await expect(notice).toHaveCount(0);
  });

  test("the field that is typed into stays in sight above the keyboard", async ({ page }) => {
    await openOrder(page);
    for (const [width, height, visible] of [
      [360, 600, 320],
      [640, 360, 160],
    ] as const) {
      await page.setViewportSize({ width, height });
      await page.getByLabel("Lots").tap();
      // A keyboard makes only the visual viewport lower.
      await page.evaluate((room) => {
        // An own property hides the built-in getter of the real height, and being configurable it
        // can be deleted after the round.
        Object.defineProperty(visualViewport, "height", { configurable: true, value: room });
        visualViewport?.dispatchEvent(new Event("resize"));
      }, visible);
      await expect
        .poll(async () => {
          const field = await page.getByLabel("Lots").boundingBox();
          const buttons = await orderPanel(page).locator("footer").boundingBox();
          // The whole field must lie between the top and the panel's footer. A missing box gives
          // null, and polling goes on.
          return field && buttons && field.y > 0 && field.y + field.height <= buttons.y;
        })
        .toBe(true);
      await page.evaluate(() => Reflect.deleteProperty(visualViewport ?? {}, "height"));
    }
  });

  test("a limit order is placed, given another price and cancelled", async ({ page }) => {
    await openOrder(page);
    await orderPanel(page).getByRole("button", { name: "Market Execution" }).tap();
    await page.getByRole("menuitem", { name: "Limit" }).tap();
    await page.getByLabel("Lots").fill("1");
    await page.getByLabel("LIMIT", { exact: true }).fill("6000");
    await page.getByRole("button", { name: "BUY BY LIMIT" }).tap();
    await expectText(page, /^Limit BUY 100 CRUDEOIL @ 6000\.00 placed\.$/);

    await page.goBack();
    await page.goto("/#/Pending");
    const card = page.getByRole("listitem").filter({ hasText: "CRUDEOIL" });
    await expect(card).toContainText("100 QTY @ 6000");
    await card.getByRole("button", { name: "Modify" }).tap();
    await expect(page.getByLabel("Lots")).toHaveValue("1");
    // A buy order under change cannot be turned into a sale, so no sell button may be offered.
    await expect(page.getByRole("button", { name: /^SELL BY/ })).toHaveCount(0);
    await page.getByLabel("LIMIT", { exact: true }).fill("6010.5");
    await page.getByRole("button", { name: "BUY BY LIMIT" }).tap();
    await expect(orderPanel(page)).toHaveCount(0);
    await expect(card).toContainText("100 QTY @ 6010.5");

    await card.getByRole("button", { name: "Cancel" }).tap();
    await page.getByRole("button", { name: "Yes, Cancel Order" }).tap();
    await expect(card).toHaveCount(0);
  });
});

test("a symbol switch keeps the entry mode, and a limit order is reported as placed", async ({ page }) => {
  await signIn(page, "meera");
  await watchRow(page, "GOLD").getByRole("button", { name: /^Buy/ }).click();
  await orderPanel(page).getByRole("button", { name: "Qty", exact: true }).click();
  const quantity = orderPanel(page).getByLabel("Quantity", { exact: true });
  await quantity.fill("100");
  await orderPanel(page).getByRole("button", { name: /^GOLD/ }).click();
  await page.getByRole("option", { name: /^CRUDEOIL/ }).click();
  // Waits for the switch, or the quantity would be read from the panel of GOLD, where it is 100
  // anyway.
  await expect(orderPanel(page).getByRole("button", { name: /^CRUDEOIL/ })).toBeVisible();
  await expect(quantity).toHaveValue("100");

  await orderPanel(page).getByLabel("Select Type").selectOption("limit");
  await orderPanel(page).getByLabel("Price", { exact: true }).fill("6000");
  await submit(page).click();
  // A limit order waits for its price, so it must not be reported as executed.
  await expect(orderPanel(page)).toContainText("ORDER PLACED!");
});
