/*
 * Drives the staff lists in a browser: open positions, waiting orders, the trade book and short
 * trades, on a wide screen and on phones. A test signs in, acts through the page, and then
 * compares what is displayed with requests recorded by `requestsOf` or with answers that `callAs`
 * gets outside the page. Recorders and routes have to be set up before the action that sends the
 * request. Where exact amounts are compared, the test sets the quotes itself, so that page and
 * broker calculate from the same prices.
 */
import type { Locator, Page } from "@playwright/test";
import { marketOf } from "../sandbox/market/market-of.ts";
import { formatSignedMoney } from "../src/core/format/numbers.ts";
import { num, records } from "../src/core/read.ts";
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
import { button, enterTransactionPassword, expectText, figure, nextPress, placeOf } from "./pages";

/**
 * Counts only body rows that carry a row index. The locator is resolved anew at each use, so
 * `rows(page).first()` means whichever row is first at that moment.
 */
const rows = (page: Page) => page.locator("main tbody tr[data-row-index]");

test("a master narrows the positions to one client, squares one off and finds the trade", async ({
  page,
}) => {
  // Recording starts before the sign-in, and the list goes on growing, so the last entry read
  // further down is the load that the filter caused.
  const loads = requestsOf(page, "load_position");
  await signIn(page, "master", { path: "/Position" });
  await expect(rows(page).first()).toBeVisible();

  // The figures of all clients must not stay under one client's name while the response is on its way.
  let release = () => {};
  // The promise runs its callback at once, so `release` is already the real resolver when the
  // route is registered. The empty function before it only gives the variable a first value.
  const held = new Promise<void>((resolve) => {
    release = resolve;
  });
  // Registered after the first rows have come, so the initial load is not held. Once released, the
  // promise stays resolved and later loads pass without delay.
  await page.route("**/load_position", (route) => held.then(() => route.continue()));
  await page.getByLabel("User filter").click();
  await page.getByRole("option", { name: "CLIENT", exact: true }).click();
  await expect(figure(page, "Booked P/L")).toHaveText("--");
  release();
  await expect(rows(page).first()).toContainText("client");
  // The option is picked by its displayed name, but the request has to carry the account's id, and
  // no broker id beside it.
  expect(loads.at(-1)).toMatchObject({ client_id: await accountId("client"), broker_id: null });

  // Counted only after the narrowed list is there; a count taken earlier would include other
  // clients' positions and make `before - 1` wrong.
  const before = await rows(page).count();
  const squareOff = rows(page).first().getByRole("button", { name: "SQ OFF" });
  await squareOff.click();
  await enterTransactionPassword(page);
  // The outcome and the trade alert leave the menu and the next row's button free.
  await page.getByText("Square off successfully.").or(page.getByText("User / Account")).first().waitFor();
  const notices = await page.locator("#toasts").boundingBox();
  // A trial click waits until the button could be clicked, which includes that nothing covers it,
  // but does not press it.
  await button(page, "Global Alert").click({ trial: true, timeout: 2000 });
  // The bottom edge of the notices has to lie above the top of the button: at y 10 and height 120
  // they end at 130, so the button must begin below 130. `squareOff` is resolved again here and
  // means the row that is first now.
  expect((notices?.y ?? 0) + (notices?.height ?? 0)).toBeLessThan((await placeOf(squareOff)).y);
  await expect(rows(page)).toHaveCount(before - 1);

  await page.getByPlaceholder("Search symbol, user...").fill("no such symbol");
  await expect(page.getByText("No active positions matching current filters")).toBeVisible();
  // The search empties the table but must not empty the sum: the total belongs to all loaded
  // positions, not to the rows displayed.
  await expect(figure(page, "Total P/L")).not.toHaveText("+0.00");

  await page.goto("/#/Trade");
  await expect(rows(page).first()).toContainText(/client.*CLOSED/);
  const { name } = await download(page.getByTitle("Export PDF Document"));
  expect(name).toMatch(/^Trade_Logs_\d{4}-\d\d-\d\d\.pdf$/);
});

