/*
 * Plays different users against the workspace of one account and checks what it shows together
 * with the requests sent and the data stored. Three tests reach an account through the user list,
 * and the others call openById, which needs no list. Request recorders and held answers are set up
 * before the action that sends the request, because they would miss an earlier one. Several tests
 * change data from outside the page or damage its responses while the workspace is open.
 */
import type { Page } from "@playwright/test";
import { accountId, callAs, download, expect, INVESTOR_PASSWORD, requestsOf, signIn, test } from "./fixtures";
import { holdAnswer } from "./harness/answers";
import { inspect, trackRequests } from "./harness/inspect";
import { TROUBLES } from "./harness/troubles";
import { becomesTrue, doubleClick, nextPress, placeOf } from "./pages";

const WORKSPACE = "[data-tour=edit-user]";

/**
 * Opens an account through the page's own globals. The wait comes first because the call would
 * throw while EditUserOpen is not yet defined. The id goes into the script without quotes, so it
 * must be digits and arrives as a number. The returned locator finds nothing by itself: whether
 * the workspace really opened is left to the caller, and one test expects that it does not.
 */
async function openById(page: Page, id: string) {
  await becomesTrue(page, "window.EditUserOpen");
  await page.evaluate(`window.user_id = ${id}; window.EditUserOpen()`);
  return page.locator(WORKSPACE);
}

test("a master edits a client, and the list and the broker keep the changes", async ({ page }) => {
  await signIn(page, "master", { path: "/UserList" });
  await page.getByRole("row").getByRole("button", { name: "asha", exact: true }).click();
  const workspace = page.locator(WORKSPACE);
  // The quotes matter under the strict comparison: a click in the list is expected to store the id
  // as a string, whereas openById stores a number.
  await becomesTrue(page, `window.user_id === "${await accountId("asha")}"`);
  const press = (name: string) => workspace.getByRole("button", { name, exact: true }).click();

  await press("Edit NAME");
  // The spaces at both ends must be gone when the name is shown: with them, the heading would read
  // "( Asha Zaveri )" and not match.
  await page.getByPlaceholder("Enter New Name").fill(" Asha Zaveri ");
  await page.keyboard.press("Enter");
  await expect(workspace.getByRole("heading", { level: 2 })).toContainText("ASHA (Asha Zaveri)");

  await press("Edit MCX Future");
  await page.getByLabel(/^Commission Rate/).fill("65");
  await page.getByRole("button", { name: "Confirm" }).click();
  await expect(workspace.getByRole("listitem", { name: "MCX Future" })).toContainText("65 L");

  await press("Edit BROKER SHARING");
  const share = page.getByRole("textbox", { name: "Broker sharing" });
  await share.clear();
  await page.keyboard.type("7,5");
  await page.keyboard.press("Enter");
  await expect(page.getByText("Please enter a valid percentage.")).toBeVisible();
  await expect(share).toHaveValue("7,5");
  // Nothing is cleared after the refusal, so this key has to replace the refused text. Added to
  // it, the value would be "7,57" instead of the 7 that the profile must hold at the end.
  await page.keyboard.type("7");
  await page.keyboard.press("Enter");
  await expect(share).toBeHidden();

  await workspace.getByLabel("New MAX MCX LOT").fill("3");
  await page.keyboard.press("Enter");
  await expect(workspace.getByText("MAX MCX LOT: 3")).toBeVisible();
  await expect(page.getByText("MAX MCX LOT updated successfully!")).toBeVisible();
  // A trial click makes all the checks of a real one without pressing, so it fails if the success
  // message still covers CLOSE after two seconds.
  await workspace.getByRole("button", { name: "CLOSE" }).click({ trial: true, timeout: 2000 });

  await press("NSE EQUITY");
  await expect(workspace.getByRole("tab", { name: "INTEREST" })).toBeHidden();
  await workspace.getByRole("tab", { name: "LEDGER" }).click();
  await workspace.getByRole("tab", { name: "EDIT" }).click();
  await expect(workspace.getByText("MAX MCX LOT: 3")).toBeVisible();

  await press("CLOSE");
  await page.getByLabel("Search users...").fill("Zaveri");
  await expect(page.getByRole("row")).toHaveCount(2);
  // Asks the server as the client herself, so the edits are proved to be stored and not just
  // drawn. Types count in this comparison: the lot limit is the text "3", the other three are
  // numbers.
  expect((await callAs("asha", "profile")).data).toMatchObject({
    b_mcx_lot: 65,
    bb_sharing: 7,
    max_lot: "3",
    nse_cash: 0,
  });
});

