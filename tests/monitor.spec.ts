/*
 * Checks the screens on which staff watch logins: who is online and where, which accounts share an
 * address, and the login and trade logs. The data comes from a second browser, from a bare socket,
 * from logins sent straight to the broker or from a faked response, while the page under test is
 * signed in as staff. Handlers and request lists are set up before the sign-in, as the screens
 * load their data right after it.
 */
import { io } from "socket.io-client";
import { accountId, download, expect, PASSWORD, PHONE, requestsOf, signIn, test } from "./fixtures";

test("a master sees a client come online, with his place, and leave", async ({ page, otherDevice }) => {
  await signIn(page, "master", { path: "/OnlineUser" });
  await expect(page.getByText("No Online Users Found")).toBeVisible();

  const device = await otherDevice();
  // The position is allowed and set before the sign-in, so it is there as soon as the page asks
  // for it.
  await device.context().grantPermissions(["geolocation"]);
  await device.context().setGeolocation({ latitude: 12.97, longitude: 77.59, accuracy: 35 });
  await signIn(device, "client");
  const row = page.getByRole("row", { name: /client/ });
  await expect(row).toContainText("Bengaluru, Karnataka");
  await expect(row).toContainText("GPS ±35 m");
  await expect(row.getByRole("link", { name: "Map" })).toHaveAttribute("href", /\/maps\?q=12.97%2C77.59$/);
  const workbook = await download(page.getByRole("button", { name: "Excel" }));
  expect(workbook.name).toMatch(/^Live_Online_Users_[\d-]+\.xlsx$/);

  // Logging out must clear the row within the normal wait, unlike the closed device below, which
  // is given 60 s.
  await device.evaluate("LogOut()");
  await expect(page.getByText("No Online Users Found")).toBeVisible();
  await signIn(device, "client");
  await expect(row).toContainText("GPS ±35 m");

  await device.close();
  // A connection that is no WebSocket yet ends only 45 s after its last sign of life.
  await expect(page.getByText("No Online Users Found")).toBeVisible({ timeout: 60_000 });
});

test("only rows in view are looked up", async ({ page }) => {
  // Latitudes run from 12.00 to 12.49, so no two rows share a place and each needs a lookup of its
  // own.
  const data = Array.from({ length: 50 }, (_, id) => ({ id, latitude: 12 + id / 100, longitude: 77.5 }));
  await page.route("**/online_user", (route) => route.fulfill({ json: { error: "False", data } }));
  const asked: string[] = [];
  page.on("request", (request) => request.url().includes("/reverse?") && asked.push(request.url()));
  await signIn(page, "master", { path: "/OnlineUser" });
  const rows = page.getByRole("table", { name: "Live Users" }).getByRole("row");
  await expect(rows.nth(1)).toContainText("Bengaluru");
  await rows.last().scrollIntoViewIfNeeded();
  await expect(rows.last()).toContainText("Bengaluru");
  // Scrolling jumps from the top to the end, so a row in the middle was never in view and still
  // waits.
  await expect(rows.nth(25)).toContainText("Fetching location...");
  // A set drops repeats: equal sizes mean that no place was asked for twice.
  expect(new Set(asked).size).toBe(asked.length);
});

test("the screens say when the geocoder or the map cannot be reached", async ({ page, broker }) => {
  await page.route(/\/(reverse|maps)\?/, (route) => route.abort());
  const device = io(`http://127.0.0.1:${broker.channelPort}`, { reconnection: false });
  const id = await accountId("client");
  const reportFrom = (latitude: number) =>
    device.emit("active", { id, server: "VELMORA", latitude, longitude: 77.59, source: "gps" });
  // The socket may not be connected yet; socket.io keeps what is emitted until it is.
  reportFrom(12.97);
  await signIn(page, "owner", { path: "/OnlineUser" });
  await expect(page.getByRole("row", { name: /client/ })).toContainText("12.97, 77.59");
  await expect(page.getByText("Place names cannot be looked up")).toBeVisible();
  // The handler added last is asked first, so lookups go through again while the map stays
  // blocked.
  await page.route(/\/reverse\?/, (route) => route.continue());
  reportFrom(12.9701);
  await expect(page.getByRole("row", { name: /client/ })).toContainText("Bengaluru");
  device.close();

  await page.goto("/#/LoginLogs");
  await page.getByRole("button", { name: "View GPS Track on Map" }).first().click();
  await expect(page.getByRole("dialog")).toContainText("The map cannot be reached");
});

