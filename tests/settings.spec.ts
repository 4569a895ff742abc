/*
 * Covers what a user sets for himself, and the frame that the desktop shell adds. Preferences are
 * chosen on the page or written to localStorage, then looked for after a reload; a password change
 * is proved by logging in with the old and the new one. Where the look itself matters, the tests
 * compare computed styles or screenshots. The desktop shell is replaced by a recorder, which has
 * to be installed before the page loads.
 */
import type { Locator, Page } from "@playwright/test";
import { expect, PASSWORD, signIn, submitLogin, test } from "./fixtures";
import { nextPress } from "./pages";

test("theme, text size and navigation style survive a reload", async ({ page }) => {
  await signIn(page, "client");
  const watchlist = page.getByRole("complementary");
  await expect(watchlist).toBeVisible();
  await page.goto("/#/Appearance");
  const choice = (name: string) => page.getByRole("button", { name, exact: true });
  await choice("Dark").click();
  await choice("Big").click();
  const background = () => page.evaluate(() => getComputedStyle(document.body).backgroundColor);
  const dark = await background();
  // Written straight to storage, so it takes effect with the next full load: the side watchlist
  // seen above has to be gone at the end.
  await page.evaluate(() => localStorage.setItem("navStyle", "topbar"));

  // Seen before the application has loaded: a dark page never starts with a flash of white.
  await page.route("**/*.js", (route) => route.abort());
  // With the scripts aborted, the colour can only come from the document itself and its styles. It
  // is read once, without retrying, because a late change would be the very flash.
  await page.reload();
  expect(await background()).toBe(dark);
  await page.unroute("**/*.js");
  await page.reload();
  await expect(choice("Dark")).toHaveAttribute("aria-pressed", "true");
  await expect(choice("Big")).toHaveAttribute("aria-pressed", "true");
  expect(await background()).toBe(dark);
  expect(await page.evaluate(() => getComputedStyle(document.documentElement).fontSize)).toBe("18px");
  await expect(watchlist).toBeHidden();
});

test("the system's own colours also show what is highlighted, chosen and ticked", async ({ page }) => {
  await page.emulateMedia({ forcedColors: "active" });
  await signIn(page, "master", { path: "/Accounts" });
  // In forced colours the browser replaces the page's own backgrounds, so a state shown by such a
  // colour alone would vanish. Any difference between the pictures counts, and the poll allows for
  // a repaint that follows the action late.
  const expectChange = async (control: Locator, act: () => Promise<void>) => {
    const before = await control.screenshot();
    await act();
    await expect.poll(async () => before.equals(await control.screenshot())).toBe(false);
  };
  await page.getByLabel("Search symbols").fill("gold");
  await expectChange(page.getByRole("option").nth(1), () => page.keyboard.press("ArrowDown"));
  await page.keyboard.press("Escape");
  const filter = page.getByRole("main").locator("label", { hasText: "Broker" });
  await expectChange(filter, () => filter.click());
  await page.goto("/#/Appearance");
  const sounds = page.getByLabel("Trade sounds");
  // This first click leaves pointer and focus on the control before the picture is taken. The
  // second one then changes its state, and not merely its hover or focus look.
  await sounds.click();
  await expectChange(sounds, () => sounds.click());
});

test("a changed password is the one that logs in next", async ({ page }) => {
  const username = "kiran";
  const changed = "Better-than-before-1";
  await signIn(page, username);
  await page.goto("/#/ChangePassword");
  const change = async (current: string) => {
    await page.getByLabel("Current password").fill(current);
    await page.getByLabel("New password", { exact: true }).fill(changed);
    await page.getByLabel("Confirm new password").fill(changed);
    await page.keyboard.press("Enter");
  };
  // A refused attempt must leave the old password valid, which the next call relies on.
  await change("not-the-current-one");
  await expect(page.getByText("Wrong password.")).toBeVisible();
  await nextPress(page);
  await change(PASSWORD);
  // The emptied field is the sign that the change went through. Logging out before that could
  // overtake it.
  await expect(page.getByLabel("Current password")).toHaveValue("");

  await page.getByRole("button", { name: "Log out" }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Log out" }).click();
  // The login without a password argument has to fail now; the one further down, with the changed
  // password, has to succeed.
  await submitLogin(page, username);
  await expect(page.getByText("Invalid username or password.")).toBeVisible();
  await nextPress(page);
  await submitLogin(page, username, changed);
  await expect(page.getByRole("main")).toBeVisible();
});

/** A desktop shell that records the page's calls. */
const inDesktopShell = (page: Page) =>
  page.addInitScript(() => {
    // The same array is put on window, so the test can read it later while the functions keep
    // adding to it. An init script runs for each new document, so a reload would start an empty
    // list.
    const asked: string[] = [];
    Object.assign(window, { asked });
    window.desktopShell = {
      isDesktop: true,
      // Worked out from the record: after one "maximize" the remainder is 1 and the window counts
      // as maximized, after two it is 0 and the window is restored.
      isMaximized: async () => asked.filter((name) => name === "maximize").length % 2 === 1,
      minimize: () => asked.push("minimize"),
      maximize: () => asked.push("maximize"),
      close: () => asked.push("close"),
    };
  });

test("the desktop shell gets its title bar, which stays in reach while a dialog is open", async ({
  page,
}) => {
  await inDesktopShell(page);
  await signIn(page, "client");
  await expect(page.getByRole("banner").first()).toContainText("User Velmora – Trading Platform");
  await page.getByTitle("Maximize").click();
  // Restoring goes through the same shell call, which is why "maximize" is expected twice below.
  await page.getByTitle("Restore").click();
  await page.getByRole("button", { name: "Log out" }).click();
  await expect(page.getByRole("dialog")).toBeVisible();
  // A click waits until nothing covers its target, so this fails if the open dialog lies over the
  // title bar.
  await page.getByTitle("Minimize").click();
  await page.getByTitle("Close", { exact: true }).first().click();
  expect(await page.evaluate(() => Reflect.get(window, "asked"))).toEqual([
    "maximize",
    "maximize",
    "minimize",
    "close",
  ]);
});
