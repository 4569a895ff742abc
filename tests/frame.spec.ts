/*
 * Tests what surrounds the screens: menus, drawer, browser history, reloads after a release, and
 * the locks. Most tests start from a stored login through signIn, then change the account from
 * outside with callAs and expect the open page to follow without a reload. signInWithForm is used
 * where the device must also have the account saved, as for the switcher. Waits for a load, a
 * navigation or a response are set up before the action that causes them, since an event that has
 * already passed is not caught.
 */
import type { Page } from "@playwright/test";
import {
  accountId,
  callAs,
  expect,
  PASSWORD,
  PHONE,
  signIn,
  signInWithForm,
  submitLogin,
  test,
} from "./fixtures";
import { holdAnswer } from "./harness/answers";
import { openOwnWindow } from "./harness/own-window";
import { runAsPhoneApp } from "./harness/phone-app";
import { becomesTrue, nextPress, orderPanel, signInButton, watchRow } from "./pages";

const topBar = (page: Page) => page.getByRole("navigation", { name: "Top Navigation Bar" });
const drawer = (page: Page) => page.getByRole("complementary");

/**
 * The order counts, because the menus are compared one by one with what the bar shows.
 */
const OWN_BOOKS = ["Position", "Trade", "Pending", "Wallet", "Reports", "Tools"];
const LEVELS = ["Super", "Master", "Broker", "User"];

