/** Runs the cases in `cases/`: all of them, or those whose file name contains one of the arguments. */
import { readdirSync } from "node:fs";
import { chromium } from "@playwright/test";
import { Bench } from "./bench.ts";

const wanted = process.argv.slice(2);
const all = readdirSync("bench/cases").map((file) => file.replace(/\.ts$/, ""));
const names = all.filter((name) => !wanted.length || wanted.some((part) => name.includes(part)));
if (!names.length) {
  console.error(`No such case. There are: ${all.join(", ")}`);
  process.exit(1);
}

const browser = await chromium.launch({ executablePath: process.env.CHROMIUM });
const bench = new Bench(browser);
for (const name of names) {
  console.log(`\n${name}`);
  try {
    await (await import(`./cases/${name}.ts`)).default(bench);
  } catch (failure) {
    console.error(failure);
    process.exitCode = 1;
  }
  await bench.endCase();
}
await browser.close();
bench.removeFiles();
