/*
 * Walks through the app's guides and checks at each step that the spotlight rests on the right
 * control. Two tables list the guides of a client and of an owner, with the controls expected on a
 * phone and on a desktop. `walk` starts a guide and compares its steps with what `shownStep` reads
 * in the page. The walks of one table share a page, so their order counts. The other tests cover
 * what happens around a guide: an alert, tips, keys near an order form, and the back button.
 */
import type { Page } from "@playwright/test";
import { callAs, expect, PHONE, requestsOf, signIn, test } from "./fixtures";
import { becomesTrue, button, expectText, nextPress, watchRow } from "./pages";

// Nothing glides or scrolls, so each step can be checked at once.
test.use({ stillMarket: true, contextOptions: { reducedMotion: "reduce" } });

/** A step without a spotlight. */
const NONE = "nothing";

/** For each step, how the name of the control under the spotlight begins. */
type Controls = readonly string[];

/**
 * `both` wins over `phone` and `desk`, and a walk with no list for the current device is skipped.
 * Without a `path` it begins where the walk before it left the page. `open` without a `path` means
 * a window that must still be open when the guide ends.
 */
interface Walk {
  id: string;
  path?: string;
  /** Opens what the guide is about. */
  open?: (page: Page, isPhone: boolean) => Promise<unknown>;
  both?: Controls;
  phone?: Controls;
  desk?: Controls;
}

async function openOrderWindow(page: Page, isPhone: boolean) {
  if (isPhone) await page.locator('main [data-row-index="0"]').click();
  await (isPhone ? button(page, "New Order") : watchRow(page, "GOLD").getByTitle("Buy")).click();
  // The guide must not start before its window is there, as its steps point into it.
  await page.locator("[data-tour=order-qty]").waitFor();
}

async function chooseChartSymbol(page: Page) {
  await button(page, "Select symbol").click();
  const picker = page.getByRole("dialog", { name: "Change symbol" });
  await picker.getByRole("listitem").first().click();
  // A picker that is still open could cover the controls that the guide points at.
  await expect(picker).toBeHidden();
}

async function openEditor(page: Page, isPhone: boolean) {
  await (isPhone ? button(page, "Edit user") : page.locator("main").getByText("EDIT", { exact: true }))
    .first()
    .click();
  await page.getByText("User Exchanges").waitFor();
}

const ROW = "row 0";
const TABS = ["tab-Watchlist", "tab-Position", "tab-Trade", "tab-Pending"];

/**
 * The names are those that `shownStep` finds: a mark, a label, a title or the start of a text. The
 * number of entries is checked too: `client-basics` has 8, so its fourth step has to read "4 of 8:
 * tab-Trade".
 */
const CLIENT_WALKS: readonly Walk[] = [
  {
    id: "client-basics",
    path: "/Watchlist",
    phone: [NONE, ...TABS, "tab-Profile", "menu", "help"],
    desk: [NONE, ...TABS, "user-menu", "nav-Reports", "help"],
  },
  { id: "desktop-app", desk: ["Top Navigation Bar", "Close Watchlist", "Main screens", NONE, "help"] },
  {
    id: "watchlist",
    phone: ["Search the watchlist", "Add symbol", "Edit list", ROW],
    desk: ["Search the watchlist", "Add Symbol", "Move", ROW],
  },
  { id: "add-symbol", phone: ["Add symbol", NONE, NONE], desk: ["Add Symbol", NONE, NONE] },
  { id: "remove-symbol", phone: [ROW, "Edit list"], desk: [ROW] },
  { id: "buy-sell", both: [ROW, NONE, NONE, NONE, NONE] },
  { id: "pending-howto", both: [ROW, NONE, NONE, "tab-Pending"] },
  {
    id: "order-window",
    open: openOrderWindow,
    phone: ["order-chart", "order-type", "order-qty", "order-limit", "order-buy", "order-sell"],
    desk: ["order-type", "order-qty", "order-price", "order-side", "order-submit"],
  },
  { id: "chart", path: "/Chart", open: chooseChartSymbol, both: ["chart-symbol", "5m", "chart-orders"] },
  {
    id: "standing",
    path: "/Position",
    phone: [NONE, "New order", "Square off"],
    desk: [NONE, "nav-Watchlist", "SQ OFF"],
  },
  {
    id: "history",
    path: "/Trade",
    phone: [NONE, "This week", "Filter dates", "BOOKED P&L"],
    desk: [NONE, "period", "Columns", "GROSS P&L"],
  },
  {
    id: "pending",
    path: "/Pending",
    phone: ["Open (", "Executed (", "Rejected (", "order-actions"],
    desk: ["TOTAL PENDING", "EXECUTED", "CANCELLED", "CANCEL"],
  },
  { id: "profile", path: "/Profile", both: [NONE, "Copy account ID", NONE, "Switch account", "Sign out"] },
  { id: "settlement", path: "/Settlement", both: [NONE, "Apply", "Download Bill as PDF"] },
  { id: "ledger", path: "/Ledger", phone: [NONE, "Filter"], desk: [NONE, "Export PDF"] },
];

