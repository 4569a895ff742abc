import { resolve } from "node:path";
import { brandsFile, readBrands } from "../scripts/brands-file.ts";
import type { BrandSettings } from "../src/core/brand/settings.ts";

export interface Brand {
  /** The brand's key, such as "VELMORA"; accounts carry it as their server. */
  server: string;
  host: string;
  entryKey: string;
}

export interface Settings {
  apiPort: number;
  channelPort: number;
  /** Where the data is saved. Without it, everything stays in memory. */
  dataFile?: string;
  brands: Brand[];
  /** Generated clients on top of the usual accounts. */
  clients: number;
  market: MarketSettings;
}

export interface MarketSettings {
  /** Ticks per second across the market. 0 freezes all prices; undefined gives each symbol two per second. */
  ticksPerSecond?: number;
  /** Selects the price history. */
  seed: number;
  /** Whether market hours are enforced. Off by default, so the application can be tried at night and on weekends. */
  enforcesHours: boolean;
}

const root = resolve(import.meta.dirname, "..");

/** The port in a brand's address, which is where the application expects the local broker. */
const portOf = (address: string | undefined, usual: number): number =>
  (address && Number(new URL(address).port)) || usual;

const brandFrom = ([server, { API_BASE_URL, ENTRYKEY }]: [string, BrandSettings]): Brand => ({
  server,
  host: new URL(API_BASE_URL).hostname,
  entryKey: ENTRYKEY,
});

export function readSettings(env: NodeJS.ProcessEnv = process.env): Settings {
  const rows = readBrands(brandsFile(env)).brands;
  const [first] = Object.values(rows);
  const apiPort = Number(env.SANDBOX_API_PORT ?? portOf(first?.API_BASE_URL, 30049));
  const clients = Number(env.SANDBOX_CLIENTS) || 0;
  // Named after the port, so that two brokers running side by side never share a file.
  const dataFile = resolve(env.SANDBOX_DATA ?? resolve(root, "sandbox/data"), `${apiPort}.json`);
  return {
    apiPort,
    channelPort: Number(env.SANDBOX_CHANNEL_PORT ?? portOf(first?.WEB_SOCKET, 30200)),
    // A large brokerage is too big to be written as one file.
    dataFile: clients > 0 ? undefined : dataFile,
    clients,
    brands: Object.entries(rows).map(brandFrom),
    market: {
      ticksPerSecond: env.SANDBOX_TICKS_PER_SECOND ? Number(env.SANDBOX_TICKS_PER_SECOND) : undefined,
      seed: Number(env.SANDBOX_SEED ?? 1),
      enforcesHours: env.SANDBOX_MARKET_HOURS === "1",
    },
  };
}
