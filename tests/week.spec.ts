/*
 * Plays one brokerage's week as a single long test, with owner, master and client signed in side
 * by side on separate devices. The constants give shares, quotes and rates, from which the
 * expected results are worked out once; every later screen is compared with those same figures.
 * The steps build on each other: accounts and shares come first, then the deposit, two trades and
 * their closing, and only then the bills, settlements, ledgers and logs. Changing a quote, a share
 * or the order of trades therefore affects many later checks.
 */
import type { Locator, Page } from "@playwright/test";
import { expect, PASSWORD, signIn, signInWithForm, test } from "./fixtures";
import {
  accountRow,
  addRiverBank,
  button,
  chooseAccount,
  createChain,
  enterTransactionPassword,
  expectText,
  figure,
  nextPress,
  orderPanel,
  priceChart,
  rowsOf,
  signInButton,
  submitAccount,
  watchRow,
} from "./pages";

/** Each upline with the percentage that it carries together with the levels below it. */
const ADMIN = { level: "Admin", name: "anil", sharing: 90 };
/**
 * Because the percentages include the levels below, an upline's own part is the difference from
 * the next one down: admin 12, super 16, master 45 and broker 17, which leaves 10 for the owner.
 */
const SUPER = { level: "Super", name: "sonal", sharing: 78 };
const MASTER = { level: "Master", name: "mohan", sharing: 62 };
const BROKER = { level: "Broker", name: "bina", sharing: 17 };
/**
 * Runs from the top down, the order in which the chain is created with the client at its end.
 */
const UPLINES = [ADMIN, SUPER, MASTER, BROKER];
const CLIENT = "chetan";

const RULE = "Losses are settled every Saturday.";
const DEPOSIT = 500_000;
/**
 * Rupees for one dollar, applied to the US30 result; the broker under test must convert at the
 * same rate.
 */
const DOLLAR_RATE = 84;

/** Bought at the ask and closed at the bid, with a loss. */
const GOLD = {
  lots: 2,
  lotSize: 100,
  brokeragePerLot: 65,
  opening: { bid: 76_400.5, ask: 76_403.1 },
  closing: { bid: 76_337.35, ask: 76_340 },
};

/** Quoted in dollars. Sold at the bid and closed at the ask, with a gain. */
const US30 = {
  lots: 1,
  brokeragePerLot: 5,
  opening: { bid: 44_310.8, ask: 44_312.2 },
  closing: { bid: 44_268.1, ask: 44_269.5 },
};

// The expected figures, worked out without any code of the application or the local broker.
const toPaise = (amount: number) => Math.round(amount * 100) / 100;
const goldUnits = GOLD.lots * GOLD.lotSize;
/**
 * (76,337.35 - 76,403.10) × 200 units = -13,150.00. Rounding to paise removes the noise that
 * subtracting decimals leaves.
 */
const goldResult = toPaise((GOLD.closing.bid - GOLD.opening.ask) * goldUnits);
/**
 * Sold first, so the gain is opening bid less closing ask: 41.30 × 1 lot × 84 = 3,469.20 rupees.
 */
const us30Result = toPaise((US30.opening.bid - US30.closing.ask) * US30.lots * DOLLAR_RATE);
/**
 * -13,150.00 + 3,469.20 = -9,680.80, the client's loss before brokerage.
 */
const gross = goldResult + us30Result;
/**
 * 2 × 65 + 1 × 5 = 135 for opening both positions, and the same again for closing them.
 */
const brokerageEachWay = GOLD.lots * GOLD.brokeragePerLot + US30.lots * US30.brokeragePerLot;
const brokerage = 2 * brokerageEachWay;
/**
 * -9,680.80 - 270 = -9,950.80, which leaves 490,049.20 of the deposit.
 */
const net = gross - brokerage;
const balance = DEPOSIT + net;
/** The master's own part of the client's loss, after the broker's. */
const mastersPart = (-gross * (MASTER.sharing - BROKER.sharing)) / 100;

