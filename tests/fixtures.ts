import { mock } from "node:test";
import { format } from "node:util";
import { type BrowserContext, test as base, expect, type Locator, type Page } from "@playwright/test";
import { INVESTOR_PASSWORD, PASSWORD, TRANSACTION_PASSWORD } from "../sandbox/seeds/accounts.ts";
import { startTestBroker, type TestBroker } from "../sandbox/testing.ts";
import type { Operation, OwnAnswerOf, RequestOf } from "../src/core/api/contract.ts";
import { UserRole } from "../src/core/roles.ts";
import { hideSplash, keepTipsOff, storeLogin } from "./harness/session.ts";
import { serveBuild } from "./harness/site.ts";

export { expect, INVESTOR_PASSWORD, PASSWORD, TRANSACTION_PASSWORD };

/** For `test.use`. */
export const PHONE = { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true };

/** The folder of the built application. */
export const BUILD = process.env.TEST_BUILD ?? "dist";

/** The same, built with the full-screen trading layouts switched on. */
export const TERMINAL_BUILD = process.env.TERMINAL_BUILD ?? "dist";

/** A worker runs one test at a time: these belong to the running one. */
let sandbox: TestBroker;
let brokerOutput: string[];

/** Chromium logs these itself when a request fails, which tests cause on purpose. */
const NETWORK_MESSAGE = /^(Failed to load resource|WebSocket connection to)/;

async function prepare(context: BrowserContext, errors: string[], allowTips: boolean): Promise<void> {
  context.on("weberror", (failure) => errors.push(failure.error().stack ?? failure.error().message));
  context.on("console", (message) => {
    if (message.type() === "error" && !NETWORK_MESSAGE.test(message.text())) errors.push(message.text());
  });
  await hideSplash(context);
  if (!allowTips) await keepTipsOff(context);
}

interface Fixtures {
  /** `test.use({ stillMarket: true })` holds every price where it is. */
  stillMarket: boolean;
  /** `test.use({ allowTips: true })` lets guides start by themselves, as the stored setting says. */
  allowTips: boolean;
  /** The folder of the build that is served. */
  build: string;
  broker: TestBroker;
  /** Uncaught exceptions and console errors of the pages and the broker. Any that is left fails the test. */
  errors: string[];
  /** Opens a window on another device: the same broker, but its own storage. */
  otherDevice: () => Promise<Page>;
}

/** Every test gets a freshly seeded broker of its own, so it may change anything. */
export const test = base.extend<Fixtures>({
  stillMarket: [false, { option: true }],
  allowTips: [false, { option: true }],
  build: [BUILD, { option: true }],
  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads a fixture's dependencies from this pattern
  errors: async ({}, use) => {
    const errors: string[] = [];
    await use(errors);
    expect(errors, "errors in the console").toEqual([]);
  },
  broker: async ({ errors, stillMarket }, use) => {
    brokerOutput = [];
    mock.method(console, "error", (...parts: unknown[]) => {
      // Node prints its own warnings this way too.
      if (!format(...parts).startsWith("(node:")) errors.push(format(...parts));
    });
    mock.method(console, "log", (...parts: unknown[]) => {
      brokerOutput.push(format(...parts));
      console.info(...parts);
    });
    sandbox = await startTestBroker(undefined, stillMarket ? { ticksPerSecond: 0 } : {});
    await use(sandbox);
    await sandbox.close();
    mock.reset();
  },
  baseURL: async ({ broker, build }, use) => {
    const site = await serveBuild(build, broker);
    await use(site.url);
    site.close();
  },
  context: async ({ context, errors, allowTips }, use) => {
    await prepare(context, errors, allowTips);
    await use(context);
  },
  otherDevice: async ({ browser, baseURL, errors, allowTips }, use) => {
    const contexts: BrowserContext[] = [];
    await use(async () => {
      const context = await browser.newContext({ baseURL });
      contexts.push(context);
      await prepare(context, errors, allowTips);
      return context.newPage();
    });
    await Promise.all(contexts.map((context) => context.close()));
  },
});

