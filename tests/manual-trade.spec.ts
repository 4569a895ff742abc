import { accountId, expect, requestsOf, signIn, TRANSACTION_PASSWORD, test } from "./fixtures";

test("an admin places a trade for a client, then a pasted queue in which one row is refused", async ({
  page,
}) => {
  const sent = requestsOf(page, "mtrade");
  await signIn(page, "admin", { path: "/MTrade" });
  await page.getByRole("combobox", { name: "Account" }).click();
  await page.getByPlaceholder("Search by name, ID or broker...").fill("asha");
  await page.getByRole("option", { name: /^asha/ }).click();

  await page.getByPlaceholder("Search symbol...").fill("silver");
  await page.getByRole("option").filter({ hasText: /mcx$/ }).first().click();
  await page.getByLabel("Lots").fill("0.5");
  await page.getByRole("button", { name: "SELL", exact: true }).click();
  await page.getByLabel("Password", { exact: true }).fill(TRANSACTION_PASSWORD);
  await page.keyboard.press("Enter");
  await expect(page.getByText("Trade placed successfully.")).toBeVisible();
  expect(sent).toMatchObject([{ user_id: await accountId("asha"), qty_order: "0.5", type: 1, price: 0 }]);

  await page.getByRole("button", { name: "Bulk", exact: true }).click();
  await page.getByLabel("Paste trades").fill("GOLD\t1\t76,500\tBUY\nNOTHING\t2");
  await page.getByLabel("Paste trades").blur();
  await page.getByLabel("Confirm Trading Password").fill(TRANSACTION_PASSWORD);
  await page.getByLabel("Paste trades").fill("SILVER\t9");
  await page.getByRole("button", { name: "Submit All (2)" }).click();
  await expect(page.getByText("1 trades placed successfully! 1 failed.")).toBeVisible();
  await expect(page.getByRole("list", { name: "Queued trades" }).getByRole("listitem")).toHaveText([
    /NOTHING/,
  ]);
  expect(sent).toHaveLength(3);
  expect(sent[1]).toMatchObject({ symbol: "GOLD", qty_order: "1", price: 76500 });
  await expect(page.getByLabel("Paste trades")).toHaveValue("SILVER\t9");
});
