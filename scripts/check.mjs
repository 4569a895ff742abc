/** The checks that run no code: format, lint, import rules and types. They take seconds. */
import { node } from "./install.mjs";

const CHECKS = {
  "format and lint": ["node_modules/@biomejs/biome/bin/biome", "check", "--error-on-warnings"],
  imports: ["--import", "tsx", "scripts/check-imports.ts"],
  types: ["node_modules/typescript/bin/tsc"],
};

const failed = Object.keys(CHECKS).filter((name) => !node(...CHECKS[name]));
console.log(failed.length ? `Failed: ${failed.join(", ")}` : "Format, lint, imports and types are in order.");
process.exitCode = failed.length ? 1 : 0;