/**
 * `edit-user` has no path and opens its window from the list of accounts, so it has to come right
 * after `client-list`.
 */
const OWNER_WALKS: readonly Walk[] = [
  {
    id: "staff-basics",
    path: "/Home",
    phone: [NONE, "tab-Home", "tab-AdminList", "tab-PositionAll", "tab-TradeAll", "tab-__menu__", "help"],
    desk: [
      NONE,
      "tab-Home",
      "nav-User",
      "nav-Position",
      "nav-Trade",
      "nav-Reports",
      "nav-Global Alert",
      "help",
    ],
  },
  {
    id: "home",
    phone: [NONE, "live-pl", "Trades", "Margin calls"],
    desk: [NONE, "live-pl", "Market Orders", "Margin Calls"],
  },
  { id: "ledger", path: "/Ledger", desk: [NONE, "Toggle All Entry"] },
  {
    id: "create-user",
    path: "/CreateUser",
    both: ["placement", "username", "name", "password", "Create Account", NONE],
  },
  { id: "create-broker", path: "/CreateBroker", both: [NONE, "Master Target", "username", NONE] },
  { id: "create-master", path: "/CreateMaster", both: [NONE, "Target Super", "username", NONE] },
  { id: "create-super", path: "/CreateSuper", both: [NONE, "Parent Admin", "username", NONE] },
  { id: "create-admin", path: "/CreateAdmin", both: [NONE, "username", "Theme colour"] },
  {
    id: "client-list",
    path: "/UserList",
    phone: ["Status", "Edit user", "Status: Active", "CURR BALANCE", "Close Only", "Export Excel"],
    desk: [
      "Status",
      "edit-account",
      "Status: Active",
      "Click to Edit Ledger",
      "More Options",
      "Export Excel",
    ],
  },
  {
    id: "edit-user",
    open: openEditor,
    both: ["EDIT", "User Exchanges", "NSE Future", "RESET PASSWORD", "SQ-OFF TIME", "LEDGER"],
  },
  { id: "all-positions", path: "/PositionAll", both: [NONE] },
  { id: "all-trades", path: "/TradeAll", both: [NONE] },
  { id: "all-pending", path: "/PendingAll", both: [NONE] },
];

