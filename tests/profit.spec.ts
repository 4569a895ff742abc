/*
 * Checks the profit and loss pages as owner, master, super, broker and sharing broker see them.
 * Most steps act in the browser, while `callAs` plays a second person who changes the same data
 * behind the page's back or asks the backend for the outcome. `requestsOf` collects what the page
 * sends, and has to be set up before the action whose requests matter. Tests that square off leave
 * the account without positions, shown as a dash in the row's last cell.
 */
import { records } from "../src/core/read.ts";
import {
  accountId,
  callAs,
  download,
  expect,
  PASSWORD,
  PHONE,
  requestsOf,
  signIn,
  TRANSACTION_PASSWORD,
  test,
} from "./fixtures";
import { accountRow, enterTransactionPassword, expectText } from "./pages";

test("the owner filters the masters and squares one off; a search leaves the totals alone", async ({
  page,
}) => {
  await signIn(page, "owner", { path: "/MasterPl" });
  const loads = requestsOf(page, "master_pl");
  // Counts from 0, so this is the third cell of the footer. It is read before the search and has
  // to read the same while the search hides the row.
  const bookedTotal = page.locator("tfoot td").nth(2);
  await expect(accountRow(page, "master")).toBeVisible();
  const booked = await bookedTotal.innerText();
  await page.getByLabel("Search master username or ID...").fill("master2");
  await expect(accountRow(page, "master")).toBeHidden();
  await expect(bookedTotal).toHaveText(booked);
  await page.getByLabel("Search master username or ID...").fill("");

  await page.getByLabel("Super filter").click();
  await page.getByRole("option", { name: "SUPER", exact: true }).click();
  const super_id = await accountId("super");
  // `loads` grows as the page sends requests, so the newest entry is polled until it carries the
  // chosen super.
  await expect.poll(() => loads.at(-1)).toMatchObject({ super_id });

  await accountRow(page, "master")
    .getByTitle(/^Square off all/)
    .click();
  await enterTransactionPassword(page);
  await expect(accountRow(page, "master").getByRole("cell").last()).toHaveText("—");
  await expect(accountRow(page, "master").getByRole("cell").nth(3)).toHaveText("0");
  // The newest load must still name the super: squaring off may not drop the filter.
  expect(loads.at(-1)).toMatchObject({ super_id });
});

test("one press closes a client's positions, though somebody else has just closed the first", async ({
  page,
}) => {
  await signIn(page, "master", { path: "/UserPl" });
  const sent = requestsOf(page, "sq_off");
  const button = accountRow(page, "client").getByTitle(/^Square off all/);
  // The number of positions stands in the button's title. Without one the count becomes NaN, and
  // the next check fails instead of letting the later sums pass.
  const count = Number((await button.getAttribute("title"))?.match(/\d+/)?.[0]);
  expect(count).toBeGreaterThan(2);
  await button.click();

  // The prompt is already open when the owner closes the first position, so the master confirms a
  // list with one entry too many. With 5 positions the message has to read "Squared off 4 of 5".
  const [first] = records((await callAs("client", "load_position")).standing);
  await callAs("owner", "sq_off", { standing_id: first?.id, tpassword: TRANSACTION_PASSWORD });
  await enterTransactionPassword(page);
  await expectText(
    page,
    `Squared off ${count - 1} of ${count} positions. This position is not open any more.`,
  );
  // The position that is already closed must be the first one asked for. Only then does the test
  // show that a refusal at the start does not stop the rest.
  expect(sent[0]).toMatchObject({ standing_id: first?.id });
  await expect(accountRow(page, "client").getByRole("cell").last()).toHaveText("—");
  expect((await callAs("client", "load_position")).standing).toEqual([]);
});

