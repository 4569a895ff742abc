import { expect, type Page, test } from "@playwright/test";
import { PASSWORD, PHONE, signIn, submitLogin, uncaught } from "./support";

const topBar = (page: Page) => page.getByRole("navigation", { name: "Top Navigation Bar" });
const drawer = (page: Page) => page.getByRole("complementary");
const signInButton = (page: Page) => page.getByRole("button", { name: "Sign In" });

const OWN_BOOKS = ["Position", "Trade", "Pending", "Wallet", "Reports", "Tools"];
const LEVELS = ["Super", "Master", "Broker", "User"];

for (const { username, menus, leads, barred } of [
  {
    username: "client",
    menus: ["Watchlist", ...OWN_BOOKS],
    leads: { Watchlist: "Watchlist", Position: "Position", Reports: "Report" },
    barred: "/PositionAll",
  },
  {
    username: "admin",
    menus: ["Home", "Watchlist", ...LEVELS, ...OWN_BOOKS, "Global Alert"],
    leads: { Super: "SuperList", Position: "PositionAll", Reports: "Ledger" },
    barred: "/AdminList",
  },
  {
    username: "owner",
    menus: ["Home", "Watchlist", "Admin", ...LEVELS, ...OWN_BOOKS, "Global Alert"],
    leads: { Admin: "AdminList", User: "UserList", Wallet: "DepositList" },
    barred: "/Settlement",
  },
]) {
  test(`${username} finds his own menus, and no screen of anybody else`, async ({ page }) => {
    const errors = uncaught(page);
    await signIn(page, username);
    await expect(topBar(page).locator("[data-tour]")).toHaveText(menus);
    for (const [menu, route] of Object.entries(leads)) {
      await topBar(page).getByRole("button", { name: menu, exact: true }).click();
      await expect(page).toHaveURL(new RegExp(`#/${route}$`));
    }

    await topBar(page).getByRole("button", { name: "Toggle Tools list" }).click();
    await page
      .getByRole("dialog", { name: "Tools" })
      .getByRole("button", { name: "Change Password" })
      .click();
    await expect(page).toHaveURL(/#\/ChangePassword$/);
    await expect(page.getByRole("dialog")).toHaveCount(0);

    await page.goto(`/#${barred}`);
    await expect(page.getByRole("heading", { name: "Entry Missing" })).toBeVisible();
    await drawer(page).getByRole("button", { name: "Menu" }).click();
    await drawer(page).getByRole("button", { name: "Watchlist" }).first().click();
    await drawer(page).getByRole("button", { name: "Mcx Options" }).click();
    await expect(page).toHaveURL(/#\/WatchlistMcxOptions$/);
    expect(errors).toEqual([]);
  });
}

const accountId = (page: Page) => page.evaluate(() => localStorage.id as string);

/** Switches a setting of an account, as the owner above it does from elsewhere. */
const setByOwner = (page: Page, user_id: string, status_name: string, status: 0 | 1) =>
  page.evaluate(
    async ({ password, ...change }) => {
      const { API_BASE_URL, ENTRYKEY = "", SERVER: server = "" } = window;
      const post = async (operation: string, data: object, session = {}) => {
        const headers = { EntryKey: ENTRYKEY, ...session };
        const body = JSON.stringify({ data });
        const response = await fetch(`${API_BASE_URL}/${operation}`, { method: "POST", headers, body });
        return response.json();
      };
      const { id, token, username } = await post("login", { server, username: "owner", password });
      const answer = await post("update_status", change, { server, id, token, username });
      if (answer.error !== "False") throw new Error(answer.message);
    },
    { user_id, status_name, status, password: PASSWORD },
  );

test("a segment closes and opens while its client looks on", async ({ page }) => {
  await signIn(page, "asha");
  await topBar(page).getByRole("button", { name: "Toggle Watchlist list" }).click();
  const segments = page.getByRole("dialog", { name: "Watchlist" });
  await expect(segments.getByRole("button", { name: "MCX Future" })).toBeVisible();
  for (const isOpen of [false, true]) {
    await setByOwner(page, await accountId(page), "mcx", isOpen ? 1 : 0);
    // The frame is drawn afresh, with its menus closed.
    await expect(segments).toBeHidden();
    await topBar(page).getByRole("button", { name: "Toggle Watchlist list" }).click();
    await expect(segments.getByRole("button", { name: "MCX Future" })).toHaveCount(isOpen ? 1 : 0);
  }
});

test.describe("on a phone", () => {
  test.use(PHONE);

  test("the drawer opens over the page, and the back button leaves one layer after the other", async ({
    page,
  }) => {
    const errors = uncaught(page);
    await signIn(page, "admin");
    const tabs = page.getByRole("navigation", { name: "Main screens" });
    await expect(tabs.getByRole("button")).toHaveText(["Home", "Clients", "Positions", "Trades", "Menu"]);
    await tabs.getByRole("button", { name: "Clients" }).tap();
    await expect(page).toHaveURL(/#\/SuperList$/);

    await tabs.getByRole("button", { name: "Menu" }).tap();
    await drawer(page).getByRole("button", { name: "Account admin" }).tap();
    const switcher = page.getByRole("dialog", { name: "Account Switcher" });
    await expect(switcher).toContainText("Active Session");
    await page.goBack();
    await expect(switcher).toBeHidden();
    await expect(drawer(page)).toBeVisible();
    // A second gesture at once would belong to the first.
    await page.waitForTimeout(400);
    await page.goBack();
    await expect(drawer(page)).toBeHidden();
    await expect(page).toHaveURL(/#\/SuperList$/);
    await page.goBack();
    await expect(page).toHaveURL(/#\/$/);

    await tabs.getByRole("button", { name: "Menu" }).tap();
    await drawer(page).getByRole("button", { name: "Menu" }).tap();
    await drawer(page).getByRole("button", { name: "Ledger", exact: true }).tap();
    await expect(drawer(page)).toBeHidden();
    await expect(page).toHaveURL(/#\/Ledger$/);
    expect(errors).toEqual([]);
  });

  test("a shaken phone locks the account: it is erased, and every other device is logged out", async ({
    page,
    browser,
  }) => {
    await signIn(page, "leela");
    const id = await accountId(page);
    const other = await browser.newPage();
    await signIn(other, "leela");

    await page.evaluate(async () => {
      for (const x of [0, 40, 0, 40]) {
        const accelerationIncludingGravity = { x, y: 0, z: 0 };
        window.dispatchEvent(new DeviceMotionEvent("devicemotion", { accelerationIncludingGravity }));
        await new Promise((later) => setTimeout(later, 260));
      }
    });
    await page.getByRole("button", { name: "Lock my account" }).tap();
    await expect(signInButton(page)).toBeVisible();
    await expect(async () => {
      const stored = await page.evaluate(() => JSON.stringify({ ...localStorage }));
      expect(stored).toContain("device_uid");
      expect(stored).not.toMatch(/leela|token|userdata/i);
    }).toPass({ timeout: 10_000 });

    await expect(signInButton(other)).toBeVisible();
    await submitLogin(other, "leela");
    await expect(other.getByText(/locked/)).toBeVisible();
    await setByOwner(other, id, "status", 1);
    await signIn(other, "leela");
    await other.close();
  });
});
