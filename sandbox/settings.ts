import { readFileSync } from "node:fs";
import { resolve } from "node:path";

export interface Brand {
  /** The brand's key, such as "VELMORA"; accounts carry it as their server. */
  server: string;
  host: string;
  entryKey: string;
}

export interface Settings {
  apiPort: number;
  channelPort: number;
  /** Where accounts, sessions and trades outlive a restart; without one they live as long as the broker. */
  dataFile?: string;
  brands: Brand[];
  /** Generated clients on top of the usual accounts. */
  clients: number;
  market: MarketSettings;
}

export interface MarketSettings {
  /** Ticks a second of the whole market: 0 holds every price where it is, undefined keeps it calm. */
  ticksPerSecond?: number;
  /** Another seed is another history of prices. */
  seed: number;
  /**
   * Whether the timetable closes the market. By default it closes nothing: whoever tries the application at night or
   * on a Sunday finds a market that moves.
   */
  keepsHours: boolean;
}

interface BrandRow {
  API_BASE_URL: string;
  WEB_SOCKET: string;
  ENTRYKEY: string;
}

const root = resolve(import.meta.dirname, "..");

/** The port at which the application looks for the local broker. */
const portOf = (address: string | undefined, usual: number): number =>
  (address && Number(new URL(address).port)) || usual;

function readBrands(rows: Record<string, BrandRow>): Brand[] {
  return Object.entries(rows).map(([server, row]) => ({
    server,
    host: new URL(row.API_BASE_URL).hostname,
    entryKey: row.ENTRYKEY,
  }));
}

export function readSettings(env: NodeJS.ProcessEnv = process.env): Settings {
  const file = resolve(root, env.BRANDS_FILE ?? "brands.json");
  const rows: Record<string, BrandRow> = JSON.parse(readFileSync(file, "utf8")).brands;
  const [first] = Object.values(rows);
  const apiPort = Number(env.SANDBOX_API_PORT ?? portOf(first?.API_BASE_URL, 30049));
  const clients = Number(env.SANDBOX_CLIENTS) || 0;
  // Named after the port, so that two brokers running side by side never share a file.
  const dataFile = resolve(env.SANDBOX_DATA ?? resolve(root, "sandbox/data"), `${apiPort}.json`);
  return {
    apiPort,
    channelPort: Number(env.SANDBOX_CHANNEL_PORT ?? portOf(first?.WEB_SOCKET, 30200)),
    // A large brokerage is too big to write after every change.
    dataFile: clients > 0 ? undefined : dataFile,
    clients,
    brands: readBrands(rows),
    market: {
      ticksPerSecond: env.SANDBOX_TICKS_PER_SECOND ? Number(env.SANDBOX_TICKS_PER_SECOND) : undefined,
      seed: Number(env.SANDBOX_SEED ?? 1),
      keepsHours: env.SANDBOX_MARKET_HOURS === "1",
    },
  };
}
