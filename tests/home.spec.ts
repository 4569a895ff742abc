/*
 * Drives the home, the profile and live TV in a browser, some of it with the settings of a phone.
 * Several tests act on the sandbox broker outside the page, by calls or by changing its account
 * objects, and wait for the page to follow. Others answer the `home` or video requests themselves,
 * where the exact entries matter. Such routes and init scripts are set before `signIn`, because
 * they must be in place when the application loads.
 */
import { heldBy } from "../sandbox/trading/books.ts";
import { liveTotal, usedMargin } from "../sandbox/trading/figures.ts";
import { records } from "../src/core/read";
import { accountId, callAs, expect, PASSWORD, PHONE, requestsOf, signIn, test } from "./fixtures";
import { expectText, nextPress, pressAsItShows } from "./pages";

test.use({ stillMarket: true });

test("a trade, a deposit request, a margin call and a forced square-off appear on the home by themselves", async ({
  page,
  broker: sandbox,
}) => {
  const block = (name: string) => page.getByRole("region", { name });
  await signIn(page, "master");
  await expect(block("Market Orders").getByRole("row").nth(1)).toBeVisible();
  await expect(block("Margin Calls")).toBeHidden();

  const { broker } = sandbox;
  const client = broker.account(await accountId("client"));
  // One position is squared off at once and the other is driven into a loss at the end, so the
  // client needs two.
  const [closed, kept] = client ? heldBy(broker, client) : [];
  if (!client || !closed || !kept) throw new Error("The client has too few positions");
  await callAs("client", "sq_single", { standing_id: closed.id });
  await expect(block("Market Orders").getByRole("row").nth(1)).toContainText("Square off");

  const send = await sandbox.login("client");
  const [bank] = records((await send("load_bank_account")).data);
  const form = new FormData();
  form.set("image", new File([new Uint8Array([1])], "proof.png", { type: "image/png" }));
  form.set("amount", "7531");
  form.set("utr", "123456789012");
  form.set("bank_id", String(bank?.id));
  await send("add_deposit", form);
  await expect(block("Recent Transactions").getByRole("link", { name: /\+7,531.*Pending/ })).toBeVisible();

  // Leaves equity for half of the margin in use.
  client.auto_sq = 0;
  // The balance counts a hundred times as much as the live total and the margin. With a balance of
  // 1000, a live total of 20000 and a margin of 60000, spare is 1000 + (20000 - 30000) / 100 =
  // 900. The remaining 100 is worth 10000, and with the live total that makes 30000, half of the
  // margin.
  const spare = client.balance + (liveTotal(broker, client) - usedMargin(broker, client) / 2) / 100;
  await callAs("owner", "edit_user_ledger", { user_id: client.id, type: "remove_balance", amount: spare });
  await expect(block("Margin Calls")).toContainText("Equity covers 50%");

  // Stays 0 until the margin call has been seen, since a square-off would take the call away
  // again.
  client.auto_sq = 1;
  // Turns the position into a deep loss whichever side it is on: a buy at 250 becomes one at
  // 250000, a sale at 250 becomes one at 0.25.
  kept.rate *= kept.buy_sell === 0 ? 1000 : 0.001;
  await expect(block("System Logs")).toContainText("client");
  await expect(block("Margin Calls")).toBeHidden();
});

test("a filter that leaves no trades keeps its buttons, and a section without entries falls back to all", async ({
  page,
}) => {
  await page.route("**/home", async (route) => {
    // A `buy_sell` of "0" passes the BUY filter and fails SELL. The response has no other list, so
    // the stored section FSQ has nothing to show.
    const json = { error: "False", trade: [{ symbol: "GOLD", buy_sell: "0" }] };
    await route.fulfill({ json, headers: { "access-control-allow-origin": "*" } });
  });
  await page.addInitScript(() => localStorage.setItem("home_active_section", "FSQ"));
  await signIn(page, "broker");
  await expect(page.getByRole("cell", { name: "GOLD", exact: true })).toBeVisible();
  // The fallback also replaces the stored section. The cell above is awaited first, because this
  // reads the storage only once.
  expect(await page.evaluate(() => localStorage.home_active_section)).toBe("ALL");
  const filter = page.getByRole("group", { name: "Trade filter" });
  await filter.getByRole("button", { name: "SELL" }).click();
  await expect(page.getByText("No Trades Found")).toBeVisible();
  // This press needs the filter to outlive the empty list; without its buttons there would be no
  // way back to the trade.
  await filter.getByRole("button", { name: "BUY" }).click();
  await expect(page.getByText("No Trades Found")).toBeHidden();
});

