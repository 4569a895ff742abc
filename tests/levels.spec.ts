/*
 * Follows users of several ranks through the positions, trades and waiting orders of the accounts
 * below them. Most tests sign in to a screen, pick an account or a filter, and compare the rows,
 * the figures and the requests that the page sent. Recording with `requestsOf` starts before
 * `signIn`, so the first load is counted too. Actions that change something at the broker go
 * through the transaction password, and the page is then expected to show the result without being
 * opened again.
 */
import type { Page } from "@playwright/test";
import dayjs from "dayjs";
import { today } from "../src/core/format/periods";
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
import { doubleClick, enterTransactionPassword, expectText, figure, rowsOf } from "./pages";

/**
 * The space and "ID #" after the name keep "super" from matching "super2". The name goes into the
 * pattern as it is, so it must hold no special characters.
 */
const entry = (page: Page, username: string) =>
  page.getByRole("button", { name: new RegExp(`^${username} ID #`) });

test("a master's positions are narrowed to a client, exported and squared off one by one", async ({
  page,
}) => {
  const loads = requestsOf(page, "load_position");
  const squareOffs = requestsOf(page, "sq_off");
  await signIn(page, "super", { path: "/MasterWisePosition" });
  await page.getByLabel("User filter").click();
  await page.getByRole("option", { name: "CLIENT", exact: true }).click();
  const rows = rowsOf(page, "Positions");
  await expect(page.getByText(/Standing: \d/)).toBeVisible();
  // The last load carries the filter: `user_id` is the master whose positions are open,
  // `client_id` the chosen client.
  expect(loads.at(-1)).toMatchObject({
    user_id: await accountId("master"),
    broker_id: null,
    client_id: await accountId("client"),
  });
  await expect(rows.filter({ hasNotText: "client" })).toHaveCount(0);
  const { name } = await download(page.getByTitle("Export PDF Document"));
  expect(name).toMatch(/^Master_Positions_master_\d{4}-\d\d-\d\d\.pdf$/);

  const gold = rows.filter({ hasText: "client" }).filter({ hasText: "GOLD" });
  // A double click must still lead to one request, which the comparison with a list of one checks
  // below.
  await gold.getByRole("button", { name: "SQ OFF" }).dblclick();
  await expectText(
    page,
    /^Square off GOLD \(\d+\) for client\?Square off (BUY|SELL) GOLD \d\d \w{3} \(\d+ at [\d.]+\) of client$/,
  );
  await enterTransactionPassword(page);
  await expect(gold).toHaveCount(0);
  // The next check would also pass on an empty table, so a remaining row is awaited first.
  await expect(rows.first()).toBeVisible();
  await expect(rows.filter({ hasNotText: "client" })).toHaveCount(0);
  expect(squareOffs).toMatchObject([{ user_id: await accountId("super") }]);
  // `toMatchObject` ignores additional members, so this one needs a check of its own.
  expect(squareOffs[0]).not.toHaveProperty("super");
});

test("SQ ALL closes the account it was pressed on, which then leaves the directory", async ({ page }) => {
  const sent = requestsOf(page, "sq_off_all");
  await signIn(page, "master", { path: "/UserWisePosition" });
  const squareOffAll = page.getByTitle("Square off positions for asha");
  await squareOffAll.click();
  // Chosen and then cancelled, to show that the criteria start from All Positions again when they
  // are reopened.
  await page.getByRole("button", { name: /^Only Loss/ }).click();
  await page.getByRole("button", { name: "Cancel" }).click();
  await squareOffAll.click();
  await expect(page.getByRole("button", { name: /^All Positions/ })).toHaveAttribute("aria-pressed", "true");
  await expectText(page, /^Target User: asha · \d+ open$/);
  await page.getByRole("button", { name: "Proceed" }).click();
  await expectText(page, /^Square off all positions of asha \(\d+ open\)\?$/);
  await enterTransactionPassword(page);
  await expect
    .poll(() => sent)
    .toMatchObject([{ user_id: await accountId("asha"), option: "all", type: "all" }]);
  await expect(entry(page, "asha")).toHaveCount(0);
  // With asha gone, the selection passes to an account that still has positions.
  await expect(entry(page, "client")).toHaveAttribute("aria-current", "true");
});

test("a broker whose client has moved to another one closes nothing of his, and sees him no more", async ({
  page,
}) => {
  await signIn(page, "broker", { path: "/UserWisePosition" });
  await expect(entry(page, "client")).toHaveAttribute("aria-current", "true");
  await page.getByRole("button", { name: "SQ OFF" }).first().click();
  await expectText(page, /^Square off .* for client\?/);
  // The client moves while the confirmation is already open, so the refusal has to come from the
  // broker, when the password is entered.
  await callAs("master", "edit_user_broker", {
    user_id: await accountId("client"),
    broker_id: await accountId("broker2"),
  });
  await enterTransactionPassword(page);
  // In the toast, and in place of his positions.
  await expect(page.getByText("You have no access to this account.")).toHaveCount(2);
  await expect(page.getByRole("button", { name: "SQ OFF" })).toHaveCount(0);
  // The directory may follow later than the refusal, hence the longer wait. That asha stays shows
  // that the list was not simply emptied.
  await expect(entry(page, "client")).toHaveCount(0, { timeout: 15_000 });
  await expect(entry(page, "asha")).toBeVisible();
});