test("the question before a square-off follows the client's position, and goes when that turns", async ({
  page,
}) => {
  const sent = requestsOf(page, "sq_off");
  const { standing } = await callAs("client", "load_position");
  const gold = records(standing).find(({ symbol }) => symbol === "GOLD");
  // `held` is in units while orders are placed in lots, hence the lot size beside it.
  const [held, lotSize] = [num(gold?.qty), num(gold?.lot_size)];
  // Orders on the side opposite to the position: `buy_sell` 0 gives type "1", anything else "0".
  // With a lot size of 100, 200 units go out as a `qty_order` of "2".
  const sellBack = (units: number) =>
    callAs("client", "buy_sell", {
      symbol_id: gold?.symbol_id,
      symbol_type: gold?.type,
      type: num(gold?.buy_sell) === 0 ? "1" : "0",
      buy_sell: 0,
      qty_order: String(units / lotSize),
    });

  await signIn(page, "master", { path: "/Position" });
  await rows(page)
    .filter({ hasText: "client" })
    .filter({ hasText: "GOLD" })
    .getByRole("button", { name: "SQ OFF" })
    .click();
  // The pattern takes digits only, so both the held quantity and its half must be whole numbers
  // for the question to be found.
  const question = page.getByText(/^Square off GOLD \(\d+\) for client\?/);
  await expect(question).toContainText(`(${held})`);
  await sellBack(held / 2);
  await expect(question).toContainText(`(${held / 2})`);
  // Half is left by now, so ordering the full quantity goes past zero: from 200 to 100 with the
  // first order, then to 100 on the other side. The open question no longer fits such a position.
  await sellBack(held);
  await expect(question).toBeHidden();
  await expectText(page, /^Not sent, since this has changed meanwhile/);
  // Recorded since before the sign-in: neither the changing question nor its disappearance may
  // have sent a square-off.
  expect(sent).toEqual([]);
});

test("the owner cancels a waiting order, which a view-only login cannot", async ({ page, otherDevice }) => {
  await signIn(page, "owner", { path: "/PendingAll" });
  await page.getByPlaceholder("Search symbol, user...").fill("meera");
  // Waits until other users' rows are gone. Without this the click below could cancel somebody
  // else's order.
  await expect(rows(page).filter({ hasNotText: "meera" })).toHaveCount(0);
  // `disabled: false` passes over the rows whose order can no longer be cancelled.
  await rows(page).getByRole("button", { name: "CANCEL", disabled: false }).first().click();
  await enterTransactionPassword(page);
  await expect(rows(page).filter({ hasText: "Cancelled by owner." })).toHaveCount(1);

  const viewer = await otherDevice();
  await signIn(viewer, "master", { path: "/Pending", password: INVESTOR_PASSWORD });
  // The rows have to be there first, because a count of 0 would also be met by a table that has
  // not been drawn yet.
  await expect(rows(viewer).first()).toBeVisible();
  await expect(viewer.getByRole("columnheader", { name: "Action" })).toHaveCount(0);
});