test("a double click on a name opens the account, and changes no switch that appears under the pointer", async ({
  page,
}) => {
  const sent = requestsOf(page, "update_status");
  await signIn(page, "owner", { path: "/UserList" });
  const name = page.locator("main").getByRole("button", { name: "client", exact: true });
  // Measured before the click, while the name can still be seen. With x 100 and width 40, the
  // middle is at 120.
  const { x, y, width, height } = await placeOf(name);
  const middle = { left: x + width / 2, top: y + height / 2 };
  // This function runs in the browser, so it can use only its argument and no variable of the
  // test. The search goes up through the parents, because the topmost element may be an icon or a
  // text inside the switch.
  const isOverSwitch = ({ left, top }: typeof middle) =>
    Boolean(document.elementFromPoint(left, top)?.closest("[aria-pressed]"));
  // Waiting for a switch under this very point keeps the test honest: with nothing there to hit,
  // it would pass without proving anything.
  await doubleClick(name, () => expect.poll(() => page.evaluate(isOverSwitch, middle)).toBe(true));
  await page.locator(WORKSPACE).getByLabel("New MAX MCX LOT").fill("3");
  await page.keyboard.press("Enter");
  await expect(page.locator(WORKSPACE).getByText("MAX MCX LOT: 3")).toBeVisible();
  // Checked after the lot limit has been saved and shown, which gives a stray status change time
  // to be recorded.
  expect(sent).toEqual([]);
});

test("a figure typed after a double click on its EDIT replaces the old one, and the focus returns to EDIT", async ({
  page,
}) => {
  await signIn(page, "master");
  const workspace = await openById(page, await accountId("asha"));
  // The second figure is shorter on purpose. If 8 were added to the old 85, the result would be
  // 858%, and the exact match on "8%" would fail; a loose match would accept it.
  for (const percent of ["85", "8"]) {
    const edit = workspace.getByRole("button", { name: "Edit AUTO SQ %" });
    const field = page.getByRole("textbox", { name: "Enter New Percentage" });
    await doubleClick(edit, () => expect(field).toBeFocused());
    await page.keyboard.type(percent);
    await page.keyboard.press("Enter");
    await expect(workspace.getByText(`${percent}%`, { exact: true })).toBeVisible();
    await expect(edit).toBeFocused();
    // The next double click is another one.
    await nextPress(page);
  }
});

test("a figure typed at once after the page has loaded is saved whole", async ({ page }) => {
  await signIn(page, "master");
  const workspace = await openById(page, await accountId("asha"));
  await workspace.getByRole("button", { name: "Edit AUTO SQ %" }).click();
  // The keys go to whatever has the focus, 120 ms apart, with no wait for the field. A redraw
  // between them that loses a key leaves 7% or 5%, which the exact match refuses.
  await page.keyboard.type("75", { delay: 120 });
  await page.keyboard.press("Enter");
  await expect(workspace.getByText("75%", { exact: true })).toBeVisible();
});

test("an open account follows a posting made elsewhere, and what is half typed stays", async ({ page }) => {
  const user_id = await accountId("asha");
  // Posts as admin directly to the server, past the open page, which must therefore learn of the
  // new entry by itself.
  const credit = (amount: number) =>
    callAs("admin", "edit_user_ledger", {
      user_id,
      type: "add_balance",
      amount,
      comment: `cheque ${amount}`,
    });
  await signIn(page, "master");
  const workspace = await openById(page, user_id);
  const lots = workspace.getByLabel("New MAX MCX LOT");
  await lots.fill("3");
  await workspace.getByRole("button", { name: "Edit AUTO SQ %" }).click();
  const percent = page.getByRole("textbox", { name: "Enter New Percentage" });
  await percent.fill("7");
  await credit(50_000);
  // The new figure has to be on the screen before the drafts are checked; otherwise they would be
  // checked before the update that could wipe them.
  await expect(workspace.getByText("3,00,000").first()).toBeVisible();
  await expect(percent).toBeFocused();
  await expect(percent).toHaveValue("7");
  await expect(lots).toHaveValue("3");

  await page.getByRole("button", { name: "Cancel" }).click();
  await workspace.getByRole("tab", { name: "LEDGER" }).click();
  const amount = workspace.getByPlaceholder("Enter statement value");
  await amount.fill("700");
  // A different amount gives this entry its own comment, "cheque 60000", so the first posting
  // cannot satisfy the wait below.
  await credit(60_000);
  await expect(workspace.getByText("cheque 60000")).toBeVisible();
  await expect(amount).toHaveValue("700");
});

test("a run through all permissions goes on in another tab, and no second one crosses it", async ({
  page,
}) => {
  await signIn(page, "master");
  const answer = await holdAnswer(page, "user_permissions_set");
  const sent = requestsOf(page, "user_permissions_set");
  const workspace = await openById(page, await accountId("broker"));
  const showTab = (name: string) => workspace.getByRole("tab", { name }).click();
  await showTab("PERMISSION");
  await workspace.getByRole("button", { name: "Not allow all" }).click();
  // From here until answer() is called the run is stuck halfway, so the change of tabs surely
  // happens during it.
  await answer.isHeld;
  await workspace.getByRole("heading", { name: "Permissions" }).dblclick();
  await showTab("EDIT");
  await showTab("PERMISSION");
  // The match must be exact, since "Not allow all" also contains these words. The disabled button
  // shows that the run outlives its tab.
  await expect(workspace.getByRole("button", { name: "Allow all", exact: true })).toBeDisabled();
  answer();
  await expect(workspace.getByText("0 of 17 allowed")).toBeVisible();
  // One request for each of the 17 permissions; a second run crossing the first would add to the
  // count.
  expect(sent).toHaveLength(17);
});

