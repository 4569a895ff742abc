/*
 * Plays the support chat from both ends, with a client and an admin in separate windows, and then
 * the editing of a master's contact links. A message written in one window has to appear in the
 * other without a reload, so checks across windows get a longer timeout. The contacts test makes
 * two edits overlap and looks at the result as a client.
 */
import type { Page } from "@playwright/test";
import { callAs, expect, signIn, test } from "./fixtures";
import { button, nextPress } from "./pages";

test.use({ stillMarket: true });

const PIXEL =
  "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8DwHwAFBQIAX8jx0gAAAABJRU5ErkJggg==";
const AFTER_A_POLL = { timeout: 15_000 };

const composer = (page: Page) => page.getByRole("textbox", { name: "Message" });

/**
 * Returns only when the field is empty again, so that a following call does not overwrite a text
 * still waiting to be sent.
 */
async function write(page: Page, text: string) {
  await composer(page).fill(text);
  await composer(page).press("Enter");
  await expect(composer(page)).toHaveValue("");
}

test("a client and the support team write to each other in two windows", async ({
  page: client,
  otherDevice,
}) => {
  await signIn(client, "client");
  await button(client, "Open support").click();
  await button(client, /Balance & margin/).click();
  await expect(client.getByRole("log")).toContainText("Free margin");
  await button(client, /Talk to support/).click();

  // The client's only chat is resolved, so this message starts a new one.
  await expect(client.getByRole("log")).toContainText("last week's bill");
  await client
    .getByLabel("Attach photo")
    .setInputFiles({ name: "a.png", mimeType: "image/png", buffer: Buffer.from(PIXEL, "base64") });
  // The photo has to be attached before the text is sent, since the admin looks for it in the same
  // chat further down.
  await expect(button(client, "Remove photo")).toBeVisible();
  // The tags must reach both logs as plain characters; the comparison at the end expects them
  // literally.
  await write(client, "My <b>order</b> is stuck");
  await expect(client.getByRole("log")).toContainText("is stuck");
  await expect(client.getByRole("log")).not.toContainText("last week's bill");

  const admin = await otherDevice();
  await signIn(admin, "admin", { path: "/Support" });
  await button(admin, /withdrawal usually take/).click();
  await composer(admin).fill("Meant for");
  await button(admin, "Back").click();
  await button(admin, /withdrawal usually take/).click();
  // Typed without clicking into the field, so reopening the chat has to bring back the draft, the
  // focus and the cursor at its end.
  await admin.keyboard.type(" Meera");
  await expect(composer(admin)).toHaveValue("Meant for Meera");
  await button(admin, "Back").click();
  await button(admin, /is stuck/).click();
  // A draft belongs to its chat and must not turn up in another.
  await expect(composer(admin)).toHaveValue("");
  await expect(admin.getByRole("log").getByRole("img", { name: "Attachment" })).toBeVisible();

  await write(admin, "Which symbol?");
  await write(client, "It is GOLD");
  await expect(client.getByRole("log")).toContainText("It is GOLD");
  await nextPress(client);
  await write(client, "Not the GOLD option");
  for (const page of [client, admin]) {
    // The pattern leaves out other entries in the log. Given a list, `toHaveText` then checks
    // number and order as well, so a doubled or swapped message fails.
    const messages = page.getByRole("log").getByText(/stuck|symbol|GOLD/);
    await expect(messages).toHaveText(
      ["My <b>order</b> is stuck", "Which symbol?", "It is GOLD", "Not the GOLD option"],
      AFTER_A_POLL,
    );
  }

  await button(admin, "Resolve").click();
  await expect(button(admin, "Re-open")).toBeVisible();
  await expect(composer(client)).toHaveAttribute("placeholder", "Write to start a new chat…", AFTER_A_POLL);
});

test("of the contacts a master changes only what it has touched, and its clients get them", async ({
  page,
  otherDevice,
}) => {
  await signIn(page, "master", { path: "/Support" });
  // The dialog is opened before the other device saves, so it still holds the older contacts.
  await button(page, "Edit contacts").click();
  // On another device, meanwhile.
  await callAs("master", "support_channel_set", { whatsapp: "+919800000000", telegram: "@night", phone: "" });
  await page.getByLabel("WhatsApp number").fill("");
  await button(page, "Save").click();
  await expect(page.getByRole("dialog")).toBeHidden();

  const client = await otherDevice();
  await signIn(client, "client", { path: "/Support" });
  // The other device stored a WhatsApp number, a Telegram name and no phone; this dialog then
  // emptied only WhatsApp. Telegram alone remains. Had the dialog sent its untouched fields too,
  // it would have overwritten the newer Telegram name.
  await expect(button(client, /^(WhatsApp|Telegram|Call|Edit contacts)$/)).toHaveText(["Telegram"]);
});