test.describe("with prices moved step by step", () => {
  test.use({ stillMarket: true });

  for (const login of ["owner", "admin", "super", "master", "broker"]) {
    test(`the ${login}'s totals follow the broker's to the cent, whatever is searched or shown`, async ({
      page,
      broker,
    }) => {
      const market = marketOf(broker.broker);
      /** Moves every price on and holds it there, so that the page and the broker value the same quotes. */
      async function expectTotalsAfter(minutes: number, total: Locator) {
        // The time is worked out once, so the clock returns the same instant however often it is
        // asked. The calls pass 1, 2 and 3 minutes, which makes each instant later than the one
        // before.
        const time = Date.now() + minutes * 60_000;
        Object.assign(market, { clock: () => time });
        // Each new quote is also emitted on the channel named after its symbol id, which is how
        // the page learns of it. Without that the broker would value new prices and the page old
        // ones.
        for (const instrument of market.instruments) {
          const quote = market.tick(instrument);
          broker.broker.channel?.emit(`trade${quote.symbol_id}`, quote);
        }
        // Asked for after the loop, so that the answer is valued at the new quotes.
        const positions = records((await callAs(login, "load_position")).standing);
        const sum = (field: "profit_loss" | "self_pl") =>
          positions.reduce((amount, row) => amount + num(row[field]), 0);
        await expect(total).toHaveText(formatSignedMoney(sum("profit_loss")));
        // The sign is turned: a `self_pl` sum of -40 on the broker's side has to appear as a gain
        // of 40.
        await expect(figure(page, "Self P/L")).toHaveText(formatSignedMoney(-sum("self_pl")));
      }

      await signIn(page, login, { path: "/PositionAll" });
      await expect(rows(page).first()).toBeVisible();
      await expectTotalsAfter(1, figure(page, "Total P/L"));
      await page.getByPlaceholder("Search symbol, user...").fill("no such symbol");
      // No row matches the search now, yet the total has to go on following new prices.
      await expectTotalsAfter(2, figure(page, "Total P/L"));
      // On the narrow screen the total is read from the page heading instead of the figure.
      await page.setViewportSize(PHONE.viewport);
      await expectTotalsAfter(3, page.locator("main h1"));
    });
  }
});

test("in the trade book, picking the same master again keeps the chosen client", async ({ page }) => {
  const pick = async (level: string, name: string) => {
    await page.getByLabel(`${level} filter`).click();
    await page.getByRole("option", { name, exact: true }).click();
    // Waits for the list to close, so that the next `pick` cannot find an option of the old one.
    await expect(page.getByRole("option")).toHaveCount(0);
  };
  await signIn(page, "super", { path: "/Trade" });
  await pick("Master", "MASTER");
  await pick("User", "CLIENT");
  // Picking the master that is already set must not count as a change, which would clear the user.
  // A real change, to all masters, does clear it below.
  await pick("Master", "MASTER");
  await expect(page.getByLabel("User filter")).toContainText("client");
  await pick("Master", "All Masters");
  await expect(page.getByLabel("User filter")).not.toContainText("client");
  await pick("User", "CLIENT");
  await page.setViewportSize(PHONE.viewport);
  await expectText(page, "User: client");
});

test("in the trade book, Date and Time are one sort", async ({ page }) => {
  await signIn(page, "broker", { path: "/Trade" });
  await expect(rows(page).first()).toBeVisible();
  await expect(page.locator("main th[aria-sort]")).toHaveCount(0);
  // Taken while no column is marked as sorted, to be compared with the first row after sorting.
  const newest = await rows(page).first().textContent();
  await button(page.locator("thead"), "Time").click();
  // One press marks both headers, since the two columns together make up one point in time.
  await expect(page.locator("main th[aria-sort=ascending]")).toHaveText(["Date", "Time"]);
  await expect(rows(page).first()).not.toHaveText(newest ?? "");
  // Pressing the other header turns the same sort round. Were they two sorts, this would start a
  // new one on Date alone.
  await button(page, "Date").click();
  await expect(page.locator("main th[aria-sort=descending]")).toHaveText(["Date", "Time"]);
});

test("a refused load is reported, not shown as an empty list", async ({ page }) => {
  // The refusal arrives as a successful HTTP response with an error field and an empty list, so a
  // page that looked only at `data` would display no trades. The route must stand before the
  // sign-in to catch the first load.
  await page.route("**/load_sort_trade", (route) => route.fulfill({ json: { error: "True", data: [] } }));
  await signIn(page, "broker", { path: "/SortTrade" });
  await expect(page.locator("main").getByRole("alert")).toContainText("Failed to load short trades.");
  await expect(figure(page, "Total Trades")).toHaveText("--");
});

