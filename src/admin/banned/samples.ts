export interface BannedScript {
  id: number;
  symbol: string;
  name: string;
  type: string;
  reason: string;
  bannedAt: string;
  status: "BANNED" | "SUSPENDED";
}

export interface BanSegmentGroup {
  id: string;
  name: string;
  /** Both counts are part of the sample and do not follow `scripts`. */
  totalBanned: number;
  marginLocks: number;
  scripts: readonly BannedScript[];
}

type ScriptRow = [symbol: string, name: string, reason: string, bannedAt: string, status?: "SUSPENDED"];

const scriptsOf = (type: string, ...rows: ScriptRow[]): BannedScript[] =>
  rows.map(([symbol, name, reason, bannedAt, status], id) => ({
    id,
    symbol,
    name,
    type,
    reason,
    bannedAt,
    status: status ?? "BANNED",
  }));

export const SAMPLE_GROUPS: readonly [BanSegmentGroup, ...BanSegmentGroup[]] = [
  {
    id: "NSE_FUT",
    name: "NSE Futures",
    totalBanned: 14,
    marginLocks: 3,
    scripts: scriptsOf(
      "nse",
      ["SAMPLESTEEL", "Sample Steel", "Open interest above the market-wide limit", "09:15:00"],
      ["SAMPLEBANK", "Sample Bank", "Upper circuit reached twice", "10:42:18"],
      ["SAMPLEPOWER", "Sample Power", "Corporate action pending", "11:05:47", "SUSPENDED"],
    ),
  },
  {
    id: "NSE_OPT",
    name: "NSE Options",
    totalBanned: 8,
    marginLocks: 2,
    scripts: scriptsOf(
      "fo",
      ["SAMPLE24000CE", "Sample Index 24000 CE", "Illiquid strike", "09:31:05"],
      ["SAMPLE21000PE", "Sample Index 21000 PE", "Spread above the allowed width", "13:20:40", "SUSPENDED"],
    ),
  },
  {
    id: "MCX_FUT",
    name: "MCX Futures",
    totalBanned: 5,
    marginLocks: 1,
    scripts: scriptsOf("mcx", ["SAMPLEGAS", "Sample Gas", "Delivery period has begun", "17:00:00"]),
  },
  {
    id: "NSE_EQ",
    name: "NSE Equity",
    totalBanned: 3,
    marginLocks: 1,
    scripts: scriptsOf("nse", ["SAMPLETEX", "Sample Textiles", "Under exchange surveillance", "09:08:12"]),
  },
  { id: "GLOBAL_LOCKS", name: "Global Locks", totalBanned: 2, marginLocks: 0, scripts: [] },
];
