/*
 * Walks one admin through the trade form and then through the pasted queue on the same page, so
 * each part starts from what the one before left behind. The requests to mtrade are gathered in
 * one list from the start: the single trade comes first, the two queued rows follow.
 */
import { accountId, expect, requestsOf, signIn, TRANSACTION_PASSWORD, test } from "./fixtures";

test("an admin places a trade for a client, then a pasted queue in which one row is refused", async ({
  page,
}) => {
  const sent = requestsOf(page, "mtrade");
  await signIn(page, "admin", { path: "/MTrade" });
  const chooseAccount = async (username: string) => {
    await page.getByRole("combobox", { name: "Account" }).click();
    await page.getByPlaceholder("Search by name, ID or broker...").fill(username);
    await page.getByRole("option", { name: new RegExp(`^${username}`) }).click();
  };
  await chooseAccount("asha");

  // The keys go to whatever has the focus, so the symbol field must be clicked before the first
  // call.
  const choose = async (symbol: string) => {
    await page.keyboard.type(symbol);
    await page.getByRole("option").filter({ hasText: /mcx$/ }).first().click();
  };
  await page.getByPlaceholder("Search symbol...").click();
  await choose("gold");
  await page.getByLabel("Price").fill("77300");
  await page.getByPlaceholder("Search symbol...").click();
  await choose("crude");
  // What is typed after a choice takes its place.
  await choose("silver");
  // The list is closed by now.
  await page.keyboard.press("Escape");
  await page.getByLabel("Lots").fill("0.5");
  await page.getByRole("button", { name: "SELL", exact: true }).click();
  await page.getByLabel("Password", { exact: true }).fill(TRANSACTION_PASSWORD);
  await page.keyboard.press("Enter");
  await expect(page.getByText("Trade placed successfully.")).toBeVisible();
  // The 77300 was typed for gold, so after the change to silver it must not be sent: the price is
  // 0.
  expect(sent).toMatchObject([{ user_id: await accountId("asha"), qty_order: "0.5", type: 1, price: 0 }]);

  await page.getByRole("button", { name: "Bulk", exact: true }).click();
  // The second row names no symbol that can be traded, and the comma in 76,500 groups digits, so
  // 76500 is sent.
  await page.getByLabel("Paste trades").fill("GOLD\t1\t76,500\tBUY\nNOTHING\t2");
  // The queue takes the form's place under this click.
  await page.getByLabel("Password", { exact: true }).click();
  await page.keyboard.type(TRANSACTION_PASSWORD);
  await expect(page.getByLabel("Confirm Trading Password")).toHaveValue(TRANSACTION_PASSWORD);
  await page.getByLabel("Paste trades").fill("SILVER\t9");
  await page.getByRole("button", { name: "Submit All (2)" }).click();
  await expect(page.getByText("1 trades placed successfully! 1 failed.")).toBeVisible();
  await expect(page.getByRole("list", { name: "Queued trades" }).getByRole("listitem")).toHaveText([
    /NOTHING/,
  ]);
  // One single trade and two queued rows make three, so the refused row was sent as well.
  expect(sent).toHaveLength(3);
  expect(sent[1]).toMatchObject({ symbol: "GOLD", qty_order: "1", price: 76500 });
  // Text pasted after the queue was built stays out of it and is not lost.
  await expect(page.getByLabel("Paste trades")).toHaveValue("SILVER\t9");

  // The refused row must not go to another client by one press.
  const results = page.getByRole("list", { name: "Results" });
  await expect(results).toBeVisible();
  await chooseAccount("meera");
  await expect(results).toBeHidden();
  await expect(page.getByLabel("Confirm Trading Password")).toHaveValue("");
});
