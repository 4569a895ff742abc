/** Every script begins here: with a Node.js that is new enough, in the project's folder, with the packages it needs. */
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
  // "npm ci" begins afresh, which would take away the packages under a running application.
  const command = existsSync(INSTALLED) ? "npm install --no-save" : "npm ci";
  const { status } = spawnSync(command, { shell: true, stdio: "inherit" });
  if (status !== 0) process.exit(1);
}

/** Runs a script to its end. True when it went well. */
export const node = (...script) => spawnSync(process.execPath, script, { stdio: "inherit" }).status === 0;
