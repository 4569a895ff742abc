/*
 * Covers the terms under which symbols are traded: editing them singly and in bulk, passing them
 * down from owner to client, uploading rates, and the owner's pages for sell margins, market times
 * and top cards. Edits are made in the page, while `callAs` plays a colleague or an upline and
 * reads back what the broker holds. Much depends on order: an edit from elsewhere has to fall
 * between opening a form and saving it, and recorders must run before the save they check.
 */
import {
  accountId,
  callAs,
  download,
  expect,
  requestsOf,
  signIn,
  TRANSACTION_PASSWORD,
  test,
} from "./fixtures";
import { becomesTrue, button, expectText, nextPress } from "./pages";

test("a symbol's terms reach the client's order panel", async ({ page, otherDevice }) => {
  await signIn(page, "admin", { path: "/Symbols" });
  await button(page, "Index").click();
  await page.getByPlaceholder("Search INDEX...").fill("us30");
  await expectText(page, "Showing 1 loaded parameters.");
  await button(page, "Edit").click();
  await page.getByLabel("Max Qty / Order").fill("17");
  await page.keyboard.press("Enter");
  // The fourth cell of the row is the one that displays the maximum per order.
  await expect(page.getByRole("row", { name: /^US30/ }).locator("td").nth(3)).toHaveText("17");
  expect((await download(page.getByTitle("Download Excel"))).name).toMatch(
    /^Symbols_INDEX_\d{8}_\d{4}\.xlsx$/,
  );

  const client = await otherDevice();
  await signIn(client, "meera");
  await client.locator("main tr", { hasText: "US30" }).getByRole("button", { name: /^Buy/ }).click();
  // An exact match, so that a longer number containing 17 does not pass.
  await expect(client.getByRole("dialog", { name: "Order" }).getByText("17", { exact: true })).toBeVisible();
});

test("beside a colleague, a save changes only what the user has touched", async ({ page }) => {
  await signIn(page, "admin", { path: "/Symbols" });
  await button(page, "Index").click();
  await page.getByPlaceholder("Search INDEX...").fill("us30");
  await expectText(page, "Showing 1 loaded parameters.");
  await button(page, "Edit").click();
  // Saved while the form is open, so the form's margin and lot size are out of date from here on.
  // Sending them along would undo the colleague's work.
  await callAs("admin", "edit_user_symbols", { symbol: "US30", type: "index", margin: 777, lot_size: 2 });
  // An emptied field shows what stays, and is no change.
  await page.getByLabel("Min Qty").fill("");
  await expect(page.getByLabel("Min Qty")).toHaveAttribute("placeholder", "0.1");
  await page.getByLabel("Block Symbol").selectOption("1");
  await page.getByLabel("Max Qty / Order").fill("17");
  await page.keyboard.press("Enter");
  // Only the two changed fields are named; the emptied Min Qty is not among them.
  await expectText(page, "Set US30 (INDEX) of admin: Max Qty / Order 17, Block Symbol 1 (Blocked)");
  await expect(page.getByRole("row", { name: /^US30/ })).toContainText("777");
  // The form opened anew has to hold the colleague's margin of 777 and lot size of 2, which shows
  // that the save left them alone.
  await button(page, "Edit").click();
  await expect(page.getByLabel("Margin Requirement")).toHaveValue("777");
  await expect(page.getByLabel("Lot Size")).toHaveValue("2");
});

