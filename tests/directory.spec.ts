/*
 * Drives the account lists in a browser and checks each change from both sides. A test acts on a
 * row, reads what the page sent from the array that requestsOf fills, and asks or alters the
 * broker directly through callAs, which stands for another person at work. Collecting starts only
 * when requestsOf is called, so that call comes before the click it watches. The broker is seeded
 * anew for each test, so suspended accounts and moved balances need no undoing.
 */
import type { Page, Route } from "@playwright/test";
import {
  accountId,
  callAs,
  download,
  expect,
  INVESTOR_PASSWORD,
  requestsOf,
  signIn,
  TRANSACTION_PASSWORD,
  test,
} from "./fixtures";
import { doubleClick, nextPress, pressAsItShows } from "./pages";

/**
 * Matches the whole text of an element inside the row, so a longer text that merely contains the
 * name does not count. The locator is looked up again at each use and therefore survives a redrawn
 * or reordered list.
 */
const rowOf = (page: Page, name: string) =>
  page.getByRole("row").filter({ has: page.getByText(name, { exact: true }) });

// The last test reads the clipboard from inside the page, which the browser refuses without this
// permission.
test.use({ permissions: ["clipboard-read", "clipboard-write"] });

test("a master suspends a client, and the switch keeps its position through a search and a resize", async ({
  page,
}) => {
  await signIn(page, "master", { path: "/UserList" });
  const sent = requestsOf(page, "update_status");
  // The first of the two clicks is answered before the second.
  await doubleClick(rowOf(page, "asha").getByTitle("Status: Active (Click to Suspend)"), () =>
    expect(rowOf(page, "asha").getByTitle("Status: Suspended")).toBeVisible(),
  );
  await expect(rowOf(page, "asha").getByTitle("Status: Suspended")).toBeVisible();
  // An array must match in length too, so this also proves that the second click sent nothing.
  expect(sent).toMatchObject([{ status_name: "STATUS", status: 0, user_id: expect.any(Number) }]);
  // callAs signs in afresh and throws on a refusal, so the suspension is checked at the broker and
  // not just on the screen.
  await expect(callAs("asha", "profile")).rejects.toThrow();

  const search = page.getByLabel("Search users...");
  await search.fill("nobody");
  await expect(page.getByText("No Users Found")).toBeVisible();
  await search.fill("RAO");
  // The heading row counts as well: 2 means one account is left.
  await expect(page.getByRole("row")).toHaveCount(2);

  const { name, content } = await download(page.getByTitle("Export PDF"));
  expect(name).toMatch(/^User_Accounts_List_\d{4}-\d\d-\d\d\.pdf$/);
  // Looks at the leading bytes because a right file name says nothing about the content.
  expect(content.subarray(0, 4).toString()).toBe("%PDF");

  // At this width the accounts are articles instead of rows. The search is still filled in, so a
  // single switch matches.
  await page.setViewportSize({ width: 390, height: 844 });
  await page.getByRole("article").getByTitle("Status: Suspended (Click to Activate)").click();
  await expect(page.getByTitle("Status: Active")).toBeVisible();
  await callAs("asha", "profile");
});

test("a press that is on its way does not turn back what a colleague has just switched", async ({ page }) => {
  // The id comes from a login as asha, so it is fetched before she is suspended.
  const user_id = await accountId("asha");
  await signIn(page, "master", { path: "/UserList" });
  const sent = requestsOf(page, "update_status");
  await pressAsItShows(rowOf(page, "asha").getByTitle("Status: Active"), "Suspended (1)");
  await callAs("admin", "update_status", { status_name: "STATUS", status: 0, user_id });
  await expect(rowOf(page, "asha").getByTitle("Status: Suspended")).toBeVisible();
  await nextPress(page);
  // The colleague's change bypasses the page and is not collected here. An empty list means that
  // the page's own press was dropped.
  expect(sent).toEqual([]);
});

