/*
 * Creates accounts at several levels through the forms, mostly as a fast typist would, and checks
 * that no input is lost, mixed up or sent twice. The first test follows one chain from a new admin
 * with its own logo and app down to a client's first trade. The others hold back or delay an
 * answer and go on typing, then compare the fields, the focus and the collected requests. Their
 * order of steps matters: a route must be in place before the request it holds.
 */
import type { Page } from "@playwright/test";
import { record, text } from "../src/core/read";
import { download, expect, requestsOf, signIn, test } from "./fixtures";
import { holdAnswer } from "./harness/answers";
import { button, createChain, nextPress, sendAccount, submitAccount } from "./pages";

/**
 * A 400 x 300 picture in which a 300 x 100 bar is filled, so the cropping and the colour found can
 * be checked by number. Its onload would write to the console if the script in it were run.
 */
const LOGO = `<svg xmlns="http://www.w3.org/2000/svg" width="400" height="300" onload="console.error('script ran')">
<rect x="50" y="100" width="300" height="100" fill="#c81e1e"/></svg>`;

const pickLogo = (page: Page, content: string) =>
  page
    .locator("input[type=file]")
    .setInputFiles({ name: "logo.svg", mimeType: "image/svg+xml", buffer: Buffer.from(content) });

/**
 * Decodes the part of a data URL after the comma. Without a comma the buffer is empty, and reading
 * a size from it throws.
 */
const bytesOf = (dataUrl: unknown) => Buffer.from(text(dataUrl).split(",")[1] ?? "", "base64");
/**
 * A PNG has 8 bytes of signature, then 4 of length and 4 of chunk type, so the width is at 16 and
 * the height at 20, both big-endian.
 */
const sizeOf = (png: Buffer) => [png.readUInt32BE(16), png.readUInt32BE(20)];

test("the owner creates an admin with its own app and the chain below it; the client trades on credit", async ({
  page,
  otherDevice,
}) => {
  // Triples the time limit, since the chain of accounts and the trade on a second page make this a
  // long test.
  test.slow();
  await signIn(page, "owner", { path: "/CreateAdmin" });
  const admins = requestsOf(page, "create_admin");
  await pickLogo(page, "no picture");
  await expect(page.getByText("This file is not an image")).toBeVisible();
  // 8,388,609 bytes, one more than 8 MB.
  await pickLogo(page, " ".repeat(8 * 1024 * 1024 + 1));
  await expect(page.getByText("Logo must be smaller than 8 MB")).toBeVisible();
  // Without a width and height just the proportions are known. At a height of 512, 40 to 30 gives
  // 682.67, shown as 683.
  await pickLogo(page, LOGO.replace('width="400" height="300"', 'viewBox="0 0 40 30"'));
  await expect(page.getByText("Made from your logo (683 x 512)")).toBeVisible();
  await button(page, "Remove logo").click();
  await pickLogo(page, LOGO);
  // The colour shows that the picture has been read, so the form is not sent before its logo is
  // ready.
  await expect(page.getByText("#c81e1e")).toBeVisible();
  await page.locator("[name=server]").fill("red-oak 2");
  // Typed as a full address, but the app must show the bare domain, without scheme, www or slash.
  await page.getByLabel("Domain *").fill("https://www.red.example/");
  await submitAccount(page, "anil");

  const app = page.getByRole("region", { name: "RedOak2" });
  await expect(app).toContainText("red.example · Server red-oak 2");
  // A picture that fails to decode has a natural width of 0, so this proves more than the presence
  // of the element.
  await expect(app.locator("img")).toHaveJSProperty("naturalWidth", 512);
  expect(admins).toHaveLength(1);
  const { logo, ico } = record(admins[0]?.brand);
  // The empty margin is cut away: of 400 x 300 the bar of 300 x 100 remains.
  expect(sizeOf(bytesOf(logo))).toEqual([300, 100]);
  const icons = bytesOf(ico);
  // An ICO file has a 6-byte header and 16-byte entries, each with the offset of its image in its
  // last 4 bytes. That is at 18 for the first entry and 34 for the second. The images are PNGs
  // here, so sizeOf can read them.
  const sides = [0, 1, 2, 3, 4, 5].map(
    (entry) => sizeOf(icons.subarray(icons.readUInt32LE(18 + 16 * entry)))[0],
  );
  expect(sides).toEqual([16, 32, 48, 64, 128, 256]);

  await createChain(page, ["anil", "sonal", "mohan", "bina", "chetan"]);
  await nextPress(page);
  // The name is taken by now. The refused form must keep what was typed, as the name field shows.
  await submitAccount(page, "chetan");
  await expect(page.getByText("This username is already registered.").first()).toBeVisible();
  await expect(page.locator("[name=name]")).toHaveValue("New chetan");

  await page.goto("/#/UserMap");
  await page.getByTitle("Expand All Nodes").click();
  await page.getByRole("button", { name: /^chetan/ }).click();
  const lineage = page.getByRole("complementary", { name: "Client Details" }).getByRole("listitem");
  await expect(lineage).toContainText(["anil", "sonal", "mohan", "bina", "chetan"]);
  await page.getByTitle("Refresh Data").click();
  // The refresh folds the tree again. Waiting for mohan first matters, because bina would also
  // count as hidden while the tree is still empty.
  await expect(page.getByRole("button", { name: /^mohan/ })).toBeVisible();
  await expect(page.getByRole("button", { name: /^bina/ })).toBeHidden();
  expect((await download(page.getByTitle("Export to Excel"))).name).toMatch(/^User_Map_Hierarchy_\d+\.xlsx$/);

  await page.goto("/#/UserList");
  const chetan = page.getByRole("row").filter({ hasText: "chetan" });
  await chetan.getByTitle("Click to Edit Ledger/Balance").first().click();
  await page.getByLabel("Enter Amount").fill("5000000");
  await page.getByRole("button", { name: "Add", exact: true }).click();
  await expect(chetan).toContainText("5000000");

  const client = await otherDevice();
  await signIn(client, "chetan");
  await client.getByRole("row").filter({ hasText: "US30" }).getByRole("button", { name: /^Buy/ }).click();
  await client.getByLabel("Lot", { exact: true }).fill("1");
  await client.getByRole("button", { name: "Submit Order" }).click();
  await expect(client.getByText(/^BUY 1 US30 @ [\d.]+ executed\.$/).first()).toBeVisible();
});