test.describe("on a phone", () => {
  test.use(PHONE);

  test("a row takes a press as soon as the home shows it, but not where a trade has just pushed it", async ({
    page,
    broker: { broker },
  }) => {
    // The route below turns these arrays into JSON anew for each response, so a later `trade.push`
    // reaches the page with its next load.
    const trade = ["NICKEL", "ZINC", "LEAD"].map((symbol) => ({ symbol }));
    const recentTransactions = [3, 4, 5].map((amount) => ({ transaction_type: "deposit", amount }));
    const json = { error: "False", trade, recentTransactions };
    let load = () => {};
    // Holds back the home's response until `load()` is called. The promise then stays resolved, so
    // later loads are answered at once.
    const isLoadable = new Promise<void>((resolve) => {
      load = resolve;
    });
    await page.route("**/home", async (route) => {
      await isLoadable;
      await route.fulfill({ json, headers: { "access-control-allow-origin": "*" } });
    });
    const details = page.getByRole("dialog");
    await signIn(page, "master");
    await expect(page.getByText("BANKINDEX")).toBeVisible();
    const loading = page.getByText("Loading trades…");
    await loading.scrollIntoViewIfNeeded();
    // The response is released only after this has returned, so NICKEL cannot show before the
    // press is prepared.
    await pressAsItShows(loading, "NICKEL");
    load();
    await expect(details).toBeVisible();
    await page.keyboard.press("Escape");
    await expect(details).toBeHidden();
    // The counts come from the lists in the response, three trades and three deposits; a list that
    // is absent counts as 0.
    await expect(page.getByRole("group", { name: "Sections" }).getByRole("button")).toHaveText([
      "All",
      "Trades 3",
      "Funds 3",
      "Square-offs 0",
      "Margin Calls 0",
    ]);
    // Of the amounts 3, 4 and 5 this matches only the last.
    const deposit = page.getByRole("link", { name: /\+5/ });
    const client = broker.account(await accountId("client"));
    // The first would open the deposit, and the second the details of the trade that takes the filter's place.
    for (const [control, symbol] of [
      [deposit, "SILVER"],
      [page.getByRole("button", { name: "Deposits" }), "COPPER"],
    ] as const) {
      await control.scrollIntoViewIfNeeded();
      await nextPress(page);
      await pressAsItShows(control, symbol);
      // The list must grow before the reload is triggered, or the new response would lack the
      // symbol and the wait below would fail.
      trade.push({ symbol });
      if (client) broker.reloadFor(client);
      await expect(page.getByText(symbol)).toBeVisible();
      await nextPress(page);
      // The deposit link still being there shows that the press did not leave the home, and the
      // hidden dialog that it opened no trade.
      await expect(deposit).toBeVisible();
      await expect(details).toBeHidden();
    }
  });

  test("the fund filter stays while another section is shown", async ({ page }) => {
    await signIn(page, "master");
    const withdrawals = page.getByRole("group", { name: "Fund filter" }).getByText("Withdrawals");
    await withdrawals.tap();
    for (const section of ["Trades", "Funds"]) {
      await nextPress(page);
      await page.getByRole("group", { name: "Sections" }).getByText(section).tap();
      // Expects the filter to be hidden under Trades and to be back under Funds.
      await expect(withdrawals).toBeVisible({ visible: section === "Funds" });
    }
    await expect(withdrawals).toHaveAttribute("aria-pressed", "true");
  });

  test("a trade's details name only the accounts below the viewer, and open them", async ({ page }) => {
    await signIn(page, "master");
    await page
      .getByRole("region", { name: "Trades" })
      .getByRole("button", { name: /^(BUY|SELL) / })
      .first()
      .tap();
    await expect(page.getByRole("button", { name: /^User:/ })).toBeVisible();
    // An absence also holds for a dialog that is still empty, so the User button is awaited first.
    await expect(page.getByRole("button", { name: /^(Master|Super|Admin):/ })).toHaveCount(0);
    const loads = requestsOf(page, "single_user");
    await page.getByRole("button", { name: /^User:/ }).tap();
    await expect(page.getByText("Account Hierarchy")).toBeHidden();
    // A load of the viewer's own profile has equal ids. Only different ones show that the account
    // below was opened.
    await expect.poll(() => loads.some(({ id, user_id }) => id !== user_id)).toBe(true);
  });

  test("a client switches a notification off, reads the details and switches accounts", async ({ page }) => {
    await page.addInitScript(() => {
      // Init scripts run at every load, and switching accounts loads the page again. `??=` keeps
      // the list that the application has stored by then.
      localStorage.accountsList ??= JSON.stringify([{ server: "VELMORA", username: "meera", user_type: 4 }]);
    });
    await signIn(page, "asha", { path: "/Profile" });
    await page.getByRole("switch", { name: /^FSQ/ }).tap();
    // Asks the broker rather than the page, so a switch that only looks off does not pass. `all`
    // has to stay on.
    await expect
      .poll(async () => (await callAs("asha", "notify_settings")).settings)
      .toMatchObject({ fsq: 0, all: 1 });
    await page.getByRole("link", { name: "Personal Details" }).tap();
    await expect(page.getByText("Asha Rao")).toBeVisible();
    await page.getByRole("button", { name: "Back" }).tap();
    await expect(page.getByRole("switch", { name: /^FSQ/ })).not.toBeChecked();

    await page.getByLabel("Switch account", { exact: true }).tap();
    await page.getByRole("button", { name: "Switch", exact: true }).tap();
    const password = page.getByRole("textbox", { name: "Password" });
    await password.fill("wrong-one");
    await page.keyboard.press("Enter");
    await expectText(page, /^Invalid username/);
    // The refused password has closed nothing for good: the same account can be chosen again and
    // the field takes a new password.
    await page.getByRole("button", { name: "Switch", exact: true }).tap();
    await password.fill(PASSWORD);
    // The wait starts before the key press, so a quick reload cannot slip by unnoticed.
    await Promise.all([page.waitForEvent("load"), page.keyboard.press("Enter")]);
    const stored = await page.evaluate(() => ({ ...localStorage }));
    expect(stored.username).toBe("meera");
    expect(JSON.stringify(stored)).not.toContain(PASSWORD);
  });
});

