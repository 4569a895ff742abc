import { defineConfig } from "@playwright/test";

const { TEST_PAGE_PORT, TEST_BUILD, SANDBOX_API_PORT, BROKER_LOG, CHROMIUM } = process.env;
const page = `http://localhost:${TEST_PAGE_PORT}`;

/** Started by `scripts/browser-tests.mjs`, which builds the application and chooses the ports. */
export default defineConfig({
  testDir: "tests",
  outputDir: "test-results",
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  retries: process.env.CI ? 1 : 0,
  // Wide enough for a busy machine.
  timeout: 180_000,
  expect: { timeout: 30_000 },
  reporter: process.env.PLAYWRIGHT_JSON_OUTPUT_NAME ? [["list"], ["json"]] : [["list"]],
  use: {
    baseURL: page,
    viewport: { width: 1440, height: 900 },
    launchOptions: { executablePath: CHROMIUM, args: ["--no-sandbox"] },
    screenshot: "only-on-failure",
  },
  webServer: [
    {
      command: `node --import tsx sandbox/main.ts > "${BROKER_LOG}"`,
      url: `http://127.0.0.1:${SANDBOX_API_PORT}/`,
      reuseExistingServer: false,
    },
    {
      command: `node node_modules/vite/bin/vite.js preview --bypass-lock --port ${TEST_PAGE_PORT} --outDir ${TEST_BUILD}`,
      url: page,
      reuseExistingServer: false,
    },
  ],
});
