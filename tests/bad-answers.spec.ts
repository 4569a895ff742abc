import type { Page, Route } from "@playwright/test";
import { SCREENS } from "../src/app/screens";
import type { UserRole } from "../src/core/roles";
import { expect, signIn, test } from "./support";

const isBackend = ({ hostname }: URL) => hostname.endsWith(".localhost");
const answers = (answer: Parameters<Route["fulfill"]>[0]) => (page: Page) =>
  page.route(isBackend, (route) => route.fulfill(answer));

/** What a signed-in device cannot do without; all else that it has stored may be damaged. */
const LOGIN = ["id", "token", "username", "server", "selectedServer", "userType", "IsLoggedIn", "tpassword"];

async function damageStore(page: Page): Promise<void> {
  await page.evaluate((kept) => {
    for (const key of Object.keys(localStorage)) if (!kept.includes(key)) localStorage.setItem(key, '{"');
  }, LOGIN);
  await page.reload();
  await expect(page.getByRole("main")).toBeVisible();
}

/** Drops the event channel again and again. */
const cutChannel = (page: Page) =>
  page.evaluate(() => {
    const say = (event: string) => window.dispatchEvent(new Event(event));
    setInterval(() => {
      say("offline");
      setTimeout(say, 150, "online");
    }, 400);
  });

const TROUBLES: Record<string, (page: Page) => Promise<unknown>> = {
  "the backend answers with a page of HTML": answers({
    contentType: "text/html",
    body: "<h1>Bad Gateway</h1>",
  }),
  "the backend answers with an empty body": answers({ body: "" }),
  "the backend answers with null in place of lists": answers({ json: { error: "False", data: null } }),
  "the backend answers with the wrong types": answers({
    json: { error: "False", data: [null, 7, "text", { id: {}, symbol_id: [], qty: "abc" }] },
  }),
  "the backend answers with status 500": answers({ status: 500, body: "Internal Server Error" }),
  "the backend does not answer": (page) => page.route(isBackend, () => {}),
  "the device's store is damaged": damageStore,
  "the event channel drops and returns": cutChannel,
};

const ACCOUNTS: Record<string, UserRole> = {
  owner: 0,
  admin: 1,
  super: 2,
  master: 3,
  broker: 5,
  client: 4,
  sharing: 6,
};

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
  }).toPass({ intervals: [50, 100, 200], timeout: 30_000 });
}

for (const [username, role] of Object.entries(ACCOUNTS)) {
  for (const [trouble, cause] of Object.entries(TROUBLES)) {
    test(`${username} sees every screen while ${trouble}`, async ({ page }) => {
      await signIn(page, username);
      await cause(page);
      const screens = SCREENS.filter(({ roles, load }) => load && roles.some((one) => one === role));
      for (const { path } of screens) await visit(page, path);
    });
  }
}
