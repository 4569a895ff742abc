/*
 * Opens the widest tables of three logins in a browser and checks that their rows can still be
 * read and acted on when the window gets narrow. Responses are rewritten on their way to the page,
 * so that long names and large amounts fill the rows whatever the broker holds. A function run
 * inside the page then measures the table and returns a list of faults, and polling repeats it
 * until that list is empty. The last test replaces the deposits alone and works out from heights
 * how many rows fit.
 */
import type { Locator, Page } from "@playwright/test";
import { type Fields, isRecord } from "../src/core/read";
import { expect, signIn, test } from "./fixtures";
import { rewrite } from "./harness/troubles";

/** The lists with the most columns: their paths, each with the figure that a decision on its rows rests on. */
const LISTS = {
  owner: {
    "/PositionAll": "P/L",
    "/TradeAll": "P&L",
    "/PendingAll": "Price",
    "/Accounts": "Balance",
    "/UserList": "Balance",
    "/UserPl": "Net P&L",
    "/AdminBill": "Net Amount",
    "/SuperBill": "Net Amount",
    "/AdminWisePosition": "P&L",
    "/Home": "P/L",
  },
  admin: { "/DepositList": "Amount", "/WithdrawalList": "Amount", "/UserWiseTrade": "P/L" },
  client: { "/Trade": "P/L", "/Position": "P/L", "/Ledger": "Amount" },
};

/** With the side panel open. Below 1280 px, only names, the figure and the buttons must be in view. */
const WIDTHS = [1280, 1024, 700];

const NAMES: Fields = {
  asha: "client10001",
  vikram: "client10002",
  rohan: "client10003",
  meera: "venkataraghavan.subramaniam",
};
const AMOUNT = /amount|balance|volume|booked|deposit|profit_loss|commission/;
const REQUEST = {
  user_id: 1007,
  username: "client10001",
  admin_id: 1002,
  admin_username: "admin",
  super_id: 1003,
  super_username: "super",
  master_id: 1004,
  master_username: "master",
  utr: "HDFCR52026122700998877",
  bank: "Bank of Maharashtra Limited",
  account_number: "50200012345678",
  account_name: "Venkataraghavan Subramaniam",
  amount: 32456789.12,
  date_created: "2026-12-27 04:10:11",
  base64: "data:image/png;base64,",
};
const REQUESTS = [0, 1, 2].map((status) => ({
  ...REQUEST,
  status,
  id: status + 1,
  withdrawal_id: status + 1,
}));

/** Long names in the rows, and several crores in every third. */
function enlarge(value: unknown, name = "", row = 0): unknown {
  // The index becomes the row number for all that lies inside the item, so the amounts of one row
  // grow together. Outside a list the row is 0, and amounts there grow too.
  if (Array.isArray(value)) return value.map((item, index) => enlarge(item, name, index));
  if (isRecord(value))
    return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, enlarge(item, key, row)]));
  if (name.endsWith("username")) return NAMES[String(value)] ?? value;
  // In row 3 an amount of -250 becomes -32456789.12, in row 4 it stays. Zero and text that is no
  // number are left alone.
  return AMOUNT.test(name) && Number(value) && row % 3 === 0 ? Math.sign(Number(value)) * 32456789.12 : value;
}

const withLargeValues = rewrite((response) => ({
  ...(enlarge(response) as Fields),
  ...(response.deposit ? { deposit: REQUESTS } : {}),
  ...(response.withdrawal ? { withdrawal: REQUESTS } : {}),
}));

