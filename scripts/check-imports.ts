/*
 * Prints every import under `src/` that `importViolations` reports and exits with 1 if there is
 * any, so that a calling script sees the failure.
 */
import { readdirSync, readFileSync } from "node:fs";
import { importViolations } from "./floors.ts";

const violations = readdirSync("src", { recursive: true, encoding: "utf8" })
  .filter((file) => /\.tsx?$/.test(file))
  .map((file) => `src/${file.replaceAll("\\", "/")}`)
  .flatMap((file) => importViolations(file, readFileSync(file, "utf8")));

for (const violation of violations) console.error(violation);
process.exitCode = violations.length ? 1 : 0;
