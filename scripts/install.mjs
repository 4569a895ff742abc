/** Imported first by every script: checks the Node.js version, moves to the project root and installs missing packages. */
import { spawnSync } from "node:child_process";
import { existsSync, statSync } from "node:fs";
import { fileURLToPath } from "node:url";

const [major, minor] = process.versions.node.split(".").map(Number);
if (major < 20 || major === 21 || (major === 20 && minor < 19) || (major === 22 && minor < 12)) {
  console.error(`This needs Node.js 20.19, 22.12 or newer. You have ${process.version}.`);
  process.exit(1);
}

process.chdir(fileURLToPath(new URL("..", import.meta.url)));

/** npm writes this file last, so it is missing after an installation that was cut short. */
const INSTALLED = "node_modules/.package-lock.json";
if (!existsSync(INSTALLED) || statSync(INSTALLED).mtimeMs < statSync("package-lock.json").mtimeMs) {
  console.log("Installing packages ...");
  // "npm ci" deletes node_modules first, which would break a running application.
  const command = existsSync(INSTALLED) ? "npm install --no-save" : "npm ci";
  const { status } = spawnSync(command, { shell: true, stdio: "inherit" });
  if (status !== 0) process.exit(1);
}

/** Runs a Node.js script and returns whether it succeeded. */
export const node = (...script) => spawnSync(process.execPath, script, { stdio: "inherit" }).status === 0;
