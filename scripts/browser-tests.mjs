/**
 * Builds the application for a local broker of its own on free ports, so that it gets in nobody's way, and tries both
 * in a browser. Arguments go to Playwright: `node scripts/browser-tests.mjs sign-in --headed`.
 */

import { once } from "node:events";
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { createServer } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { chromiumPath } from "./chromium.mjs";
import { node } from "./install.mjs";

async function freePort() {
  const server = createServer().listen(0, "127.0.0.1");
  await once(server, "listening");
  const { port } = server.address();
  server.close();
  return port;
}

const CHROMIUM = chromiumPath();
const { build } = await import("vite");
const [api, channel, page] = await Promise.all([freePort(), freePort(), freePort()]);
const folder = mkdtempSync(join(tmpdir(), "browser-tests-"));
try {
  const settings = readFileSync("brands.json", "utf8");
  const BRANDS_FILE = join(folder, "brands.json");
  writeFileSync(BRANDS_FILE, settings.replaceAll(":30049", `:${api}`).replaceAll(":30200", `:${channel}`));
  Object.assign(process.env, {
    CHROMIUM,
    BRANDS_FILE,
    SANDBOX_API_PORT: api,
    SANDBOX_CHANNEL_PORT: channel,
    SANDBOX_DATA: join(folder, "data"),
    BROKER_LOG: join(folder, "broker.log"),
    TEST_PAGE_PORT: page,
    TEST_BUILD: join(folder, "dist"),
  });
  await build({ logLevel: "warn", build: { outDir: process.env.TEST_BUILD, emptyOutDir: true } });
  const passed = node("node_modules/@playwright/test/cli.js", "test", ...process.argv.slice(2));
  process.exitCode = passed ? 0 : 1;
} finally {
  rmSync(folder, { recursive: true, force: true });
}
