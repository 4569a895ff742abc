/** Installs what is missing: the packages, and for the browser tests a Chromium. */
import { execFileSync, spawnSync } from "node:child_process";
import { existsSync, statSync } from "node:fs";
import { delimiter, join, resolve } from "node:path";
import { fileURLToPath } from "node:url";

export const root = resolve(import.meta.dirname ?? fileURLToPath(new URL(".", import.meta.url)), "..");

const windows = process.platform === "win32";

export function run(command, args, options = {}) {
  const { status, error } = spawnSync(command, args, {
    cwd: root,
    stdio: "inherit",
    shell: windows,
    ...options,
  });
  if (error) throw error;
  return status === 0;
}

export function ensureInstalled() {
  const lock = join(root, "package-lock.json");
  const installed = join(root, "node_modules/.package-lock.json");
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync(lock).mtimeMs) return;
  console.log("Installing packages ...");
  // "ci" would take away the packages under a running application.
  if (!run("npm", [existsSync(installed) ? "install" : "ci", "--no-audit", "--no-fund"]))
    throw new Error("The packages could not be installed.");
}

const USUAL_PLACES = [
  "/Applications/Google Chrome.app/Contents/MacOS/Google Chrome",
  "/Applications/Chromium.app/Contents/MacOS/Chromium",
  "C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe",
  "C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe",
];

export function findChromium() {
  const folders = (process.env.PATH ?? "").split(delimiter);
  const named = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable"].flatMap((name) =>
    folders.map((folder) => join(folder, name)),
  );
  return [process.env.CHROMIUM, ...named, ...USUAL_PLACES].find((file) => file && existsSync(file));
}

function installWithApt() {
  try {
    execFileSync("apt-get", ["--version"], { stdio: "ignore" });
  } catch {
    return false;
  }
  const asRoot = process.getuid?.() === 0 ? [] : ["sudo", "-n"];
  const apt = (...args) => {
    const [command, ...rest] = [...asRoot, "apt-get", ...args];
    return run(command, rest, { env: { ...process.env, DEBIAN_FRONTEND: "noninteractive" } });
  };
  return apt("update", "-qq") && apt("install", "-y", "-qq", "chromium", "fonts-noto-core");
}

export function ensureChromium() {
  const present = findChromium();
  if (present) return present;
  console.log("Installing Chromium ...");
  installWithApt();
  const installed = findChromium();
  if (!installed) {
    throw new Error("No Chromium was found. Install one, or name it: CHROMIUM=/path/to/chromium npm test");
  }
  return installed;
}

if (process.argv[1] && resolve(process.argv[1]) === fileURLToPath(import.meta.url)) ensureInstalled();