test("results follow what somebody else closes, behind an open prompt and with the search in place", async ({
  page,
}) => {
  await signIn(page, "master", { path: "/UserPl" });
  const search = page.getByLabel("Search username or ID...");
  await search.fill("client");
  await accountRow(page, "client")
    .getByTitle(/^Square off all/)
    .click();
  const password = page.getByRole("dialog").locator("input");
  // Left half typed on purpose: if the prompt were built anew when the results change, this text
  // would be lost.
  await password.fill("half a pass");

  await callAs("owner", "sq_off_all", {
    user_id: await accountId("client"),
    tpassword: TRANSACTION_PASSWORD,
  });
  // By selector and not by role, because the prompt still covers the page. The search has narrowed
  // the table, so its last cell belongs to the client.
  await expect(page.locator("main tr[data-row-index] td").last()).toHaveText("—");
  await expect(password).toHaveValue("half a pass");
  await page.getByRole("button", { name: "Cancel" }).click();
  await expect(search).toHaveValue("client");
  await expect(accountRow(page, "client")).toBeVisible();
});

test("an upline adds, edits and removes a sharing broker, whose login follows", async ({ page }) => {
  await signIn(page, "super", { path: "/MasterPl" });
  await page.getByRole("button", { name: "master2", exact: true }).click();
  await page.getByRole("tab", { name: "SHARING BROKERS" }).click();
  const form = page.getByRole("dialog", { name: /^(Add|Edit) sharing broker$/ });
  const save = async (percent: string) => {
    await form.getByLabel(/^Share %/).fill(percent);
    await form.getByRole("button", { name: "Save" }).click();
  };
  const ownShare = () => callAs("mina01", "sharing_broker_me");

  await page.getByRole("button", { name: "Add", exact: true }).click();
  await form.getByLabel("Name", { exact: true }).fill("Mina Rao");
  // Typed with a space, but the login becomes "mina01", the name under which `ownShare` calls the
  // backend.
  await form.getByLabel("Username").fill("mina 01");
  await form.getByLabel("Password", { exact: true }).fill(PASSWORD);
  await save("2");
  await expect(page.getByText("Login: mina01 · not logged in yet")).toBeVisible();

  await page.getByRole("button", { name: "Edit Mina Rao" }).click();
  await expect(form.getByLabel("Username")).toBeDisabled();
  await save("3.5");
  await expect(page.getByText("Sharing brokers: 3.5%")).toBeVisible();
  expect((await ownShare()).me).toEqual({ name: "Mina Rao", percent: 3.5 });

  await page.getByRole("button", { name: "Remove Mina Rao" }).click();
  await expect(page.getByText("their 3.5% goes back to master2")).toBeVisible();
  await page.getByRole("button", { name: "Remove", exact: true }).click();
  await expect(page.getByText("No sharing brokers yet.")).toBeVisible();
  // The same call that returned 3.5 % above must fail once the broker is removed, so the login
  // goes with the entry.
  await expect(ownShare()).rejects.toThrow();
});

test("a sharing broker's login shows its share and nothing else", async ({ page }) => {
  await signIn(page, "sharing", { path: "/UserPl" });
  await expect(page.getByText("This week P/L")).toBeVisible();
  // A list with one text demands exactly one button on the page, so any further control would fail
  // here.
  await expect(page.getByRole("button")).toHaveText(["Log out"]);
  await page.getByRole("button", { name: "Log out" }).click();
  await expect(page.getByText("This week P/L")).toBeHidden();
});

test.describe("on a phone", () => {
  test.use(PHONE);

  test("a broker exports the clients' results and sorts the user report", async ({ page }) => {
    await signIn(page, "broker", { path: "/UserPl" });
    await expect(page.getByRole("article").first()).toContainText("Broker:");
    const { name } = await download(page.getByRole("button", { name: "XLS" }));
    expect(name).toMatch(/^User_Wise_Sharing_Ledger_\d{4}-\d\d-\d\d\.xlsx$/);

    await page.goto("/#/UserReport");
    const names = page.getByRole("article").locator(".truncate");
    await expect(page.getByRole("article").first()).toContainText("#1");
    // Whatever stood last before the press must stand first after it, which needs no fixed names
    // in the test.
    const ascending = await names.allInnerTexts();
    await page.getByLabel("Sort descending").click();
    await expect(names.first()).toHaveText(ascending.at(-1) ?? "");
  });
});
