import { accountRow, enterTransactionPassword } from "./pages";
import { accountId, download, expect, PHONE, requestsOf, signIn, test } from "./support";

test("the owner filters the masters and squares one off; a search leaves the totals alone", async ({
  page,
}) => {
  await signIn(page, "owner", { path: "/MasterPl" });
  const loads = requestsOf(page, "master_pl");
  const bookedTotal = page.locator("tfoot td").nth(2);
  await expect(accountRow(page, "master")).toBeVisible();
  const booked = await bookedTotal.innerText();
  await page.getByLabel("Search master username or ID...").fill("master2");
  await expect(accountRow(page, "master")).toBeHidden();
  await expect(bookedTotal).toHaveText(booked);
  await page.getByLabel("Search master username or ID...").fill("");

  await page.getByLabel("Super filter").click();
  await page.getByRole("option", { name: "SUPER", exact: true }).click();
  const super_id = await accountId("super");
  await expect.poll(() => loads.at(-1)).toMatchObject({ super_id });

  await accountRow(page, "master")
    .getByTitle(/^Square off all/)
    .click();
  await enterTransactionPassword(page);
  await expect(accountRow(page, "master").getByRole("cell").last()).toHaveText("—");
  await expect(accountRow(page, "master").getByRole("cell").nth(3)).toHaveText("0");
  expect(loads.at(-1)).toMatchObject({ super_id });
});

test("a sharing broker's login shows its share and nothing else", async ({ page }) => {
  await signIn(page, "sharing", { path: "/UserPl" });
  await expect(page.getByText("This week P/L")).toBeVisible();
  await expect(page.getByRole("button")).toHaveText(["Log out"]);
  await page.getByRole("button", { name: "Log out" }).click();
  await expect(page.getByText("This week P/L")).toBeHidden();
});

test.describe("on a phone", () => {
  test.use(PHONE);

  test("a broker exports the clients' results and sorts the user report", async ({ page }) => {
    await signIn(page, "broker", { path: "/UserPl" });
    await expect(page.getByRole("article").first()).toContainText("Broker:");
    const { name } = await download(page.getByRole("button", { name: "XLS" }));
    expect(name).toMatch(/^User_Wise_Sharing_Ledger_\d{4}-\d\d-\d\d\.xlsx$/);

    await page.goto("/#/UserReport");
    const names = page.getByRole("article").locator(".truncate");
    await expect(page.getByRole("article").first()).toContainText("#1");
    const ascending = await names.allInnerTexts();
    await page.getByLabel("Sort descending").click();
    await expect(names.first()).toHaveText(ascending.at(-1) ?? "");
  });
});
