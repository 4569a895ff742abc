import { spawnSync } from "node:child_process";
import { existsSync } from "node:fs";
import { delimiter, join } from "node:path";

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
  return [process.env.CHROMIUM, ...named, ...USUAL_PLACES].find((file) => file && existsSync(file));
}

/** Works on Debian and its derivatives. */
function install() {
  const asRoot = process.getuid?.() === 0 ? "" : "sudo ";
  const steps = [
    "apt-get update -qq",
    "apt-get install -y -qq --no-install-recommends chromium fonts-noto-core fonts-noto-color-emoji",
  ].map((step) => `${asRoot}${step}`);
  console.log(`Installing Chromium for the browser tests:\n  ${steps.join("\n  ")}`);
  spawnSync(steps.join(" && "), {
    shell: true,
    stdio: "inherit",
    env: { ...process.env, DEBIAN_FRONTEND: "noninteractive" },
  });
}

/** The path of a Chromium. On Linux, one is installed if none is found. */
export function chromiumPath() {
  if (!find() && process.platform === "linux") install();
  const found = find();
  if (found) return found;
  console.error("There is no Chromium. Install one, or name it: CHROMIUM=/path/to/chromium npm test");
  process.exit(1);
}
