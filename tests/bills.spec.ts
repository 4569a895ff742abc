/*
 * Drives the bill screens in a real browser, from the press of a button to the saved or opened
 * PDF. A test signs in under one role at one route, presses a button and judges the outcome by
 * file name, leading bytes or the message shown. Listeners are set up before the press that
 * triggers them, since a request or popup that comes earlier would be missed. The last group
 * repeats a client's download with phone settings.
 */
import { download, expect, PHONE, requestsOf, signIn, test } from "./fixtures";
import { nextPress } from "./pages";

test("an upline issues an invoice, the running bills and a statement pack", async ({ page }) => {
  await signIn(page, "admin", { path: "/MasterBill" });
  const table = page.getByRole("table", { name: "Weekly Bills" });
  await page.getByRole("button", { name: "Current Bill Only" }).click();
  // Waiting for a single match shows that the filter has taken effect. The locator is evaluated
  // again on use, and a click on several matches would fail.
  await expect(table.getByTitle(/^Download Block/)).toHaveCount(1);

  for (const [button, name] of [
    [table.getByTitle(/^Download Block/), /^Master_Bill_.+_\d+\.pdf$/],
    [page.getByRole("button", { name: "(PDF Invoice)" }), /^All_Master_Running_Invoices_/],
    [page.getByRole("button", { name: "(PDF Datatable)" }), /^MasterUser_Bills_Summary_Week_/],
    [page.getByRole("button", { name: "Download All", exact: true }), /^All_Bills_Master_/],
  ] as const) {
    const file = await download(button);
    // In latin1 one byte is one character, so this reads exactly the first five bytes, the
    // signature of a PDF.
    expect([file.name, file.content.toString("latin1", 0, 5)]).toEqual([
      expect.stringMatching(name),
      "%PDF-",
    ]);
  }
});

test("the one-by-one run saves the bills of the clients who were kept", async ({ page }) => {
  await signIn(page, "master", { path: "/UserBill" });
  const requests = requestsOf(page, "generatepdf");
  await page.getByRole("button", { name: "Current Bill Only" }).click();
  await page.getByRole("button", { name: "DOWNLOAD ALL (1 BY 1)" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("button", { name: "Ignore All" }).click();
  // With the selection emptied first, these two ticks give the 2 that the button's name must show
  // below.
  await dialog.getByRole("checkbox").nth(0).check();
  await dialog.getByRole("checkbox").nth(1).check();
  const file = await download(dialog.getByRole("button", { name: "Download (2)" }));
  expect(file.name).toMatch(/^Bill_.+_\d{6}_\d{6}\.pdf$/);
  // The message marks the end of the run, so the count of requests after it is final.
  await expect(page.getByText("All done! 2 of 2 current bills downloaded.")).toBeVisible();
  expect(requests).toHaveLength(2);
});

test("the one-by-one run can be stopped from another screen", async ({ page }) => {
  await signIn(page, "owner", { path: "/UserBill" });
  await page.getByRole("button", { name: "Current Bill Only" }).click();
  await page.getByRole("button", { name: "DOWNLOAD ALL (1 BY 1)" }).click();
  // Waiting for the first file makes sure that the run is under way before the screen is left.
  await download(page.getByRole("dialog").getByRole("button", { name: /^Download \(/ }));
  // An address that differs only after the # does not reload the document, so a run held in the
  // page's memory can go on.
  await page.goto("/#/UserReport");
  await expect(page.getByRole("heading", { name: "User Report" })).toBeVisible();

  const progress = page.getByRole("region", { name: "Downloading Bills (1 by 1)" });
  await progress.getByRole("button", { name: "Cancel" }).click();
  await expect(progress).toBeHidden();
  await expect(page.getByText("Batch download stopped by user.")).toBeVisible();
});

test("a client's bill opens in a tab, or as a link where the browser blocks that", async ({ page }) => {
  await signIn(page, "client", { path: "/Report" });
  const open = page
    .getByRole("main")
    .getByRole("button", { name: /^Download/ })
    .first();
  // The two waits start before the click. The request is awaited on the context because the new
  // tab makes it, not the page that was clicked.
  const [tab, bill] = await Promise.all([
    page.waitForEvent("popup"),
    // The headless shell downloads the file instead of showing it.
    page.context().waitForEvent("request", (request) => /\.pdf$/.test(request.url())),
    open.click(),
  ]);
  await expect(page.getByText("Opening PDF...")).toBeVisible();
  expect(bill.frame().page()).toBe(tab);
  await tab.close();

  // As Safari does after any request.
  await page.evaluate(() => {
    // A browser that blocks a popup returns null. The replacement lasts as long as this document,
    // so the next click has to offer the link.
    window.open = () => null;
  });
  await nextPress(page);
  await open.click();
  await expect(page.getByRole("link", { name: "Open PDF" })).toHaveAttribute("href", /\.pdf$/);
});

test.describe("in a phone's browser", () => {
  test.use(PHONE);

  test("a client downloads his own bill", async ({ page }) => {
    await signIn(page, "client", { path: "/Report" });
    const file = await download(page.getByRole("button", { name: "Share PDF" }).first());
    expect([file.name, file.content.toString("latin1", 0, 5)]).toEqual([
      expect.stringMatching(/^Bill_\d+\.pdf$/),
      "%PDF-",
    ]);
  });
});