test("a margin entered for a client leaves her other terms as they are in force", async ({ page }) => {
  // The quantities shared by both rules. The owner's GOLD rule and the master's SILVER rule for
  // the broker differ in lot size and in one flag, so it can be told later which of them reached
  // the client.
  const rule = { type: "mcx", status: "1", min_qty: 5, qty_per_order: 500, total_quantity: 900 };
  await callAs("owner", "edit_user_symbols", { ...rule, symbol: "GOLD", lot_size: 25, only_sq: 1 });
  const broker = await accountId("broker");
  await callAs("master", "edit_user_symbols", {
    ...rule,
    symbol: "SILVER",
    user_id: broker,
    lot_size: 15,
    block: 1,
  });
  await signIn(page, "admin");
  // The function has to exist before it is called, and `user_id` is set first because the call
  // itself names no account.
  await becomesTrue(page, "window.EditUserOpen");
  await page.evaluate(`window.user_id = ${await accountId("client")}; window.EditUserOpen()`);
  await page.getByRole("tab", { name: "SYMBOL QTY" }).click();
  await button(page, "MCX-FUTURE").click();
  await page.getByTitle("Edit GOLD rules").first().click();
  // The symbol's own: what an upline has set stays his.
  await expect(page.getByLabel("Lot Size")).toHaveValue("100");
  await page.getByLabel("Margin Requirement").fill("900");
  await page.keyboard.press("Enter");
  await expectText(page, "Set GOLD, all expiries (MCX-FUTURE) of client: Margin Requirement 900");

  await button(page, "Bulk Edit").click();
  await page.getByLabel("Margin of SILVER, all expiries").fill("800");
  await button(page, "Update 1 Edited Symbol").click();
  await expect(page.getByTitle("Reset SILVER to default")).toHaveCount(2);

  await signIn(page, "admin", { path: "/Symbols" });
  await page.reload();
  await button(page, "MCX Fut").click();
  await button(page, "Bulk Edit").click();
  // Several rows are called GOLD; the first and the last get different margins, to show that each
  // is saved on its own.
  await page
    .getByLabel(/^Margin of GOLD, /)
    .first()
    .fill("700");
  await page
    .getByLabel(/^Margin of GOLD, /)
    .last()
    .fill("650");
  // Recorded only from here, so that the list holds nothing but the requests of this bulk save.
  const saved = requestsOf(page, "edit_symbols");
  await button(page, "Update 2 Edited Symbols").click();
  await expect(page.getByRole("row", { name: /^GOLD / }).first()).toContainText("700");
  await expect(page.getByRole("row", { name: /^GOLD / }).last()).toContainText("650");
  // Both requests concern GOLD, so only the symbol id tells them apart. Two different ids mean
  // that neither row was saved over the other.
  expect(new Set(saved.map(({ symbol_id }) => symbol_id)).size).toBe(2);

  const send = async (username: string) =>
    (await callAs(username, "user_symbols", { user_id: await accountId(username) })).usersymbol;
  const quantities = { min_qty: 5, qty_per_order: 500, total_quantity: 900 };
  // The client's margins are the ones entered by the admin, while lot size, quantities and flags
  // are still those of the uplines: 25 and `only_sq` for GOLD, 15 and `block` for SILVER.
  // `arrayContaining` accepts further symbols and any order.
  expect(await send("client")).toEqual(
    expect.arrayContaining([
      expect.objectContaining({ ...quantities, symbol: "GOLD", margin: 900, lot_size: 25, only_sq: 1 }),
      expect.objectContaining({ ...quantities, symbol: "SILVER", margin: 800, lot_size: 15, block: 1 }),
    ]),
  );
  // The admin's own GOLD rows, too, must keep the owner's lot size of 25 beside the new margins of
  // 700 and 650.
  const own = { ...quantities, lot_size: 25, only_sq: 1 };
  expect(await send("admin")).toEqual(
    expect.arrayContaining([700, 650].map((margin) => expect.objectContaining({ ...own, margin }))),
  );
});

test("a partly refused bulk save keeps exactly the refused rows", async ({ page }) => {
  const sent = requestsOf(page, "edit_symbols");
  await signIn(page, "admin", { path: "/Symbols" });
  await button(page, "Crypto").click();
  await button(page, "Bulk Edit").click();
  await page.getByLabel("Margin of BTCUSD").fill("900");
  await page.getByLabel("Margin of ETHUSD").fill("much");
  // Pressed twice in quick succession, yet the messages have to count a single save: one row
  // updated, one of two refused.
  await button(page, "Update 2 Edited Symbols").dblclick();
  await expectText(page, "Successfully updated 1 edited symbol(s)");
  await expectText(page, "Failed to update edited symbols: 1 of 2. Please enter numbers of 0 or more.");
  await expect(page.getByLabel("Margin of BTCUSD")).toHaveValue("900");
  await expect(page.getByLabel("Margin of ETHUSD")).toHaveValue("much");
  // Not in the field that was typed into last, which may have been saved.
  await expect(button(page, "Update 1 Edited Symbol")).toBeFocused();

  await page.getByLabel("Margin of ETHUSD").fill("80");
  await nextPress(page);
  await button(page, "Update 1 Edited Symbol").click();
  await expect(page.getByRole("dialog")).toBeHidden();
  // The margin goes out as the number 80, not as the typed text.
  expect(sent.at(-1)).toMatchObject({ symbol: "ETHUSD", margin: 80, exchange: "CRYPTO-FUTURE" });
});

