import { expect, type Page } from "@playwright/test";

export const PASSWORD = "trade123";
const TRANSACTION_PASSWORD = "246810";

/** Signs in through the form, as a user does. */
export async function signIn(page: Page, username: string, password = PASSWORD): Promise<void> {
  await page.goto("/");
  await page.getByLabel("Login", { exact: true }).fill(username);
  await page.getByLabel("Password", { exact: true }).fill(password);
  await page.getByRole("button", { name: "Sign In" }).click();
  if (!["client", "demo"].includes(username)) {
    await page.getByLabel("Transaction password").fill(TRANSACTION_PASSWORD);
    await page.getByRole("button", { name: /Set Password|Unlock/ }).click();
  }
  await expect(page.getByRole("main")).toBeVisible();
}

/** Everything that went wrong in the page without anybody catching it. */
export function uncaught(page: Page): string[] {
  const errors: string[] = [];
  page.on("pageerror", ({ message }) => errors.push(message));
  return errors;
}
