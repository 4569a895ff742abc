import { writeFileSync } from "node:fs";
import { join } from "node:path";
import { chromium } from "@playwright/test";

const BACK = { manifest_version: 3, name: "Back", version: "1", background: { service_worker: "back.js" } };

/**
 * Opens a window with a `pressBack` for the browser's own button, by an extension that is written to `folder`. That button
 * skips the entries that a page has added without a press. Playwright's `goBack` does not, and whatever a test evaluates in
 * the page, such as an `expect`, counts as a press.
 */
export async function openOwnWindow(folder: string, baseURL: string | undefined) {
  writeFileSync(join(folder, "manifest.json"), JSON.stringify(BACK));
  writeFileSync(join(folder, "back.js"), "");
  const context = await chromium.launchPersistentContext("", {
    baseURL,
    // The headless shell has no extensions.
    executablePath: process.env.CHROMIUM,
    ignoreDefaultArgs: ["--disable-extensions"],
    args: ["--no-sandbox", "--enable-unsafe-extension-debugging"],
  });
  const starts = context.waitForEvent("serviceworker");
  const browser = await context.browser()?.newBrowserCDPSession();
  await browser?.send("Extensions.loadUnpacked", { path: folder });
  const extension = await starts;
  return {
    context,
    page: await context.newPage(),
    pressBack: () => extension.evaluate("chrome.tabs.goBack()"),
  };
}
