/**
 * Holds the fixed facts about each market segment in one table and finds its rows by symbol type
 * or by profile flag. The two identifiers are not interchangeable: NSE options have the type "fo"
 * but the flag "options", and Comex has "comex_future" and "comex". A lookup by type goes through
 * a map built once from the table; a lookup by flag searches the table itself. Both list lookups
 * answer in the order of their argument, repeat a row for a repeated key and skip what the table
 * doesn't have.
 */
export type SegmentKey =
  | "nse"
  | "options"
  | "nse_cash"
  | "mcx"
  | "mcx_options"
  | "comex"
  | "sgx"
  | "forex"
  | "crypto"
  | "us_stock"
  | "dgcx"
  | "index"
  | "ncdex";

/** The lists of the `symbols` response. */
export type SymbolList =
  | `live_symbol_${"nse" | "fo" | "mcx" | "mcx_options" | "usstock" | "index" | "dgcx" | "ncdex"}`
  | `live_symbol_${"comex" | "crypto" | "forex" | "sgx"}_future`
  | "nse_cash"
  | "indexArray";

/** One row per market segment; every place that lists, labels or counts symbols by segment reads a column of it. */
export interface Segment {
  /** The `type` of the segment's symbol records. */
  type: string;
  /** The account's profile flag, also used in the `watchlist` response. */
  flag: SegmentKey;
  /** The name of its list in the `symbols` response and in the store. */
  storeList: SymbolList;
  /**
   * Written out per row, since it doesn't follow from `type`: "fo" has "/WatchlistNseOptions" and
   * "nse_cash" has "/WatchlistNseEquity".
   */
  route: string;
  /** Its key in rate-sheet uploads and closing runs. */
  sheetType: string;
  /**
   * The four labels from here to `badge` differ in case, hyphens and plural, so one can't stand in
   * for another: NSE options are "NSE-OPTION", "NSE-Options", "NSE-OPTIONS" and "NSE OPT".
   */
  exchangeLabel: string;
  watchLabel: string;
  longLabel: string;
  badge: string;
  /** Title of a symbol's details page. */
  title: string;
  /** In an account's settings, and in the heads of its brokerage columns. */
  name: string;
  /**
   * Not always a shorter form of `name`: the index segment has the name "Others" and the short
   * name "Index".
   */
  shortName: string;
  /**
   * Not unique: MCX options, crypto and DGCX share one, so it can't identify a segment.
   */
  icon: string;
  /** Commission is per lot or by volume. MCX futures can be switched per account. */
  commissionUnit: "L" | "V";
  /** What an order's quantity field counts when it opens. */
  entry: "qty" | "lot";
  /** What the order request carries. */
  sentAs: "units" | "lots";
  /**
   * Does not follow from the order columns: Comex and NCDEX both open in lots and send units, yet
   * of the two only Comex is true here.
   */
  dollarQuoted: boolean;
}

/**
 * The type makes each row complete, but doesn't check that every `SegmentKey` has a row or that
 * none comes twice. With two rows of one `type`, `byType` would keep the later one; with two of
 * one `flag`, `segmentsByKey` would take the first. A new segment needs its key in `SegmentKey`
 * and, if the patterns there don't cover its list, a name in `SymbolList`. `entry` and `sentAs`
 * need not agree: Comex, crypto, forex and NCDEX open in lots but send units, so read the two
 * columns separately.
 */
