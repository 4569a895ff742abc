/*
 * Follows a session from the login form to its end: signing in, staying signed in, switching
 * between saved accounts, being logged out by the backend, and recovering a forgotten password.
 * The tests look at three things besides the page: what localStorage and the databases keep, which
 * requests go out and to which host, and, for the phone, a simulated app that stores passwords and
 * recognises its owner. Listeners and init scripts are set up before the step they observe. Where
 * timing matters, an answer or script is held back, so that the order is certain.
 */
import type { Page, Request } from "@playwright/test";
import {
  accountId,
  callAs,
  databases,
  expect,
  INVESTOR_PASSWORD,
  lastCode,
  PASSWORD,
  PHONE,
  passRulesGate,
  signIn,
  signInWithForm,
  submitLogin,
  test,
} from "./fixtures";
import { holdAnswer } from "./harness/answers";
import { runAsPhoneApp } from "./harness/phone-app";
import { pinStored } from "./harness/session";
import { nextPress, signInButton } from "./pages";

async function logOut(page: Page): Promise<void> {
  // The first press only opens a dialog, whose own button has the same name, hence the narrower
  // search below. Waiting for the sign-in button means that callers go on only after the session
  // has gone.
  await page.getByRole("button", { name: "Log out" }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Log out" }).click();
  await expect(signInButton(page)).toBeVisible();
}

/**
 * Spread into a plain object, because the Storage object itself cannot be handed over from the
 * page. It is a snapshot, so callers that wait for a change have to poll it.
 */
const stored = (page: Page) => page.evaluate(() => ({ ...localStorage }));

for (const username of ["client", "master", "owner"]) {
  test(`${username} signs in, stays signed in and signs out`, async ({ page }) => {
    await signInWithForm(page, username);
    await page.reload();
    await expect(page.getByRole("button", { name: "Log out" })).toBeVisible();
    await logOut(page);
    // The second reload below shows that the session cannot be brought back from anything that
    // storage still holds.
    expect(Object.keys(await stored(page))).not.toContain("token");
    await page.reload();
    await expect(signInButton(page)).toBeVisible();
  });
}

test("while the visitor types, the page loads the scripts that follow the login, and asks the backend nothing", async ({
  page,
  broker,
}) => {
  const asked: string[] = [];
  page.on("request", (request) => {
    // Only POST requests to the broker's API port count; loading the page and its scripts does
    // not.
    if (request.method() === "POST" && request.url().includes(`:${broker.apiPort}/`))
      asked.push(request.url());
  });
  // The rules gate, which the frame waits for, and the last of them.
  const loaded = [/\/RulesGate-[^/]*\.js$/, /\/home-[^/]*\.js$/].map((script) =>
    page.waitForResponse(script),
  );
  // The waits above are already registered, because the scripts may arrive while goto is still
  // running.
  await page.goto("/");
  await Promise.all(loaded);
  await submitLogin(page, "client");
  await expect(page.getByRole("heading", { name: "Watchlist" })).toBeVisible();
  // The first call being the login proves that none came before it. Calls after it are expected.
  expect(asked[0]).toMatch(/\/login$/);
});

test("a browser that saves data loads them after the login", async ({ page }) => {
  // Runs before any script of the page, so the application finds the saving mode on its first
  // look.
  await page.addInitScript(() =>
    Object.defineProperty(navigator, "connection", { value: { saveData: true } }),
  );
  const scripts: string[] = [];
  page.on("request", (request) => scripts.push(request.url()));
  const isLoaded = () => scripts.some((url) => url.includes("/signed-in-"));
  // Waits until the network has been quiet for a while, so a script loaded in advance would have
  // been noticed by now.
  await page.goto("/", { waitUntil: "networkidle" });
  expect(isLoaded()).toBe(false);
  await submitLogin(page, "client");
  await expect(page.getByRole("heading", { name: "Watchlist" })).toBeVisible();
  expect(isLoaded()).toBe(true);
});

for (const [username, operation, part] of [
  ["client", "watchlist", '"type":"WATCHLIST"'],
  ["master", "home", ""],
] as const) {
  test(`on a slow line, the first data of a ${username} does not wait for the scripts, and loads only once`, async ({
    page,
  }) => {
    // The operation alone may serve several kinds of request, so the body is checked too.
    // postData() is null for a request without a body, and the comparison with true turns that
    // into a plain no.
    const isFirstData = (request: Request) =>
      request.url().endsWith(`/${operation}`) && request.postData()?.includes(part) === true;
    let count = 0;
    page.on("request", (request) => {
      if (isFirstData(request)) count++;
    });
    const asked = page.waitForRequest(isFirstData);
    // The scripts are held until the first data has been asked for. If the page asked for it only
    // after running them, each would wait for the other and the test would time out.
    await page.route("**/signed-in-*.js", async (route) => {
      await asked;
      await route.continue();
    });
    // Without the password gate, which the data would wait for.
    await pinStored(page.context(), { tpassword: "0" });
    await page.goto("/");
    await submitLogin(page, username);
    await expect(page.locator("main")).toContainText(/\d\.\d\d/);
    // Once the scripts run, they have to use the data already requested and not ask again.
    expect(count).toBe(1);
  });
}

test("the sign-in form stays in reach in a low window, and in one that becomes narrow at once", async ({
  page,
}) => {
  await page.setViewportSize({ width: 1366, height: 438 });
  await page.goto("/");
  // A ratio of 1 demands that the whole element is in the window, not just an edge of it.
  await expect(page.getByText("Trading accounts: Velmora")).toBeInViewport({ ratio: 1 });
  // Dividing both sides by 1.5 gives the next size: 1366 / 1.5 is about 911, and 657 / 1.5 is 438.
  await page.setViewportSize({ width: 1366, height: 657 });
  // What a zoom of 150 % makes of it.
  await page.setViewportSize({ width: 911, height: 438 });
  await expect(signInButton(page)).toBeInViewport({ ratio: 1 });
});

test("logging out works without a connection", async ({ page, context }) => {
  await signIn(page, "client");
  await expect(page.getByRole("heading", { name: "Watchlist" })).toBeVisible();
  // Cut off only after the watchlist has appeared, so the session is complete. The token then has
  // to leave storage although no request can reach the backend.
  await context.setOffline(true);
  await page.getByRole("button", { name: "Log out" }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Log out" }).click();
  await expect.poll(() => stored(page)).not.toHaveProperty("token");
});

test("a wrong password is reported, and Enter tries again with what was typed", async ({ page }) => {
  await page.goto("/");
  await submitLogin(page, "client", "wrong");
  await expect(page.getByText("Invalid username or password.")).toBeVisible();
  await expect(page.getByLabel("Login", { exact: true })).toHaveValue("client");
  await page.getByLabel("Password", { exact: true }).fill(PASSWORD);
  // Only the password was typed again; the login name has to be still there for Enter to succeed.
  await nextPress(page);
  await page.keyboard.press("Enter");
  await expect(page.getByRole("heading", { name: "Watchlist" })).toBeVisible();
});

test("a session that the backend ends says why, and what was on its way, in each window", async ({
  page,
  context,
}) => {
  const user_id = await accountId("kiran");
  await signIn(page, "kiran", { path: "/ChangePassword" });
  // A page of the same context shares its storage, so it opens signed in without a login of its
  // own.
  const second = await context.newPage();
  await second.goto("/");
  await expect(second.getByRole("heading", { name: "Watchlist" })).toBeVisible();
  // The result is used in two ways: its isHeld promise tells that the answer has been caught, and
  // calling it lets the answer through.
  const answer = await holdAnswer(page, "change_password");
  await page.getByLabel("Current password").fill(PASSWORD);
  await page.getByLabel("New password", { exact: true }).fill("Better-than-1");
  await page.getByLabel("Confirm new password").fill("Better-than-1");
  await page.keyboard.press("Enter");
  // Without this wait, the session could end before the password change had reached the backend,
  // and nothing would be on its way.
  await answer.isHeld;
  await callAs("owner", "update_status", { user_id, status_name: "status", status: 0 });
  const reason = "Your session has expired. Please log in again.";
  for (const window of [page, second]) {
    await expect(signInButton(window)).toBeVisible();
    // Exactly one: several requests may fail when a session ends, but the reason must not pile up.
    await expect(window.getByText(reason)).toHaveCount(1);
  }
  // Released only now, when the page already shows the login. The user still has to learn that the
  // new password may be the valid one.
  answer();
  const warning = page.getByRole("alert").filter({ hasText: "Try to sign in with the new password" });
  await expect(warning).toContainText("Change your password");
});

test("a view-only login sees prices and cannot trade on them", async ({ page }) => {
  await signIn(page, "client", { password: INVESTOR_PASSWORD });
  await page
    .getByRole("button", { name: /^Chart of GOLD\b/ })
    .first()
    .click();
  await expect(page).toHaveURL(/#\/Chart$/);
  // The buttons have to be absent, not merely disabled. The address is checked first, so that it
  // is the chart page that is searched.
  await expect(page.getByRole("button", { name: /^(Buy|Sell)\b/ })).toHaveCount(0);
});

test("a login on another brand's server stays there after a reload", async ({ page }) => {
  await page.goto("/?server=dunmark");
  await submitLogin(page, "client");
  await expect(page.getByRole("heading", { name: "Watchlist" })).toBeVisible();
  // Listening starts after the login, so the set holds only what the later visit asks.
  const hosts = new Set<string>();
  page.on("request", (request) => {
    if (request.method() === "POST") hosts.add(new URL(request.url()).hostname);
  });
  // This address names no server, so the brand has to come from what the browser remembers.
  await page.goto("/");
  await expect(page.getByRole("main").getByText("GOLD", { exact: true })).toBeVisible();
  expect([...hosts]).toEqual(["dunmark.localhost"]);
});

test("a saved account is switched to without its password, which is never stored in the clear", async ({
  page,
}) => {
  await signInWithForm(page, "client");
  await logOut(page);
  await signInWithForm(page, "demo");
  expect(JSON.stringify(await stored(page))).not.toContain(PASSWORD);
  const kept = await databases(page);
  // Finding the account's name shows that the saved entry is part of this text. Without that, a
  // missing password would prove nothing.
  expect(kept).toContain("client");
  expect(kept).not.toContain(PASSWORD);

  await page.getByRole("button", { name: "demo", exact: true }).click();
  // Registered before the press, since switching reloads the page by itself.
  const reloaded = page.waitForEvent("load");
  await page.getByRole("button", { name: "Switch" }).click();
  await reloaded;
  // The button named after the account in use now says client, and no password was entered on the
  // way.
  await expect(page.getByRole("button", { name: "client", exact: true })).toBeVisible();
});

test("a switch to another brand's account sends no session's token to the other's backend", async ({
  page,
}) => {
  // A device may take seconds to store the password.
  await page.addInitScript(() => {
    // The native function is kept and called with the original receiver, without which it would
    // throw. Each encryption then takes a second longer, which widens the gap in which a switch
    // could go wrong.
    const { encrypt } = SubtleCrypto.prototype;
    SubtleCrypto.prototype.encrypt = async function (...values) {
      await new Promise((resolve) => setTimeout(resolve, 1000));
      return encrypt.apply(this, values);
    };
  });
  await page.goto("/?server=dunmark");
  await submitLogin(page, "client");
  await logOut(page);
  // To leave the page before would be to forget the password.
  await expect.poll(() => databases(page)).toContain("client");
  // Maps each token to the hosts that received it. A token sent to the wrong backend would show up
  // as a second host in its set.
  const hosts = new Map<string, Set<string>>();
  page.on("request", (request) => {
    const { token } = request.headers();
    // Set.add returns the set itself, so a new or an existing one can be stored back in a single
    // step.
    if (token) hosts.set(token, (hosts.get(token) ?? new Set()).add(new URL(request.url()).hostname));
  });
  await page.goto("/?server=velmora");
  await submitLogin(page, "demo");
  await expect(page.getByRole("heading", { name: "Watchlist" })).toBeVisible();
  // Registered after the demo login has been answered, so it catches the login made by the switch.
  const isAnswered = page.waitForResponse((response) => response.url().endsWith("/login"));
  // The size is read as the reload's request goes out, and not when the test gets round to
  // checking it. One token means that only demo's had been used by then.
  const atReload = page.waitForRequest((request) => request.isNavigationRequest()).then(() => hosts.size);
  await page.getByRole("button", { name: "demo", exact: true }).click();
  await page.getByRole("button", { name: "Switch" }).click();
  // The event below has to fall between the new login's answer and the reload, when the page still
  // belongs to the old session.
  await isAnswered;
  // Coming back to the window reloads its lists.
  await page.evaluate(() => document.dispatchEvent(new Event("visibilitychange")));
  // The reload would cut off whatever the new session had begun.
  expect(await atReload).toBe(1);
  await expect(page.getByRole("button", { name: "client", exact: true })).toBeVisible();
  // A Map keeps the order of insertion: demo's token came first, with its own host, then the
  // client's. The poll gives the reloaded page time to send its first requests.
  await expect
    .poll(() => [...hosts.values()])
    .toEqual([new Set(["velmora.localhost"]), new Set(["dunmark.localhost"])]);
});

test.describe("on a phone", () => {
  test.use(PHONE);

  test("who finds the locked phone gets into no account, and its owner into each", async ({
    page,
    context,
  }) => {
    // Set up before the first page load. The test steers the simulated phone through isOwner and
    // reads from passwords how many accounts it has stored.
    const phone = await runAsPhoneApp(context);
    await page.goto("/");
    await submitLogin(page, "client");
    // The password is stored some time after the login. Locking or reloading earlier could leave
    // nothing to protect.
    await expect.poll(() => phone.passwords.size).toBe(1);
    await page.evaluate(() => localStorage.setItem("velmora_biometric_lock_enabled", "true"));
    phone.isOwner = false;
    await page.reload();
    await page.getByRole("button", { name: "Use account password" }).tap();
    await nextPress(page);
    await page.getByRole("button", { name: "Log out instead" }).tap();
    await nextPress(page);
    // A saved password must not be filled in for a stranger, so the form has to ask for one. The
    // reload below shows that starting the app again is no way round it.
    await signInButton(page).tap();
    await expect(page.getByText("Enter your password")).toBeVisible();
    await page.reload();
    await signInButton(page).tap();
    await expect(page.getByText("Enter your password")).toBeVisible();

    await submitLogin(page, "demo");
    await page.getByRole("button", { name: "Profile", exact: true }).tap();
    await page.getByText("Switch Account", { exact: true }).tap();
    const switchBack = page.getByRole("button", { name: "Switch", exact: true });
    // Someone who is signed in to one account still gets no further than the password dialog of
    // the other.
    await switchBack.tap();
    await page
      .getByRole("dialog", { name: "Switch to client" })
      .getByRole("button", { name: "Cancel" })
      .tap();

    // The same button now has to work without a password, as the phone recognises its owner.
    phone.isOwner = true;
    await nextPress(page);
    const reloaded = page.waitForEvent("load");
    await switchBack.tap();
    await reloaded;
    // The lock setting has to outlive the switch, or the phone would be open from then on.
    expect(await stored(page)).toMatchObject({
      username: "client",
      velmora_biometric_lock_enabled: "true",
    });
  });

  test("a session that ends in the open app leaves the phone to its owner", async ({ page, context }) => {
    const phone = await runAsPhoneApp(context);
    await page.goto("/");
    await submitLogin(page, "client");
    await expect.poll(() => phone.passwords.size).toBe(1);
    // Passed as text, since the function exists only as a global of the page. The client's
    // password stays stored, so the count reaches two after the next login.
    await page.evaluate("LogOut()");
    await submitLogin(page, "kiran");
    await expect.poll(() => phone.passwords.size).toBe(2);
    await page.evaluate(() => localStorage.setItem("velmora_biometric_lock_enabled", "true"));
    await page.reload();
    // isOwner has not been set to false yet, so the lock screen gives way to the account without
    // any input.
    await expect(page.getByRole("heading", { name: "Unlock Velmora" })).toBeVisible();
    await expect(page.getByRole("button", { name: "Profile", exact: true })).toBeVisible();

    // Changed before the session ends, so that the login form already meets a stranger when it
    // appears.
    phone.isOwner = false;
    const user_id = await accountId("kiran");
    // Status 0 ends the running session and 1 enables the account again straight away.
    for (const status of [0, 1])
      await callAs("owner", "update_status", { user_id, status_name: "status", status });
    // The form offers the other saved account, not the one whose session was ended.
    await expect(page.getByLabel("Login", { exact: true })).toHaveValue("client");
    await nextPress(page);
    await signInButton(page).tap();
    await expect(page.getByText("Enter your password")).toBeVisible();
    phone.isOwner = true;
    await nextPress(page);
    // The same press that asked for a password above now signs in, because only isOwner has
    // changed.
    await signInButton(page).tap();
    await expect
      .poll(() => stored(page))
      .toMatchObject({ username: "client", velmora_biometric_lock_enabled: "true" });
  });

  test("a visitor opens a demo account, forgets its password and sets a new one", async ({ page }) => {
    // Ties the steps together: registered with the account, given again to request the code, and
    // used to look that code up.
    const mobile = "9820012345";
    await page.goto("/");
    await page.getByRole("button", { name: /^Demo account/ }).click();
    const details = {
      "First Name": "Asha",
      "Last Name": "Rao",
      "Date of Birth": "1990-01-01",
      Mobile: mobile,
      Email: "asha@mail.example",
    };
    for (const [label, value] of Object.entries(details)) await page.getByLabel(label).fill(value);
    await page.getByLabel("Accept the terms").check();
    await page.getByRole("button", { name: "Register" }).click();
    await page.getByRole("button", { name: "Saved, continue" }).click();
    // The name is assigned during registration and already filled in here. It has to be read now,
    // as the reset below asks for it.
    const username = await page.getByLabel("Login", { exact: true }).inputValue();
    await passRulesGate(page);
    // Nothing is typed before this press, so the password of the new account has to be filled in
    // as well.
    await signInButton(page).click();
    await expect(page.getByRole("main")).toBeVisible();

    await page.evaluate(() => localStorage.clear());
    await page.goto("/#/CPassword");
    // Going to an address that differs only after the # does not load the document again. Only the
    // reload makes the application start with empty storage.
    await page.reload();
    await page.getByLabel("Username").fill(username);
    await page.getByLabel("Mobile Number").fill(mobile);
    await page.getByRole("button", { name: "Get OTP" }).click();
    await page.getByLabel("Character 1 of 6").click();
    // All characters are typed in one go after a click on the first box, so the focus has to move
    // on by itself from box to box.
    await page.keyboard.type(lastCode(mobile));
    await nextPress(page);
    await page.getByRole("button", { name: "Verify OTP" }).click();
    await page.getByLabel("New Password").fill("a-new-one");
    await page.getByLabel("Confirm Password").fill("a-new-one");
    await nextPress(page);
    await page.getByRole("button", { name: "Reset Password" }).click();
    await submitLogin(page, username, "a-new-one");
    await expect(page.getByRole("main")).toBeVisible();
  });
});
