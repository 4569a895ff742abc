/*
 * Posts to the ledger and the cash book through their forms, then compares what the page sent,
 * what it shows and what the server holds. Routes stand in for a slow, refusing or broken
 * connection, and are installed just before the step they should affect. Requests are collected
 * from before the action, so that a missing or doubled posting shows in the list. The remaining
 * tests cover failed loads, the view-only login and the exported statements.
 */
import type { Page } from "@playwright/test";
import { num, record } from "../src/core/read";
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
import { chooseAccount } from "./pages";

/**
 * The entry just posted is expected in the top row. As a locator it is looked up again on every
 * retry, so it survives a reload of the table.
 */
const firstEntry = (page: Page) => page.getByRole("table", { name: "Entries" }).locator("tbody tr").first();

test("a double click posts one ledger entry, which moves the balance and is exported", async ({ page }) => {
  const user_id = await accountId("asha");
  // Asks the server directly, so the balance check does not depend on what the page displays.
  const net = async () =>
    num(record((await callAs("master", "load_ledger", { user_id })).summary).net_balance);
  const before = await net();
  await signIn(page, "master", { path: "/Ledger" });
  const posted = requestsOf(page, "edit_user_ledger");
  await chooseAccount(page, "asha");

  const amount = page.getByPlaceholder("Enter statement value");
  const commit = page.getByRole("button", { name: "Commit Ledger Entry" });
  // 10 crore is 100,000,000, so this is 0.01 over the limit. The refused figure must not appear
  // among the posted requests below.
  await amount.fill("100000000.01");
  await commit.click();
  await expect(page.getByText("Amount cannot be higher than 10 Crore.")).toBeVisible();
  // Indian grouping: 1,00,000.50 is sent as the number 100000.5. The spaces around the comment
  // below must be gone by then too.
  await amount.fill("1,00,000.50");
  await page.getByLabel("Particular Remittance Logs").fill(" cheque 42 ");
  await commit.dblclick();

  await expect(firstEntry(page)).toContainText(/cheque 42.*CASH IN.*1,00,000\.50/);
  await expect(amount).toHaveValue("");
  // Matching against an array also checks its length, so a second posting from the double click
  // would fail here.
  expect(posted).toMatchObject([{ user_id, amount: 100_000.5, comment: "cheque 42", type: "add_balance" }]);
  // The sum is a floating-point number, so it is compared to two decimals and not exactly.
  expect(await net()).toBeCloseTo(before + 100_000.5);

  const pdf = await download(page.getByTitle("Export PDF"));
  expect([pdf.name, pdf.content.toString("latin1", 0, 5)]).toEqual(["Ledger_Statement_asha.pdf", "%PDF-"]);
  const workbook = await download(page.getByTitle("Export Excel"));
  // An xlsx workbook is a ZIP archive, and those start with the letters PK.
  expect([workbook.name, workbook.content.toString("latin1", 0, 2)]).toEqual([
    "Ledger_Statement_asha.xlsx",
    "PK",
  ]);
});

test("what is typed while a posting is sent is the next one, and lands on the account chosen then", async ({
  page,
}) => {
  await signIn(page, "master", { path: "/Ledger" });
  const sent = requestsOf(page, "edit_user_ledger");
  let answer = { error: "False", message: "Booked." };
  await page.route("**/edit_user_ledger", async (route) => {
    // The answer is picked when the request arrives, before the delay. A later change of the
    // variable therefore affects later requests and not one already waiting.
    const json = answer;
    await new Promise((resolve) => setTimeout(resolve, 2500));
    await route.fulfill({ json, headers: { "access-control-allow-origin": "*" } });
  });
  const amount = page.getByPlaceholder("Enter statement value");
  // Keys go to whatever has the focus, so this also checks that the focus stays in the field after
  // Enter. At 120 ms a key, 12500 takes about 0.6 seconds, well inside the 2.5 seconds that the
  // first answer takes.
  const type = (figure: string) => page.keyboard.type(figure, { delay: 120 });
  await chooseAccount(page, "asha");
  await page.getByText("DEBIT (-)").click();
  await amount.click();
  await type("5000");
  await page.keyboard.press("Enter");
  await type("12500");
  await page.keyboard.press("Enter");
  // A second posting to the same account is refused while the first is unanswered, but its figure
  // stays in the field.
  await expect(page.getByText(/^Not sent:/)).toBeVisible();
  await expect(amount).toHaveValue("12500");

  // Another account does not wait for the first one's answer.
  await chooseAccount(page, "meera");
  // The request for asha already holds the earlier answer, so the refusal meets meera's posting
  // alone.
  answer = { error: "True", message: "Closed." };
  await amount.press("Enter");
  // The refused figure comes back, and the next one takes its place.
  await expect(page.getByText("Debit 12,500 from meera")).toBeVisible();
  await expect(amount).toHaveValue("12500");
  await expect(amount).toBeFocused();
  // Nothing clears the field first. Unless the returned figure is selected, this would give
  // 12500250 or the like instead of 250.
  await type("250");
  await expect(amount).toHaveValue("250");
  // Two requests, not three: the press that was answered with "Not sent" never left the page. The
  // debit choice also outlasts the change of account.
  expect(sent).toMatchObject([
    { user_id: await accountId("asha"), amount: 5000, type: "remove_balance" },
    { user_id: await accountId("meera"), amount: 12500, type: "remove_balance" },
  ]);
});

