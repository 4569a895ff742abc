/*
 * Plays users who type and click faster than the page or the backend answers, and checks that no
 * figure is lost, doubled or joined to another. `typeOn` sends the keys without waiting, `open`
 * slows the processor, and `answerLate`, `holdAnswer` and `refuseOnce` decide when and how the
 * backend replies. What left the page is read from the list that `requestsOf` fills, which must be
 * set up before the first request that counts. Two tables, `SENT_FORMS` and `CORRECTIONS`, turn
 * one scenario each into a test per form or case.
 */
import type { Locator, Page } from "@playwright/test";
import type { Operation } from "../src/core/api/contract.ts";
import { record, records } from "../src/core/read.ts";
import { accountId, callAs, expect, requestsOf, signIn, TRANSACTION_PASSWORD, test } from "./fixtures";
import { holdAnswer } from "./harness/answers";
import {
  accountRow,
  becomesTrue,
  chooseAccount,
  expectText,
  fillInBank,
  nextPress,
  orderPanel,
  placeOf,
  priceChart,
  rowsOf,
  watchRow,
} from "./pages";

/** Types as a quick user does, who waits for nothing. */
async function typeOn(page: Page, ...keys: string[]): Promise<void> {
  // A word of two or more characters with a capital in front is pressed as a named key, such as
  // "Tab" or "Enter"; anything else is typed letter by letter. Names to be typed therefore start
  // in lower case: "Zinc" would be taken for a key and fail.
  for (const key of keys)
    if (key.length > 1 && /^[A-Z]/.test(key)) await page.keyboard.press(key, { delay: 60 });
    else await page.keyboard.type(key, { delay: 120 });
}

/** Answers this operation only after `delay` milliseconds. */
const answerLate = (page: Page, operation: string, delay: number) =>
  page.route(`**/${operation}`, async (route) => {
    // The request itself waits here and reaches the backend late, so the page stays in its sending
    // state for at least this long.
    await new Promise((resolve) => setTimeout(resolve, delay));
    await route.continue();
  });

/** A signed-in page on a slow computer. */
async function open(page: Page, username: string, path?: string): Promise<void> {
  // Signs in at full speed and only then slows the processor to a quarter, so the sign-in does not
  // eat up the test's time.
  await signIn(page, username, { path });
  const browser = await page.context().newCDPSession(page);
  await browser.send("Emulation.setCPUThrottlingRate", { rate: 4 });
}

test("orders typed at once, one behind the other, leave as they were typed", async ({ page }) => {
  const sent = requestsOf(page, "buy_sell");
  await open(page, "meera");
  await watchRow(page, "GOLD").locator("td").nth(1).click();
  // 800 ms leave room to type "0.2" while the first order is still under way: three characters at
  // 120 ms take about 360 ms.
  await answerLate(page, "buy_sell", 800);
  await typeOn(page, "+", "0.12", "Tab", "Enter");
  // While the first is being sent, and when it was executed.
  await typeOn(page, "0.2");
  await expect(orderPanel(page).getByText("Processing Order...")).toBeHidden();
  // The 5 has to join the "0.2" that was typed during the sending, which makes 0.25. Had the end
  // of the first order selected or emptied the field, the second order would be for 5 lots.
  await typeOn(page, "5", "Tab", "Enter");
  await expect
    .poll(() => sent.map(({ qty_order, type }) => [qty_order, type]))
    .toEqual([
      ["0.12", "0"],
      ["0.25", "0"],
    ]);
  await expect(orderPanel(page).getByText("Processing Order...")).toBeHidden();
  await typeOn(page, "-", "0.3", "Tab", "Enter");
  // "-" opens the other side: its order carries type "1", where those typed after "+" carry "0".
  await expect.poll(() => sent.at(-1)).toMatchObject({ qty_order: "0.3", type: "1" });
});