test("live TV drives the player, and says so when a server cannot be reached", async ({ page }) => {
  // Stands in for the player. It writes each message it receives into its body, where the test can
  // read the commands that the page posts.
  await page.route("**/video/private/**", (route) =>
    route.fulfill({
      contentType: "text/html",
      body: "<script>onmessage = (e) => document.body.append(e.data)</script><body>",
    }),
  );
  await page.route("**/video/embed/**", (route) => route.abort());
  await signIn(page, "client", { path: "/LiveTv" });
  await expect(page.getByText("Tap to Unmute Sound")).toBeVisible();
  await page.getByRole("button", { name: "Prev" }).click();
  // Browsers commonly refuse to start a video with sound by itself, so `autoplay` and `mute` are
  // expected together.
  await expect(page.locator("#livetv-frame-7-0-1")).toHaveAttribute(
    "src",
    /embed\/Nq2wYlWFucg\?autoplay=1&mute=1&/,
  );
  await expect(page.getByText("Loading Live Stream…")).toBeHidden();
  await page.getByTitle("Pause Stream").click();
  await expect(page.frameLocator("iframe").locator("body")).toContainText('"func":"pauseVideo"');
  // Moves to the server whose requests are aborted above, so the notice must appear and the
  // success message must not.
  await page.getByTitle("Switch Server").click();
  await expect(page.getByText("The video player cannot be reached")).toBeVisible();
  await expect(page.getByText("Server 2 Active")).toBeHidden();
});
