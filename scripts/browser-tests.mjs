/**
 * Builds the application for a local broker of its own on free ports, so that it gets in nobody's way, and runs the
 * browser tests against both. Arguments go to Playwright: `node scripts/browser-tests.mjs sign-in --headed`.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { createServer } from "node:net";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";
import { fileURLToPath } from "node:url";
import { ensureChromium, ensureInstalled, root, run } from "./install.mjs";

function freePort() {
  return new Promise((found, failed) => {
    const server = createServer();
    server.once("error", failed);
    server.listen(0, "127.0.0.1", () => {
      const { port } = server.address();
      server.close(() => found(port));
    });
  });
}

export async function browserTests(args = [], env = {}) {
  const [api, channel, page] = await Promise.all([freePort(), freePort(), freePort()]);
  const folder = mkdtempSync(join(tmpdir(), "browser-tests-"));
  const brands = join(folder, "brands.json");
  const settings = readFileSync(join(root, "brands.json"), "utf8");
  writeFileSync(brands, settings.replaceAll(":30049", `:${api}`).replaceAll(":30200", `:${channel}`));

  const environment = {
    ...process.env,
    BRANDS_FILE: brands,
    SANDBOX_API_PORT: String(api),
    SANDBOX_CHANNEL_PORT: String(channel),
    SANDBOX_DATA: join(folder, "data"),
    BROKER_LOG: join(folder, "broker.log"),
    TEST_PAGE_PORT: String(page),
    TEST_BUILD: join(folder, "dist"),
    CHROMIUM: ensureChromium(),
    ...env,
  };
  const node = (...command) => run(process.execPath, command, { env: environment, shell: false });
  const build = [
    "build",
    "--bypass-lock",
    "--logLevel",
    "warn",
    "--emptyOutDir",
    "--outDir",
    environment.TEST_BUILD,
  ];
  try {
    return (
      node("node_modules/vite/bin/vite.js", ...build) &&
      node("node_modules/@playwright/test/cli.js", "test", ...args)
    );
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}

if (resolve(process.argv[1]) === fileURLToPath(import.meta.url)) {
  ensureInstalled();
  process.exitCode = (await browserTests(process.argv.slice(2))) ? 0 : 1;
}