const hasTransactionPassword = (username: string) =>
  sandbox.broker.find("VELMORA", username)?.type !== UserRole.client;

const logIn = (username: string, password = PASSWORD) => sandbox.open("login", { username, password });

/** Opens `path` as a signed-in account, skipping the login form and the transaction password. */
export async function signIn(page: Page, username: string, { path = "/", password = PASSWORD } = {}) {
  await storeLogin(page, await logIn(username, password));
  await page.goto(`/#${path}`);
  await expect(page.locator("main")).toBeVisible();
}

/** The next login on this page skips the rules gate. */
export const passRulesGate = (page: Page) =>
  page.evaluate(() => localStorage.setItem("rules_accepted", "true"));

/** Fills in the login form that is on the page and submits it, skipping the rules gate. */
export async function submitLogin(page: Page, username: string, password = PASSWORD): Promise<void> {
  await page.getByLabel("Login", { exact: true }).fill(username);
  await passRulesGate(page);
  await page.getByLabel("Password", { exact: true }).fill(password);
  await page.keyboard.press("Enter");
}

/** Everything in the browser's databases as text, except non-extractable keys. */
export const databases = (page: Page) =>
  page.evaluate(async () => {
    const done = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve) => {
        request.onsuccess = () => resolve(request.result);
      });
    const texts: string[] = [];
    for (const { name = "" } of await indexedDB.databases()) {
      const database = await done(indexedDB.open(name));
      for (const store of database.objectStoreNames) {
        const entries = await done(database.transaction(store).objectStore(store).getAll());
        for (const value of entries.flatMap((entry) => [entry, ...Object.values(entry)]))
          texts.push(value instanceof ArrayBuffer ? new TextDecoder().decode(value) : JSON.stringify(value));
      }
    }
    return texts.join();
  });

/** Signs in as a user does, which also saves the account for the account switcher. */
export async function signInWithForm(page: Page, username: string): Promise<void> {
  await page.goto("/");
  await submitLogin(page, username);
  if (hasTransactionPassword(username)) {
    const gate = page.getByLabel("Transaction password");
    await gate.fill(TRANSACTION_PASSWORD);
    await page.keyboard.press("Enter");
    await expect(gate).toBeHidden();
  }
  await expect(page.getByRole("main")).toBeVisible();
  // To leave the page before would be to forget the password.
  await expect.poll(() => databases(page)).toContain(username.toLowerCase());
}

/** Sends one operation straight to the broker as that account. Throws if it is refused. */
export async function callAs<O extends Operation>(
  username: string,
  operation: O,
  fields: Partial<RequestOf<O>> = {},
): Promise<OwnAnswerOf<O>> {
  const send = await sandbox.login(username);
  const response = await send(operation, fields);
  if (response.error !== "False") throw new Error(`${operation} was refused: ${response.message}`);
  return response;
}

export const accountId = async (username: string): Promise<string> => String((await logIn(username)).id);

/** Collects the fields of every request that the page sends for this operation from now on. */
export function requestsOf<O extends Operation>(page: Page, operation: O): RequestOf<O>[] {
  const sent: RequestOf<O>[] = [];
  page.on("request", (request) => {
    if (request.method() !== "POST" || !request.url().endsWith(`/${operation}`)) return;
    const isUpload = request.headers()["content-type"]?.startsWith("multipart/");
    sent.push(isUpload ? {} : request.postDataJSON().data);
  });
  return sent;
}

/** Clicks the control and returns the file that the browser saves. */
export async function download(control: Locator): Promise<{ name: string; content: Buffer }> {
  const [file] = await Promise.all([control.page().waitForEvent("download"), control.click()]);
  const chunks = await (await file.createReadStream()).toArray();
  return { name: file.suggestedFilename(), content: Buffer.concat(chunks) };
}

/** The one-time code last sent to a number, which the local broker prints on its console. */
export const lastCode = (mobile: string): string =>
  brokerOutput.findLast((line) => line.includes(`code for ${mobile}`))?.slice(-6) ?? "";