for (const isClicked of [false, true])
  test(`Enter closes the message about the last order and sends no other${isClicked ? ", also after a click on it" : ""}`, async ({
    page,
  }) => {
    const sent = requestsOf(page, "buy_sell");
    await signIn(page, "meera");
    await watchRow(page, "GOLD").getByRole("button", { name: /^Buy/ }).click();
    // The message would go by itself after 1.5 s, which can be before the Enter on a busy machine.
    await page.evaluate(() => {
      // Keeps the real timer in a local name. Once `window.setTimeout` is replaced, `slow` would
      // otherwise call itself without end. Waits of exactly 1500 ms become a minute, and others
      // stay as they are.
      const { setTimeout } = window;
      const slow = (run: TimerHandler, wait = 0, ...values: unknown[]) =>
        setTimeout(run, wait === 1500 ? 60_000 : wait, ...values);
      Object.assign(window, { setTimeout: slow });
    });
    // Holds the order so that "0.2" is typed before the message appears and is already in the
    // field when Enter closes it.
    const answer = await holdAnswer(page, "buy_sell");
    await typeOn(page, "0.12", "Tab", "Enter", "0.2");
    answer();
    const message = page.getByText("ORDER EXECUTED!");
    await message.waitFor();
    if (isClicked) await message.click();
    // Enter goes to the message, and the 5 goes on behind "0.2" to give 0.25.
    await typeOn(page, "Enter", "5");
    await expect(message).toBeHidden();
    const lots = orderPanel(page).getByLabel("Lot", { exact: true });
    await expect(lots).toHaveValue("0.25");
    // Elsewhere what is typed after Enter replaces the figure.
    await typeOn(page, "Enter", "1");
    await expect(lots).toHaveValue("1");
    // Two more Enters have been pressed since the order, yet the list may still hold nothing but
    // the 0.12.
    expect(sent).toMatchObject([{ qty_order: "0.12" }]);
  });

test("symbols are added by name and Enter, one behind the other", async ({ page }) => {
  const sent = requestsOf(page, "add_watchlist");
  await open(page, "meera", "/Watchlist");
  await page.keyboard.press("Shift+A");
  const field = page.getByRole("combobox", { name: "Find a symbol to add" });
  await expect(field).toBeFocused();
  // With results half a second late, Enter comes before the list for the name is there. The page
  // has to remember the choice and still add zinc before nickel.
  await answerLate(page, "search_watchlist", 500);
  await typeOn(page, "zinc", "Enter", "nickel", "Enter");
  const names = () => sent.map(({ symbol }) => record(symbol).symbol_display);
  await expect.poll(names).toEqual(["ZINC", "NICKEL"]);
  await expect(watchRow(page, "NICKEL")).toBeVisible();
  // By mouse the next name replaces the last too.
  await page
    .getByRole("option", { name: /^NICKEL/ })
    .first()
    .click();
  await typeOn(page, "lead");
  await expect(field).toHaveValue("lead");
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
  // The refused price stays in view and has the focus, although Enter was pressed one Tab further
  // on.
  await expect(panel.getByLabel("Price", { exact: true })).toHaveValue("999999");
  await expect(panel.getByLabel("Price", { exact: true })).toBeFocused();
  // Many click into the field all the same.
  await panel.getByLabel("Price", { exact: true }).click();
  // Must replace the refused price. Added behind it, the figure would be 99999950000.
  await typeOn(page, "50000", "Tab", "Enter");
  await expect.poll(() => sent.at(-1)).toMatchObject({ qty_order: "0.1", price: "50000" });
});

test("the correction of a refused amount takes its place, wherever Enter was pressed", async ({ page }) => {
  const posted = requestsOf(page, "edit_user_ledger");
  await open(page, "master", "/UserList");
  // Answers the first posting in place of the backend and lets the next one through. Both appear
  // in `posted`, since the page sent both.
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
  // Typed without a click into the field: after the refusal the focus has to be back in the
  // amount, with 700000 ready to be replaced.
  await typeOn(page, "70000");
  await page.getByRole("button", { name: "Add", exact: true }).click();
  await expect.poll(() => posted.map(({ amount }) => Number(amount))).toEqual([700_000, 70_000]);

  await nextPress(page);
  await asha.getByRole("button", { name: "More Options" }).click();
  await page.getByRole("menuitem", { name: "SETTLE EXTRA BALANCE" }).click();
  // Enter is pressed in the password field, two Tabs behind the amount. The 1250 typed next must
  // nevertheless replace "12,50" and not end up in the password.
  await typeOn(page, "12,50", "Tab", "Tab", TRANSACTION_PASSWORD, "Enter");
  await typeOn(page, "1250");
  await expect(page.getByLabel("Settlement Amount")).toHaveValue("1250");
});

