/*
 * Browser tests of money that moves in and out of a client's account: deposits, the banks that
 * take them, and withdrawals. The tests press and type as a user would, and go past the screen
 * with `callAs` to change an account or read what the broker holds. Many steps are there for their
 * timing: an answer is cut off or held, or something changes while a page or dialog is still open.
 * What was typed is expected to outlive a reload, but not a request that may already have been
 * carried out.
 */
import { readFileSync, writeFileSync } from "node:fs";
import type { Page } from "@playwright/test";
import dayjs from "dayjs";
import { grouped } from "../src/core/format/numbers";
import { today } from "../src/core/format/periods";
import { records, text } from "../src/core/read";
import {
  accountId,
  callAs,
  download,
  expect,
  PHONE,
  requestsOf,
  signIn,
  TRANSACTION_PASSWORD,
  test,
} from "./fixtures";
import { holdAnswer } from "./harness/answers";
import {
  addRiverBank,
  becomesTrue,
  button,
  enterTransactionPassword,
  expectText,
  figure,
  nextPress,
} from "./pages";

// The withdrawable balance depends on the margin of open positions.
test.use({ stillMarket: true });

const PROOF = { name: "proof.png", mimeType: "image/png", buffer: readFileSync("public/logo192.png") };

/**
 * Asks the broker afresh at each call, so two calls around an action show what it did to the
 * balance. `Number` keeps the later sums from joining texts.
 */
const balanceOf = async (username: string) => Number((await callAs(username, "load_user_balance")).balance);

/** Goes to the last step of a deposit of 2,000 to the one bank that takes it. */
async function payDeposit(page: Page): Promise<void> {
  await button(page, "2,000").click();
  await button(page, "Continue").click();
  const bank = page.getByRole("button", { name: /Net Banking/ });
  // A click needs a single match. A second active bank with Net Banking would stop the test here,
  // so a test that adds a bank has to switch the other one off.
  await expect(bank).toHaveCount(1);
  await bank.click();
  await button(page, "I've Transferred").click();
  await page.getByLabel("UTR / Reference Number").fill("412345678901");
}

test("a client deposits to a new bank with a picture as proof, and the master approves it", async ({
  page,
  otherDevice,
}) => {
  const before = await balanceOf("client");
  await signIn(page, "master", { path: "/AddBankAccount" });
  await button(page, "Save Details").click();
  await expect(page.getByLabel("Account Name")).toBeFocused();
  await addRiverBank(page);
  // Leaves River Bank as the one bank for `payDeposit`. The wait for the inactive count makes sure
  // that this is done before the client opens the deposit page.
  await page.getByRole("switch", { name: "Example Bank active" }).click();
  await enterTransactionPassword(page);
  await expect(page.getByText("1 Inactive")).toBeVisible();

  const client = await otherDevice();
  await signIn(client, "client", { path: "/Deposit" });
  // One hundredth below the limit: a check that rounded first would take 499.99 for 500 and let it
  // pass.
  await client.getByLabel("Enter Amount").fill("499.99");
  await button(client, "Continue").click();
  await expect(client.getByText("Minimum deposit amount is 500")).toBeVisible();
  const picture = client.locator("input[type=file]");
  const fillIn = async () => {
    await payDeposit(client);
    await picture.setInputFiles(PROOF);
    await expect(client.getByText(PROOF.name)).toBeVisible();
    await nextPress(client);
  };
  await fillIn();
  // 5 × 1024 × 1024 is 5,242,880, so this file is one byte too large. The valid picture chosen
  // before it still has to go out with the next submit.
  await picture.setInputFiles({ ...PROOF, name: "large.png", buffer: Buffer.alloc(5_242_881) });
  await expect(client.getByText("File size should be less than 5MB")).toBeVisible();
  // The request is cut off before it reaches the broker, but the page cannot tell this from a lost
  // answer. So it has to name the deposit and point to the list, and not report a failure. `times:
  // 1` lets the second attempt through.
  await client.route("**/add_deposit", (route) => route.abort(), { times: 1 });
  await button(client, "Submit Deposit").click();
  await expectText(client, /No answer came.* look at your deposit requests/);
  await expectText(client, "Deposit 2,000 to River Bank, UTR 412345678901");
  await expect(client.getByLabel("Enter Amount")).toHaveValue("");
  // Begun after the attempt that was cut off, so it holds just what the second one sends: one
  // upload for a double click.
  const uploads = requestsOf(client, "add_deposit");
  await fillIn();
  await button(client, "Submit Deposit").dblclick();
  await expect(client.getByLabel("Enter Amount")).toHaveValue("");
  expect(uploads).toHaveLength(1);
  await client.goto("/#/DepositList");
  await expect(client.getByRole("cell", { name: "Pending" })).toBeVisible();

  await page.goto("/#/DepositList");
  await button(page, "View").click();
  // The table gives way to cards, and the viewer stays open.
  await page.setViewportSize(PHONE.viewport);
  await expect(page.getByText("View Proof")).toBeAttached();
  const receipt = await download(button(page, "Download Image"));
  expect(receipt.name).toMatch(/^receipt_\d+\.png$/);
  expect(receipt.content.equals(PROOF.buffer)).toBe(true);
  await button(page, "Close Preview").click();
  await button(page, "Approve").click();
  await enterTransactionPassword(page);
  await expect(page.getByText("Total Approved Inward Deposits: 2,000")).toBeVisible();
  expect(await balanceOf("client")).toBe(before + 2000);
  // The client's page has stood on its list since before the approval and is not reloaded, so the
  // new status has to arrive by itself.
  await expect(client.getByRole("cell", { name: "Success" })).toBeVisible();
});

