/*
 * Takes a master through one chain of work in a browser: from the broker list into a broker, on to
 * that broker's client, then the square-off of the client's gold position. The trade list and the
 * bill come last, since the trade is expected to read CLOSED, which needs the square-off to have
 * gone through.
 */
import { download, expect, requestsOf, signIn, test } from "./fixtures";
import { enterTransactionPassword } from "./pages";

test("a master follows a position to its client, squares it off and gets the trade and the bill", async ({
  page,
}) => {
  const squareOffs = requestsOf(page, "sq_off");
  await signIn(page, "master", { path: "/BrokerList" });
  await page.getByRole("row").getByRole("button", { name: "broker", exact: true }).first().click();
  const workspace = page.locator("[data-tour=edit-user]");
  const showTab = (name: string) => workspace.getByRole("tab", { name, exact: true }).click();

  await showTab("STANDING");
  await workspace
    .getByRole("button", { name: /^client Id/i })
    .first()
    .click();
  await expect(workspace.getByRole("heading", { name: /^CLIENT/ })).toBeVisible();
  await expect(workspace.getByRole("tab", { name: "EDIT" })).toHaveAttribute("aria-selected", "true");

  // Opening the client has put the workspace on EDIT, so STANDING is chosen again, now for the
  // client.
  await showTab("STANDING");
  await workspace.getByPlaceholder("Search Symbol / Instrument...").fill("gold");
  await workspace.getByRole("row", { name: /GOLD/ }).getByRole("button", { name: "SQ OFF" }).click();
  await enterTransactionPassword(page);
  await expect(workspace.getByText("Empty logs register")).toBeVisible();
  expect(squareOffs).toMatchObject([{ master: "1" }]);

  await showTab("TRADE");
  await expect(workspace.getByRole("row").nth(1)).toContainText(/GOLD.*CLOSED/);
  expect((await download(workspace.getByTitle("Export Trades to PDF"))).name).toMatch(
    /^Trades_client_.*pdf$/,
  );

  await showTab("GENERATE BILL");
  const bill = await download(workspace.getByRole("button", { name: "GENERATE BILL" }));
  // A PDF begins with these four bytes, so an error page saved as a bill fails here.
  expect(bill.content.subarray(0, 4).toString()).toBe("%PDF");
});
