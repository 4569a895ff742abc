import type { Page } from "@playwright/test";
import { records } from "../src/core/read.ts";
import { callAs, expect, requestsOf, signIn, TRANSACTION_PASSWORD, test } from "./fixtures";
import { accountRow, expectText, nextPress, orderPanel, rowsOf, watchRow } from "./pages";

/** Types as a quick user does, who waits for nothing. */
async function typeOn(page: Page, ...keys: string[]): Promise<void> {
  for (const key of keys)
    if (key.length > 1 && /^[A-Z]/.test(key)) await page.keyboard.press(key, { delay: 60 });
    else await page.keyboard.type(key, { delay: 120 });
}

/** Answers this operation only after `delay` milliseconds. */
const answerLate = (page: Page, operation: string, delay = 2500) =>
  page.route(`**/${operation}`, async (route) => {
    await new Promise((resolve) => setTimeout(resolve, delay));
    await route.continue();
  });

/** A signed-in page on a slow computer. */
async function open(page: Page, username: string, path?: string): Promise<void> {
  await signIn(page, username, { path });
  const browser = await page.context().newCDPSession(page);
  await browser.send("Emulation.setCPUThrottlingRate", { rate: 4 });
}

test("orders typed at once, one behind the other, leave as they were typed", async ({ page }) => {
  const sent = requestsOf(page, "buy_sell");
  await open(page, "meera");
  await watchRow(page, "GOLD").locator("td").nth(1).click();
  await answerLate(page, "buy_sell", 800);
  await typeOn(page, "+", "0.12", "Tab", "Enter");
  // While the first is being sent, and when it was executed.
  await typeOn(page, "0.2");
  await expect(orderPanel(page).getByText("Processing Order...")).toBeHidden();
  await typeOn(page, "5", "Tab", "Enter");
  await expect
    .poll(() => sent.map(({ qty_order, type }) => [qty_order, type]))
    .toEqual([
      ["0.12", "0"],
      ["0.25", "0"],
    ]);
  await expectText(page, "ORDER EXECUTED!");
  await typeOn(page, "-", "0.3", "Tab", "Enter");
  await expect.poll(() => sent.at(-1)).toMatchObject({ qty_order: "0.3", type: "1" });
});

test("after a refusal the correction takes the place of the figure that was typed last", async ({ page }) => {
  const sent = requestsOf(page, "buy_sell");
  await open(page, "meera");
  await watchRow(page, "GOLD").getByRole("button", { name: /^Buy/ }).click();
  const panel = orderPanel(page);
  await panel.getByLabel("Select Type").selectOption("limit");
  await panel.getByLabel("Lot", { exact: true }).click();
  await typeOn(page, "0.1");
  await panel.getByLabel("Price", { exact: true }).click();
  await typeOn(page, "999999", "Tab", "Enter");
  await expect.poll(() => sent.length).toBe(1);
  await expect(panel.getByLabel("Price", { exact: true })).toHaveValue("999999");
  await expect(panel.getByLabel("Price", { exact: true })).toBeFocused();
  // Many click into the field all the same.
  await panel.getByLabel("Price", { exact: true }).click();
  await typeOn(page, "50000", "Tab", "Enter");
  await expect.poll(() => sent.at(-1)).toMatchObject({ qty_order: "0.1", price: "50000" });
});

test("the correction of a refused amount takes its place, wherever Enter was pressed", async ({ page }) => {
  const posted = requestsOf(page, "edit_user_ledger");
  await open(page, "master", "/UserList");
  await page.route(
    "**/edit_user_ledger",
    (route) => route.fulfill({ json: { error: "True", message: "The deposit limit has been reached." } }),
    { times: 1 },
  );
  const asha = accountRow(page, "asha");
  await asha.getByTitle("Click to Edit Ledger/Balance").first().click();
  await typeOn(page, "700000");
  await page.getByRole("button", { name: "Add", exact: true }).click();
  await expectText(page, "The deposit limit has been reached.");
  await nextPress(page);
  await typeOn(page, "70000");
  await page.getByRole("button", { name: "Add", exact: true }).click();
  await expect.poll(() => posted.map(({ amount }) => Number(amount))).toEqual([700_000, 70_000]);

  await nextPress(page);
  await asha.getByRole("button", { name: "More Options" }).click();
  await page.getByRole("menuitem", { name: "SETTLE EXTRA BALANCE" }).click();
  await typeOn(page, "12,50", "Tab", "Tab", TRANSACTION_PASSWORD, "Enter");
  await typeOn(page, "1250");
  await expect(page.getByLabel("Settlement Amount")).toHaveValue("1250");
});

test("limit orders typed one behind the other do not run together", async ({ page }) => {
  const sent = requestsOf(page, "buy_sell");
  await open(page, "meera");
  await watchRow(page, "GOLD").getByRole("button", { name: /^Buy/ }).click();
  await orderPanel(page).getByLabel("Select Type").selectOption("limit");
  await orderPanel(page).getByLabel("Lot", { exact: true }).click();
  await answerLate(page, "buy_sell", 6000);
  await typeOn(page, "0.1", "Tab", "50000", "Tab", "Enter");
  await typeOn(page, "0.2", "Tab", "50100", "Tab", "Enter");
  await expectText(page, /^Not sent: /);
  await expect(orderPanel(page).getByText("Processing Order...")).toBeHidden();
  await nextPress(page);
  await typeOn(page, "Enter");
  await expect
    .poll(() => sent.map(({ qty_order, price }) => [qty_order, price]))
    .toEqual([
      ["0.1", "50000"],
      ["0.2", "50100"],
    ]);
});

test("no row slides under a resting pointer when a position is opened on another device", async ({
  page,
}) => {
  await signIn(page, "meera", { path: "/Position" });
  const rows = rowsOf(page, "Open positions");
  await page.getByRole("columnheader", { name: "Symbol" }).getByRole("button").click();
  const symbols = () => rows.locator("td:first-child").allInnerTexts();
  await rows.nth(1).getByRole("button", { name: "SQ OFF" }).hover();
  const before = await symbols();

  const { watchlist = [] } = await callAs("meera", "watchlist", { type: "WATCHLIST" });
  const steel = records(watchlist).find(({ symbol }) => symbol === "ARUVEXSTEEL");
  const order = { symbol_id: steel?.symbol_id, symbol_type: steel?.type, qty_order: "1", type: "0" };
  await callAs("meera", "buy_sell", { ...order, buy_sell: 0 });
  await expect(rows).toHaveCount(before.length + 1);
  expect(await symbols()).toEqual([...before, "ARUVEXSTEEL"]);

  // A position that is closed elsewhere keeps its row under the pointer, where no press reaches it.
  const { standing = [] } = await callAs("meera", "load_position");
  const closed = records(standing).find(({ symbol }) => symbol === before[1]?.split("\n")[0]);
  await callAs("meera", "sq_single", { standing_id: closed?.id });
  await expect(rows.nth(1)).toHaveAttribute("inert");
  await page.waitForTimeout(2000);
  expect(await symbols()).toEqual([...before, "ARUVEXSTEEL"]);

  await page.mouse.move(700, 20);
  await expect(rows).toHaveCount(before.length);
  await expect(rows.first()).toContainText("ARUVEXSTEEL");
});
