/*
 * Checks in the browser that a search on the holdings narrows the list but not the net result, and
 * that the daily results lead from a list to a calendar. The first test reads the broker's own
 * data, the second a single made-up day. Both sign in straight to their screen.
 */
import dayjs from "dayjs";
import { today } from "../src/core/format/periods";
import { expect, signIn, test } from "./fixtures";

test.use({ stillMarket: true });

test("a search hides holdings, but not their part of the net result", async ({ page }) => {
  await signIn(page, "master", { path: "/Holding" });
  const rates = page.getByRole("table", { name: "Holdings" }).locator("tbody td:nth-child(8)");
  await expect(rates.first()).toBeVisible();
  // While a rate still reads 0 the net result may be changing, and `before` would hold a passing
  // value.
  await expect(rates.filter({ hasText: /^0$/ })).toHaveCount(0);
  const net = page.getByRole("region", { name: "Net M2M P/L" }).locator("[data-figures]");
  await expect(net).not.toHaveText("0");
  const before = await net.innerText();

  await page.getByPlaceholder("Search instrument...").fill("no such symbol");
  await expect(page.getByText("No positions found matching your criteria.")).toBeVisible();
  await expect(net).toHaveText(before);
});

test("the daily results go from days to a month's calendar, where a day is picked", async ({ page }) => {
  // The 15th exists in every month and is one press of "Previous month" away. Its net of -1499
  // reads "−1k" in the calendar.
  const day = dayjs(today()).subtract(1, "month").format("YYYY-MM-15");
  const data = [{ day, net: -1499, brokerage: 20, trades: 3 }];
  await page.route("**/daily_pl", (route) => route.fulfill({ json: { error: "False", data } }));
  await signIn(page, "client", { path: "/DailyPl" });
  await expect(page.getByRole("list", { name: "Results" })).toContainText("3 trades · Brokerage 20");
  await page.getByRole("button", { name: "Month", exact: true }).click();
  await expect(page.getByRole("button", { name: "Next month" })).toBeDisabled();

  await page.getByRole("button", { name: "Previous month" }).click();
  const hint = page.getByText("Tap a coloured day to see it");
  await page.getByRole("button", { name: "−1k" }).click();
  await expect(hint).toBeHidden();
  // Changing the month drops the picked day, so the hint comes back.
  await page.getByRole("button", { name: "Next month" }).click();
  await expect(hint).toBeVisible();
});