test("a proof is sent as it was chosen last, whatever becomes of its file", async ({ page }, info) => {
  await signIn(page, "client", { path: "/Deposit" });
  await payDeposit(page);
  const picture = page.locator("input[type=file]");
  const submit = button(page, "Submit Deposit");
  // As a small picture from a cloud does, which is downloaded first.
  await page.evaluate(() => {
    const { arrayBuffer } = Blob.prototype;
    // Files under 5000 bytes now wait for a `downloaded` event, and larger ones are read at once.
    // The test counts on logo192.png being below that size and logo512.png above it. A reload
    // would undo this patch.
    Blob.prototype.arrayBuffer = async function () {
      if (this.size < 5000) await new Promise((resolve) => addEventListener("downloaded", resolve));
      return arrayBuffer.call(this);
    };
  });
  await picture.setInputFiles(PROOF);
  await submit.click();
  await expectText(page, /^Not sent: the screenshot is still being read/);

  const content = readFileSync("public/logo512.png");
  const file = info.outputPath("latest १.png");
  writeFileSync(file, content);
  await picture.setInputFiles(file);
  // Overwriting the file before its name shows could change it while the page has yet to read it.
  await expect(page.getByText("latest १.png")).toBeVisible();
  writeFileSync(file, "changed");
  // The read of the first picture now ends after that of the second. This late result must not
  // replace the newer choice.
  await page.evaluate(() => dispatchEvent(new Event("downloaded")));
  await picture.setInputFiles({ name: "photo.heic", mimeType: "image/heic", buffer: Buffer.alloc(6000) });
  await expectText(page, /^This file is not an image/);
  await expect(page.getByText("latest १.png")).toBeVisible();
  await submit.click();
  await expectText(page, "Deposit Submitted");
  const { deposit } = await callAs("client", "load_deposit");
  // In a data URL the base64 follows a comma, and base64 itself contains none, so the last part is
  // the bare content.
  const sent = text(records(deposit)[0]?.base64).split(",").at(-1);
  expect(sent === content.toString("base64")).toBe(true);
});