export const SEGMENTS: readonly Segment[] = [
  {
    type: "nse",
    flag: "nse",
    storeList: "live_symbol_nse",
    route: "/WatchlistNseFuture",
    sheetType: "nse_future",
    exchangeLabel: "NSE-FUTURE",
    watchLabel: "NSE-Future",
    longLabel: "NSE-FUTURE",
    badge: "NSE FUT",
    title: "NSE-FUTURE",
    name: "NSE Future",
    shortName: "NSE",
    icon: "📈",
    commissionUnit: "V",
    entry: "qty",
    sentAs: "units",
    dollarQuoted: false,
  },
  {
    type: "nse_cash",
    flag: "nse_cash",
    storeList: "nse_cash",
    route: "/WatchlistNseEquity",
    sheetType: "nse_cash",
    exchangeLabel: "NSE-EQUITY",
    watchLabel: "NSE-Equity",
    longLabel: "NSE-EQUITY",
    badge: "NSE EQ",
    title: "NSE-EQUITY",
    name: "NSE Equity",
    shortName: "NSE Cash",
    icon: "📊",
    commissionUnit: "V",
    entry: "qty",
    sentAs: "units",
    dollarQuoted: false,
  },
  {
    type: "fo",
    flag: "options",
    storeList: "live_symbol_fo",
    route: "/WatchlistNseOptions",
    sheetType: "fo",
    exchangeLabel: "NSE-OPTION",
    watchLabel: "NSE-Options",
    longLabel: "NSE-OPTIONS",
    badge: "NSE OPT",
    title: "FO",
    name: "NSE Options",
    shortName: "NSE Opt",
    icon: "📝",
    commissionUnit: "L",
    entry: "lot",
    sentAs: "lots",
    dollarQuoted: false,
  },
  {
    type: "mcx",
    flag: "mcx",
    storeList: "live_symbol_mcx",
    route: "/WatchlistMcxFuture",
    sheetType: "mcx_future",
    exchangeLabel: "MCX-FUTURE",
    watchLabel: "MCX-Future",
    longLabel: "MCX-FUTURE",
    badge: "MCX FUT",
    title: "MCX-FUTURE",
    name: "MCX Future",
    shortName: "MCX",
    icon: "💹",
    commissionUnit: "L",
    entry: "lot",
    sentAs: "lots",
    dollarQuoted: false,
  },
  {
    type: "mcx_options",
    flag: "mcx_options",
    storeList: "live_symbol_mcx_options",
    route: "/WatchlistMcxOptions",
    sheetType: "mcx_options",
    exchangeLabel: "MCX-OPTION",
    watchLabel: "MCX-Options",
    longLabel: "MCX-OPTIONS",
    badge: "MCX OPT",
    title: "MCX-OPTION",
    name: "MCX Options",
    shortName: "MCX Opt",
    icon: "🪙",
    commissionUnit: "L",
    entry: "lot",
    sentAs: "lots",
    dollarQuoted: false,
  },
  {
    type: "comex_future",
    flag: "comex",
    storeList: "live_symbol_comex_future",
    route: "/WatchlistComex",
    sheetType: "comex_future",
    exchangeLabel: "COMEX-FUTURE",
    watchLabel: "Comex",
    longLabel: "COMEX",
    badge: "COMEX",
    title: "COMEX_FUTURE",
    name: "Comex",
    shortName: "Comex",
    icon: "🌍",
    commissionUnit: "L",
    entry: "lot",
    sentAs: "units",
    dollarQuoted: true,
  },
  {
    type: "crypto_future",
    flag: "crypto",
    storeList: "live_symbol_crypto_future",
    route: "/WatchlistCrypto",
    sheetType: "crypto_future",
    exchangeLabel: "CRYPTO-FUTURE",
    watchLabel: "Crypto",
    longLabel: "CRYPTO",
    badge: "CRYPTO",
    title: "CRYPTO_FUTURE",
    name: "Crypto",
    shortName: "Crypto",
    icon: "🪙",
    commissionUnit: "L",
    entry: "lot",
    sentAs: "units",
    dollarQuoted: true,
  },
  {
    type: "forex_future",
    flag: "forex",
    storeList: "live_symbol_forex_future",
    route: "/WatchlistForex",
    sheetType: "forex_future",
    exchangeLabel: "FOREX-FUTURE",
    watchLabel: "Forex",
    longLabel: "FOREX",
    badge: "FOREX",
    title: "FOREX_FUTURE",
    name: "Forex",
    shortName: "Forex",
    icon: "💱",
    commissionUnit: "L",
    entry: "lot",
    sentAs: "units",
    dollarQuoted: true,
  },
  {
    type: "us_stock",
    flag: "us_stock",
    storeList: "live_symbol_usstock",
    route: "/WatchlistUsStock",
    sheetType: "us_stock",
    exchangeLabel: "US-STOCK",
    watchLabel: "US-Stock",
    longLabel: "US STOCK",
    badge: "US STOCK",
    title: "US-STOCK",
    name: "US Stocks",
    shortName: "US Stock",
    icon: "🇺🇸",
    commissionUnit: "L",
    entry: "lot",
    sentAs: "lots",
    dollarQuoted: true,
  },
  {
    type: "sgx",
    flag: "sgx",
    storeList: "live_symbol_sgx_future",
    route: "/WatchlistSgx",
    sheetType: "sgx",
    exchangeLabel: "SGX-FUTURE",
    watchLabel: "SGX",
    longLabel: "SGX",
    badge: "SGX",
    title: "SGX-FUTURE",
    name: "SGX",
    shortName: "SGX",
    icon: "🇸🇬",
    commissionUnit: "V",
    entry: "qty",
    sentAs: "units",
    dollarQuoted: false,
  },
  {
    type: "index",
    flag: "index",
    storeList: "live_symbol_index",
    route: "/WatchlistIndex",
    sheetType: "index",
    exchangeLabel: "INDEX",
    watchLabel: "Index",
    longLabel: "INDEX",
    badge: "INDEX",
    title: "INDEX",
    name: "Others",
    shortName: "Index",
    icon: "🌐",
    commissionUnit: "L",
    entry: "lot",
    sentAs: "lots",
    dollarQuoted: true,
  },
  {
    type: "dgcx",
    flag: "dgcx",
    storeList: "live_symbol_dgcx",
    route: "/WatchlistDgcx",
    sheetType: "dgcx",
    exchangeLabel: "DGCX",
    watchLabel: "DGCX",
    longLabel: "DGCX",
    badge: "DGCX",
    title: "DGCX",
    name: "DGCX",
    shortName: "DGCX",
    icon: "🪙",
    commissionUnit: "L",
    entry: "lot",
    sentAs: "lots",
    dollarQuoted: true,
  },
  {
    type: "ncdex",
    flag: "ncdex",
    storeList: "live_symbol_ncdex",
    route: "/WatchlistNcdex",
    sheetType: "ncdex",
    exchangeLabel: "NCDEX",
    watchLabel: "NCDEX",
    longLabel: "NCDEX",
    badge: "NCDEX",
    title: "NCDEX",
    name: "NCDEX",
    shortName: "NCDEX",
    icon: "🌾",
    commissionUnit: "L",
    entry: "lot",
    sentAs: "units",
    dollarQuoted: false,
  },
];

/**
 * Built once when the module loads, so a row added to `SEGMENTS` later would not be found by type.
 * Keys match exactly, case included: "fo" is found, while "options" and "FO" give undefined.
 * `segmentsInOrder(["mcx", "x", "nse"])` turns the undefined for "x" into an empty list, which
 * `flatMap` drops, and gives MCX Future, then NSE Future.
 */
const byType = new Map(SEGMENTS.map((segment) => [segment.type, segment]));

/** The segment of a symbol type; undefined for an unknown type. */
export const segmentOf = (type: string): Segment | undefined => byType.get(type);

/** The segments of the given types, in that order. */
export const segmentsInOrder = (types: readonly string[]): Segment[] =>
  types.flatMap((type) => byType.get(type) ?? []);

/** The same by profile flag. */
export const segmentsByKey = (keys: readonly SegmentKey[]): Segment[] =>
  keys.flatMap((key) => SEGMENTS.find(({ flag }) => flag === key) ?? []);
