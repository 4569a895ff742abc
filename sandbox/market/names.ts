/** An invented company or a commodity, with its base price and lot size. */
export interface Underlying {
  /**
   * Rows refer to each other by this in `like`, so renaming INDIA50 also means changing NIFTY and
   * ASIAINDIA50.
   */
  code: string;
  name: string;
  price: number;
  lot: number;
  /** The code of another underlying whose price path this one follows. */
  like?: string;
}

/**
 * The optional parts are positional: a row with a `like` must spell out its name too, even when it
 * equals the code, as for NIFTY.
 */
type Row = [code: string, price: number, lot: number, name?: string, like?: string];

/**
 * A missing name falls back to the code. Spreading an undefined `like` adds nothing, so the key is
 * absent instead of present and undefined.
 */
const underlyings = (rows: Row[]): Underlying[] =>
  rows.map(([code, price, lot, name = code, like]) => ({ code, name, price, lot, ...(like && { like }) }));

/**
 * The default watchlist holds an INDIA50 option with strike 24300, equal to the base price here,
 * so consider both when changing either.
 */
export const indianIndices = underlyings([
  ["INDIA50", 24_300, 75, "India 50 Index"],
  ["BANKINDEX", 52_100, 30, "Bank Index"],
  ["MIDCAP75", 12_450, 120, "Midcap 75 Index"],
]);

/** Futures under the names that the application's search hints suggest. */
export const hintedFutures = underlyings([
  ["NIFTY", 24_300, 75, "NIFTY", "INDIA50"],
  ["BANKNIFTY", 52_100, 30, "BANKNIFTY", "BANKINDEX"],
  ["HDFC", 1_760, 550],
]);

/**
 * The mini contracts follow the path of the full ones but keep a base price and lot of their own.
 */
export const metals = underlyings([
  ["GOLD", 76_400, 100],
  ["GOLDM", 76_350, 10, "GOLD MINI", "GOLD"],
  ["SILVER", 91_800, 30],
  ["SILVERM", 91_700, 5, "SILVER MINI", "SILVER"],
  ["CRUDEOIL", 6_020, 100, "CRUDE OIL"],
  ["NATURALGAS", 262, 1_250, "NATURAL GAS"],
  ["COPPER", 842, 2_500],
  ["ZINC", 271, 5_000],
  ["ALUMINIUM", 238, 5_000],
  ["LEAD", 181, 5_000],
  ["NICKEL", 1_420, 250],
  ["MENTHAOIL", 918, 360, "MENTHA OIL"],
]);

export const worldMetals = underlyings([
  ["XAUUSD", 2_640, 100, "GOLD SPOT"],
  ["XAGUSD", 31.2, 5_000, "SILVER SPOT"],
  ["USOIL", 71.4, 1_000, "CRUDE OIL US"],
  ["UKOIL", 75.1, 1_000, "CRUDE OIL UK"],
  ["NATGAS", 3.12, 10_000, "NATURAL GAS"],
  ["XPTUSD", 962, 100, "PLATINUM SPOT"],
  ["XPDUSD", 1_010, 100, "PALLADIUM SPOT"],
  ["COPPERUS", 4.21, 10_000, "COPPER US"],
]);

/**
 * Lots grow as prices fall, which evens out contract values: one lot is worth 10,600 for SOLUSD
 * (212 × 50) and 3,820 for DOGEUSD (0.382 × 10,000).
 */
export const coins = underlyings([
  ["BTCUSD", 96_500, 1, "BITCOIN"],
  ["ETHUSD", 3_420, 10, "ETHER"],
  ["LTCUSD", 104, 100, "LITECOIN"],
  ["BCHUSD", 462, 20, "BITCOIN CASH"],
  ["DOGEUSD", 0.382, 10_000, "DOGECOIN"],
  ["ADAUSD", 0.94, 10_000, "ADA"],
  ["DOTUSD", 7.42, 1_000, "DOT"],
  ["SOLUSD", 212, 50, "SOL"],
]);

export const currencies = underlyings([
  ["EURUSD", 1.05432, 100_000, "EURO / US DOLLAR"],
  ["GBPUSD", 1.26814, 100_000, "POUND / US DOLLAR"],
  ["AUDUSD", 0.64721, 100_000, "AUSTRALIAN DOLLAR / US DOLLAR"],
  ["NZDUSD", 0.58316, 100_000, "NEW ZEALAND DOLLAR / US DOLLAR"],
  ["EURGBP", 0.83142, 100_000, "EURO / POUND"],
  ["USDCHF", 0.88412, 100_000, "US DOLLAR / FRANC"],
  ["USDCAD", 1.40218, 100_000, "US DOLLAR / CANADIAN DOLLAR"],
  ["USDSGD", 1.34127, 100_000, "US DOLLAR / SINGAPORE DOLLAR"],
  ["EURCHF", 0.93214, 100_000, "EURO / FRANC"],
  ["AUDNZD", 1.10943, 100_000, "AUSTRALIAN / NEW ZEALAND DOLLAR"],
]);

export const worldIndices = underlyings([
  ["US30", 44_300, 1, "US 30 INDEX"],
  ["USTECH100", 21_200, 1, "US TECH 100 INDEX"],
  ["US500", 6_040, 1, "US 500 INDEX"],
  ["UK100", 8_290, 1, "UK 100 INDEX"],
  ["GERMANY40", 19_700, 1, "GERMANY 40 INDEX"],
  ["JAPAN225", 38_900, 1, "JAPAN 225 INDEX"],
  ["HONGKONG50", 19_600, 1, "HONG KONG 50 INDEX"],
]);

/**
 * A `like` may point into another list: INDIA50 is an Indian index, JAPAN225 a world index. Rows
 * without one have a path of their own.
 */
