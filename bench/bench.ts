import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join, relative } from "node:path";
import type { Browser, Page } from "@playwright/test";
import { build, type Rolldown } from "vite";
import { hideSplash, storeLogin } from "../tests/harness/session.ts";
import { serveBuild } from "../tests/harness/site.ts";
import { type BrokerOptions, forkBroker } from "./broker.ts";

interface WindowOptions {
  phone?: boolean;
  /** Slows the processor down by this factor. */
  slowdown?: number;
  /** A phone's network: 150 ms a round trip and 1.6 Mbit/s. */
  slowNetwork?: boolean;
  /** A build with the full-screen trading layouts switched on. */
  terminalLayout?: boolean;
}

const DESKTOP = { viewport: { width: 1440, height: 900 } };
const SLOW_NETWORK = {
  offline: false,
  latency: 150,
  downloadThroughput: 1_600_000 / 8,
  uploadThroughput: 750_000 / 8,
};
const PHONE = { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true };

/** What a case in `cases/` is given. Whatever a case starts is stopped after it. */
export class Bench {
  private readonly folder = mkdtempSync(join(tmpdir(), "bench-"));
  private readonly builds = new Map<string, string>();
  /** The source files in each built script, by its address. */
  private readonly sources = new Map<string, string[]>();
  private readonly cleanups: (() => unknown)[] = [];

  constructor(private readonly browser: Browser) {}

  /** Starts a local broker and returns the ways to open a window on it. */
  async startBroker(options: BrokerOptions = {}) {
    const broker = await forkBroker(mkdtempSync(join(this.folder, "data-")), options);
    this.cleanups.push(broker.stop);

    const newWindow = async (entry: string, windowOptions: WindowOptions) => {
      const compress = windowOptions.slowNetwork;
      const site = await serveBuild(await this.built(entry, windowOptions), broker, { compress });
      this.cleanups.push(site.close);
      return this.newPage(site.url, windowOptions);
    };

    return {
      /** A blank window in which `goto("/")` opens the application, signed out. */
      visitor: (windowOptions: WindowOptions = {}) => newWindow("index.html", windowOptions),

      /** The application, signed in and at `path`. */
      async signIn(username: string, path: string, windowOptions: WindowOptions = {}) {
        const page = await newWindow("index.html", windowOptions);
        await storeLogin(page, await broker.logIn(username));
        await page.goto(`/#${path}`);
        await page.locator("main").waitFor();
        return page;
      },

      /** `pages/<name>.page.tsx`: a part of the application on its own, with generated data. */
      async openPage(name: string, windowOptions: WindowOptions = {}) {
        const page = await newWindow("bench/pages/index.html", windowOptions);
        await page.goto(`/bench/pages/?page=${name}&channel=http://localhost:${broker.channelPort}`);
        return page;
      },
    };
  }

  /** The source files of every script that the page has loaded so far. */
  async loadedSources(page: Page): Promise<string[]> {
    const urls = await page.evaluate(() => performance.getEntriesByType("resource").map(({ name }) => name));
    return urls.flatMap((url) => this.sources.get(new URL(url).pathname) ?? []);
  }

  async endCase(): Promise<void> {
    for (const cleanup of this.cleanups.splice(0).reverse()) await cleanup();
  }

  removeFiles(): void {
    rmSync(this.folder, { recursive: true, force: true });
  }

  /** A production build, since React's development build is several times slower. */
  private async built(input: string, { terminalLayout }: WindowOptions): Promise<string> {
    process.env.TERMINAL_LAYOUT = terminalLayout ? "1" : "0";
    const key = input + process.env.TERMINAL_LAYOUT;
    let outDir = this.builds.get(key);
    if (!outDir) {
      outDir = join(this.folder, `build-${this.builds.size}`);
      const options = { outDir, emptyOutDir: true, rolldownOptions: { input } };
      const { output } = (await build({ logLevel: "warn", build: options })) as Rolldown.RolldownOutput;
      for (const file of output) {
        const ids = file.type === "chunk" ? file.moduleIds : [];
        this.sources.set(
          `/${file.fileName}`,
          ids.map((id) => relative(".", id).replaceAll("\\", "/")),
        );
      }
      this.builds.set(key, outDir);
    }
    return outDir;
  }

  private async newPage(baseURL: string, { phone, slowdown, slowNetwork }: WindowOptions): Promise<Page> {
    const context = await this.browser.newContext({ baseURL, ...(phone ? PHONE : DESKTOP) });
    this.cleanups.push(() => context.close());
    await hideSplash(context);
    // tsx wraps named functions in this helper, also inside those that are evaluated in the page.
    await context.addInitScript("window.__name = (named) => named");
    const page = await context.newPage();
    page.on("pageerror", (failure) => console.error(failure));
    const session = await context.newCDPSession(page);
    if (slowdown) await session.send("Emulation.setCPUThrottlingRate", { rate: slowdown });
    if (slowNetwork) {
      await session.send("Network.enable");
      await session.send("Network.emulateNetworkConditions", SLOW_NETWORK);
    }
    return page;
  }
}