// Each row holds the words for the title, the page, the way to the form and the name of its
// button. The same posting is tried from both places because the form is reached differently.
for (const [place, path, openForm, button] of [
  ["ledger", "/Ledger", (page: Page) => chooseAccount(page, "asha"), "Commit Ledger Entry"],
  [
    "client list",
    "/UserList",
    (page: Page) => accountRow(page, "asha").getByTitle("Click to Edit Ledger/Balance").first().click(),
    "Add",
  ],
] as const)
  test(`behind a refused posting with a comment the next figure is the amount, from the ${place}`, async ({
    page,
  }) => {
    const posted = requestsOf(page, "edit_user_ledger");
    await open(page, "master", path);
    // `refuseOnce` is a constant declared further down. That works because a test's body runs
    // after the whole module has loaded; a call outside a test up here would throw.
    await refuseOnce(page, "edit_user_ledger", "The deposit limit has been reached.");
    await openForm(page);
    await page.locator("[name=amount]").click();
    await typeOn(page, "33000", "Tab", "chq 33");
    await page.getByRole("button", { name: button, exact: true }).click();
    await expectText(page, "The deposit limit has been reached.");
    await nextPress(page);
    // The last field used was the comment, but the correction belongs to the amount. The comment
    // has to survive, so the second posting is 3300 with "chq 33" again.
    await typeOn(page, "3300");
    await page.getByRole("button", { name: button, exact: true }).click();
    await expect
      .poll(() => posted.map(({ amount, comment }) => [amount, comment]))
      .toEqual([
        [33_000, "chq 33"],
        [3300, "chq 33"],
      ]);
  });

test("an amount typed behind a debit is another debit", async ({ page }) => {
  const posted = requestsOf(page, "edit_user_ledger");
  await open(page, "master", "/Ledger");
  await chooseAccount(page, "asha");
  await page.getByText("DEBIT (-)").click();
  await page.getByPlaceholder("Enter statement value").click();
  await typeOn(page, "500", "Enter");
  await expectText(page, "Debit 500 from asha");
  // Nothing chooses the debit a second time. If the form fell back to a credit after posting, this
  // entry would go out with another type.
  await typeOn(page, "600", "Enter");
  await expect
    .poll(() => posted.map(({ amount, type }) => [amount, type]))
    .toEqual([
      [500, "remove_balance"],
      [600, "remove_balance"],
    ]);
});