// `menus` is the complete top bar, `leads` maps a menu to the screen its button opens, and
// `barred` is a screen the role may not see. The same menu can lead elsewhere by role: Position
// opens Position for a client but PositionAll for an admin.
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
  test(`${username} gets the role's menus and no screen of another role`, async ({ page }) => {
    await signIn(page, username);
    // Given an array, toHaveText also compares the number of elements, so a menu too many fails as
    // well as a missing one.
    await expect(topBar(page).locator("[data-tour]")).toHaveText(menus);
    for (const [menu, route] of Object.entries(leads)) {
      await topBar(page).getByRole("button", { name: menu, exact: true }).click();
      // The `$` matters: without it PositionAll would pass for Position.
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
    // The drawer has to work from the missing screen too, or the user would be stuck there.
    await drawer(page).getByRole("button", { name: "Menu" }).click();
    await drawer(page).getByRole("button", { name: "Watchlist" }).first().click();
    await drawer(page).getByRole("button", { name: "Mcx Options" }).click();
    await expect(page).toHaveURL(/#\/WatchlistMcxOptions$/);
  });
}

test("a segment closes and opens while its client is signed in", async ({ page }) => {
  const user_id = await accountId("asha");
  await signIn(page, "asha");
  await topBar(page).getByRole("button", { name: "Toggle Watchlist list" }).click();
  const segments = page.getByRole("dialog", { name: "Watchlist" });
  await expect(segments.getByRole("button", { name: "MCX Future" })).toBeVisible();
  for (const isOpen of [false, true]) {
    // The change goes straight to the broker, so the client's page can only learn of it by itself.
    await callAs("owner", "update_status", { user_id, status_name: "mcx", status: isOpen ? 1 : 0 });
    // The frame remounts, with its menus closed.
    await expect(segments).toBeHidden();
    await topBar(page).getByRole("button", { name: "Toggle Watchlist list" }).click();
    // A count of 0 or 1 lets one line check both rounds. The list has to be opened first, or 0
    // would prove nothing.
    await expect(segments.getByRole("button", { name: "MCX Future" })).toHaveCount(isOpen ? 1 : 0);
  }
});

test("a client's wallet opens as soon as it is switched on", async ({ page }) => {
  const user_id = await accountId("asha");
  const switchWallet = (status: number) =>
    callAs("owner", "update_status", { user_id, status_name: "intraday_sq", status });
  // Switched off before the login, so that the page starts without a wallet.
  await switchWallet(0);
  await signIn(page, "asha");
  await expect(watchRow(page, "GOLD")).toContainText(/\d\.\d/);
  await switchWallet(1);
  // Waits for the stored account to take over the change. Going to the profile earlier could still
  // find the wallet closed.
  await becomesTrue(page, "JSON.parse(localStorage.userdata).intraday_sq");
  // Only the part after # changes, so the application is not loaded again and the link must come
  // from the change it followed.
  await page.goto("/#/Profile");
  await page.getByRole("link", { name: "Deposit", exact: true }).click();
  await expect(page.getByLabel("Enter Amount")).toBeVisible();
});

test("the menus and the balance strip follow a client's wallet, and leave the screen and an open menu alone", async ({
  page,
}) => {
  const user_id = await accountId("asha");
  const switchWallet = (status: number) =>
    callAs("owner", "update_status", { user_id, status_name: "intraday_sq", status });
  const wallet = topBar(page).getByRole("button", { name: "Toggle Wallet list" });
  const withdraw = page.getByRole("link", { name: "Withdraw", exact: true });
  const reports = page.getByRole("dialog", { name: "Reports" });
  await switchWallet(0);
  await signIn(page, "asha");
  await topBar(page).getByRole("button", { name: "Toggle Reports list" }).click();
  // The focus serves as a probe: had the menu been rebuilt when the wallet came on, this button
  // would have lost it.
  await reports.getByRole("button", { name: "Settlement" }).focus();
  await switchWallet(1);
  await expect(wallet).toBeVisible();
  await expect(reports.getByRole("button", { name: "Settlement" })).toBeFocused();
  await page.keyboard.press("Escape");
  await wallet.click();
  await page.getByRole("dialog", { name: "Wallet" }).getByRole("button", { name: "Deposit" }).first().click();
  // Typed but not submitted. The amount is still there after the wallet is switched off only if
  // the screen was left in place.
  await page.getByLabel("Enter Amount").fill("750");

  await page.setViewportSize(PHONE.viewport);
  await expect(withdraw).toBeVisible();
  await switchWallet(0);
  await expect(withdraw).toBeHidden();
  await expect(page.getByLabel("Enter Amount")).toHaveValue("750");
  await page.setViewportSize({ width: 1440, height: 900 });
  // Makes sure the bar is back first, since a button in an absent bar would count as hidden too.
  await expect(topBar(page)).toBeVisible();
  await expect(wallet).toBeHidden();
});

test("a name in the menu opens its account, back closes it, and logging out leaves the screen's address", async ({
  page,
}) => {
  // The window's first history entry: there is none to go back to.
  await signIn(page, "master", { path: "/Rules" });
  await topBar(page).getByRole("button", { name: "Toggle User list" }).click();
  await page.getByTitle("Show names").click();
  await page.getByTitle("Edit asha").click();
  const account = page.getByRole("dialog").getByRole("tab", { name: "Ledger" });
  await expect(account).toBeVisible();
  // Opening the account must have added a history entry of its own. Otherwise this step back would
  // leave Rules.
  await page.goBack();
  await expect(account).toBeHidden();
  await expect(page).toHaveURL(/#\/Rules$/);

  await page.getByTitle("Log out").click();
  // Two buttons can carry this name, one of them through its title alone. The text filter picks
  // the one that spells it out.
  await page.getByRole("button", { name: "Log out" }).filter({ hasText: "Log out" }).click();
  await expect(signInButton(page)).toBeVisible();
  await expect(page).toHaveURL(/#\/$/);
});

test("the browser's own back button closes the order panel, and then leads to the screen before", async ({
  baseURL,
}, info) => {
  const { context, page, pressBack } = await openOwnWindow(info.outputPath(), baseURL);
  await signIn(page, "client");
  // The second press is on the screen already shown and must add no history entry. With one, the
  // two steps back below would end on the Watchlist again and not on the first screen.
  for (const _ of [1, 2]) {
    await topBar(page).getByRole("button", { name: "Watchlist", exact: true }).click();
    await nextPress(page);
  }
  await watchRow(page, "GOLD").getByRole("button", { name: /^Buy/ }).click();
  await expect(orderPanel(page)).toBeVisible();

  // The first step back only closes the panel and stays on the Watchlist. The second leaves it.
  const returned = page.waitForEvent("framenavigated", (frame) => frame.url().endsWith("#/Watchlist"));
  await pressBack();
  await returned;
  await nextPress(page);
  await pressBack();
  await expect(page).toHaveURL(/#\/$/);
  await expect(orderPanel(page)).toBeHidden();
  await context.close();
});

/** From now on the server has the next release, without the scripts of this one. A reload brings this one back. */
async function release(page: Page) {
  // Shared by both routes: while true, scripts are missing and the start page is the next
  // release's.
  let isGone = true;
  const next = { contentType: "text/html", body: '<script type="module" src="next.js"></script>' };
  await page.route(/\/assets\//, (route) => (isGone ? route.fulfill({ status: 404 }) : route.fallback()));
  // A script that fetches the start page gets the next release, but a navigation to it clears the
  // flag first and so gets this one, scripts included. When release is called again, the newer
  // routes run first and fall back to the older ones, whose flag is already false.
  await page.route(`${new URL(page.url()).origin}/`, (route) => {
    if (route.request().isNavigationRequest()) isGone = false;
    return isGone ? route.fulfill(next) : route.fallback();
  });
}

test("after a new release only a change of screen reloads the page by itself", async ({ page }) => {
  // Otherwise it is loaded before it is opened.
  await page.route("**/assets/Support-*", (route) => route.fulfill({ status: 404 }));
  await signIn(page, "client", { path: "/Ledger" });
  // Lets the start-up scripts finish loading, because release takes away whatever has not been
  // fetched yet.
  await becomesTrue(page, "window.StartTour");
  await release(page);
  const notice = "There is a new version.";
  // Stays pending through the support panel and the PDF export. Neither may reload the page: that
  // would bring the scripts back, and the next step would find no offer.
  const reloaded = page.waitForEvent("load");

  await page.getByRole("button", { name: "Open support" }).click();
  const support = page.getByRole("region", { name: "Support" });
  await expect(support).toContainText(notice);
  await page.getByRole("button", { name: "Close support" }).click();
  for (const kind of ["PDF", "Excel"]) {
    await page.getByTitle(`Export ${kind}`).click();
    const offer = page.getByRole("alert").filter({ hasText: notice });
    // Both counts together mean that the offer is the only alert, with no separate error message
    // beside it.
    await expect(offer).toHaveCount(1);
    await expect(page.getByRole("alert")).toHaveCount(1);
    // For PDF the press is on the notice itself, which just puts it away. For Excel it is on the
    // button, which reloads.
    if (kind === "PDF") await offer.click();
    else await offer.getByRole("button", { name: "Reload" }).click();
  }
  await reloaded;

  await becomesTrue(page, "window.StartTour");
  await release(page);
  const reloadedAgain = page.waitForEvent("load");
  // The script of this screen is gone, so the page reloads without asking and must still arrive at
  // Trade.
  await topBar(page).getByRole("button", { name: "Trade", exact: true }).click();
  await reloadedAgain;
  await expect(page).toHaveURL(/#\/Trade$/);
  await expect(page.getByRole("main")).toContainText("M2M P&L");
});

test.describe("on a phone", () => {
  test.use(PHONE);

  test("an account switch in the drawer starts the other account on its own first screen", async ({
    page,
  }) => {
    const client = "venkataraghavan.subramaniam";
    await signInWithForm(page, client);
    await page.evaluate("LogOut()");
    await signInWithForm(page, "admin");
    // Leaves the first screen, so that ending on `#/` after the switch is a result and not the
    // starting point.
    await page.getByRole("button", { name: "Clients", exact: true }).tap();
    await page.locator("[data-tour=tab-__menu__]").tap();
    await drawer(page).getByRole("button", { name: "Account admin" }).tap();
    // A ratio of 1 asks for the whole button to be in view, even with the long client name in the
    // list.
    await expect(page.getByTitle("Remove from saved list")).toBeInViewport({ ratio: 1 });
    const reloaded = page.waitForEvent("load");
    await page.getByTitle("Switch to this account").tap();
    await reloaded;
    await expect(page).toHaveURL(/#\/$/);
    await expect(page.getByRole("button", { name: "Quotes" })).toHaveAttribute("aria-current", "page");
  });

  test("the drawer opens over the page, and the back button leaves one layer after the other", async ({
    page,
  }) => {
    await signInWithForm(page, "admin");
    const tabs = page.getByRole("navigation", { name: "Main screens" });
    await expect(tabs.getByRole("button")).toHaveText(["Home", "Clients", "Positions", "Trades", "Menu"]);
    await tabs.getByRole("button", { name: "Clients" }).tap();
    await expect(page).toHaveURL(/#\/SuperList$/);

    await tabs.getByRole("button", { name: "Menu" }).tap();
    await drawer(page).getByRole("button", { name: "Account admin" }).tap();
    const switcher = page.getByRole("dialog", { name: "Account Switcher" });
    await expect(switcher).toContainText("Active Session");
    // Three layers lie over the home screen: Clients, the drawer and the switcher. Each step back
    // may remove just the top one, so the drawer must still be open here.
    await page.goBack();
    await expect(switcher).toBeHidden();
    await expect(drawer(page)).toBeVisible();
    // Back gestures in quick succession count as one.
    await page.waitForTimeout(400);
    await page.goBack();
    await expect(drawer(page)).toBeHidden();
    await expect(page).toHaveURL(/#\/SuperList$/);
    await page.goBack();
    await expect(page).toHaveURL(/#\/$/);

    // After going back through the layers, the drawer must open again, and choosing a screen must
    // close it and lead there.
    await tabs.getByRole("button", { name: "Menu" }).tap();
    await drawer(page).getByRole("button", { name: "Menu" }).tap();
    await drawer(page).getByRole("button", { name: "Ledger", exact: true }).tap();
    await expect(drawer(page)).toBeHidden();
    await expect(page).toHaveURL(/#\/Ledger$/);
  });

  test("a shaken phone locks the account: it is erased, and every other device is logged out", async ({
    page,
    otherDevice,
  }) => {
    // Fetched now because reading the id takes a login, which the lock will refuse.
    const user_id = await accountId("leela");
    // The form also saves the account for the switcher, so there is a saved copy that the lock has
    // to erase.
    await signInWithForm(page, "leela");
    const other = await otherDevice();
    await signIn(other, "leela");

    // Four readings, 260 ms apart, swing between 0 and 40 on one axis and give three jumps of 40.
    // Evaluate waits for the loop, so the whole shake is over before the next step.
    await page.evaluate(async () => {
      for (const x of [0, 40, 0, 40]) {
        const accelerationIncludingGravity = { x, y: 0, z: 0 };
        window.dispatchEvent(new DeviceMotionEvent("devicemotion", { accelerationIncludingGravity }));
        await new Promise((later) => setTimeout(later, 260));
      }
    });
    // Word that the session has ended may come before the answer.
    const answer = await holdAnswer(page, "lock_my_account");
    await page.getByRole("button", { name: "Lock my account" }).tap();
    await expect(signInButton(page)).toBeVisible();
    answer();
    // Repeats the whole check, as erasing may go on after the sign-in screen appears. The device's
    // own id stays, while the name, token and account data must be gone from both keys and values.
    await expect(async () => {
      const stored = await page.evaluate(() => JSON.stringify({ ...localStorage }));
      expect(stored).toContain("device_uid");
      expect(stored).not.toMatch(/leela|token|userdata/i);
    }).toPass({ timeout: 10_000 });

    await expect(signInButton(other)).toBeVisible();
    // The password is right, so the refusal is due to the lock alone. It holds until the owner
    // sets the status back to 1.
    await submitLogin(other, "leela");
    await expect(other.getByText(/locked/)).toBeVisible();
    await callAs("owner", "update_status", { user_id, status_name: "status", status: 1 });
    await signIn(other, "leela");
  });

  test("a lock that fails says so in its dialog, else in a toast, and erases nothing", async ({ page }) => {
    await signIn(page, "leela");
    const dialog = page.getByRole("dialog", { name: "Lock your account?" });
    // Returns once the request is under way and its answer held. The caller decides when it fails,
    // and can close the dialog before that.
    const lock = async () => {
      const fail = await holdAnswer(page, "lock_my_account", true);
      await dialog.getByRole("button", { name: "Lock my account" }).tap();
      await fail.isHeld;
      return fail;
    };
    const alert = page.getByRole("alert").filter({ hasText: "Could not lock the account." });
    // Opens the dialog by its event, without a shake.
    await page.evaluate(() => window.dispatchEvent(new CustomEvent("open_lock_account")));
    const fail = await lock();
    fail();
    await expect(dialog.getByRole("alert")).toBeVisible();
    // This locator covers the whole page, so one match means that no toast repeats the message in
    // the dialog.
    await expect(alert).toHaveCount(1);

    await nextPress(page);
    const failAgain = await lock();
    // A new attempt clears the old message while it is still waiting, so the alert further down
    // can only come from the second failure.
    await expect(alert).toHaveCount(0);
    await dialog.getByRole("button", { name: "Close" }).last().tap();
    await expect(dialog).toBeHidden();
    // The dialog is closed by now, so the message has to appear outside it.
    failAgain();
    await expect(alert).toBeVisible();
    expect(await page.evaluate(() => ({ ...localStorage }))).toMatchObject({ username: "leela" });
  });

  test("nothing that comes up beneath the phone's lock takes the keyboard from it", async ({
    page,
    context,
  }) => {
    const phone = await runAsPhoneApp(context);
    await signIn(page, "client");
    // The setting is in place before the reload, so the page starts up locked. With isOwner false
    // the phone does not recognise its owner, which leaves the password as the way in.
    await page.evaluate(() => localStorage.setItem("velmora_biometric_lock_enabled", "true"));
    phone.isOwner = false;
    await page.reload();
    await page.getByRole("button", { name: "Use account password" }).tap();
    await page.getByLabel("Password", { exact: true }).tap();
    // Keys go to whatever has the focus. The password is typed in two parts with the alert and the
    // dialog request in between, so if either took the focus, the rest would miss the field and
    // the unlock would fail.
    await page.keyboard.type(PASSWORD.slice(0, 3));
    const isTold = page.waitForResponse(/get_global_alert$/);
    await callAs("admin", "create_global_alert", { title: "Holiday", message: "Closed on Friday" });
    await isTold;
    await page.evaluate(() => window.dispatchEvent(new CustomEvent("open_lock_account")));
    // The pause between keys gives anything that opens late a chance to interfere while typing is
    // still going on.
    await page.keyboard.type(PASSWORD.slice(3), { delay: 120 });
    await page.getByRole("button", { name: "Unlock" }).tap();
    // Once unlocked, the alert is the one dialog left: the lock has gone, and the request made
    // beneath it has opened nothing.
    await expect(page.getByRole("dialog")).toHaveCount(1);
    await expect(page.getByRole("dialog")).toContainText("Closed on Friday");
  });
});