/** Runs in the page: the step counter, and the name of the control that is in view and uncovered in the spotlight. */
function shownStep(none: string): string {
  // The function is sent to the page as text and cannot reach this module's constants, so `NONE`
  // comes in as an argument. With no guide on the screen the counter is `undefined`, which matches
  // no step, and the polling goes on.
  const tour = document.getElementById("tour-root");
  const counter = tour?.querySelector("footer span")?.textContent;
  const light = tour?.querySelector("[data-spotlight]")?.getBoundingClientRect();
  if (!light) return `${counter}: ${none}`;
  const fitsLight = (element: Element) => {
    const { top, width, height } = element.getBoundingClientRect();
    // The light stands out 6 pixels on each side: a control at top 100, 80 wide and 30 high, needs
    // a light at 94, 92 wide and 42 high. The differences are taken together, so 2 and 2 give 2.83
    // and still pass.
    return Math.hypot(top - 6 - light.top, width + 12 - light.width, height + 12 - light.height) < 3;
  };
  // `elementsFromPoint` begins with the topmost element. Without the guide's own layers, the first
  // one left is what the user sees in the light. If that is something lying over the control, it
  // does not fit the light and the step counts as covered.
  const underTour = document
    .elementsFromPoint(light.left + light.width / 2, light.top + light.height / 2)
    .find((element) => !tour?.contains(element) && !tour?.parentElement?.contains(element));
  const names: string[] = [];
  // Nested elements can have the same size, and the mark may sit on an outer one. So each one that
  // fits adds a name, and one match is enough.
  for (let element = underTour; element; element = element.parentElement ?? undefined) {
    if (!(element instanceof HTMLElement) || !fitsLight(element)) continue;
    const { tour: mark, rowIndex } = element.dataset;
    // biome-ignore lint/performance/useDomNodeTextContent: the text as the user reads it
    const text = element.innerText.trim().slice(0, 30);
    // The first name that is not empty wins. Row 0 counts, as `rowIndex` is the text "0" and not a
    // number.
    names.push(
      mark ||
        (rowIndex && `row ${rowIndex}`) ||
        element.ariaLabel ||
        element.title ||
        element.getAttribute("name") ||
        text,
    );
  }
  return names.map((name) => `${counter}: ${name}`).join(" | ") || `${counter}: a covered control`;
}

async function walk(page: Page, { id, path, open, both, phone, desk }: Walk, isPhone: boolean) {
  const controls = both ?? (isPhone ? phone : desk);
  if (!controls) return;
  await test.step(id, async () => {
    if (path) await page.goto(`/#${path}`);
    await open?.(page, isPhone);
    await page.evaluate(`window.StartTour("${id}")`);
    for (const [index, control] of controls.entries()) {
      // The counter keeps an earlier step from passing for this one, which matters where two steps
      // in a row have no spotlight.
      await expect
        .poll(() => page.evaluate(shownStep, NONE), { intervals: [50] })
        .toContain(`${index + 1} of ${controls.length}: ${control}`);
      await page.keyboard.press("ArrowRight");
    }
    await becomesTrue(page, "!document.getElementById('tour-root')");
    // The window that the guide explained is still open.
    if (open && !path) {
      await expect(page.getByRole("dialog")).toBeVisible();
      // Either window may be the open one, so both are told to close before the next walk.
      await page.evaluate("window.EditBuySellClose(); window.EditUserClose()");
      await expect(page.getByRole("dialog")).toBeHidden();
    }
  });
}

/** The desktop dashboard has no block for margin calls until there is one. */
const addMarginCall = (page: Page) =>
  page.route("**/home", async (route) => {
    const response = await route.fetch({
      url: route
        .request()
        .url()
        .replace(/\w+\.localhost/, "127.0.0.1"),
    });
    const margincall = [{ id: 1, username: "asha", margin_level: 50 }];
    // The broker's status, headers and other members stay; just the list of margin calls is
    // replaced.
    await route.fulfill({ response, json: { ...(await response.json()), margincall } });
  });

for (const isPhone of [false, true]) {
  test.describe(isPhone ? "on a phone" : "on a desktop", () => {
    if (isPhone) test.use(PHONE);
    for (const [username, walks] of Object.entries({ client: CLIENT_WALKS, owner: OWNER_WALKS })) {
      test(`each step of the ${username}'s guides points at its control`, async ({ page }) => {
        // Set before the login, or the home data could load without the margin call.
        await addMarginCall(page);
        await signIn(page, username, { path: walks[0]?.path });
        await becomesTrue(page, "window.StartTour");
        for (const one of walks) await walk(page, one, isPhone);
      });
    }
  });
}

const bubble = (page: Page, title: string) => page.getByRole("dialog", { name: title, exact: true });