/** What is hidden, cut or too close in the table, if the screen has one at this width. */
const faultsOf = (page: Page, title: string) =>
  page.evaluate((figure) => {
    const frame = document.querySelector("main .table-scroller");
    // Missing rows count as a fault, or polling would end at once on a page that is still loading.
    if (!frame) return document.querySelector("main article, main li") ? [] : ["no rows yet"];
    const rows = [...frame.querySelectorAll("tbody tr[data-row-index]")].slice(0, 20);
    if (rows.length === 0) return ["no rows yet"];
    const faults: string[] = [];
    if (window.innerWidth >= 1280 && frame.scrollWidth > frame.clientWidth)
      faults.push("columns out of view");

    const heads = [...frame.querySelectorAll("thead tr:first-child th")];
    const head = heads.find((one) =>
      [one, ...one.children].some(({ textContent }) => textContent === figure),
    );
    const hasButtons = frame.querySelector("tbody td:last-child button") !== null;
    const edge = hasButtons
      ? heads.at(-1)?.getBoundingClientRect().left
      : frame.getBoundingClientRect().right;
    if (!head || head.getBoundingClientRect().right > (edge ?? 0) + 1) faults.push(`${figure} out of view`);

    for (const cell of rows.flatMap((row) => [...row.querySelectorAll("td")])) {
      const outer = cell.getBoundingClientRect();
      const texts = document.createTreeWalker(cell, NodeFilter.SHOW_TEXT);
      while (texts.nextNode()) {
        // The range gives the box of the text itself, which can be wider than the cell around it.
        // With a cell that ends at 180, text up to 181 passes.
        const range = document.createRange();
        range.selectNode(texts.currentNode);
        const { left, right } = range.getBoundingClientRect();
        const text = range.toString().trim();
        // The long names may be shortened, so text that starts with venkat is exempt.
        if ((right > outer.right + 1 || left < outer.left - 1) && text && !/^venkat/i.test(text))
          faults.push(`"${text}" is cut`);
      }
    }
    const last = rows.map((row) => row.querySelector("td:last-child button")?.getBoundingClientRect());
    // A gap under 2 px counts as touching: one button ending at 140 and the next starting at 141
    // is a fault. The first row has none above it and passes.
    if (last.some((box, index) => box && box.top - (last[index - 1]?.bottom ?? Number.NEGATIVE_INFINITY) < 2))
      faults.push("buttons touch");
    return faults;
  }, title);

test.use({ stillMarket: true });

// Requests may still be on their way when the broker closes.
test.afterEach(({ page }) => page.unrouteAll({ behavior: "ignoreErrors" }));

for (const [login, lists] of Object.entries(LISTS))
  test(`the lists of ${login} fit beside the side panel`, async ({ page }) => {
    await withLargeValues(page);
    await signIn(page, login, { path: Object.keys(lists)[0] });
    for (const [path, figure] of Object.entries(lists)) {
      await page.goto(`/#${path}`);
      // The window shrinks with no reload in between, so the table must also adapt to a resize.
      for (const width of WIDTHS) {
        await page.setViewportSize({ width, height: 768 });
        await expect.poll(() => faultsOf(page, figure), `${path} at ${width} px`).toEqual([]);
      }
    }
  });

test("seven deposits to approve fit on a laptop", async ({ page }) => {
  const deposit = REQUESTS.map((request) => ({
    ...request,
    status: 0,
    bank: "State Bank of India",
    upi_id: "velmora.settlements@okaxis",
  }));
  await rewrite((response) => (response.deposit ? { ...response, deposit } : response))(page);
  await page.setViewportSize({ width: 1366, height: 768 });
  await signIn(page, "master", { path: "/DepositList" });
  const table = page.locator("main .table-scroller");
  const heightOf = async (place: Locator) => (await place.boundingBox())?.height ?? 0;
  const row = table.getByRole("row").nth(1);
  // A missing box reads as height 0, and dividing by that could pass, so the row must be there
  // first.
  await expect(row).toBeVisible();
  const room = (await heightOf(table)) - (await heightOf(table.locator("thead")));
  // Three rows are enough, as the count is worked out: 480 px of room and rows of 64 px give 7.5.
  expect(room / (await heightOf(row))).toBeGreaterThan(7);
});
