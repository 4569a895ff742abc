/** Measures in Chromium what the application promises, and prints the figures. */
import "./install.mjs";
import { fork } from "node:child_process";
import { once } from "node:events";
import { rmSync } from "node:fs";
import { gzipSync } from "node:zlib";
import { chromiumPath } from "./chromium.mjs";

const { chromium } = await import("@playwright/test");
const { build, preview } = await import("vite");

const WARM_UP = 3000;
const MEASURED = 8000;
const PORT = 4180;
const CHANNEL_PORT = 30280;
const folder = ".cache/bench";

/** Built as the application is, since React's development build is several times slower. */
async function serve(name, input, port) {
  const outDir = `${folder}/${name}`;
  await build({ logLevel: "warn", build: { outDir, rolldownOptions: { input } } });
  return preview({ build: { outDir }, preview: { port, strictPort: true } });
}

async function startMarket(ticks) {
  const broker = fork("sandbox/main.ts", {
    execArgv: ["--import", "tsx"],
    stdio: ["ignore", "ignore", "inherit", "ipc"],
    env: {
      ...process.env,
      SANDBOX_API_PORT: CHANNEL_PORT + 1,
      SANDBOX_CHANNEL_PORT: CHANNEL_PORT,
      SANDBOX_DATA: `${folder}/broker`,
      SANDBOX_TICKS_PER_SECOND: ticks,
    },
  });
  broker.once("exit", (code) => code && process.exit(code));
  await once(broker, "message");
  return broker;
}

const frames = (length) =>
  new Promise((done) => {
    const start = performance.now();
    let count = 0;
    const next = (now) => {
      count++;
      if (now - start < length) requestAnimationFrame(next);
      else done((count * 1000) / (now - start));
    };
    requestAnimationFrame(next);
  });

/** Frames a second, and the share of its time that the main thread computes. */
async function measure(page) {
  await page.waitForTimeout(WARM_UP);
  const session = await page.context().newCDPSession(page);
  await session.send("Performance.enable", { timeDomain: "threadTicks" });
  const busy = async () => {
    const { metrics } = await session.send("Performance.getMetrics");
    return metrics.find(({ name }) => name === "TaskDuration").value * 1000;
  };
  const before = await busy();
  const start = performance.now();
  const fps = await page.evaluate(frames, MEASURED);
  return { fps, busy: ((await busy()) - before) / (performance.now() - start) };
}

const percent = (share) => `${(share * 100).toFixed(1)} %`;
const line = (name, ...figures) =>
  console.log(`  ${name.padEnd(46)}${figures.map((f) => f.padStart(12)).join("")}`);

async function open(browser, view) {
  const page = await browser.newPage({ viewport: { width: 1440, height: 900 } });
  await page.goto(`http://localhost:${PORT}/bench/?view=${view}&channel=http://localhost:${CHANNEL_PORT}`);
  return page;
}

async function benchRows(browser) {
  const market = await startMarket(10_000);
  const rows = [
    ["the watch page", "watch"],
    ["hand-written DOM, the rows in view", "bare-in-view"],
    ["hand-written DOM, all rows", "bare-all"],
  ];
  console.log("\n500 symbols at 10,000 ticks a second             frames/s        busy");
  for (const [name, view] of rows) {
    const page = await open(browser, view);
    const { fps, busy } = await measure(page);
    line(name, fps.toFixed(1), percent(busy));
    await page.close();
  }
  market.kill();
}

async function benchPositions(browser) {
  const market = await startMarket(5000);
  const page = await open(browser, "positions");
  const { fps, busy } = await measure(page);
  console.log("\n5,000 open positions at 5,000 ticks a second     frames/s        busy");
  line("valued live, with their total", fps.toFixed(1), percent(busy));
  line("the total is off by", String(await page.evaluate(() => window.totalError())));
  await page.close();
  market.kill();
}

async function benchSignIn(browser) {
  const server = await serve("app", "index.html", PORT + 1);
  const page = await browser.newPage();
  let size = 0;
  page.on("response", async (response) => {
    if (response.request().resourceType() === "script") size += gzipSync(await response.body()).length;
  });
  await page.goto(`http://localhost:${PORT + 1}/`, { waitUntil: "networkidle" });
  console.log("\nSign-in page");
  line("script, compressed", `${(size / 1024).toFixed(1)} KB`);
  await page.close();
  await server.close();
}

const server = await serve("pages", "bench/index.html", PORT);
const browser = await chromium.launch({ executablePath: chromiumPath() });
try {
  await benchRows(browser);
  await benchPositions(browser);
  await benchSignIn(browser);
} finally {
  await browser.close();
  await server.close();
  rmSync(folder, { recursive: true, force: true });
}