/** What an upline retains of the client's loss and brokerage, and what it pays to its parent. */
function splitAt({ sharing }: { sharing: number }) {
  // The client's loss is the uplines' gain, hence the changed sign. For the broker, 17% of
  // 9,680.80 is 1,645.736, rounded to 1,645.74.
  const ofLoss = toPaise((-gross * sharing) / 100);
  const ofBrokerage = toPaise((brokerage * sharing) / 100);
  // What goes up is the client's whole net loss less the part retained. For the broker: 9,950.80 -
  // 1,645.74 - 45.90 = 8,259.16.
  return { ofLoss, ofBrokerage, retained: ofLoss + ofBrokerage, paidUp: -net - ofLoss - ofBrokerage };
}

/**
 * Indian grouping puts the deposit as 5,00,000.00, with two decimals even for whole amounts.
 */
const money = (amount: number) =>
  amount.toLocaleString("en-IN", { minimumFractionDigits: 2, maximumFractionDigits: 2 });
/**
 * A negative amount already carries its minus from the formatting, so only zero and above get a
 * plus.
 */
const signed = (amount: number) => `${amount < 0 ? "" : "+"}${money(amount)}`;
const wholeRupees = (amount: number) => Math.round(amount).toLocaleString("en-IN");

/**
 * Only the part after the hash changes, so a page already in the application moves there without a
 * reload and stays signed in.
 */
const open = (page: Page, route: string) => page.goto(`/#/${route}`);

/** The row has cells with these texts, in this order. */
const expectCells = (row: Locator, ...texts: string[]) => expect(row.getByRole("cell")).toContainText(texts);

/**
 * Compares the whole text of each figure, unlike the cell check above, which accepts a part of it.
 * Only the first figure with a given label counts.
 */
async function expectFigures(page: Page, figures: Record<string, string>): Promise<void> {
  for (const [label, value] of Object.entries(figures))
    await expect(figure(page, label).first()).toHaveText(value);
}

/** The text of the PDF that a control opens. It is fetched again, since one browser shows it and another saves it. */
async function openedDocument(control: Locator): Promise<string> {
  // Listens on the whole context, because the document may open in another page, and starts before
  // the click so that the request cannot slip by.
  const opening = control
    .page()
    .context()
    .waitForEvent("request", (request) => request.url().endsWith(".pdf"));
  await control.click();
  const address = new URL((await opening).url());
  // Node makes this second request itself, so the browser's host name is replaced by the loopback
  // address; port and path stay the same.
  address.hostname = "127.0.0.1";
  // Latin-1 turns each byte into one character, so the binary file can be searched for plain text
  // without loss.
  return Buffer.from(await (await fetch(address)).arrayBuffer()).toString("latin1");
}

/**
 * Used twice, first to be refused and then to succeed. It expects no open position in gold, so it
 * cannot follow a completed purchase.
 */
async function buyGold(page: Page): Promise<void> {
  await button(watchRow(page, "GOLD"), /^Buy/).click();
  await expect(orderPanel(page)).toContainText("No Active Position");
  await page.getByLabel("Lot", { exact: true }).fill(String(GOLD.lots));
  await button(page, "Submit Order").click();
}

// The exact amounts below hold only while no quotes move except those that the test sets.
test.use({ stillMarket: true });

