/** Locators and small steps that several journeys share. */
import type { Locator, Page } from "@playwright/test";
import { expect, PASSWORD, TRANSACTION_PASSWORD } from "./fixtures";

export const button = (scope: Page | Locator, name: string | RegExp) =>
  scope.getByRole("button", { name, exact: true });

export const expectText = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text).first()).toBeVisible();

/** The value of a summary card. */
export const figure = (page: Page, label: string) => page.locator(`main dt:text-is("${label}") + dd`);

/** The body rows of the table with this name. */
export const rowsOf = (page: Page, table: string) =>
  page.getByRole("table", { name: table }).locator("tbody tr");

/** The table row that links to this account. */
export const accountRow = (page: Page, username: string) =>
  page.getByRole("row").filter({ has: button(page, username) });

/** By selector, since the page has no roles while an overlay covers it. */
export const watchRows = (page: Page) => page.locator("main table[aria-label=Watchlist] tbody tr");

export const watchRow = (page: Page, symbol: string) => watchRows(page).filter({ hasText: symbol });

export const orderPanel = (page: Page) => page.getByRole("dialog", { name: "Order" });

export const priceChart = (page: Page) => page.getByRole("img", { name: /^Price chart of/ });

export const signInButton = (page: Page) => page.getByRole("button", { name: "Sign In" });

/** Waits for an expression on the page. `waitForFunction` would need a policy that allows `eval`. */
export const becomesTrue = (page: Page, expression: string) =>
  expect.poll(() => page.evaluate(`Boolean(${expression})`)).toBe(true);

/** Waits until a button that was just used takes another press: no sooner than half a second after the last. */
export const nextPress = (page: Page) => page.waitForTimeout(600);

/** Where a control is once it stands still: a dialog grows as it opens, and a list's first row may just be leaving. */
export async function placeOf(control: Locator) {
  const place = { x: 0, y: 0, width: 0, height: 0 };
  await expect(async () => {
    await control.scrollIntoViewIfNeeded();
    Object.assign(place, await control.boundingBox());
    expect(place.width).toBeGreaterThan(0);
  }).toPass();
  return place;
}

/**
 * Clicks twice in one place, 0.3 s apart by the clicks' own times, however busy the machine is. `between` waits for what
 * the first click brings about.
 */
export async function doubleClick(control: Locator, between: () => Promise<void>): Promise<void> {
  const { x, y, width, height } = await placeOf(control);
  const page = control.page();
  const mouse = await page.context().newCDPSession(page);
  const click = async (clickCount: number, timestamp: number) => {
    const at = { x: x + width / 2, y: y + height / 2, button: "left", clickCount, timestamp } as const;
    await mouse.send("Input.dispatchMouseEvent", { type: "mousePressed", ...at });
    await mouse.send("Input.dispatchMouseEvent", { type: "mouseReleased", ...at });
  };
  const start = Date.now() / 1000;
  await click(1, start);
  await between();
  await click(2, start + 0.3);
}

/** Presses where the control is now, at the very moment in which `text` appears. */
export async function pressAsItShows(control: Locator, text: string): Promise<void> {
  const { x, y, width, height } = await placeOf(control);
  const press = ({ clientX, clientY, text }: { clientX: number; clientY: number; text: string }) => {
    const observer = new MutationObserver(() => {
      if (!document.body.textContent.includes(text)) return;
      observer.disconnect();
      const target = document.elementFromPoint(clientX, clientY);
      const event = { clientX, clientY, detail: 1, bubbles: true, cancelable: true };
      for (const type of ["pointerdown", "pointerup"]) target?.dispatchEvent(new PointerEvent(type, event));
      target?.dispatchEvent(new MouseEvent("click", event));
    });
    observer.observe(document.body, { childList: true, subtree: true });
  };
  await control.page().evaluate(press, { clientX: x + width / 2, clientY: y + height / 2, text });
}

/** Answers the dialog that guards an action. */
export async function enterTransactionPassword(page: Page): Promise<void> {
  await page.getByRole("dialog").locator("input[type=password]").fill(TRANSACTION_PASSWORD);
  await page.keyboard.press("Enter");
}

/** Chooses the account whose ledger or cash book is shown. */
export async function chooseAccount(page: Page, username: string): Promise<void> {
  await page.locator("main").getByLabel("Account", { exact: true }).click();
  await page.keyboard.type(username);
  await page.getByRole("option").filter({ hasText: username }).first().click();
}

/** Fills in a "Create ..." form and submits it with a double click, which must create one account. */
export async function sendAccount(page: Page, username: string): Promise<void> {
  await page.locator("[name=username]").fill(username);
  await page.locator("[name=name]").fill(`New ${username}`);
  await page.locator("[name=password]").fill(PASSWORD);
  await page.locator("main button[type=submit]").dblclick();
}

export async function submitAccount(page: Page, username: string): Promise<void> {
  await sendAccount(page, username);
  // The form is ready for the next account before the answer.
  await expectText(page, new RegExp(`^(Sent: )?Create the \\w+ ${username}\\b`));
}

const PARENT_PICKERS = ["Parent Admin", "Target Super", "Master Target", "Broker (Optional)"];

/** As the owner, creates a super, a master, a broker and a client below an admin. `chain` names all five. */
export async function createChain(page: Page, chain: readonly string[]): Promise<void> {
  for (const [depth, level] of ["Super", "Master", "Broker", "User"].entries()) {
    await page.goto(`/#/Create${level}`);
    await expect(page.getByRole("heading", { name: `Create ${level}` })).toBeVisible();
    for (const [index, picker] of PARENT_PICKERS.slice(0, depth + 1).entries()) {
      await page.getByRole("combobox", { name: picker }).click();
      await page.getByRole("option", { name: chain[index] }).click();
      // The next picker can lie where the option was.
      await nextPress(page);
    }
    await submitAccount(page, chain[depth + 1] ?? "");
  }
}

/** On "/AddBankAccount", as a master. */
export async function fillInBank(page: Page): Promise<void> {
  const fields = {
    "Account Name": "Desk & Co",
    "Account Number": "1234 5678 90",
    "IFSC Code": "test0001234",
    "Bank Name": "River Bank",
    "UPI ID": "desk@river",
    "Transaction Password": TRANSACTION_PASSWORD,
  };
  for (const [label, value] of Object.entries(fields)) await page.getByLabel(label).fill(value);
}

export async function addRiverBank(page: Page): Promise<void> {
  await fillInBank(page);
  await button(page, "Save Details").click();
  await expect(page.getByRole("article", { name: "River Bank" })).toContainText("1234567890");
}