test("the IP check finds the accounts of the own downline that share an address", async ({
  page,
  broker,
}) => {
  const logIn = (username: string, password = PASSWORD) =>
    broker.open("login", { username, password, deviceip: "203.0.113.9", device: "android" });
  // The client logs in twice but counts as one user: with asha that makes 2 users and 3 sessions.
  // Neither hetal nor the failed login of meera shows up in those counts.
  for (const username of ["client", "client", "asha", "hetal"]) await logIn(username);
  await logIn("meera", "wrong");
  const sent = requestsOf(page, "ip_check");
  await signIn(page, "master", { path: "/IpCheck" });

  const accounts = page.getByRole("table", { name: "Accounts on 203.0.113.9" });
  await expect(accounts.getByRole("row")).toContainText(["Username", "asha", "client"]);
  await page.getByTitle("Collapse All").click();
  await expect(accounts).toBeHidden();
  await page.getByTitle("Refresh Data").click();
  await expect(accounts).toBeVisible();

  await page.getByText("All", { exact: true }).click();
  await page.getByPlaceholder("Search IP").fill("113.9");
  // Typing may send several requests, so the newest is polled. After All is chosen it must carry
  // no start date, but still have only_multiple set.
  await expect.poll(() => sent.at(-1)).toMatchObject({ search: "113.9", only_multiple: true });
  expect(sent.at(-1)).not.toHaveProperty("start_date");
  await expect(page.getByText("2 Users (Shared)")).toBeVisible();
  const workbook = await download(page.getByTitle("Export Excel"));
  expect(workbook.name).toMatch(/^IP_Check_[\d-]+\.xlsx$/);
  await page.getByTitle("View Log History").click();
  await expect(page.getByRole("dialog")).toContainText("3 recent login sessions recorded");
});

test.describe("on a phone", () => {
  test.use(PHONE);

  test("a failed login reads as failed, also in the desktop table", async ({ page, broker }) => {
    await broker.open("login", { username: "asha", password: "wrong", deviceip: "203.0.113.77" });
    await signIn(page, "master", { path: "/LoginLogs" });
    await page.getByLabel("Account", { exact: true }).click();
    const accountSearch = page.getByPlaceholder("Search by username or user ID...");
    await expect(accountSearch).toBeFocused();
    await accountSearch.fill("ash");
    await page.getByRole("option", { name: "asha" }).click();
    await expect(accountSearch).toBeHidden();
    await page.getByLabel("Account", { exact: true }).click();
    // The search text outlives the choice, so the list opens again already narrowed to ash.
    await expect(accountSearch).toHaveValue("ash");
    await page.getByRole("option", { name: "asha" }).click();
    const search = page.getByPlaceholder("Search IP, device, status...");
    await search.fill("failed");
    await expect(page.getByText("SUCCESS")).toHaveCount(0);
    await expect(page.getByRole("article").first()).toContainText("203.0.113.77");
    await search.fill("113.77");
    // A list of one pattern demands exactly one card, so the address must find the failed login
    // and no other.
    await expect(page.getByRole("article")).toHaveText([/FAILED/]);

    await page.setViewportSize({ width: 1280, height: 800 });
    await expect(page.getByText("asha Authentication Logs")).toBeVisible();
    await expect(page.getByRole("row", { name: /203.0.113.77/ })).toContainText("FAILED");
    await page.setViewportSize(PHONE.viewport);
    await expect(page.getByRole("article")).toHaveText([/FAILED/]);
  });

  test("the trade log waits for an account, then exports", async ({ page }) => {
    const sent = requestsOf(page, "trade_logs");
    await signIn(page, "master", { path: "/TradeLogs" });
    await page.getByText("Select Account Profile").click();
    await page.getByPlaceholder("Search user account...").fill(await accountId("asha"));
    // Typing an id filters the accounts but must not load a log; that waits for the choice.
    expect(sent).toEqual([]);
    await page.getByRole("option", { name: "asha" }).click();
    await expect(page.getByText("Order placed.").first()).toBeVisible();
    const pdf = await download(page.getByRole("button", { name: "PDF" }));
    expect(pdf.name).toMatch(/^Trade_Logs_asha_\d{8}_\d{6}\.pdf$/);
  });
});
