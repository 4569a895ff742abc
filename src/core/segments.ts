/** One row per market segment; every place that lists, labels or counts symbols by segment reads a column of it. */
export interface Segment {
  /** The `type` of the segment's symbol records. */
  type: string;
  /** The account's profile flag, also used in the watchlist answer. */
  flag: string;
  /** The name of its list in the `symbols` answer and in the store. */
  storeList: string;
  route: string;
  /** Its key in rate-sheet uploads and closing runs. */
  sheetType: string;
  exchangeLabel: string;
  watchLabel: string;
  longLabel: string;
  badge: string;
  /** Title of a symbol's details page. */
  title: string;
  /** What an order's quantity field counts when it opens. */
  entry: "qty" | "lot";
  /** What the order request carries. */
  sentAs: "units" | "lots";
  dollarQuoted: boolean;
}

const DOLLAR_QUOTED = ["comex_future", "crypto_future", "forex_future", "us_stock", "dgcx", "index"];

const segment = (
  type: string,
  flag: string,
  storeList: string,
  route: string,
  sheetType: string,
  exchangeLabel: string,
  watchLabel: string,
  longLabel: string,
  badge: string,
  title: string,
  entry: Segment["entry"],
  sentAs: Segment["sentAs"],
): Segment => ({
  type,
  flag,
  storeList,
  route,
  sheetType,
  exchangeLabel,
  watchLabel,
  longLabel,
  badge,
  title,
  entry,
  sentAs,
  dollarQuoted: DOLLAR_QUOTED.includes(type),
});

// biome-ignore format: a table is read by its columns
export const SEGMENTS: readonly Segment[] = [
  segment("nse",           "nse",         "live_symbol_nse",           "/WatchlistNseFuture",  "nse_future",    "NSE-FUTURE",    "NSE-Future",  "NSE-FUTURE",  "NSE FUT", "NSE-FUTURE",    "qty", "units"),
  segment("nse_cash",      "nse_cash",    "nse_cash",                  "/WatchlistNseEquity",  "nse_cash",      "NSE-EQUITY",    "NSE-Equity",  "NSE-EQUITY",  "NSE EQ",  "NSE-EQUITY",    "qty", "units"),
  segment("fo",            "options",     "live_symbol_fo",            "/WatchlistNseOptions", "fo",            "NSE-OPTION",    "NSE-Options", "NSE-OPTIONS", "NSE OPT", "FO",            "lot", "lots"),
  segment("mcx",           "mcx",         "live_symbol_mcx",           "/WatchlistMcxFuture",  "mcx_future",    "MCX-FUTURE",    "MCX-Future",  "MCX-FUTURE",  "MCX FUT", "MCX-FUTURE",    "lot", "lots"),
  segment("mcx_options",   "mcx_options", "live_symbol_mcx_options",   "/WatchlistMcxOptions", "mcx_options",   "MCX-OPTION",    "MCX-Options", "MCX-OPTIONS", "MCX OPT", "MCX-OPTION",    "lot", "lots"),
  segment("comex_future",  "comex",       "live_symbol_comex_future",  "/WatchlistComex",      "comex_future",  "COMEX-FUTURE",  "Comex",       "COMEX",       "COMEX",   "COMEX_FUTURE",  "lot", "units"),
  segment("crypto_future", "crypto",      "live_symbol_crypto_future", "/WatchlistCrypto",     "crypto_future", "CRYPTO-FUTURE", "Crypto",      "CRYPTO",      "CRYPTO",  "CRYPTO_FUTURE", "lot", "units"),
  segment("forex_future",  "forex",       "live_symbol_forex_future",  "/WatchlistForex",      "forex_future",  "FOREX-FUTURE",  "Forex",       "FOREX",       "FOREX",   "FOREX_FUTURE",  "lot", "units"),
  segment("us_stock",      "us_stock",    "live_symbol_usstock",       "/WatchlistUsStock",    "us_stock",      "US-STOCK",      "US-Stock",    "US STOCK",    "US STOCK","US-STOCK",      "lot", "lots"),
  segment("sgx",           "sgx",         "live_symbol_sgx_future",    "/WatchlistSgx",        "sgx",           "SGX-FUTURE",    "SGX",         "SGX",         "SGX",     "SGX-FUTURE",    "qty", "units"),
  segment("index",         "index",       "live_symbol_index",         "/WatchlistIndex",      "index",         "INDEX",         "Index",       "INDEX",       "INDEX",   "INDEX",         "lot", "lots"),
  segment("dgcx",          "dgcx",        "live_symbol_dgcx",          "/WatchlistDgcx",       "dgcx",          "DGCX",          "DGCX",        "DGCX",        "DGCX",    "DGCX",          "lot", "lots"),
  segment("ncdex",         "ncdex",       "live_symbol_ncdex",         "/WatchlistNcdex",      "ncdex",         "NCDEX",         "NCDEX",       "NCDEX",       "NCDEX",   "NCDEX",         "lot", "units"),
];

const byType = new Map(SEGMENTS.map((segment) => [segment.type, segment]));

/** The segment of a symbol type; a type from outside that names none gives nothing. */
export const segmentOf = (type: string): Segment | undefined => byType.get(type);

/** Segments in the order in which a place lists them. */
export const segmentsInOrder = (types: readonly string[]): Segment[] =>
  types.flatMap((type) => byType.get(type) ?? []);