test("limit orders typed one behind the other do not run together", async ({ page }) => {
  const sent = requestsOf(page, "buy_sell");
  await open(page, "meera");
  await watchRow(page, "GOLD").getByRole("button", { name: /^Buy/ }).click();
  await orderPanel(page).getByLabel("Select Type").selectOption("limit");
  await orderPanel(page).getByLabel("Lot", { exact: true }).click();
  // Held so that the whole second order is typed while the first has no answer yet.
  const answer = await holdAnswer(page, "buy_sell");
  await typeOn(page, "0.1", "Tab", "50000", "Tab", "Enter");
  await typeOn(page, "0.2", "Tab", "50100", "Tab", "Enter");
  // The second Enter comes too early and is turned down with a message, but 0.2 and 50100 stay in
  // the fields. After the release a single Enter sends them.
  await expectText(page, /^Not sent: /);
  answer();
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

test("a row that is gone keeps its place under a hand that is on its way, and no press reaches it", async ({
  page,
}) => {
  await signIn(page, "meera", { path: "/Position" });
  const rows = rowsOf(page, "Open positions");
  // Orders the rows by name, so that moving prices do not shuffle them while places are compared.
  await page.getByRole("columnheader", { name: "Symbol" }).getByRole("button").click();
  const symbols = () => rows.locator("td:first-child").allInnerTexts();
  const { x, y } = await placeOf(rows.nth(1).getByRole("button", { name: "SQ OFF" }));
  const before = await symbols();
  const { standing = [] } = await callAs("meera", "load_position");
  // The first cell can hold several lines, and the symbol is the first of them. This finds the
  // position behind the second row, the one the mouse will rest on.
  const closed = records(standing).find(({ symbol }) => symbol === before[1]?.split("\n")[0]);
  await callAs("meera", "sq_single", { standing_id: closed?.id });
  // Keeps the hand moving until the row turns inert. The random part, up to 5 pixels, makes each
  // try a real movement, since the page may not notice a mouse that is put where it already is.
  await expect(async () => {
    await page.mouse.move(x + 5 + Math.random() * 5, y + 5);
    await expect(rows.nth(1)).toHaveAttribute("inert", { timeout: 100 });
  }).toPass({ intervals: [200] });
  // The closed position still takes up its row, so the ones below have not moved up under the
  // mouse. The click that follows lands on its dead button and may open no dialog.
  expect(await symbols()).toEqual(before);
  await page.mouse.click(x + 5, y + 5);
  await expect(page.getByRole("dialog")).toHaveCount(0);
  // It goes although the mouse stays.
  await expect(rows).toHaveCount(before.length - 1);
});

/**
 * Gives one refusal in the backend's own form, where `error` is the text "True". The request never
 * reaches the backend, and the next one goes through as usual.
 */
const refuseOnce = (page: Page, operation: string, message: string) =>
  page.route(`**/${operation}`, (route) => route.fulfill({ json: { error: "True", message } }), { times: 1 });

/**
 * Opens the settings through the page's own global function, which exists only after the page has
 * set it up. The function takes no argument, so `user_id` has to be set before the call. The wait
 * at the end keeps the caller from typing before the account is loaded.
 */
async function openAccountSettings(page: Page, username: string): Promise<void> {
  await becomesTrue(page, "window.EditUserOpen");
  await page.evaluate(`window.user_id = ${await accountId(username)}; window.EditUserOpen()`);
  // It is read by the operation that also edits the account.
  await expectText(page, "Dollar rate: 84");
}

/**
 * One form for the test of repeated sending: who opens it, where, and how it is filled in. `fill`
 * has to stop just before the last button and leave no required field empty, since the test counts
 * invalid fields as a failure.
 */
interface SentForm {
  username: string;
  path?: string;
  operation: Operation;
  fill: (page: Page) => Promise<void>;
  button: string;
}

/**
 * Returns a function of the page, so that it can stand as a `fill` itself or be called inside one.
 * Labels have to match in full: "Lot" does not find "Lot Size".
 */
const fillIn = (fields: Record<string, string>) => async (page: Page) => {
  for (const [label, value] of Object.entries(fields))
    await page.getByLabel(label, { exact: true }).fill(value);
};

const SENT_FORMS: Record<string, SentForm> = {
  "an order": {
    username: "meera",
    operation: "buy_sell",
    async fill(page) {
      await watchRow(page, "GOLD").getByRole("button", { name: /^Buy/ }).click();
      await fillIn({ Lot: "0.1" })(page);
    },
    button: "Submit Order",
  },
  "a cash voucher": {
    username: "master",
    path: "/CashLedger",
    operation: "edit_user_ledger",
    async fill(page) {
      await chooseAccount(page, "asha");
      await fillIn({ "Cash Amount": "500" })(page);
    },
    button: "CASH IN",
  },
  "a ledger entry": {
    username: "master",
    path: "/Ledger",
    operation: "edit_user_ledger",
    async fill(page) {
      await chooseAccount(page, "asha");
      await page.getByPlaceholder("Enter statement value").fill("500");
    },
    button: "Commit Ledger Entry",
  },
  "a new account": {
    username: "super",
    path: "/CreateMaster",
    operation: "create_master",
    async fill(page) {
      for (const name of ["username", "name", "password"])
        await page.locator(`[name=${name}]`).fill("mohan1");
    },
    button: "Create Master",
  },
  "a rule": {
    username: "master",
    path: "/Rules",
    operation: "add_rules",
    fill: fillIn({ "Rule Message": "No scalping" }),
    button: "Save Rule",
  },
  "a bank": {
    username: "master",
    path: "/AddBankAccount",
    operation: "create_bank_account",
    fill: fillInBank,
    button: "Save Details",
  },
  "a dollar rate": {
    username: "master",
    operation: "edit_user",
    // The settings open over whatever page comes after the sign-in, so no path is given.
    async fill(page) {
      await openAccountSettings(page, "client");
      await fillIn({ "New dollar rate": "85" })(page);
    },
    button: "SUBMIT",
  },
  "a withdrawal": {
    username: "client",
    path: "/Withdrawal",
    operation: "add_withdrawal",
    // The form goes in steps: the amount, then the way of payment, then the details. The button
    // that sends appears under its name only at the end.
    async fill(page) {
      await fillIn({ "Enter Amount": "500" })(page);
      await page.getByRole("button", { name: "Continue" }).click();
      await page.getByRole("button", { name: /^UPI/ }).click();
      await page.getByLabel("UPI ID / VPA").fill("client@bank");
    },
    button: "Confirm Payout",
  },
};

for (const [title, { username, path, operation, fill, button }] of Object.entries(SENT_FORMS))
  test(`${title} that is on its way is neither sent again nor called incomplete`, async ({ page }) => {
    await signIn(page, username, { path });
    await fill(page);
    // Set up after the filling in. The settings form reads the account through `edit_user`, and
    // that read would otherwise be counted as a second sending and be held as well.
    const sent = requestsOf(page, operation);
    const answer = await holdAnswer(page, operation);
    const incomplete: string[] = [];
    await page.exposeFunction("noteIncomplete", (field: string) => incomplete.push(field));
    // Listens in the capture phase, because "invalid" events do not bubble up to the window. Each
    // one calls back into the test with the field's name.
    await page.evaluate(`addEventListener("invalid", ({ target }) => noteIncomplete(target.name), true)`);
    // Its name changes while it is busy.
    const submit = await page.getByRole("button", { name: button }).first().elementHandle();
    // The first Enter sends the form, and the other two come while the answer is held. The focus
    // is put back on the button before each, wherever the sending has moved it.
    for (let press = 0; press < 3; press++) {
      await submit?.focus();
      await page.keyboard.press("Enter");
      await nextPress(page);
    }
    expect(await page.locator("#toasts [role=alert]").allInnerTexts()).toEqual([]);
    await expect(page.locator("[aria-invalid=true]")).toHaveCount(0);
    expect(incomplete).toEqual([]);
    expect(sent).toHaveLength(1);
    answer();
    // The release brings exactly one message, so the two extra presses have not queued anything.
    await expect(page.locator("#toasts [role=alert]")).toHaveCount(1);
  });

/**
 * One way in which a field comes to hold an old figure before the user clicks into it. `sent`
 * lists the requests in order and in full number, each with just the properties that matter,
 * including reads made by the same operation.
 */
interface Correction {
  title: string;
  username: string;
  path?: string;
  operation: Operation;
  field: string;
  /** Types the figures, with a click into the field before each. */
  work: (page: Page, field: Locator) => Promise<void>;
  sent: object[];
}

const CORRECTIONS: Correction[] = [
  {
    title: "Enter has saved",
    username: "admin",
    path: "/OptionSellMargin",
    operation: "option_sell_margin_set",
    field: "INDIA50 sell margin per lot",
    async work(page, field) {
      await field.click();
      await typeOn(page, "45000", "Enter");
      await expectText(page, /45,000$/);
      await field.click();
      await typeOn(page, "48000", "Enter");
    },
    sent: [{ margin: "45000" }, { margin: "48000" }],
  },
  {
    title: "another control was used meanwhile",
    username: "admin",
    path: "/Symbols",
    operation: "edit_user_symbols",
    field: "Max Qty / Order",
    // Choosing a status takes the focus away from the field. The click that comes back to it must
    // select the old quantity again, so that 50 replaces it.
    async work(page, field) {
      await page.getByRole("button", { name: "Edit", exact: true }).first().click();
      await field.click();
      await page.getByLabel("Status").focus();
      await page.getByLabel("Status").selectOption("0");
      await field.click();
      await typeOn(page, "50", "Enter");
    },
    sent: [{ qty_per_order: 50 }],
  },
  {
    title: "the backend has refused",
    username: "master",
    operation: "edit_user",
    field: "New LIMIT %",
    async work(page, field) {
      await openAccountSettings(page, "client");
      // Installed after the settings have loaded, because loading uses the same operation and
      // would use up the single refusal.
      await refuseOnce(page, "edit_user", "Not accepted");
      await field.click();
      await typeOn(page, "50000", "Enter");
      await expectText(page, "Not accepted");
      await expect(field).toHaveValue("50000");
      await field.click();
      await typeOn(page, "5000", "Enter");
    },
    sent: [{ type: "dollar_rate_info" }, { limit_p: "50000" }, { limit_p: "5000" }],
  },
  {
    title: "Tab has led past it",
    username: "master",
    path: "/UserList",
    operation: "edit_user_ledger",
    field: "Amount",
    async work(page, field) {
      await accountRow(page, "asha").getByTitle("Click to Edit Ledger/Balance").first().click();
      // The form opens with the focus in a field, and Tab moves it on. The later click has to
      // select as if the field had never been visited.
      await typeOn(page, "Tab");
      await field.click();
      await typeOn(page, "500");
      await page.getByRole("button", { name: "Add", exact: true }).click();
    },
    sent: [{ amount: 500 }],
  },
];

for (const { title, username, path, operation, field, work, sent } of CORRECTIONS)
  test(`a click selects what stands in a field when ${title}`, async ({ page }) => {
    // Listens from before the sign-in, which is why the list for the account settings begins with
    // the read of type "dollar_rate_info".
    const requests = requestsOf(page, operation);
    await open(page, username, path);
    await work(page, page.getByLabel(field).first());
    await expect.poll(() => requests).toMatchObject(sent);
  });

test("a date that lies ahead until its year is typed becomes the one that was typed", async ({ page }) => {
  await open(page, "client", "/Trade");
  const day = page.getByLabel("From:");
  // Counted from today, so the test does not age. December 31 of this year still lies ahead on
  // nearly every day, while that of last year is past.
  const lastYear = new Date().getFullYear() - 1;
  await day.focus();
  // The keys go month, day, year. The date is complete only with the last digit, and the page must
  // not correct it before that.
  for (const key of `1231${lastYear}`) await page.keyboard.press(key);
  await page.keyboard.press("Tab");
  await expect(day).toHaveValue(`${lastYear}-12-31`);
});

test("a figure goes on where it was typed when an alert or a guide has come between", async ({ page }) => {
  // Starts listening before the page opens, since a request made earlier would be missed. The
  // alert is created only after the page has begun to ask for alerts.
  const isListening = page.waitForRequest("**/get_global_alert");
  await open(page, "meera");
  await isListening;
  await watchRow(page, "GOLD").locator("td").nth(1).click();
  await typeOn(page, "+", "0.1");
  await callAs("master", "create_global_alert", { title: "Holiday", message: "Closed on Friday" });
  const read = page.getByRole("button", { name: /I Have Read/ });
  await read.waitFor();
  await nextPress(page);
  await read.click();
  await expect(read).toBeHidden();
  // Nothing is clicked in between, so the focus must return to the lot field with the cursor at
  // the end: 0.1 and 5 give 0.15. After the guide the 2 makes it 0.152.
  await typeOn(page, "5");
  const lots = orderPanel(page).getByLabel("Lot", { exact: true });
  await expect(lots).toHaveValue("0.15");

  await becomesTrue(page, "window.StartTour");
  await page.evaluate("window.StartTour('client-basics')");
  const guide = page.getByRole("dialog", { name: "Welcome", exact: true });
  await guide.waitFor();
  await page.keyboard.press("Escape");
  await expect(guide).toBeHidden();
  await typeOn(page, "2");
  await expect(lots).toHaveValue("0.152");
});

test("the second click into a field sets the cursor", async ({ page }) => {
  await signIn(page, "admin", { path: "/Symbols" });
  await page.getByRole("button", { name: "Edit", exact: true }).first().click();
  const margin = page.getByLabel("Margin Requirement");
  await margin.fill("1200");
  // Leaves the margin field, so that the next click into it counts as the first one and selects
  // the 1200.
  await page.getByLabel("Lot Size").click();
  await margin.click();
  // Clicks 190 pixels from the left edge, to the right of the short figure, which puts the cursor
  // at its end. Were the text still selected, the 5 would replace it instead of making 12005.
  await margin.click({ position: { x: 190, y: 10 } });
  await typeOn(page, "5");
  await expect(margin).toHaveValue("12005");
});

test("a refusal leaves the correction where it was typed, also after a click on the button", async ({
  page,
}) => {
  const sent = requestsOf(page, "edit_user");
  await open(page, "master");
  await openAccountSettings(page, "client");
  await page.getByRole("button", { name: "EDIT PASSWORD" }).click();
  await page.getByLabel("Investor Password").click();
  await typeOn(page, "abc");
  await page.getByRole("button", { name: "Confirm Changes" }).click();
  await expectText(page, "The password must have at least 6 characters.");
  // The click on the button took the focus away, yet the correction is typed without another
  // click. It has to replace "abc" in the investor's field and leave the other password empty.
  await typeOn(page, "abcdef7");
  await nextPress(page);
  await page.getByRole("button", { name: "Confirm Changes" }).click();
  await expect
    .poll(() => sent)
    .toMatchObject([
      { type: "dollar_rate_info" },
      { password: "", investorPassword: "abc" },
      { password: "", investorPassword: "abcdef7" },
    ]);
});

test("one-click orders: a double click is one, steady clicks each count, and the volume stays", async ({
  page,
}) => {
  const sent = requestsOf(page, "buy_sell");
  await signIn(page, "meera", { path: "/Chart" });
  // `button` is what the picker's button reads at that moment: "Select symbol" at first, and
  // "GOLD" once gold is chosen.
  const choose = async (button: string, symbol: string) => {
    await page.getByRole("button", { name: button, exact: true }).click();
    // The key that chooses the symbol closes the picker.
    await typeOn(page, symbol);
    // Waits for a count that does not begin with 0, so that Enter meets a list with something to
    // choose.
    await expect(page.getByRole("status").filter({ hasText: /^[1-9]\d* symbol/ })).toBeVisible();
    await typeOn(page, "Enter");
    await expect(page.getByRole("dialog")).toBeHidden();
  };
  await choose("Select symbol", "gold");
  await priceChart(page).click({ button: "right" });
  await page.getByRole("menuitem", { name: /^One Click Trading/ }).click();
  const panel = page.getByRole("group", { name: "One Click Trading" });
  const buy = panel.getByRole("button", { name: /^BUY/ });
  await panel.getByLabel("Volume", { exact: true }).fill("0.1");
  // Changes the symbol after the volume was set. The order below must be for silver and still for
  // 0.1 lots.
  await choose("GOLD", "silver");
  await buy.dblclick();
  await expectText(page, /^BUY .* executed\.$/);
  // Leaves time for a second order to show up before the count is checked; right after the message
  // it might not have left yet.
  await nextPress(page);
  expect(sent).toMatchObject([{ qty_order: "0.1", symbol: "SILVER" }]);
  for (let click = 0; click < 2; click++) {
    await buy.click();
    await nextPress(page);
  }
  // One order from the double click and two from the steady clicks.
  expect(sent).toHaveLength(3);

  const answer = await holdAnswer(page, "buy_sell");
  await buy.click();
  // While an order is under way neither side can be pressed, and the answer frees the buttons
  // again. That order brings the total to 4.
  await expect(buy).toBeDisabled();
  await expect(panel.getByRole("button", { name: /^SELL/ })).toBeDisabled();
  answer();
  await expect(buy).toBeEnabled();
  expect(sent).toHaveLength(4);
});
