import { spawnSync } from "node:child_process";
import { existsSync } from "node:fs";
import { createRequire } from "node:module";
import { delimiter, join } from "node:path";
import { node } from "./install.mjs";

const USUAL_PLACES = [
  "/Applications/Google Chrome.app/Contents/MacOS/Google Chrome",
  "/Applications/Chromium.app/Contents/MacOS/Chromium",
  "C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe",
  "C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe",
];

/** The places where these commands can be. */
const placesOf = (...names) =>
  names.flatMap((name) => (process.env.PATH ?? "").split(delimiter).map((folder) => join(folder, name)));

function find() {
  const named = placesOf("chromium", "chromium-browser", "google-chrome", "google-chrome-stable");
  // Not at the top: the packages may have to be installed first.
  const { chromium } = createRequire(import.meta.url)("@playwright/test");
  return [process.env.CHROMIUM, ...named, ...USUAL_PLACES, chromium.executablePath()].find(
    (file) => file && existsSync(file),
  );
}

/** Works on Debian and its derivatives, but not on Ubuntu. */
function installPackage() {
  const asRoot = process.getuid?.() === 0 ? "" : "sudo ";
  // A new machine's own updates hold the lock for minutes. The first step fails while they load the lists: no harm.
  const steps = [
    "apt-get update -qq",
    "apt-get install -y -qq --no-install-recommends -o DPkg::Lock::Timeout=600 chromium fonts-noto-core fonts-noto-color-emoji",
    // Not every system has this package.
    "apt-get install -y -qq --no-install-recommends chromium-headless-shell",
  ].map((step) => `${asRoot}${step}`);
  console.log(`Installing Chromium for the browser tests:\n  ${steps.join("\n  ")}`);
  spawnSync(steps.join("; "), {
    shell: true,
    stdio: "inherit",
    env: { ...process.env, DEBIAN_FRONTEND: "noninteractive" },
  });
}

function installPlaywrights() {
  console.log("Installing Playwright's own Chromium for the browser tests");
  node("node_modules/@playwright/test/cli.js", "install", "--with-deps", "chromium");
}

/** The path of a Chromium. One is installed if none is found. */
export function chromiumPath() {
  if (!find() && process.platform === "linux") installPackage();
  if (!find()) installPlaywrights();
  const found = find();
  if (found) return found;
  console.error("There is no Chromium. Install one, or name it: CHROMIUM=/path/to/chromium npm test");
  process.exit(1);
}

/**
 * The browsers of the tests. The headless shell shows pages only, in half the processors' time: in Chromium, each new
 * window loads two more pages for menus and address bar. A browser that was named runs every test.
 */
export function testBrowsers(needsWindow) {
  const isNamed = existsSync(process.env.CHROMIUM ?? "");
  const CHROMIUM = chromiumPath();
  const shell = isNamed || needsWindow ? undefined : placesOf("chromium-headless-shell").find(existsSync);
  return { CHROMIUM, PAGE_BROWSER: shell ?? CHROMIUM };
}