export const asianFutures = underlyings([
  ["ASIAINDIA50", 24_330, 20, "ASIA INDIA 50", "INDIA50"],
  ["ASIACHINA50", 13_180, 10, "ASIA CHINA 50"],
  ["ASIAJAPAN225", 38_920, 5, "ASIA JAPAN 225", "JAPAN225"],
  ["ASIATAIWAN", 902, 100, "ASIA TAIWAN"],
]);

export const gulfFutures = underlyings([
  ["DGOLD", 2_641, 32, "GULF GOLD", "XAUUSD"],
  ["DSILVER", 31.2, 1_000, "GULF SILVER", "XAGUSD"],
  ["DINR", 118.42, 2_000, "GULF RUPEE"],
  ["DEUR", 1.0544, 50_000, "GULF EURO", "EURUSD"],
  ["DOIL", 75.1, 1_000, "GULF CRUDE OIL", "UKOIL"],
]);

export const crops = underlyings([
  ["JEERA", 24_800, 30],
  ["TURMERIC", 13_400, 50],
  ["DHANIYA", 7_820, 50, "CORIANDER"],
  ["GUARSEED", 5_240, 50, "GUAR SEED"],
  ["GUARGUM", 10_350, 50, "GUAR GUM"],
  ["CASTOR", 6_480, 50, "CASTOR SEED"],
  ["COTTONCAKE", 2_810, 100, "COTTON SEED CAKE"],
  ["BAJRA", 2_460, 100],
]);

/**
 * The position of a word feeds into its companies' prices, so inserting or reordering words
 * reprices those that move. Append new ones at the end.
 */
const firstWords = [
  "ARUVEX",
  "BELNOR",
  "CHANDREL",
  "DHARIVO",
  "ELVARO",
  "FARIDON",
  "GOVINTRA",
  "HIMAVEX",
  "INDRAVO",
  "JASWEN",
  "KAVRANA",
  "LOHITRA",
  "MADHUREX",
  "NAVRIKA",
  "OMKARON",
  "PRANIVO",
  "QUILORA",
  "RAJVENTA",
  "SURYALEX",
  "TARINGO",
  "UDAYEN",
  "VARUNEX",
  "YAMIRA",
  "ZAVERON",
];

/**
 * Order matters twice: the row number feeds into the price, and the American list takes the
 * entries from MOTOR onwards.
 */
const industries: [ending: string, name: string][] = [
  ["STEEL", "Steel"],
  ["POWER", "Power"],
  ["FOOD", "Foods"],
  ["PHARM", "Pharma"],
  ["CEM", "Cement"],
  ["MOTOR", "Motors"],
  ["TEX", "Textiles"],
  ["FIN", "Finance"],
  ["TEL", "Telecom"],
  ["CHEM", "Chemicals"],
  ["PORT", "Ports"],
  ["SOFT", "Software"],
];

/**
 * Keeps three significant digits, so 1234.5 becomes 1230. Number is needed because toPrecision
 * returns text, here "1.23e+3".
 */
const roundPrice = (price: number) => Number(price.toPrecision(3));

/** Combines every first word with every industry; the price is derived from the position in the list. */
function companies(
  first: string[],
  endings: typeof industries,
  form: string,
  from: number,
  to: number,
): Underlying[] {
  return endings.flatMap(([ending, industry], row) =>
    first.map((word, column) => {
      // Scatters the companies over 0 to 1 in steps of 0.01 without randomness, so prices are the
      // same on every start. LOHITRAPOWER has row 1 and column 11: 17 + 319 = 336, which leaves 33
      // and gives 0.33.
      const place = ((row * 17 + column * 29) % 101) / 100;
      // Interpolates by ratio, not by difference, so low prices are as well represented as high
      // ones. Place 0 gives `from` and place 1 gives `to`; 0.33 between 62 and 4,900 gives about
      // 262.
      const price = roundPrice(from * (to / from) ** place);
      // The lot aims at a value of 600,000, in multiples of 25 and at least 25. At a price of 262
      // that is 2,290 units, rounded to 2,300.
      return {
        code: `${word}${ending}`,
        name: `${word} ${industry.toUpperCase()}${form}`,
        price,
        lot: Math.max(25, Math.round(600_000 / price / 25) * 25),
      };
    }),
  );
}

/**
 * 24 words times 12 industries make 288 companies.
 */
export const indianCompanies = companies(firstWords, industries, " LTD", 62, 4_900);

/**
 * Rows count from the start of the slice, so MOTOR is row 0 here but row 5 in the Indian list. The
 * computed lots are replaced by 1, which makes a lot a single share.
 */
export const americanCompanies = companies(
  ["NORVALE", "LARKFELD", "CEDARON", "HALSTROM", "OAKVENT", "PINEMARK", "SILVANTO", "WESTROW"],
  industries.slice(5),
  " INC",
  18,
  620,
).map((company) => ({ ...company, lot: 1 }));

/** The default watchlist, and the symbols that seeded clients trade. */
export const popularSymbols: [type: string, name: string][] = [
  ["nse", "INDIA50"],
  ["nse", "BANKINDEX"],
  ["fo", "INDIA50 24300 CE"],
  ["nse_cash", "ARUVEXSTEEL"],
  ["nse_cash", "LOHITRAPOWER"],
  ["mcx", "GOLD"],
  ["mcx", "SILVER"],
  ["mcx", "CRUDEOIL"],
  ["comex_future", "XAUUSD"],
  ["crypto_future", "BTCUSD"],
  ["forex_future", "EURUSD"],
  ["us_stock", "NORVALEFIN"],
  ["index", "US30"],
];