test.describe("on a phone", () => {
  test.use(PHONE);

  test("a batch closes the shown positions and no others", async ({ page }) => {
    const sent = requestsOf(page, "sq_off");
    await signIn(page, "master", { path: "/Position" });
    const cards = page.locator("main article");
    await expect(cards.first()).toBeVisible();
    // Counted before the search. With 7 cards of which 3 match, 3 requests must go out and 4 cards
    // must be left once the search is cleared.
    const all = await cards.count();
    await page.getByPlaceholder("Search symbol, user, broker...").fill("meera");
    await expect(cards.filter({ hasNotText: "meera" })).toHaveCount(0);
    const shown = await cards.count();

    await page.getByLabel("Batch Actions").click();
    await page.getByRole("button", { name: "Square Off All Positions" }).click();
    await page.getByRole("button", { name: "Confirm", exact: true }).click();
    await enterTransactionPassword(page);
    await expect(page.getByText(`Squared off ${shown} all position(s) successfully`)).toBeVisible();
    // One request for each displayed card; a larger number would mean that hidden positions were
    // closed too.
    expect(sent).toHaveLength(shown);
    await page.getByRole("button", { name: "Clear All" }).click();
    await expect(cards).toHaveCount(all - shown);
  });

  test("several square-offs in a row leave the next one's button free", async ({ page }) => {
    await signIn(page, "master", { path: "/Position" });
    const squareOff = page.locator("main article").first().getByRole("button", { name: "SQ OFF" });
    const count = page.getByRole("heading", { name: /^All Positions/ });
    await expect(squareOff).toBeVisible();
    for (let closed = 0; closed < 3; closed++) {
      // The heading's text serves as the counter: it has to differ from this before the next round
      // starts, which shows that the position has really left.
      const before = await count.innerText();
      // The closed position leaves, and the next one takes its place.
      await expect(page.locator("main article").first().locator("xpath=ancestor::*[@inert]")).toHaveCount(0);
      await nextPress(page);
      await squareOff.tap();
      await expect(page.getByRole("dialog").getByText(/^Square off .* of /)).toBeVisible();
      // Nor do they cover the question.
      expect(await page.locator("#toasts > :visible").count()).toBe(0);
      await enterTransactionPassword(page);
      await expect(count).not.toHaveText(before);
    }
    const notices = await page.locator("#toasts").boundingBox();
    // Measured after three closings in a row, when several notices may be stacked.
    expect((notices?.y ?? 0) + (notices?.height ?? 0)).toBeLessThan((await placeOf(squareOff)).y);
  });
});

test.describe("on a small phone", () => {
  // The narrower viewport has to come after the spread, or the one in `PHONE` would replace it.
  test.use({ ...PHONE, viewport: { width: 320, height: 844 }, stillMarket: true });

  test("a result that grows to lakhs moves no button", async ({ page, broker }) => {
    const { standing } = await callAs("client", "profit_loss_net");
    const rate = num(records(standing).find(({ symbol }) => symbol === "BELNORFOOD")?.rate);
    await signIn(page, "master", { path: "/Position" });
    const [grown, next] = [0, 1].map((index) => page.locator("main article").nth(index));
    const places: unknown[] = [];
    // The gains are per unit: 1 gives 250.00, so the position is 250 units, and 1000 gives
    // 250,000, grouped the Indian way as 2,50,000.
    for (const [gain, result] of [
      [1, "+250.00"],
      [1000, "+2,50,000.00"],
    ] as const) {
      // Bid and ask are equal, so the result does not depend on which of them values the position.
      broker.setQuote("nse_cash", "BELNORFOOD", { bid: rate + gain, ask: rate + gain });
      await expect(grown as Locator).toContainText(result);
      // The button measured is on the second card: if the longer amount wrapped and made the first
      // card taller, this one would move down.
      places.push(await placeOf(button(next as Locator, "SQ OFF")));
    }
    expect(places[1]).toEqual(places[0]);
  });
});
