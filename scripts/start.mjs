/** The local broker and the application, together until Ctrl+C. Arguments go to Vite: `npm start -- --port 5300`. */
import { spawn } from "node:child_process";
import { ensureInstalled, root } from "./install.mjs";

ensureInstalled();

const display = process.platform !== "linux" || process.env.DISPLAY || process.env.WAYLAND_DISPLAY;
const commands = [
  ["node_modules/tsx/dist/cli.mjs", "sandbox/main.ts"],
  ["node_modules/vite/bin/vite.js", ...(display ? ["--open"] : []), ...process.argv.slice(2)],
];

const running = commands.map((args) => spawn(process.execPath, args, { cwd: root, stdio: "inherit" }));

let stopping = false;
function stop(code) {
  if (stopping) return;
  stopping = true;
  process.exitCode = code;
  for (const child of running) child.kill("SIGTERM");
}

for (const child of running) child.once("exit", (code) => stop(code ?? 0));
for (const signal of ["SIGINT", "SIGTERM"]) process.once(signal, () => stop(0));
