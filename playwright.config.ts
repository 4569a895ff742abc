import { defineConfig } from "@playwright/test";

/** Started by `scripts/browser-tests.mjs`, which builds the application first. */
export default defineConfig({
  testDir: "tests",
  outputDir: "test-results",
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  // A busy machine can miss a moment. The report still names a test that needed it.
  retries: 1,
  // Generous enough for a busy machine.
  timeout: 180_000,
  expect: { timeout: 30_000 },
  reporter: process.env.PLAYWRIGHT_JSON_OUTPUT_NAME ? [["list"], ["json"]] : [["list"]],
  use: {
    viewport: { width: 1440, height: 900 },
    launchOptions: { executablePath: process.env.PAGE_BROWSER, args: ["--no-sandbox"] },
    actionTimeout: 30_000,
    screenshot: "only-on-failure",
  },
});
