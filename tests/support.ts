import { readFileSync } from "node:fs";
import { expect, type Page } from "@playwright/test";

export const PASSWORD = "trade123";
const TRANSACTION_PASSWORD = "246810";
const STAFF = ["owner", "admin", "super", "master", "broker", "sharing"];

/** For `test.use`. */
export const PHONE = { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true };

/** Fills in the login form and sends it with Enter, which need not wait for the splash to go. */
export async function submitLogin(page: Page, username: string, password = PASSWORD): Promise<void> {
  await page.getByLabel("Login", { exact: true }).fill(username);
  await page.getByLabel("Password", { exact: true }).fill(password);
  await page.keyboard.press("Enter");
}

/** Signs in through the form, as a user does. */
export async function signIn(page: Page, username: string, password = PASSWORD): Promise<void> {
  await page.goto("/");
  await submitLogin(page, username, password);
  if (STAFF.includes(username)) {
    const gate = page.getByLabel("Transaction password");
    await gate.fill(TRANSACTION_PASSWORD);
    await page.keyboard.press("Enter");
    await expect(gate).toBeHidden();
  }
  await expect(page.getByRole("main")).toBeVisible();
}

/** Everything that went wrong in the page without anybody catching it. */
export function uncaught(page: Page): string[] {
  const errors: string[] = [];
  page.on("pageerror", ({ message }) => errors.push(message));
  return errors;
}

/** The one-time code last sent to a number, from where a developer reads it: the local broker's console. */
export function lastCode(mobile: string): string {
  const lines = readFileSync(process.env.BROKER_LOG ?? "", "utf8")
    .trim()
    .split("\n");
  return lines.findLast((line) => line.includes(`code for ${mobile}`))?.slice(-6) ?? "";
}