test("a voucher whose response is lost is reported as unknown, and the reloaded book shows it", async ({
  page,
}) => {
  await signIn(page, "master", { path: "/CashLedger" });
  await chooseAccount(page, "asha");
  await page.route("**/edit_user_ledger", async (route) => {
    // The voucher is really booked, by a call that does not pass through the page and its route.
    // The abort comes after it, so the page sees a failure although the entry exists.
    await callAs("master", "edit_user_ledger", route.request().postDataJSON().data);
    await route.abort();
  });
  const amount = page.getByRole("textbox", { name: "Cash Amount" });
  await amount.pressSequentially("1500.75");
  // The words cover the whole rupees: 1500.75 reads as one thousand five hundred.
  await expect(page.getByText("One Thousand Five Hundred Only")).toBeVisible();
  await page.getByRole("button", { name: "CASH OUT" }).click();

  await expect(page.getByText("look at the cash book of asha before you send it again")).toBeVisible();
  await expect(firstEntry(page)).toContainText(/Counter Cash Out.*CASH OUT.*1,500\.75/);
  // The field is emptied although the outcome is unknown, so another press cannot simply send the
  // same voucher again.
  await expect(amount).toHaveValue("");
});

test("a failed load shows nothing of the previous account, and a view-only login has no form", async ({
  page,
}) => {
  await signIn(page, "master", { path: "/Ledger", password: INVESTOR_PASSWORD });
  await chooseAccount(page, "asha");
  // The export button must be seen for asha first. Otherwise its absence after the failed load
  // would prove nothing.
  await expect(page.getByTitle("Export PDF")).toBeVisible();
  await expect(page.getByText("Inject Ledger Entry")).toBeHidden();
  await page.route("**/load_ledger", (route) => route.fulfill({ json: { error: "True" } }));
  await chooseAccount(page, "meera");
  await expect(page.locator("main").getByText("Failed to load ledger records")).toBeVisible();
  await expect(page.getByTitle("Export PDF")).toBeHidden();
});

test.describe("on a phone", () => {
  test.use(PHONE);

  test("a statement is named after the account shown, and custom dates load on Apply Filter", async ({
    page,
  }) => {
    await signIn(page, "master", { path: "/Ledger" });
    await chooseAccount(page, "All Accounts");
    await expect(page.getByRole("region", { name: "Entries" })).toBeVisible();
    // Collecting starts after the first load of the book. The single request expected below shows
    // that filling in the date loads nothing before Apply Filter is pressed.
    const loads = requestsOf(page, "load_ledger");
    await page.getByRole("button", { name: "Filter" }).click();
    await page.getByLabel("Start Date").fill("2020-01-01");
    await page.getByRole("button", { name: "Apply Filter" }).click();
    await expect(page.getByText(/^01 Jan 2020 –/)).toBeVisible();
    expect(loads).toMatchObject([{ user_id: "all", all: "1", start: "2020-01-01" }]);
    expect((await download(page.getByTitle("Export PDF"))).name).toBe("Ledger_Statement_All Accounts.pdf");
  });

  test("a client reads and exports the interest statement", async ({ page }) => {
    await signIn(page, "client", { path: "/Interest" });
    await page.getByLabel("From:").fill("2020-01-01");
    await expect(page.getByText("#01", { exact: true })).toBeVisible();
    expect((await download(page.getByTitle("Export PDF"))).name).toMatch(
      /^Interest_Statement_client_\d{8}\.pdf$/,
    );
  });
});
