/*
 * Checks how symbols enter, move within and leave the watchlist by keyboard, mouse and touch.
 * Expected counts are taken from the list as it stands at the start, so the tests do not depend on
 * how many symbols an account has. Presses that could be mistaken for a double click are kept
 * apart with nextPress.
 */
import { expect, PHONE, signIn, test } from "./fixtures";
import { doubleClick, nextPress, watchRows } from "./pages";

test("a symbol is found, added, moved to the top, traded and removed without the mouse", async ({ page }) => {
  await signIn(page, "demo");
  await expect(watchRows(page).first()).toBeVisible();
  // count() does not wait, so the first row must be visible before it is read.
  const before = await watchRows(page).count();

  await page.keyboard.press("Shift+A");
  await page.getByPlaceholder("Type symbol to add...").blur();
  // The field has just lost focus, and the shortcut must give it back: the typing below goes to
  // whatever has focus.
  await page.keyboard.press("Shift+A");
  await page.keyboard.type("zinc");
  await expect(page.getByRole("option").first()).toContainText("ZINC");
  await page.keyboard.press("Enter");
  await expect(watchRows(page)).toHaveCount(before + 1);
  await expect(watchRows(page).last()).toContainText("ZINC");
  await page.keyboard.press("Escape");

  // Among the rows that a filter leaves it goes to the top, and so it does in the whole list.
  const filter = page.getByPlaceholder("Search symbol...");
  await filter.fill("in");
  // GOLD does not contain "in" while ZINC does, so its absence shows that the filter has been
  // applied before the rows are counted.
  await expect(watchRows(page).filter({ hasText: "GOLD" })).toHaveCount(0);
  const left = await watchRows(page).count();
  await watchRows(page).last().getByRole("button", { name: "Move", exact: true }).focus();
  await page.keyboard.press("Space");
  // Asks only that the announcement is in the page, since text meant for screen readers need not
  // be visible.
  const isAt = (place: number) => expect(page.getByText(`Now at place ${place} of ${left}.`)).toBeAttached();
  await isAt(left);
  // With four rows left, the places announced are 3, 2 and 1. Each is awaited before the next key,
  // so no step is lost.
  for (let place = left - 1; place > 0; place--) {
    await page.keyboard.press("ArrowUp");
    await isAt(place);
  }
  await page.keyboard.press("Space");
  await filter.fill("");
  await expect(watchRows(page)).toHaveCount(before + 1);
  await expect(watchRows(page).first()).toContainText("ZINC");
  // The new order must outlive the page's own memory.
  await page.reload();
  await expect(watchRows(page).first()).toContainText("ZINC");

  for (const key of ["-", "+"]) {
    await page.keyboard.press(key);
    await expect(page.getByRole("dialog")).toContainText("ZINC");
    await page.keyboard.press("Escape");
    // Without this wait the dialog of the first key could satisfy the check for the second.
    await expect(page.getByRole("dialog")).toHaveCount(0);
  }

  await watchRows(page).first().getByRole("button", { name: "Remove ZINC from Watchlist" }).press("Enter");
  await expect(watchRows(page)).toHaveCount(before);
});

test("in the side panel steady clicks in one place remove a symbol each, a double click removes one", async ({
  page,
}) => {
  await signIn(page, "demo");
  // Shown in the row under the pointer.
  const remove = page.getByTitle("Remove", { exact: true });
  await remove.first().locator("..").hover();
  const before = await remove.count();
  // The position is measured once, because the next row moves up under the still pointer after
  // each removal.
  const { x = 0, y = 0 } = (await remove.first().boundingBox()) ?? {};
  for (const left of [before - 1, before - 2]) {
    await page.mouse.click(x + 9, y + 9);
    await expect(remove).toHaveCount(left);
    await nextPress(page);
  }
  // Starting from ten symbols, two single clicks leave eight and the double click seven. The count
  // is checked again after the pause, when a late second removal would show.
  await doubleClick(remove.first(), () => expect(remove).toHaveCount(before - 3));
  await nextPress(page);
  await expect(remove).toHaveCount(before - 3);
});

test.describe("on a phone", () => {
  test.use(PHONE);

  test("symbols are added from the sheet, and a row leads to its details and back", async ({ page }) => {
    await signIn(page, "owner");
    await page.goto("/#/Watchlist");
    await page.getByRole("button", { name: "Add symbol" }).tap();
    await page.getByPlaceholder("Search e.g. gold, nifty, infy").fill("nickel");
    // The exact name keeps "Add symbol" and "Added" from matching.
    await page.getByRole("button", { name: "Add", exact: true }).first().tap();
    await expect(page.getByRole("button", { name: "Added", exact: true })).toHaveCount(1);
    await page.getByRole("button", { name: "Back" }).tap();

    const row = page.getByRole("main").getByRole("button", { name: /NICKEL/ });
    await expect(row).toBeVisible();
    await nextPress(page);
    await row.tap();
    await expect(page.getByRole("button", { name: "New Order" })).toHaveCount(0);
    await page.getByRole("button", { name: "Details" }).tap();
    await expect(page.getByRole("dialog", { name: "Symbol details" })).toContainText("NICKEL");
    // Going back must close only the dialog and leave the list's address in place.
    await page.goBack();
    await expect(page.getByRole("dialog")).toHaveCount(0);
    await expect(page).toHaveURL(/#\/Watchlist$/);
  });
});

test.describe("on a phone held sideways", () => {
  // The viewport has to follow the spread, or the upright size from PHONE would replace it.
  test.use({ ...PHONE, viewport: { width: 667, height: 340 } });

  test("the first rows are in view", async ({ page }) => {
    await signIn(page, "client");
    const rows = page.getByRole("main").getByRole("listitem");
    // Counting starts at zero, so this is the second row, and a ratio of 1 requires all of it to
    // be in view.
    await expect(rows.nth(1)).toBeInViewport({ ratio: 1 });
  });
});
