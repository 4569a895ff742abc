/** Measures the application's speed in Chromium and prints the figures. One case alone: `npm run bench -- rows`. */
import { chromiumPath } from "./chromium.mjs";
import { node } from "./install.mjs";

process.env.CHROMIUM = chromiumPath();
// The bench always talks to local brokers.
delete process.env.BRANDS_FILE;

process.exitCode = node("--import", "tsx", "bench/run.ts", ...process.argv.slice(2)) ? 0 : 1;