test("a withdrawn permission stops the broker's control", async ({ page, otherDevice }) => {
  await signIn(page, "master");
  const workspace = await openById(page, await accountId("broker"));
  await workspace.getByRole("tab", { name: "USER LIST" }).click();
  await expect(workspace.getByText("CLIENT", { exact: true })).toBeVisible();
  expect((await download(workspace.getByTitle("Export to Excel"))).name).toMatch(
    /^Broker_broker_Active_Brokerages_/,
  );
  await workspace.getByRole("tab", { name: "PERMISSION" }).click();
  await workspace.getByRole("switch", { name: "Trade allow / not allow" }).click();
  await expect(workspace.getByText("16 of 17 allowed")).toBeVisible();

  // The broker signs in on a separate device after the withdrawal, so the master's session stays
  // as it is.
  const other = await otherDevice();
  await signIn(other, "broker");
  const client = await openById(other, await accountId("client"));
  await client.getByRole("button", { name: "TRADE", exact: true }).click();
  await expect(other.getByText("Permission not allowed: Trade allow / not allow.")).toBeVisible();
});

test("the owner reads a client's logs and finds a login on the map", async ({ page }) => {
  await signIn(page, "owner", { path: "/UserList" });
  await page.getByRole("row").getByRole("button", { name: "asha", exact: true }).click();
  const workspace = page.locator(WORKSPACE);
  await workspace.getByRole("tab", { name: "SYMBOL LOG" }).click();
  await expect(workspace.getByRole("cell", { name: "Order placed." }).first()).toBeVisible();
  await workspace.getByRole("tab", { name: "LOGIN LOG" }).click();
  await workspace.getByRole("button", { name: "View GPS Track on Map" }).first().click();
  const map = page.getByRole("dialog", { name: "Geolocation Target: asha" });
  // %2C is the encoded comma between the two coordinates. Only the address is checked, so the test
  // does not depend on the map being loaded.
  await expect(map.locator("iframe")).toHaveAttribute("src", /\/maps\?q=[\d.]+%2C[\d.]+&z=14&output=embed$/);
  await map.getByRole("button", { name: "CLOSE" }).click();
  await expect(map).toBeHidden();
  await expect(workspace).toBeVisible();
});

test("nothing opens for a view-only login", async ({ page }) => {
  await signIn(page, "master", { password: INVESTOR_PASSWORD });
  const workspace = await openById(page, await accountId("asha"));
  // A hidden check passes at once on an element that is absent. Letting the network go quiet first
  // gives a workspace that opens late the time to appear and fail the test.
  await page.waitForLoadState("networkidle");
  await expect(workspace).toBeHidden();
});

// Makes one test for each trouble whose name matches, so a renamed trouble can drop out of the run
// without an error.
for (const trouble of TROUBLES.filter(({ name }) => /members|lists|swapped|fail/.test(name)))
  test(`every tab of every type of account still renders when ${trouble.name}`, async ({ page }) => {
    test.slow();
    await trackRequests(page);
    await signIn(page, "owner");
    for (const username of ["client", "broker", "master", "super", "admin", "owner"]) {
      // Each account opens with undamaged responses, so that it has all its tabs.
      await page.unrouteAll({ behavior: "ignoreErrors" });
      const workspace = await openById(page, await accountId(username));
      await expect(workspace.getByRole("heading", { name: new RegExp(`^${username}`, "i") })).toBeVisible();
      // Caused only once the heading is visible, so the damage hits what the tabs load and not the
      // opening itself.
      await trouble.cause(page);
      expect(await inspect(page, WORKSPACE), username).toEqual([]);
      await workspace.getByRole("tab", { name: "EDIT" }).click();
      // Without a selector, unlike the call above, the inspection is not confined to the
      // workspace.
      expect(await inspect(page), `the settings of ${username}`).toEqual([]);
    }
  });

test("the chosen tab stays in view when the window narrows", async ({ page }) => {
  await signIn(page, "owner");
  const workspace = await openById(page, await accountId("broker"));
  const last = workspace.getByRole("tab", { name: "SHARING BROKERS" });
  // The starting point: the last tab fits in the wide window, so the later check is about the
  // narrowing. The ratio of 0.99 leaves room for fractions of a pixel.
  await expect(last).toBeInViewport({ ratio: 0.99 });
  await last.click();
  await page.setViewportSize({ width: 320, height: 640 });
  await expect(last).toBeInViewport({ ratio: 0.99 });
});