test("a double click on SQ ALL chooses nothing among the criteria that come up under the pointer", async ({
  page,
}) => {
  // Which criterion comes up under the pointer depends on the layout, so the window size and the
  // button pressed are both fixed.
  await page.setViewportSize({ width: 1280, height: 720 });
  await signIn(page, "owner", { path: "/UserWisePosition" });
  const all = page.getByRole("button", { name: /^All Positions/ });
  const squareOffAll = page.getByTitle(/^Square off positions for/).nth(3);
  await doubleClick(squareOffAll, () => expect(all).toBeVisible());
  // A second click that reached another criterion would have taken the pressed state from this
  // one.
  await expect(all).toHaveAttribute("aria-pressed", "true");
});

test("the totals leave out the positions that a filter kept from another account hides", async ({ page }) => {
  await signIn(page, "owner", { path: "/SuperWisePosition" });
  await page.getByLabel("Master filter").click();
  await page.getByRole("option", { name: "MASTER", exact: true }).click();
  await expect(page.getByText("Super : super", { exact: true })).toBeVisible();
  // The filter for MASTER stays on while the account changes. None of the positions here match it,
  // so the total has to be 0.00 instead of the sum of the hidden rows.
  await entry(page, "super2").click();
  await expect(page.getByText("No positions match active filters")).toBeVisible();
  await expect(figure(page, "Total P/L")).toHaveText("0.00");
});

test("a failed load shows none of the previous client's figures", async ({ page }) => {
  await signIn(page, "broker", { path: "/UserWisePosition", password: INVESTOR_PASSWORD });
  await expect(figure(page, "Credit")).toHaveText(/\d/);
  // The investor password shows the figures but offers no square-off. Credit is awaited first, as
  // the buttons would also be absent before the load.
  await expect(page.getByRole("button", { name: /SQ (OFF|ALL)/ })).toHaveCount(0);
  // Set only after the first client has loaded, so that there are figures which could wrongly
  // stay.
  await page.route("**/load_position", (route) =>
    route.fulfill({ json: { error: "True" }, headers: { "access-control-allow-origin": "*" } }),
  );
  await entry(page, "asha").click();
  await expect(page.getByText("Failed to load matching engine parameters")).toBeVisible();
  await expect(figure(page, "Credit")).toHaveText("--");
  // Has to precede Reconnect, whose request would otherwise get the same error.
  await page.unroute("**/load_position");
  await page.getByRole("button", { name: "Reconnect" }).click();
  await expect(rowsOf(page, "Positions").first()).toBeVisible();
});

test("the trade book exports the period it loaded, filters by a suggestion and deletes a trade", async ({
  page,
}) => {
  const loads = requestsOf(page, "load_trade");
  await signIn(page, "admin", { path: "/UserWiseTrade" });
  const rows = rowsOf(page, "Trades");
  await expect(rows.first()).toBeVisible();
  // Filled in but not applied. The export must still name the start date of the one request sent
  // so far, not 2020-01-01.
  await page.getByLabel("Start Date").fill("2020-01-01");
  const { name } = await download(page.getByTitle("Export Excel Sheet"));
  expect(loads).toHaveLength(1);
  expect(name).toBe(`Trades_client_${loads[0]?.start_date}_to_${today()}.xlsx`);
  await page.getByRole("button", { name: "Apply" }).click();
  await expect(page.getByRole("heading", { name: /User: client \(2020-01-01/ })).toBeVisible();

  await page.getByPlaceholder("Search trades...").fill("gol");
  await page.getByRole("option", { name: /^GOLD/ }).first().click();
  await expect(page.getByRole("listbox")).toBeHidden();
  await expect(rows.filter({ hasNotText: "GOLD" })).toHaveCount(0);
  // `count` does not wait, so it is read after the filter has settled. The total follows the
  // filtered rows: with 4 of them, it reads 3 after the deletion.
  const count = await rows.count();
  await rows.getByRole("button", { name: "DELETE" }).first().click();
  await enterTransactionPassword(page);
  await expect(figure(page, "Total Trades")).toHaveText(String(count - 1));
});

test("a client's waiting orders that stay open go on with the days", async ({ page }) => {
  const sent = requestsOf(page, "load_pending");
  await signIn(page, "broker", { path: "/UserWisePending" });
  const ends = () => sent.map(({ end_date }) => end_date);
  // Uses the clock of the test process, which `page.clock` leaves alone, so `day(1)` stays
  // tomorrow after the page has moved on.
  const day = (later: number) => dayjs(today()).add(later, "day").format("YYYY-MM-DD");
  await expect.poll(ends).toEqual([day(0)]);
  await page.clock.setSystemTime(dayjs().add(1, "day").toDate());
  // Makes the page look at the date at once, as if the user had returned to it.
  await page.evaluate(() => document.dispatchEvent(new Event("visibilitychange")));
  await expect.poll(ends).toEqual([day(0), day(1)]);
});

test.describe("on a phone", () => {
  test.use(PHONE);

  test("a client's waiting order is cancelled and the totals follow", async ({ page }) => {
    await signIn(page, "broker", { path: "/UserWisePending" });
    await page.getByRole("button", { name: "Filter", exact: true }).click();
    await page.getByLabel("Start Date").fill("2020-01-01");
    await page.getByRole("button", { name: "Apply & Close" }).click();
    const cancelled = figure(page, "Cancelled");
    // Waits for a digit, since a figure that is not loaded would not convert to a usable number.
    // With 2 cancelled before, 3 are expected at the end.
    await expect(cancelled).toHaveText(/\d/);
    const before = Number(await cancelled.textContent());
    await page.getByRole("button", { name: "CANCEL", exact: true }).first().click();
    await enterTransactionPassword(page);
    await expect(cancelled).toHaveText(String(before + 1));
  });
});
