/** Runs every check, the fastest first, and does not stop at a failure. The last line counts the tests. */
import { existsSync, readFileSync, rmSync } from "node:fs";
import { node } from "./install.mjs";

const UNIT_REPORT = ".cache/reports/unit.json";
const BROWSER_REPORT = ".cache/reports/browser.json";
// Reports of an earlier run would otherwise be counted when a check ends before it writes its own.
rmSync(".cache/reports", { recursive: true, force: true });
process.env.PLAYWRIGHT_JSON_OUTPUT_NAME = BROWSER_REPORT;

const checks = {
  "format, lint, imports and types": "scripts/check.mjs",
  "unit tests": `node_modules/vitest/vitest.mjs run --reporter=default --reporter=json --outputFile.json=${UNIT_REPORT}`,
  "build and browser tests": "scripts/browser-tests.mjs",
};

const failed = Object.keys(checks).filter((name) => {
  console.log(`\n== ${name}`);
  // The commands are split at spaces, so no argument may contain one.
  return !node(...checks[name].split(" "));
});

/**
 * A report that was not written counts as empty, which adds 0 tests; the check itself is still
 * listed as failed if its command failed.
 */
const read = (file) => (existsSync(file) ? JSON.parse(readFileSync(file, "utf8")) : {});
const unit = read(UNIT_REPORT);
const browser = read(BROWSER_REPORT).stats ?? {};
/**
 * Playwright calls a test flaky when it failed first and passed on a retry.
 */
const passedTests = (unit.numPassedTests ?? 0) + (browser.expected ?? 0) + (browser.flaky ?? 0);
const failedTests = (unit.numFailedTests ?? 0) + (browser.unexpected ?? 0);

console.log(failed.length ? `\nFailed: ${failed.join(", ")}` : "\nEverything is in order.");
console.log(`${passedTests} passed, ${failedTests} failed`);
process.exitCode = failed.length ? 1 : 0;