test("a parent picker keeps its search until a choice is made, and its choice after a typing mistake", async ({
  page,
}) => {
  await signIn(page, "master", { path: "/CreateUser" });
  const sent = requestsOf(page, "create_user");
  const picker = page.getByRole("combobox", { name: "Broker (Optional)" });
  const search = page.getByPlaceholder("Search by name or username...");
  await picker.click();
  await search.fill("broker2");
  await page.keyboard.press("Escape");
  await expect(search).toBeHidden();
  await picker.click();
  await expect(search).toHaveValue("broker2");
  await page.getByRole("option", { name: "broker2" }).click();
  await expect(search).toBeHidden();
  await picker.click();
  await expect(search).toHaveValue("");
  await search.fill("brokre2");
  // The misspelt search matches nothing, so neither key may pick something or leave the field.
  // After Escape the earlier choice still stands.
  for (const key of ["Enter", "Tab"]) {
    await page.keyboard.press(key);
    await expect(search).toBeFocused();
    await expect(search).toHaveValue("brokre2");
  }
  await page.keyboard.press("Escape");
  await expect(picker).toContainText("broker2");

  for (const name of ["username", "name", "password"]) await page.locator(`[name=${name}]`).fill("nisha123");
  await page.getByRole("button", { name: "Create Account" }).click();
  await expect(page.getByText("User account created successfully!")).toBeVisible();
  // The form sends the master as well, although just the broker was picked: the broker's id as a
  // number, the master's as a string.
  expect(sent).toMatchObject([{ broker_id: expect.any(Number), master_id: expect.any(String) }]);

  await nextPress(page);
  await picker.click();
  await page.keyboard.type("direct");
  await page.keyboard.press("Enter");
  await expect(picker).toContainText("Direct / No Broker");

  // By keyboard alone: typing opens the list, and Tab means what was typed.
  for (const typed of ["broker2", "newguy", "New Guy", "secret123"]) {
    await page.keyboard.type(typed, { delay: 120 });
    // Tab accepts the choice or moves to the next field, and Enter after the password sends the
    // form.
    await page.keyboard.press(typed === "secret123" ? "Enter" : "Tab");
  }
  // Polled, because the last request in the list is the earlier account until the new one has gone
  // out.
  await expect.poll(() => sent.at(-1)).toMatchObject({ user_username: "newguy", user_name: "New Guy" });
  expect(sent.at(-1)).toMatchObject({ broker_id: expect.any(Number) });
});