test("an alert that arrives during a guide comes first, and the guide goes on after it", async ({ page }) => {
  // The wait is set up before the login, or the request could be missed. The alert is created only
  // after it, when the page has begun to ask for alerts.
  const isListening = page.waitForRequest("**/get_global_alert");
  await signIn(page, "client");
  await isListening;
  await becomesTrue(page, "window.StartTour");
  await page.evaluate("window.StartTour('client-basics')");
  await expect(bubble(page, "Welcome")).toBeVisible();
  await callAs("master", "create_global_alert", { title: "Holiday", message: "Closed on Friday" });
  const alert = page.getByRole("dialog", { name: "Holiday" });
  await expect(alert).toBeVisible();
  // With the alert in front, neither key may reach the guide, which still has to stand at
  // "Welcome" afterwards.
  await page.keyboard.press("ArrowRight");
  await page.keyboard.press("Escape");
  await nextPress(page);
  await button(alert, /I Have Read/).click();
  await nextPress(page);
  await button(bubble(page, "Welcome"), "Next").click();
  await expect(bubble(page, "Live prices")).toBeVisible();
});

test.describe("with tips", () => {
  test.use({ allowTips: true });

  test("guides start once tips are on, and their keys and clicks never reach an order", async ({ page }) => {
    const orders = requestsOf(page, "buy_sell");
    const scripts: string[] = [];
    page.on("request", (request) => scripts.push(request.url()));
    await signIn(page, "client");
    await button(page, "Help: how this app works").waitFor();
    // The list holds the address of each request since the login began: the code of the guides
    // must not load before help is opened.
    expect(scripts.join()).not.toMatch(/catalogue|TourBubble|HelpCentre/);

    await button(page, "Help: how this app works").click();
    await page.getByRole("switch", { name: "Show tips on new screens" }).check();
    await button(page, "Close help").click();
    await expect(bubble(page, "Welcome").getByRole("button", { name: "Next" })).toBeFocused();
    await page.keyboard.press("Escape");
    // No call starts the guide here. With tips on, opening the window has to do it.
    await openOrderWindow(page, false);
    await bubble(page, "Order type").getByLabel("Close guide").click();
    await expect(page.locator("#tour-root")).toBeHidden();
    await page.locator("[data-tour=order-qty] input").fill("1");
    const submit = page.locator("[data-tour=order-submit]");
    // With the focus on the submit button, an Enter that slipped past the guide would send an
    // order.
    await submit.focus();
    await page.evaluate("window.StartTour('order-window')");
    await button(bubble(page, "Order type"), "Next").click();
    await button(bubble(page, "Quantity"), "Back").click();
    for (const title of ["Order type", "Quantity", "Price", "Buy or sell", "Send the order"]) {
      await expect(bubble(page, title)).toBeVisible();
      await page.keyboard.press("Enter");
    }
    await expect(page.locator("#tour-root")).toBeHidden();
    await expect(submit).toBeFocused();
    expect(orders).toEqual([]);
    // The same key now sends the order, which shows that the guide held the earlier presses back
    // and not a form that was unready.
    await page.keyboard.press("Enter");
    await expectText(page, /^BUY .* executed/);
    expect(orders).toHaveLength(1);
  });
});

test.describe("the help centre on a phone", () => {
  test.use(PHONE);

  test("opens a guide's screen from the drawer, and the back button ends the guide there", async ({
    page,
  }) => {
    await signIn(page, "master");
    await page.locator("[data-tour=tab-__menu__]").click();
    await page.locator("[data-drawer-open=true]").getByLabel("Help", { exact: true }).click();
    await expect(page.locator("#tour-root h3")).toHaveText([
      "Getting started",
      "Trading",
      "Check your account",
      "Manage accounts",
    ]);
    // The array has to match in number and order: a master gets two of these guides, while the
    // owner's table has five.
    await expect(button(page, /^How to create/)).toHaveText([/a user/, /a broker/]);
    await button(page, /^Settlement \(weekly bill\)/).click();
    await button(bubble(page, "Your weekly bill"), "Next").click();
    await expect.poll(() => page.evaluate(shownStep, NONE)).toContain("2 of 3: Apply");
    // The guide uses up this step back: it closes, and the screen that it had opened stays.
    await page.evaluate("history.back()");
    await expect(page.locator("#tour-root")).toBeHidden();
    await expect(page).toHaveURL(/#\/Settlement$/);
  });
});