test("a deposit goes on after the page was dropped, for this account, until it is sent or left", async ({
  page,
}) => {
  const amount = page.getByLabel("Enter Amount");
  const utr = page.getByLabel("UTR / Reference Number");
  await signIn(page, "client", { path: "/Deposit" });
  await payDeposit(page);
  // The draft has to keep both the step that the client went back to and the reference typed on
  // the step after it.
  await button(page, "Back").click();
  // Each login loads the page anew.
  await signIn(page, "meera", { path: "/Deposit" });
  // Another account must not see the draft, nor wipe it: the client gets it back at the next
  // login.
  await expect(amount).toHaveValue("");
  await signIn(page, "client", { path: "/Deposit" });
  await expectText(page, "Amount to Transfer2,000");
  await button(page, "I've Transferred").click();
  await expect(utr).toHaveValue("412345678901");
  await page.locator("input[type=file]").setInputFiles(PROOF);
  await expect(page.getByText(PROOF.name)).toBeVisible();
  await nextPress(page);
  // The answer is not released in this test. The broker has carried out the deposit when the
  // reload drops the page, and a draft that came back would invite a second one.
  const { isHeld } = await holdAnswer(page, "add_deposit");
  await button(page, "Submit Deposit").click();
  await isHeld;
  await page.reload();
  await expect(amount).toHaveValue("");

  // Leaving for another screen gives the draft up, unlike a reload or a new login.
  await amount.fill("2000");
  await page.goto("/#/DepositList");
  await page.goto("/#/Deposit");
  await expect(amount).toHaveValue("");
});

test("a deposit that meets the end of the session goes on after the next login", async ({ page, broker }) => {
  await signIn(page, "client", { path: "/Deposit" });
  await payDeposit(page);
  await page.locator("input[type=file]").setInputFiles(PROOF);
  await expect(page.getByText(PROOF.name)).toBeVisible();
  await nextPress(page);
  // The page still takes itself for signed in, so the submit is what meets the ended session. The
  // draft has to survive that.
  broker.broker.sessions.clear();
  await button(page, "Submit Deposit").click();
  await expect(page.getByLabel("Login", { exact: true })).toBeVisible();
  await signIn(page, "client", { path: "/Deposit" });
  await expect(page.getByLabel("UTR / Reference Number")).toHaveValue("412345678901");
});

test("a bank that somebody else has switched off is not switched on again", async ({ page, otherDevice }) => {
  const bank = "Example Bank active";
  await signIn(page, "master", { path: "/BankAccount" });
  await expect(page.getByRole("switch", { name: bank })).toBeChecked();
  const colleague = await otherDevice();
  await signIn(colleague, "admin", { path: "/BankAccount" });
  await colleague.getByRole("switch", { name: bank }).first().click();
  await enterTransactionPassword(colleague);
  await expect(colleague.getByRole("switch", { name: bank }).first()).not.toBeChecked();

  // This page still offers to deactivate, as it has not taken in the colleague's change. A request
  // that merely flipped the bank would switch it on again, so the broker has to refuse it.
  await page.getByRole("switch", { name: bank }).click();
  await expectText(
    page,
    "Please enter your transaction password to deactivate this bank account (Example Bank - 500100200001).",
  );
  await expectText(page, "Deactivate Example Bank 500100200001 of master");
  await enterTransactionPassword(page);
  await expectText(page, "Somebody else has already changed this bank account.");
  await expect(page.getByRole("switch", { name: bank })).not.toBeChecked();
  await expect(figure(page, "Accounts")).toHaveText("1 0A 1I");
});

