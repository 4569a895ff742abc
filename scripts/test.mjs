/** Every check, in the order in which a mistake is found soonest. All of them run; the last line counts the tests. */
import { existsSync, mkdirSync, readFileSync, rmSync } from "node:fs";
import { join } from "node:path";
import { browserTests } from "./browser-tests.mjs";
import { ensureInstalled, root, run } from "./install.mjs";

ensureInstalled();

const reports = join(root, ".cache/reports");
rmSync(reports, { recursive: true, force: true });
mkdirSync(reports, { recursive: true });
const unitReport = join(reports, "unit.json");
const browserReport = join(reports, "browser.json");

const node = (script, ...args) =>
  run(process.execPath, [join("node_modules", script), ...args], { shell: false });

const checks = {
  "format and lint": () => node("@biomejs/biome/bin/biome", "check", "--error-on-warnings", "."),
  types: () => node("typescript/bin/tsc", "-p", "."),
  "unit tests": () =>
    node(
      "vitest/vitest.mjs",
      "run",
      "--reporter=default",
      "--reporter=json",
      `--outputFile.json=${unitReport}`,
    ),
  "build and browser tests": () => browserTests([], { PLAYWRIGHT_JSON_OUTPUT_NAME: browserReport }),
};

const failed = [];
for (const [name, check] of Object.entries(checks)) {
  console.log(`\n== ${name}`);
  if (!(await check())) failed.push(name);
}

const read = (file) => (existsSync(file) ? JSON.parse(readFileSync(file, "utf8")) : {});
const unit = read(unitReport);
const browser = read(browserReport).stats ?? {};
const passedTests = (unit.numPassedTests ?? 0) + (browser.expected ?? 0) + (browser.flaky ?? 0);
const failedTests = (unit.numFailedTests ?? 0) + (browser.unexpected ?? 0);

console.log(failed.length ? `\nFailed: ${failed.join(", ")}` : "\nEverything is in order.");
console.log(`${passedTests} passed, ${failedTests} failed`);
process.exitCode = failed.length ? 1 : 0;