test("the client list follows changes whose workspace or tool was closed before the answer", async ({
  page,
}) => {
  await signIn(page, "master", { path: "/UserList" });
  // Holds both answers for 2.5 seconds, which leaves time to close the workspace or tool first.
  for (const operation of ["update_status", "user_copy"])
    await page.route(`**/${operation}`, async (route) => {
      await page.waitForTimeout(2500);
      await route.continue();
    });
  const openTool = async (name: string, tool: string) => {
    await rowOf(page, name).getByRole("button", { name: "More Options" }).click();
    await page.getByRole("menuitem", { name: tool }).click();
  };
  const closeWhileSending = () => page.getByRole("dialog").getByText("Close", { exact: true }).click();
  const confirm = async () => {
    await page.getByLabel("Enter Transaction Password").fill(TRANSACTION_PASSWORD);
    await page.keyboard.press("Enter");
    await nextPress(page);
  };

  await rowOf(page, "asha").getByRole("button", { name: "asha" }).click();
  await page.getByRole("button", { name: "ONLY SQ", exact: true }).click();
  await nextPress(page);
  await page.getByRole("button", { name: "CLOSE", exact: true }).click();
  // The workspace is gone by now, so the row itself has to take up the late answer.
  await expect(rowOf(page, "asha").getByTitle("Close Only: Active")).toBeVisible();

  await openTool("rohan", "COPY USER DATA");
  await page.getByRole("checkbox", { name: "Only Broker", exact: true }).click();
  await page.getByRole("checkbox", { name: "asha" }).click();
  await confirm();
  await closeWhileSending();
  await expect(rowOf(page, "asha")).toContainText(/broker2/i);

  // A tool that is opened again while its last change is sent says so, and keeps the next one.
  const notSent = page.getByText("Not sent: the last change here is not finished yet");
  // Only the second attempt brings up the notice, so waiting for it keeps the first settlement
  // unfinished until then. With `times: 1` the later settlement passes without being held.
  const answerLate = async (route: Route) => {
    await expect(notSent).toBeVisible();
    await route.continue();
  };
  await page.route("**/user_settle_balance", answerLate, { times: 1 });
  await openTool("asha", "SETTLE EXTRA BALANCE");
  const amount = page.getByLabel("Settlement Amount");
  await amount.fill("100");
  await confirm();
  await closeWhileSending();
  await nextPress(page);
  await openTool("asha", "SETTLE EXTRA BALANCE");
  await amount.fill("200");
  await confirm();
  // The first settlement of 100 has arrived: 250000 - 100 = 249900. The refused 200 must not be in
  // it.
  await expect(page.getByText("2,49,900.00")).toBeVisible();
  await expect(page.getByRole("button", { name: "Settle Balance" })).not.toHaveAttribute("aria-busy");
  // The refused amount stays in the field, so confirming again sends it: 249900 - 200 = 249700 in
  // the row below.
  await expect(amount).toHaveValue("200");
  await confirm();
  await expect(amount).toBeHidden();
  await expect(rowOf(page, "asha")).toContainText("249700");
});

test("the all-levels screen filters by level and sends the switch's previous position", async ({ page }) => {
  await signIn(page, "super", { path: "/Accounts" });
  await expect(rowOf(page, "asha")).toBeVisible();
  await expect(page.getByRole("columnheader", { name: "Super" })).toHaveCount(0);
  await page.getByRole("button", { name: "Brokers" }).click();
  await expect(page.getByRole("row")).toHaveCount(4);

  const sent = requestsOf(page, "update_status");
  await rowOf(page, "broker2").getByTitle("Close Only: Inactive").click();
  await expect(rowOf(page, "broker2").getByTitle("Close Only: Active")).toBeVisible();
  const user_id = Number(await accountId("broker2"));
  // This switch sends the position it had before the click: false while it is being turned on,
  // after which the broker holds 1. The Status switch in the first test sends the new position
  // instead.
  expect(sent).toMatchObject([{ status_name: "ONLY_SQ", status: false, user_id }]);
  expect(await callAs("super", "single_user", { user_id })).toMatchObject({ data: { only_sq: 1 } });
});

test("a view-only login sorts and copies a welcome message, and can change nothing", async ({ page }) => {
  await signIn(page, "master", { path: "/BrokerList", password: INVESTOR_PASSWORD });
  await page.getByRole("columnheader", { name: "Sharing" }).click({ position: { x: 3, y: 3 } });
  // Counting starts at 0, and row 0 is the heading.
  const first = page.getByRole("row").nth(1);
  await expect(first).toContainText("broker2");
  await expect(first.getByRole("button")).toHaveCount(0);
  // The exact title lacks the "(Click to Suspend)" that a master with full rights sees.
  await expect(first.getByTitle("Status: Active", { exact: true })).toBeDisabled();

  await first.getByText("••••••").dblclick();
  await expect(page.getByText("Copied user message")).toBeVisible();
  expect(await page.evaluate(() => navigator.clipboard.readText())).toContain(
    "Broker User Username : broker2",
  );
});