test("a bank that was closed since it was listed takes no deposit", async ({ page }) => {
  // Flips the bank at each call: off, on again, and off once more for the step back.
  const switchBank = () =>
    callAs("master", "update_bank_account", { bank_id: 1, tpassword: TRANSACTION_PASSWORD });
  const bank = page.getByRole("button", { name: /Example Bank/ });
  await signIn(page, "client", { path: "/Deposit" });
  await page.getByLabel("Enter Amount").fill("2000");
  await page.keyboard.press("Enter");
  await expect(bank).toBeVisible();
  await switchBank();
  await bank.click();
  await expectText(page, /^Example Bank takes no more payments/);
  await expect(bank).toBeHidden();

  await switchBank();
  // Stands for a return to the tab, which has to make the page look at the banks again. The
  // payment step then opens without another press.
  await page.evaluate(() => document.dispatchEvent(new Event("visibilitychange")));
  await expect(page.getByText("Transfer Payment")).toBeVisible();

  await button(page, "I've Transferred").click();
  await switchBank();
  await button(page, "Back").click();
  await expectText(page, /^Example Bank takes no more payments/);
});

test("money that has just come in can be withdrawn, and without an answer nothing is ready to be sent again", async ({
  page,
}) => {
  const user_id = await accountId("client");
  const before = await balanceOf("client");
  await signIn(page, "client", { path: "/Withdrawal" });
  for (const [amount, refusal] of [
    ["99.99", "Minimum withdrawal amount is 100"],
    ["90000000", "Insufficient balance"],
  ] as const) {
    await page.getByLabel("Enter Amount").fill(amount);
    await page.keyboard.press("Enter");
    await expectText(page, refusal);
  }
  await callAs("master", "edit_user_ledger", { user_id, type: "add_balance", amount: 1_500_000 });
  await expect(figure(page, "Available")).toHaveText(grouped(Math.trunc(before) + 1_500_000));
  // More than the old balance but less than the new one, so it passes only if the page counts the
  // money that came in. With 2500.75 before, 3500 is asked for and 1,502,500 is available.
  await page.getByLabel("Enter Amount").fill(String(Math.trunc(before) + 1000));
  await button(page, "Continue").click();
  await page.getByRole("button", { name: /^UPI/ }).click();
  await page.getByLabel("UPI ID / VPA").fill("client@bank");
  await page.route("**/add_withdrawal", (route) => route.abort());
  await button(page, "Confirm Payout").click();
  await expectText(page, /No answer came.* look at your withdrawal requests/);
  await expect(page.getByLabel("Enter Amount")).toHaveValue("");
});

test("a withdrawal that its client cancels does not stay pending in the master's open list", async ({
  page,
}) => {
  await callAs("client", "add_withdrawal", { amount: 300, withdrawal_type: "upi", upi: "wrong@bank" });
  await signIn(page, "master", { path: "/WithdrawalList" });
  // Opens the password dialog while the request is still undecided. The wait for "Cancelled" then
  // makes sure that the password is sent too late.
  await button(page, "Approve").click();
  await callAs("client", "update_withdrawal_status", { withdrawal_id: 1, status: 2 });
  await expect(page.getByText("Cancelled")).toBeVisible();
  await enterTransactionPassword(page);
  await expectText(page, "This request has already been decided.");
  await expect(button(page, "Approve")).toBeHidden();
});

