/**
 * Builds the application and runs the browser tests on it. Arguments go to Playwright:
 * `node scripts/browser-tests.mjs sign-in --headed`.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { testBrowsers } from "./chromium.mjs";
import { node } from "./install.mjs";

const folder = mkdtempSync(join(tmpdir(), "browser-tests-"));
const TEST_BUILD = join(folder, "frame");
const TERMINAL_BUILD = join(folder, "terminal");
const needsWindow = process.argv.some((argument) => /^--(headed|debug|ui)\b/.test(argument));
Object.assign(process.env, testBrowsers(needsWindow), { TEST_BUILD, TERMINAL_BUILD });
// The tests always talk to local brokers.
delete process.env.BRANDS_FILE;

const [first = "-", ...others] = process.argv.slice(2);
/** A run of other test files does without the second build. */
const needsTerminal =
  first.startsWith("-") || [first, ...others].some((name) => /terminal|^tests\/?$/.test(name));

async function buildInto(outDir, TERMINAL_LAYOUT) {
  Object.assign(process.env, { TERMINAL_LAYOUT });
  const { build } = await import("vite");
  await build({ logLevel: "warn", build: { outDir, emptyOutDir: true } });
}

try {
  await buildInto(TEST_BUILD, "0");
  if (needsTerminal) await buildInto(TERMINAL_BUILD, "1");
  const passed = node("node_modules/@playwright/test/cli.js", "test", ...process.argv.slice(2));
  process.exitCode = passed ? 0 : 1;
} finally {
  rmSync(folder, { recursive: true, force: true });
}