test("accounts opened in a row by keyboard lose no letter on a slow line, and a taken name is corrected in its field", async ({
  page,
}) => {
  await signIn(page, "broker", { path: "/CreateUser" });
  // The delay sits before the request goes on to the server, so the page waits at least 2.5
  // seconds for each account.
  await page.route("**/create_user", async (route) => {
    await page.waitForTimeout(2500);
    await route.continue();
  });
  const sent = requestsOf(page, "create_user");
  const field = (name: string) => page.locator(`[name=${name}]`);
  const type = async (...texts: string[]) => {
    for (const typed of texts) {
      await page.keyboard.type(typed, { delay: 120 });
      // The last text is recognised by its value, so a text equal to it earlier in the call would
      // send the form too soon.
      await page.keyboard.press(typed === texts.at(-1) ? "Enter" : "Tab");
    }
  };
  await field("username").focus();
  await type("nisha", "Nisha", "secret123");
  // 17 letters at 120 ms take about 2 seconds, so this account is typed while the answer for nisha
  // is still due.
  await type("asha", "Asha", "secret123");
  await expect(page.getByText("This username is already registered.")).toBeVisible();
  await expect(field("name")).toHaveValue("Asha");
  await expect(field("username")).toBeFocused();
  // One text followed by Enter. It must replace the taken name and leave the other fields filled,
  // or the last request would not read asha2.
  await type("asha2");
  await expect(page.getByText("Create the user asha2")).toBeVisible();
  expect(sent.map(({ user_username }) => user_username)).toEqual(["nisha", "asha", "asha2"]);
});

test("a picker whose accounts are still loading takes the search, and the form waits for it", async ({
  page,
}) => {
  await signIn(page, "super", { path: "/CreateUser" });
  const sent = requestsOf(page, "create_user");
  const master = page.getByRole("combobox", { name: "Master Target" });
  const broker = page.getByRole("combobox", { name: "Broker (Optional)" });
  await expect(master).toHaveText("Choose Master Account");
  // A placeholder until the promise below hands over its resolver. That happens at once, as a
  // promise runs its function synchronously, so calling answer() later releases the held requests.
  let answer = () => {};
  const isAnswered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route("**/load_users", async (route) => {
    await isAnswered;
    await route.continue();
  });
  const type = async (...keys: string[]) => {
    // Tab and Enter are pressed as keys and other strings typed as text. The pattern is anchored,
    // so a word that merely contains Enter is still typed.
    for (const key of keys)
      await (/^(Tab|Enter)$/.test(key) ? page.keyboard.press(key) : page.keyboard.type(key, { delay: 30 }));
  };
  await master.focus();
  // Opens the master list, searches and confirms, moves on to the broker list, does the same with
  // a misspelt name and goes on to the next field, while neither list has its accounts yet.
  await type("Enter", "master2", "Enter", "Tab", "Enter", "nihsa", "Enter", "Tab");
  await type("ravi", "Tab", "Ravi Kumar", "Tab", "secret123", "Enter");
  await expect(page.getByText("Not sent: the lists of accounts are still loading.")).toBeVisible();
  await expect(page.locator("[name=password]")).toBeFocused();
  answer();
  await expect(page.getByText('No accounts found matching "nihsa"')).toBeVisible();
  // The broker search found nothing, so sending again must lead back to that picker and send
  // nothing.
  await type("Enter");
  await expect(broker).toBeFocused();
  expect(sent).toEqual([]);
  await type("Enter", "nisha", "Enter");
  await expect(broker).toContainText("broker3");
  await button(page, "Create Account").click();
  await expect(page.getByText("Create the user ravi under broker3")).toBeVisible();
  expect(sent).toMatchObject([{ user_username: "ravi", broker_id: expect.any(Number) }]);
});

test("whoever has begun the next admin is not taken to the apps", async ({ page }) => {
  await signIn(page, "owner", { path: "/CreateAdmin" });
  // The answer stays held until the returned function is called, which leaves time to start on the
  // next admin.
  const answer = await holdAnswer(page, "create_admin");
  await pickLogo(page, LOGO);
  await expect(page.getByText("#c81e1e")).toBeVisible();
  const server = page.locator("[name=server]");
  await server.fill("SVR8");
  await page.getByLabel("Domain *").fill("eight.example");
  await sendAccount(page, "anil");
  await server.fill("SVR9");
  answer();
  await expect(page.getByText("Admin and app created successfully!")).toBeVisible();
  // There is no event to wait for when something must not happen. The pause gives a late change of
  // screen time to show, which would take the field away.
  await page.waitForTimeout(1000);
  await expect(server).toHaveValue("SVR9");
});

test("a refused admin's app does not get into the form of the next one", async ({ page }) => {
  await signIn(page, "owner", { path: "/CreateAdmin" });
  const answer = await holdAnswer(page, "create_admin");
  await pickLogo(page, LOGO);
  await expect(page.getByText("#c81e1e")).toBeVisible();
  await page.locator("[name=server]").fill("SVR8");
  const domain = page.getByLabel("Domain *");
  await domain.fill("eight.example");
  // This name is already in use, so the held answer will be a refusal.
  await sendAccount(page, "master");
  // Typing a new name starts the next admin before the refusal arrives. The old domain and logo
  // must then not be put back into the form.
  await page.locator("[name=username]").fill("anil");
  answer();
  await expect(page.getByText("This username is already registered.")).toBeVisible();
  await expect(domain).toHaveValue("");
  await expect(page.getByText("#c81e1e")).toHaveCount(0);
});
