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

function find() {
  const folders = (process.env.PATH ?? "").split(delimiter);
  const named = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable"].flatMap((name) =>
    folders.map((folder) => join(folder, name)),
  );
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
