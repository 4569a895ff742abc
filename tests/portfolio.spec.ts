/*
 * Follows a client's positions, waiting orders and trades in a real browser and compares what the
 * screen shows with itself: rows against totals, a control's place before and after, a count
 * before and after. The first test samples figures inside the page while prices run, then closes
 * the top position and looks for it in the trades. The second freezes a backend answer to look at
 * the page in between. The phone group works by tap and leaves the client without open positions.
 */
import type { Page } from "@playwright/test";
import { expect, PHONE, signIn, test } from "./fixtures";
import { holdAnswer } from "./harness/answers";
import { doubleClick, expectText, placeOf } from "./pages";

const positions = (page: Page) => page.locator("main table[aria-label='Open positions'] tbody tr");

test("rows, total and footer agree to the cent at every moment; a closed position is found among the trades", async ({
  page,
}) => {
  await signIn(page, "client", { path: "/Position" });
  await expect(positions(page).first()).toBeVisible();
  // The whole loop runs inside the page. Rows, total and footer are then read in one go, and no
  // price can arrive between two reads as it could between separate calls from the test.
  const off = await page.evaluate(async () => {
    // Strips everything but digits, point and minus, then counts in whole cents: "1,234.50"
    // becomes 123450. Sums of whole numbers can be compared exactly, which sums of fractions
    // cannot.
    const cents = (text = "0") => Math.round(Number(text.replace(/[^\d.-]/g, "")) * 100);
    const texts = (selector: string) => [...document.querySelectorAll(selector)].map((e) => e.textContent);
    const seen = new Set<number>();
    let wrong = 0;
    for (let frame = 0; frame < 180; frame++) {
      // After the frame's own work, as it is painted.
      await new Promise(requestAnimationFrame);
      await new Promise((painted) => setTimeout(painted));
      const total = cents(texts("main dl dd")[0]);
      const rows = texts("main tbody td:nth-child(5)").reduce((sum, row) => sum + cents(row), 0);
      const footer = [...document.querySelectorAll("footer [data-figures]")].find(
        (figure) => figure.nextElementSibling?.textContent === "Live P/L",
      )?.textContent;
      // Figures that stand still would agree without proving much, so the test also demands at
      // least two different totals.
      seen.add(total);
      if (rows !== total || cents(footer) !== total) wrong++;
    }
    return { wrong, moved: seen.size > 1 };
  });
  expect(off).toEqual({ wrong: 0, moved: true });

  const before = await positions(page).count();
  const symbol = await positions(page).first().locator("td span span").first().innerText();
  await positions(page).first().getByRole("button", { name: "SQ OFF" }).click();
  await page.getByRole("button", { name: /^CLOSE WITH/ }).click();
  await page.getByRole("button", { name: "Yes, Square Off" }).click();
  await expect(positions(page)).toHaveCount(before - 1);
  // One dialog is still open after the row has gone. Escape closes it, and the focus must then
  // land on the first row that is left.
  await expect(page.getByRole("dialog")).toHaveCount(1);
  await page.keyboard.press("Escape");
  await expect(page.getByRole("dialog")).toHaveCount(0);
  await expect(positions(page).first()).toBeFocused();

  await page.getByRole("banner").getByText("Trade", { exact: true }).click();
  await expect(page.getByRole("main")).toBeFocused();
  const latest = page.locator("main table[aria-label=Trades] tbody tr").first();
  await expect(latest).toContainText(symbol, { ignoreCase: true });
  await expect(latest).toContainText("CLOSED");
});

test("on a laptop, the dates above a list stay where they are while another period is chosen", async ({
  page,
}) => {
  await page.setViewportSize({ width: 1280, height: 768 });
  await signIn(page, "client", { path: "/Pending" });
  await expectText(page, /^Displaying \d+ matching/);
  // Held from before the date changes until `answer()`, so that the second place is taken while
  // the new period is still loading.
  const answer = await holdAnswer(page, "load_pending");
  const end = page.getByLabel("To:");
  const before = await placeOf(end);
  await page.getByLabel("From:").fill("2026-01-02");
  await expectText(page, /^of \d/);
  expect(await placeOf(end)).toEqual(before);
  answer();
});

test.describe("on a phone", () => {
  test.use(PHONE);

  test("everything is closed from one sheet, and a waiting order is cancelled", async ({ page }) => {
    await signIn(page, "client", { path: "/Position" });
    await page.getByRole("button", { name: "Square off" }).tap();
    const all = page.getByRole("button", { name: "All positions" });
    const yes = page.getByRole("button", { name: "Yes, square off" });
    // The buttons that the first tap brings up push another choice under the second.
    await doubleClick(all, () => expect(yes).toBeVisible());
    await expect(page.getByText(/^Close all \d+ position/)).toBeVisible();
    await expect(
      page.getByText(/^2 waiting orders stay .*: SELL STOP LOSS BELNORFOOD.*XAUUSD/),
    ).toBeVisible();
    await yes.tap();
    await expect(page.getByText("No open positions")).toBeVisible();

    await page.goto("/#/Pending");
    const open = page.getByRole("button", { name: /^Open \(/ });
    // The label carries the count: "Open (3)" gives 3, and one cancelled order must make it "Open
    // (2)".
    const count = Number((await open.innerText()).match(/\d+/)?.[0]);
    await page.getByRole("button", { name: "Cancel", exact: true }).first().tap();
    await page.getByRole("button", { name: "Yes, Cancel Order" }).tap();
    await expect(open).toHaveText(`Open (${count - 1})`);
  });
});
