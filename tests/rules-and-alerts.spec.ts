/*
 * Checks the two ways in which a message from an administrator or master reaches a client:
 * platform rules that have to be accepted, and global alerts that have to be acknowledged. Each
 * test publishes on one side, through a second page or straight through callAs, and watches the
 * other side's browser. Acceptance of the rules is kept in the browser's localStorage, so a test
 * that needs the gate removes that key and reloads. Waits for a request are registered before the
 * step that triggers it.
 */
import { callAs, expect, requestsOf, signIn, test } from "./fixtures";
import { button, nextPress, pressAsItShows, watchRow } from "./pages";

test("a master's rule blocks the client until it is accepted, and can be deleted again", async ({
  page,
  otherDevice,
}) => {
  await signIn(page, "master", { path: "/Rules" });
  await page.getByLabel("Rule Message").fill("No <b>scalping</b>");
  await page.getByRole("button", { name: "Save Rule" }).click();
  // The tags have to show as typed. Were the message rendered as HTML, the cell would read "No
  // scalping" and this name would not match.
  await expect(page.getByRole("cell", { name: "No <b>scalping</b>" })).toBeVisible();

  const client = await otherDevice();
  await signIn(client, "client");
  // Sign-in may leave the rules accepted in this browser. Without the key, the reload has to bring
  // the gate up again.
  await client.evaluate(() => localStorage.removeItem("rules_accepted"));
  await client.reload();
  const gate = client.getByRole("dialog", { name: "Platform rules" });
  await expect(gate).toContainText("No <b>scalping</b>");
  // Escape must not dismiss the gate: the checks that follow need its button to be still there,
  // and disabled until the box is ticked.
  await client.keyboard.press("Escape");
  const accept = gate.getByRole("button", { name: "Accept and continue" });
  await expect(accept).toBeDisabled();
  await gate.getByRole("checkbox").check();
  await accept.click();
  await expect(gate).toBeHidden();
  expect(await client.evaluate(() => localStorage.rules_accepted)).toBe("true");

  await page.getByRole("button", { name: "DELETE" }).click();
  await page.getByRole("button", { name: "Purge Rule" }).click();
  await expect(page.getByText("No <b>scalping</b>")).toHaveCount(0);
});

test("nobody trades before the rules, however late their script comes or if it fails", async ({
  page,
  errors,
}) => {
  // Taken before the sign-in and compared again after each round of presses, so an order sent at
  // any point up to the end of the test is seen.
  const orders = requestsOf(page, "buy_sell");
  await signIn(page, "client");
  const buy = watchRow(page, "US30").getByRole("button", { name: /^Buy/ });
  await buy.hover();
  // The place is measured while the button is there, because after the reload the presses go to
  // bare coordinates. The fallback only satisfies the type: hover has already found the button.
  const { x, y } = (await buy.boundingBox()) ?? { x: 0, y: 0 };
  await page.evaluate(() => localStorage.removeItem("rules_accepted"));
  const script = /\/RulesGate-.*\.js$/;
  await page.route(script, (route) => route.abort());
  // The request can go out before reload resolves, so both are awaited together.
  await Promise.all([page.waitForRequest(script), page.reload()]);

  // The download is tried again for ten seconds.
  for (const end = Date.now() + 5000; Date.now() < end; ) {
    // Unlike a locator's click, this waits for no element: it presses whatever lies at that point,
    // as an impatient visitor would.
    await page.mouse.click(x + 9, y + 9);
    for (const key of ["+", "1", "Tab", "Enter"]) await page.keyboard.press(key);
    expect(orders).toEqual([]);
  }
  await expect(page.getByRole("alert")).toContainText("Something went wrong here");
  // Reading with splice also empties the list, so the failure provoked here does not stay among
  // the page's errors.
  expect(errors.splice(0).join()).toContain("RulesGate");

  // The route has to go first, or the button's reload would run into the same aborted script.
  await page.unroute(script);
  await button(page, "Reload").click();
  const gate = page.getByRole("dialog", { name: "Platform rules" });
  await expect(gate).toBeVisible();
  await gate.getByRole("checkbox").check();
  await button(gate, "Accept and continue").click();
  await expect(buy).toBeVisible();
  expect(orders).toEqual([]);
});

test("a global alert reaches its audience live, and the sender sees the acknowledgement", async ({
  page,
  otherDevice,
}) => {
  const client = await otherDevice();
  await signIn(client, "client");
  const isListening = page.waitForRequest("**/get_global_alert");
  await signIn(page, "master", { path: "/Rules" });
  await isListening;
  await page.getByRole("button", { name: "Global Alert" }).click();
  const composer = page.getByRole("dialog");
  await composer.getByRole("button", { name: "Users only" }).click();
  await composer.getByLabel("Title").fill("Holiday");
  await composer.getByRole("textbox", { name: "Message" }).fill("Closed on Friday");
  await composer.getByRole("button", { name: "Send alert" }).click();

  const alert = client.getByRole("dialog", { name: "Holiday" });
  await expect(alert).toContainText("From: master (your master)");
  // Asked of the backend directly: accounts outside the audience are not even sent the alert,
  // whatever their page would show.
  for (const outsider of ["broker", "arjun"])
    expect((await callAs(outsider, "get_global_alert")).data).toBeUndefined();
  // Names match by substring and without regard to case, so "End" would also find "Send alert" if
  // it were not exact.
  await composer.getByRole("button", { name: "End", exact: true }).click();
  await expect(alert).toBeHidden();
  await composer.getByRole("tab", { name: "Sent (1)" }).click();
  await nextPress(page);
  await composer.getByRole("button", { name: "Show again" }).click();
  await expect(alert).toBeVisible();
  await nextPress(client);
  await alert.getByRole("button", { name: /I Have Read/ }).click();
  await expect(alert).toBeHidden();
  await composer.getByRole("button", { name: "Reload" }).click();
  await expect(composer).toContainText("Seen by 1");
});

test("a press meant for one alert does not confirm the next, which has just taken its place", async ({
  page,
}) => {
  const send = (title: string) =>
    callAs("admin", "create_global_alert", {
      title,
      message: title,
      target_roles: "all",
      target_servers: "VELMORA",
    });
  // Stands in for the visitor coming back to the window, so that the page looks for the new alert
  // now.
  const check = () => page.evaluate(() => window.dispatchEvent(new Event("focus")));
  await send("First");
  await signIn(page, "client");
  const confirm = page.getByRole("button", { name: /I Have Read/ });
  // This is awaited before the second alert is sent, so it can only prepare the press; waiting for
  // the alert here would never end.
  await pressAsItShows(confirm, "Second");
  await send("Second");
  await check();
  const second = page.getByRole("dialog", { name: "Second" });
  await expect(second).toBeVisible();
  // Visible before and after this step: the first check proves that the alert came, the second
  // that the early press did not confirm it. Only the deliberate click below may do that.
  await nextPress(page);
  await expect(second).toBeVisible();
  await confirm.click();
  await expect(second).toBeHidden();
});
