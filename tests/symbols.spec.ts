import { download, expect, requestsOf, signIn, TRANSACTION_PASSWORD, test } from "./fixtures";
import { button, expectText, nextPress } from "./pages";

test("a symbol's terms reach the client's order panel", async ({ page, otherDevice }) => {
  await signIn(page, "admin", { path: "/Symbols" });
  await button(page, "Index").click();
  await page.getByPlaceholder("Search INDEX...").fill("us30");
  await expectText(page, "Showing 1 loaded parameters.");
  await button(page, "Edit").click();
  await page.getByLabel("Max Qty / Order").fill("17");
  await page.keyboard.press("Enter");
  await expect(page.getByRole("row", { name: /^US30/ }).locator("td").nth(3)).toHaveText("17");
  expect((await download(page.getByTitle("Download Excel"))).name).toMatch(
    /^Symbols_INDEX_\d{8}_\d{4}\.xlsx$/,
  );

  const client = await otherDevice();
  await signIn(client, "meera");
  await client.locator("main tr", { hasText: "US30" }).getByRole("button", { name: /^Buy/ }).click();
  await expect(client.getByRole("dialog", { name: "Order" }).getByText("17", { exact: true })).toBeVisible();
});

test("a partly refused bulk save keeps exactly the refused rows", async ({ page }) => {
  const sent = requestsOf(page, "edit_symbols");
  await signIn(page, "admin", { path: "/Symbols" });
  await button(page, "Crypto").click();
  await button(page, "Bulk Edit").click();
  await page.getByLabel("Margin of BTCUSD").fill("900");
  await page.getByLabel("Margin of ETHUSD").fill("much");
  await button(page, "Update 2 Edited Symbols").dblclick();
  await expectText(page, "Successfully updated 1 edited symbol(s)");
  await expectText(page, "Failed to update edited symbols");
  await expect(page.getByLabel("Margin of BTCUSD")).toHaveValue("900");
  await expect(page.getByLabel("Margin of ETHUSD")).toHaveValue("much");

  await page.getByLabel("Margin of ETHUSD").fill("80");
  await nextPress(page);
  await button(page, "Update 1 Edited Symbol").click();
  await expect(page.getByRole("dialog")).toBeHidden();
  expect(sent.at(-1)).toMatchObject({ symbol: "ETHUSD", margin: 80, exchange: "CRYPTO-FUTURE" });
});

test("a rate sheet is uploaded behind the transaction password", async ({ page }) => {
  await signIn(page, "admin", { path: "/Symbols" });
  await button(page, "MCX Fut").click();
  await button(page, "Update Rate").click();
  await expect(page.getByPlaceholder("Enter transaction password")).toBeFocused();
  await page.keyboard.type(` ${TRANSACTION_PASSWORD} `);
  await page.keyboard.press("Enter");
  await expectText(page, "Please upload a rates sheet (.xlsx / .csv)");
  const sheet = { name: "rates.csv", mimeType: "text/csv", buffer: Buffer.from("GOLD,76000") };
  await page.getByLabel("Rate File (.xlsx, .csv)").setInputFiles(sheet);
  await nextPress(page);
  await button(page, "Yes, Update Rate").click();
  await expectText(page, "Settlement rates saved for 1 symbol(s) of MCX-FUTURE.");
});

test("the owner sets sell margins, market times and an admin's cards", async ({ page }) => {
  await signIn(page, "owner", { path: "/OptionSellMargin" });
  await page.getByLabel("INDIA50 sell margin per lot").fill("");
  await page.keyboard.press("Enter");
  await expectText(page, "Sell off (not set)");
  const stored = page.getByLabel("MIDCAP75 sell margin per lot");
  await expect(stored).toHaveValue("30,000");
  await stored.press("End");
  await stored.press("Backspace");
  await expect(stored).toHaveValue("3000");
  await button(page, "Add strike").click();
  await page.getByLabel("Search strike").fill("24300CE");
  await page
    .getByRole("button", { name: /24300CE/ })
    .first()
    .click();
  await page.getByLabel("Margin per lot", { exact: true }).fill("123,456");
  await button(page, "Save strike margin").click();
  await expectText(page, "1,23,456");
  await button(page, "Remove strike margin").click();
  await expectText(page, "No single-strike margins");

  await page.goto("/#/Time");
  await button(page, "NCDEX").click();
  await button(page, "Edit Row").first().click();
  await page.getByLabel("Monday close time").fill("16:45");
  await button(page, "Save changes").click();
  await expectText(page, "NSE-FUTURE Timings");
  await button(page, "NCDEX").click();
  await expect(page.getByRole("row", { name: /^Monday/ })).toContainText("16:45");

  const saved = requestsOf(page, "index_symbols_set");
  await page.goto("/#/TopCards");
  await page.getByLabel("Admin", { exact: true }).selectOption({ index: 1 });
  await button(page, "Remove").first().click();
  await button(page, "Add symbol").click();
  await page.getByRole("dialog").getByRole("searchbox").fill("ETHUSD");
  await page.getByRole("dialog").getByText("ETHUSD").first().click();
  await button(page, "Save").click();
  await expect(button(page, "Undo changes")).toBeHidden();
  await expect(page.locator("main ol li").first()).toContainText("ETHUSD");
  expect(saved).toMatchObject([{ owner_id: expect.any(String), symbols: { length: 4 } }]);
});