test("a rate sheet is uploaded behind the transaction password", async ({ page }) => {
  await signIn(page, "admin", { path: "/Symbols" });
  await button(page, "MCX Fut").click();
  await button(page, "Update Ledger").click();
  // Typed without clicking a field, so the dialog has to put the focus into the password itself.
  await page.keyboard.type(TRANSACTION_PASSWORD);
  await page.keyboard.press("Enter");
  await expectText(page, "Update the ledgers of all clients");
  // The outcome does not cover the next job.
  await button(page, "Update Rate").click({ timeout: 2000 });
  await expect(page.getByPlaceholder("Enter transaction password")).toBeFocused();
  // Spaces around the password must not get it refused: the next message already asks for the
  // sheet.
  await page.keyboard.type(` ${TRANSACTION_PASSWORD} `);
  await page.keyboard.press("Enter");
  await expectText(page, "Please upload a rates sheet (.xlsx / .csv)");
  // A sheet of one line without a header, which has to be counted as one symbol.
  const sheet = { name: "rates.csv", mimeType: "text/csv", buffer: Buffer.from("GOLD,76000") };
  await page.getByLabel("Rate File (.xlsx, .csv)").setInputFiles(sheet);
  await nextPress(page);
  await button(page, "Yes, Update Rate").click();
  await expectText(page, "Settlement rates saved for 1 symbol(s) of MCX-FUTURE.");
});

test("the owner sets sell margins, market times and an admin's cards", async ({ page }) => {
  await signIn(page, "owner", { path: "/OptionSellMargin" });
  const margins = requestsOf(page, "option_sell_margin_set");
  const margin = page.getByLabel("INDIA50 sell margin per lot");
  let release = () => {};
  const held = new Promise<void>((resolve) => {
    release = resolve;
  });
  // Only the first save is held back. The second one passes straight through, so it needs no
  // release of its own.
  await page.route("**/option_sell_margin_set", (route) => held.then(() => route.continue()), { times: 1 });
  await margin.click();
  await page.keyboard.type("32000");
  await page.keyboard.press("Enter");
  // Typed before the answer to the last one has come.
  await page.keyboard.type("52000");
  release();
  await expectText(page, "Set the sell margin per lot of INDIA50 to 32,000");
  // The late answer about 32000 must not overwrite what has been typed since.
  await expect(margin).toHaveValue("52000");
  await nextPress(page);
  // Pressed without clicking the field again, so the focus must have stayed there through the
  // answer.
  await page.keyboard.press("Enter");
  // Polled, because the second request may still be on its way. Exactly two are expected, in the
  // order typed.
  await expect.poll(() => margins.map((sent) => sent.margin)).toEqual(["32000", "52000"]);
  // An emptied field takes the margin away instead of storing a zero.
  await page.getByLabel("BANKINDEX sell margin per lot").fill("");
  await page.keyboard.press("Enter");
  await expectText(page, "Sell off (not set)");
  const stored = page.getByLabel("MIDCAP75 sell margin per lot");
  await expect(stored).toHaveValue("30,000");
  // With the cursor at the end, Backspace takes the last digit: 30,000 becomes 3000, and the
  // separator goes while the field is being edited.
  await stored.press("End");
  await stored.press("Backspace");
  await expect(stored).toHaveValue("3000");
  await button(page, "Add strike").click();
  await page.getByLabel("Search strike").fill("24300CE");
  await page
    .getByRole("button", { name: /24300CE/ })
    .first()
    .click();
  // Separators are accepted wherever they are typed: 123,456 is read as one number and displayed
  // as 1,23,456.
  await page.getByLabel("Margin per lot", { exact: true }).fill("123,456");
  await button(page, "Save strike margin").click();
  await expectText(page, "1,23,456");
  await nextPress(page);
  await button(page, "Remove strike margin").click();
  await expectText(page, /Remove the sell margin of 1,23,456 per lot from .*24300CE/);
  await expectText(page, "No single-strike margins");

  await page.goto("/#/Time");
  await button(page, "NCDEX").click();
  await button(page, "Edit Row").first().click();
  await page.getByLabel("Monday close time").fill("16:45");
  await button(page, "Save changes").click();
  await expect(page.getByRole("row", { name: /^Monday/ })).toContainText("16:45");
  await expectText(page, "NCDEX Timings");

  // Set up before the cards are touched, so that removing and adding would be seen if they sent
  // requests of their own.
  const saved = requestsOf(page, "index_symbols_set");
  await page.goto("/#/TopCards");
  await page.getByLabel("Admin", { exact: true }).selectOption({ index: 1 });
  await button(page, "Remove").first().click();
  await button(page, "Add symbol").click();
  await page.getByRole("dialog").getByRole("searchbox").fill("ETHUSD");
  await page.getByRole("dialog").getByText("ETHUSD").first().click();
  await button(page, "Save").click();
  // The button to undo goes once nothing is unsaved, so this waits for the save before the list
  // and the request are checked.
  await expect(button(page, "Undo changes")).toBeHidden();
  await expect(page.locator("main ol li").first()).toContainText("ETHUSD");
  // A single request is expected, carrying the whole list of four symbols. The object with
  // `length` checks only the size of that list, not its entries.
  expect(saved).toMatchObject([{ owner_id: expect.any(String), symbols: { length: 4 } }]);
});