test.describe("on a phone", () => {
  test.use(PHONE);

  test("a withdrawal goes on after the page was dropped, also once it was refused, but not while it is sent", async ({
    page,
  }) => {
    // The keys are the labels of the fields, so one record serves to fill in and to check. The
    // IFSC is typed last, and `isKept` waits for it in the storage, as a reload could outrun the
    // saving.
    const typed = { Amount: "300", "Account number": "500100200001", IFSC: "hdfc0001234" };
    const isKept = async () => {
      await becomesTrue(page, `Object.values(sessionStorage).join().includes("${typed.IFSC}")`);
      await page.reload();
      for (const [label, value] of Object.entries(typed))
        await expect(page.getByLabel(label)).toHaveValue(value);
    };
    await signIn(page, "client", { path: "/Withdrawal" });
    await expect(page.getByRole("main").getByRole("definition")).toHaveText(/\d/);
    for (const [label, value] of Object.entries(typed)) await page.getByLabel(label).fill(value);
    await isKept();

    await page.getByLabel("Account holder name").fill("Client");
    await page.getByLabel("Bank name").fill("Example Bank");
    // A refusal is a clear answer, so the form stays for another try. After a request without an
    // answer it has to be empty instead.
    await page.route("**/add_withdrawal", (route) => route.fulfill({ json: { error: "True" } }), {
      times: 1,
    });
    await page.keyboard.press("Enter");
    await expectText(page, "Failed to submit withdrawal request");
    await isKept();

    await expect(page.getByRole("main").getByRole("definition")).toHaveText(/\d/);
    const { isHeld } = await holdAnswer(page, "add_withdrawal");
    await button(page, "Request withdrawal").tap();
    await isHeld;
    await page.reload();
    for (const label of Object.keys(typed)) await expect(page.getByLabel(label)).toHaveValue("");
  });

  test("withdrawals are requested, cancelled, approved and rejected, each on its own row", async ({
    page,
    broker,
  }) => {
    const before = await balanceOf("client");
    // Finds a row by its amount, which works because the three amounts differ.
    const card = (amount: string) => page.getByRole("article").filter({ hasText: `−${amount}` });
    await signIn(page, "client", { path: "/Withdrawal" });
    // The order gives the ids: 400 is requested second and is therefore withdrawal #2 below.
    for (const amount of ["300", "400", "500"]) {
      await expect(page.getByRole("main").getByRole("definition")).toHaveText(/\d/);
      await page.getByLabel("Amount").fill(amount);
      await page.getByRole("radiogroup").getByText("UPI").tap();
      await page.getByLabel("UPI ID").fill("client@bank");
      await page.keyboard.press("Enter");
      await expect(page.getByLabel("Amount")).toHaveValue("");
      await nextPress(page);
    }
    // The money leaves the balance at the request: 300 + 400 + 500 = 1200. The cancelled 300 and
    // the rejected 500 come back, so just 400 is missing at the end.
    expect(await balanceOf("client")).toBe(before - 1200);
    await page.getByRole("link", { name: "Withdrawal history" }).tap();
    await nextPress(page);
    await card("300").getByRole("button", { name: "Cancel Request" }).tap();
    await page.getByRole("dialog").getByRole("button", { name: "Cancel Request" }).tap();
    await expect(card("300")).toContainText("Rejected");

    // The list opens with the last seven days, whatever the day of the week.
    for (const request of broker.broker.table<{ date_created: string }>("withdrawals").values())
      request.date_created = dayjs(today()).subtract(6, "day").format("YYYY-MM-DD HH:mm:ss");
    // This login comes after the dates were moved, so the list loads with them. Six days back is
    // the first day of a seven-day span that ends today.
    await signIn(page, "master", { path: "/WithdrawalList" });
    await card("400").getByRole("button", { name: "Approve" }).tap();
    await expectText(page, /^Please enter your Transaction Password to approve withdrawal #2/);
    await expectText(page, "Approve withdrawal #2 of 400 by client");
    await enterTransactionPassword(page);
    await expect(card("400")).toContainText("Success");
    await nextPress(page);
    await card("500").getByRole("button", { name: "Reject" }).tap();
    await enterTransactionPassword(page);
    await expect(card("500")).toContainText("Rejected");
    expect(await balanceOf("client")).toBe(before - 400);
    expect(JSON.stringify(await callAs("client", "load_ledger"))).toContain("Wallet withdrawal");
    const again = { withdrawal_id: 2, status: 1, tpassword: TRANSACTION_PASSWORD };
    // The same request fails for two reasons: `master` may decide but comes too late, while
    // `master2` is told that it may not decide.
    await expect(callAs("master", "update_withdrawal_status", again)).rejects.toThrow("already been decided");
    await expect(callAs("master2", "update_withdrawal_status", again)).rejects.toThrow("may not decide");
  });
});
