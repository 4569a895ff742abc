/**
 * Builds the application and runs the browser tests on it. Arguments go to Playwright:
 * `node scripts/browser-tests.mjs sign-in --headed`.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { chromiumPath } from "./chromium.mjs";
import { node } from "./install.mjs";

const TEST_BUILD = mkdtempSync(join(tmpdir(), "browser-tests-"));
Object.assign(process.env, { CHROMIUM: chromiumPath(), TEST_BUILD });
// The tests always talk to local brokers.
delete process.env.BRANDS_FILE;

try {
  const { build } = await import("vite");
  await build({ logLevel: "warn", build: { outDir: TEST_BUILD, emptyOutDir: true } });
  const passed = node("node_modules/@playwright/test/cli.js", "test", ...process.argv.slice(2));
  process.exitCode = passed ? 0 : 1;
} finally {
  rmSync(TEST_BUILD, { recursive: true, force: true });
}
