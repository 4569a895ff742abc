import { expect, type Page, type Route, test } from "@playwright/test";
import { SCREENS } from "../src/app/screens";
import type { UserRole } from "../src/core/roles";
import { signIn, uncaught } from "./support";

const json = (body: unknown) => (route: Route) =>
  route.fulfill({ contentType: "application/json", body: JSON.stringify(body) });

/** What a backend in trouble sends. */
const ANSWERS: Record<string, (route: Route) => Promise<void>> = {
  "a page of HTML": (route) => route.fulfill({ contentType: "text/html", body: "<h1>Bad Gateway</h1>" }),
  "an empty body": (route) => route.fulfill({ body: "" }),
  "null in place of lists": json({ error: "False", data: null }),
  "the wrong types": json({ error: "False", data: [null, 7, "text", { id: {}, symbol_id: [], qty: "abc" }] }),
  "status 500": (route) => route.fulfill({ status: 500, body: "Internal Server Error" }),
  "nothing at all": () => Promise.resolve(),
};

const ACCOUNTS: Record<string, UserRole> = { owner: 0, admin: 1, super: 2, master: 3, broker: 5, client: 4 };

async function visit(page: Page, path: string): Promise<void> {
  await page.evaluate((hash) => {
    window.location.hash = hash;
  }, path);
  const main = page.getByRole("main");
  // Time for the answers to arrive and to do their harm.
  await page.waitForTimeout(100);
  await expect(async () => {
    const text = await main.innerText();
    const isLoading = (await main.locator("[role=status], [aria-busy=true]").count()) > 0;
    expect(text.trim() !== "" || isLoading, `${path} is empty`).toBe(true);
    expect(text, path).not.toMatch(/\b(undefined|NaN|null)\b|\[object Object\]/);
    expect(text, path).not.toContain("Something went wrong here");
  }).toPass({ intervals: [50, 100, 200], timeout: 5000 });
}

for (const [username, role] of Object.entries(ACCOUNTS)) {
  for (const [name, answer] of Object.entries(ANSWERS)) {
    test(`${username} sees every screen while the backend answers with ${name}`, async ({ page }) => {
      test.setTimeout(180_000);
      const errors = uncaught(page);
      await signIn(page, username);
      await page.route((url) => url.hostname.endsWith(".localhost"), answer);
      const screens = SCREENS.filter(({ roles }) => roles.some((one) => one === role));
      for (const path of screens.flatMap(({ paths }) => paths)) await visit(page, path);
      expect(errors).toEqual([]);
    });
  }
}
