import type { BrowserContext, Page } from "@playwright/test";
import type { AnswerOf } from "../../src/core/api/contract.ts";
import { text } from "../../src/core/read.ts";

/** The splash covers the page for two seconds after every load. */
export const hideSplash = (context: BrowserContext) =>
  context.addInitScript(() => {
    const sheet = new CSSStyleSheet();
    sheet.replaceSync("div:has(> .splash-logo) { display: none }");
    document.adoptedStyleSheets.push(sheet);
  });

/** The application reads these values whatever it stores: a login replaces some, and a logout erases most. */
export const pinStored = (context: BrowserContext, pinned: Record<string, string>) =>
  context.addInitScript((values) => {
    const { getItem } = Storage.prototype;
    Storage.prototype.getItem = function (key) {
      return values[key] ?? getItem.call(this, key);
    };
  }, pinned);

/** Guides start by themselves and block the page. */
export const keepTipsOff = (context: BrowserContext) => pinStored(context, { tour_tips_off: "1" });

/**
 * Stores the session of a login response as the application does, with the transaction password and the rules gate
 * passed and the tips off.
 */
export async function storeLogin(page: Page, login: AnswerOf<"login">): Promise<void> {
  if (login.error !== "False") throw new Error(`The login was refused: ${text(login.message)}`);
  const keys = {
    userdata: JSON.stringify(login.userdata),
    id: text(login.id),
    server: text(login.server),
    selectedServer: text(login.server),
    username: text(login.username),
    token: text(login.token),
    userType: text(login.type),
    invester: text(login.invester) || "0",
    sound: "true",
    tpassword: "0",
    rules_accepted: "true",
    tour_tips_off: "1",
    IsLoggedIn: "1",
  };
  // Any file of the site gives access to its storage, without starting the application.
  await page.goto("/brands/velmora.svg");
  await page.evaluate((values) => {
    Object.assign(localStorage, values);
    sessionStorage.setItem(`tp_ok_${values.id}_${values.token.slice(-12)}`, "1");
  }, keys);
}