test("a brokerage's week, from opening the accounts to settling them", async ({
  page: owner,
  otherDevice,
  broker: market,
}) => {
  // Triples the time limit, since the whole week runs within one test.
  test.slow();
  const master = await otherDevice();
  const client = await otherDevice();

  await test.step("the owner opens a chain of accounts and gives each level its share", async () => {
    await signInWithForm(owner, "owner");
    await open(owner, "CreateAdmin");
    await owner.getByRole("checkbox", { name: /^Make app/ }).uncheck();
    await owner.getByLabel("Server").fill("VELMORA");
    await submitAccount(owner, ADMIN.name);
    // The emptied field shows that the admin has been created, before the rest of the chain is
    // built.
    await expect(owner.locator("[name=username]")).toHaveValue("");
    await createChain(owner, [...UPLINES.map(({ name }) => name), CLIENT]);

    for (const { level, name, sharing } of UPLINES) {
      await open(owner, `${level}List`);
      await expect(owner.getByRole("heading", { name: `${level} List` })).toBeVisible();
      // A new account starts at 0%, and that text is the button which opens its share for editing.
      await button(accountRow(owner, name), "0%").click();
      await owner.getByLabel("Sharing percentage", { exact: true }).fill(String(sharing));
      await owner.keyboard.press("Enter");
      await expect(button(accountRow(owner, name), `${sharing}%`)).toBeVisible();
    }
  });

  await test.step("the master sets up a bank, a rule and the client's brokerage", async () => {
    await signInWithForm(master, MASTER.name);
    await open(master, "AddBankAccount");
    await addRiverBank(master);

    await open(master, "Rules");
    await master.getByLabel("Rule Message").fill(RULE);
    await button(master, "Save Rule").click();
    await expect(rowsOf(master, "Rules").filter({ hasText: RULE })).toBeVisible();

    await open(master, "UserList");
    await button(accountRow(master, CLIENT), CLIENT).click();
    await button(master, "Edit MCX Future").click();
    // Only the gold rate is entered here; no step enters the 5 per lot that is expected for US30.
    await master.getByLabel(/^Commission Rate/).fill(String(GOLD.brokeragePerLot));
    await button(master, "Confirm").click();
    await expect(master.getByRole("listitem", { name: "MCX Future" })).toContainText(
      `${GOLD.brokeragePerLot} L`,
    );
    await button(master, "CLOSE").click();
  });

  await test.step("the client signs in and accepts the rules", async () => {
    await client.goto("/");
    await client.getByLabel("Login", { exact: true }).fill(CLIENT);
    await client.getByLabel("Password", { exact: true }).fill(PASSWORD);
    await signInButton(client).click();
    await expectText(client, RULE);
    await client.getByRole("checkbox", { name: /^I have read/ }).check();
    await button(client, "Accept and continue").click();
  });

  await test.step("the client cannot trade without money", async () => {
    // Set before the first attempt, so that the refused and the accepted order meet the same
    // price.
    market.setQuote("mcx", "GOLD", GOLD.opening);
    market.setQuote("index", "US30", US30.opening);
    await buyGold(client);
    await expectText(client, /^Insufficient margin/);
    // Closes the order that was refused. It does not count among the four trades later, but does
    // appear as the oldest line in the trade log.
    await client.keyboard.press("Escape");
  });

  await test.step("the client deposits, and the master approves", async () => {
    await open(client, "Deposit");
    await client.getByLabel("Enter Amount").fill(String(DEPOSIT));
    await button(client, "Continue").click();
    await button(client, /River Bank/).click();
    await button(client, "I've Transferred").click();
    await client.getByLabel("UTR / Reference Number").fill("412345678901");
    await client.locator("input[type=file]").setInputFiles("public/logo192.png");
    await expect(client.getByText("logo192.png")).toBeVisible();
    await nextPress(client);
    await button(client, "Submit Deposit").click();
    // The form is cleared once the deposit has gone through, so the master looks for it only after
    // that.
    await expect(client.getByLabel("Enter Amount")).toHaveValue("");

    await open(master, "DepositList");
    await button(master, "Approve").click();
    await enterTransactionPassword(master);
    // The client's page is not reloaded: the approval must reach it while it is open. The amount
    // and its label are joined without a space.
    await expect(client.getByRole("contentinfo")).toContainText(`${money(DEPOSIT)}Equity`);
  });

  await test.step("the client buys from the order panel and sells from the chart", async () => {
    await open(client, "Watchlist");
    await buyGold(client);
    // Two decimals are forced here because the plain number would print as 76403.1 instead of
    // 76403.10.
    await expectText(client, `BUY ${goldUnits} GOLD @ ${GOLD.opening.ask.toFixed(2)} executed.`);

    await button(orderPanel(client), /^GOLD/).click();
    await client.getByRole("option", { name: /^US30/ }).click();
    await client.getByTitle("Open Technical Chart").click();
    await expect(button(client, `SELL ${US30.opening.bid}`)).toBeVisible();
    // The right click needs a loaded chart under it.
    await expect(client.getByText(/^Loading US30/)).toBeHidden();
    await priceChart(client).click({ button: "right" });
    await client.getByRole("menuitem", { name: /^Sell 1.00 at market/ }).click();
    await expectText(client, `SELL 1 US30 @ ${US30.opening.bid} executed.`);
  });

  await test.step("the market moves, and client and master watch the same loss", async () => {
    await open(client, "Position");
    await open(master, "Position");
    // Both pages must list the two positions before the quotes change, so that the new figures
    // reach pages already showing them.
    for (const page of [client, master]) await expect(rowsOf(page, "Open positions")).toHaveCount(2);
    market.setQuote("mcx", "GOLD", GOLD.closing);
    market.setQuote("index", "US30", US30.closing);
    // Only the opening brokerage has been charged so far: 500,000 - 135 - 9,680.80 = 490,184.20.
    await expectFigures(client, {
      "Total P/L": money(gross),
      Equity: money(DEPOSIT - brokerageEachWay + gross),
    });
    // The master sees the client's loss in full and, as a gain, its own 45% of it: +4,356.36.
    await expectFigures(master, { "Total P/L": money(gross), "Self P/L": signed(mastersPart) });
  });

  await test.step("the master squares the client off", async () => {
    // Gold is closed first, and the trade book, the logs and the master's home all rely on this
    // order, with US30 on top as the latest.
    for (const symbol of ["GOLD", "US30"]) {
      const position = rowsOf(master, "Open positions").filter({ hasText: symbol });
      await button(position, "SQ OFF").click();
      await enterTransactionPassword(master);
      await expect(master.getByRole("dialog")).toBeHidden();
      await expect(position).toBeHidden();
      await nextPress(master);
    }
    // Closing charges the other 135, so equity falls to 490,049.20 although the prices have not
    // moved since.
    await expectFigures(client, {
      "Booked P/L": money(gross),
      Equity: money(balance),
      "Margin Used": "0.00",
    });
  });

  await test.step("trade book and profit and loss", async () => {
    await open(client, "Trade");
    // Each position counts twice, once for opening and once for closing, which makes four trades
    // and 270 in commission.
    await expectFigures(client, {
      "Gross P&L": money(gross),
      Commission: money(brokerage),
      "Total Trades": "4",
    });
    const trades = rowsOf(client, "Trades");
    await expectCells(
      trades.nth(0),
      "US30",
      money(balance),
      money(us30Result),
      `Square off by ${MASTER.name}`,
    );
    await expectCells(trades.nth(1), "GOLD", money(GOLD.closing.bid), money(goldResult));
    await open(client, "DailyPl");
    await expect(client.getByRole("list", { name: "Results" })).toContainText(money(net));

    // These screens show whole rupees, so the master's 4,356.36 is expected as 4,356.
    await open(master, "UserPl");
    await expectFigures(master, {
      "Realized (Booked)": wholeRupees(gross),
      "Self Share": wholeRupees(mastersPart),
    });
    await open(owner, "AdminPl");
    // The owner keeps what the admin's 90% leaves: 9,680.80 - 8,712.72 = 968.08, shown as 968
    // beside 10%.
    const ownersPart = -gross - splitAt(ADMIN).ofLoss;
    await expectCells(
      accountRow(owner, ADMIN.name),
      wholeRupees(-gross),
      `${100 - ADMIN.sharing}%`,
      wholeRupees(ownersPart),
    );
  });

  await test.step("bills", async () => {
    await open(client, "Report");
    await expectFigures(client, { "Total P&L": money(gross), "Total Commission": money(brokerage) });
    expect(await openedDocument(client.getByTitle(/^Download Block/))).toContain(money(net));

    for (const upline of UPLINES) {
      const { ofLoss, ofBrokerage, paidUp } = splitAt(upline);
      await open(owner, `${upline.level}Bill`);
      const account = button(
        owner.getByRole("region", { name: `${upline.level} List` }),
        new RegExp(upline.name),
      );
      await expect(account).toBeVisible();
      await nextPress(owner);
      await account.click();
      const bill = rowsOf(owner, "Weekly Bills").filter({ hasText: upline.name });
      // Where there is no room for both columns, the commission stands below the result.
      await expect(bill).toContainText(money(brokerage));
      // The broker's row, for example, reads 9,680.80, +1,645.74, +45.90 and +8,259.16.
      await expectCells(bill, money(-gross), signed(ofLoss), signed(ofBrokerage), signed(paidUp));
    }
  });

  await test.step("settlements", async () => {
    await open(client, "Settlement");
    await expectFigures(client, { "Total P&L": money(gross), "Net Amount": money(net) });

    // The uplines sign in one after another on a device of their own, so the master's and client's
    // sessions stay as they are.
    const staff = await otherDevice();
    for (const upline of UPLINES) {
      const { retained, paidUp } = splitAt(upline);
      await signIn(staff, upline.name, { path: "/Settlement" });
      await expectFigures(staff, { "Your Sharing": signed(retained), "Net Amount Sharing": signed(paidUp) });
    }
    await staff.close();
  });

  await test.step("ledgers", async () => {
    const NET_BALANCE = "Net Balance (Profit/Loss)";
    await open(master, "Ledger");
    await button(master, "All Entry").click();
    // The master owes its parent 9,950.80 - 6,002.10 - 167.40 = 3,781.30, so its own ledger shows
    // that amount as negative.
    await expectFigures(master, { [NET_BALANCE]: money(-splitAt(MASTER).paidUp) });
    await chooseAccount(master, CLIENT);
    await expect(master.getByRole("heading", { name: `${CLIENT} Statement Flow` })).toBeVisible();
    await button(master, "All Entry").click();
    await expectFigures(master, { [NET_BALANCE]: money(net) });
    await button(master, "Merge Wallet").click();
    // Merging the wallet brings the deposit in as credit, yet the net balance must still show
    // trading alone, -9,950.80.
    await expectFigures(master, { "Total Cash In (Credit)": signed(DEPOSIT), [NET_BALANCE]: money(net) });
    await expect(rowsOf(master, "Entries")).toContainText([money(-net), money(DEPOSIT)]);
  });

  await test.step("logs", async () => {
    await open(client, "TradeLogs");
    // Newest first: the two closings, the two openings, and at the bottom the attempt made without
    // money.
    await expect(client.locator("main tbody tr")).toContainText([
      `Square off by ${MASTER.name}: BUY 1 US30 @ ${US30.closing.ask} executed.`,
      `Square off by ${MASTER.name}: SELL ${goldUnits} GOLD @ ${GOLD.closing.bid} executed.`,
      `SELL 1 US30 @ ${US30.opening.bid} executed.`,
      `BUY ${goldUnits} GOLD @ ${GOLD.opening.ask.toFixed(2)} executed.`,
      "Insufficient margin",
    ]);
    await open(client, "LoginLogs");
    // The client has signed in just once, and moving between screens must not be logged as another
    // login.
    await expect(rowsOf(client, "Authentication Logs")).toHaveCount(1);
  });

  await test.step("the master's home", async () => {
    await open(master, "Home");
    const trades = rowsOf(master, "Market orders");
    await expect(trades).toHaveCount(4);
    // This table writes results without trailing zeros.
    const plain = (amount: number) => String(Number(amount.toFixed(2)));
    // Balances here have no grouping but keep two decimals, as in 490049.20, while the result is
    // written 3469.2.
    await expectCells(trades.nth(0), CLIENT, BROKER.name, "US30", balance.toFixed(2), plain(us30Result));
    await expectCells(trades.nth(1), CLIENT, BROKER.name, "GOLD", plain(goldResult));
    await expect(master.getByRole("region", { name: "Recent Transactions" })).toContainText(
      `+${wholeRupees(DEPOSIT)}`,
    );
    // The footer's net profit is the master's own part of the loss, 4,356.36, without any share of
    // the brokerage.
    await expect(master.getByRole("contentinfo")).toContainText(`Net Profit : ${money(mastersPart)}`);
  });
});
