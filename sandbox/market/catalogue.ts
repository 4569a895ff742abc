import { DAY, dateText, dayStart, exchangeDate, startOf } from "./calendar.ts";
import {
  americanCompanies,
  asianFutures,
  coins,
  crops,
  currencies,
  gulfFutures,
  hintedFutures,
  indianCompanies,
  indianIndices,
  metals,
  type Underlying,
  worldIndices,
  worldMetals,
} from "./names.ts";
import { type Segment, segmentOf, segments } from "./segments.ts";

/** A symbol's trading terms. Quantities are in units; 0 means no limit. */
export interface SymbolTerms {
  lot_size: number;
  min_qty: number;
  qty_per_order: number;
  total_quantity: number;
  /** Fixed margin per lot; 0 uses the account's leverage. */
  margin: number;
  margin_buy: number;
  margin_sell: number;
  /** The symbol's own rate; 0 uses the account's. */
  brokerage: number;
  /** 1 when it trades. */
  status: number;
  /** 1 when positions can only be closed. */
  only_sq: number;
  only_sq_day: number;
  block: number;
  /** One allowed symbol makes its segment an allow list. */
  allow: number;
}

/** A symbol as `symbols`, `watchlist` and `search_watchlist` return it. */
export interface SymbolRecord extends SymbolTerms {
  id: number;
  symbol_id: number;
  symbol: string;
  symbol_display: string;
  name: string;
  type: string;
  symbol_type: string;
  expiry_date: string;
  digit: number;
  tick_size: number;
}

export interface Instrument {
  record: SymbolRecord;
  segment: Segment;
  /** Seed of its price path, shared by all contracts on the same underlying. */
  seed: number;
  base: number;
  /** Typical daily move as a fraction of the price. */
  swing: number;
  /** The end of its last trading day; undefined if it never expires. */
  expires?: number;
  option?: { strike: number; call: boolean };
}

/** Underlyings that a segment lists on the same terms. */
interface Listing {
  type: string;
  underlyings: readonly Underlying[];
  swing: number;
  /** Price decimals; by default cheaper underlyings have more. */
  digits?: number;
  /** Tick size; by default one unit of the last decimal. */
  tick?: number;
  /** Expiry days, each as the start of that day. */
  expiries?: readonly number[];
  /** For options: the number of strikes on each side of the base price, and their spacing as a fraction of it. */
  strikes?: { around: number; apart: number };
}

/** Monthly contracts expire on the last Thursday and still trade on that day. */
function monthlyExpiries(today: number, count: number): number[] {
  const date = exchangeDate(today);
  const expiries: number[] = [];
  for (let month = date.getUTCMonth() + 1; expiries.length < count; month++) {
    const last = startOf(date.getUTCFullYear(), month, 0);
    const thursday = last - ((exchangeDate(last).getUTCDay() + 3) % 7) * DAY;
    if (thursday >= today) expiries.push(thursday);
  }
  return expiries;
}

function weeklyExpiries(today: number, count: number): number[] {
  const next = today + ((4 - exchangeDate(today).getUTCDay() + 7) % 7) * DAY;
  return Array.from({ length: count }, (_, week) => next + week * 7 * DAY);
}

function listingsOn(today: number): Listing[] {
  const monthly = monthlyExpiries(today, 2);
  const weekly = weeklyExpiries(today, 3);
  const indian = { swing: 0.011, digits: 2, tick: 0.05 };
  const mined = { swing: 0.009, digits: 2, tick: 0.05 };
  const optioned = ["GOLD", "SILVER", "CRUDEOIL", "NATURALGAS"];
  return [
    {
      type: "nse",
      underlyings: [...indianIndices, ...indianCompanies.slice(0, 97), ...hintedFutures],
      ...indian,
      expiries: monthly,
    },
    { type: "nse_cash", underlyings: indianCompanies.map((company) => ({ ...company, lot: 1 })), ...indian },
    {
      type: "fo",
      underlyings: indianIndices,
      ...indian,
      expiries: weekly,
      strikes: { around: 35, apart: 0.004 },
    },
    {
      type: "fo",
      underlyings: indianCompanies.slice(0, 36),
      ...indian,
      expiries: monthly,
      strikes: { around: 13, apart: 0.01 },
    },
    { type: "mcx", underlyings: metals, ...mined, expiries: monthly },
    {
      type: "mcx_options",
      underlyings: metals.filter(({ code }) => optioned.includes(code)),
      ...mined,
      expiries: monthly,
      strikes: { around: 20, apart: 0.01 },
    },
    { type: "comex_future", underlyings: worldMetals, swing: 0.009 },
    { type: "crypto_future", underlyings: coins, swing: 0.028 },
    { type: "forex_future", underlyings: currencies, swing: 0.004, digits: 5 },
    { type: "us_stock", underlyings: americanCompanies, swing: 0.014, digits: 2 },
    { type: "sgx", underlyings: asianFutures, swing: 0.009, digits: 1, tick: 0.5, expiries: monthly },
    { type: "index", underlyings: worldIndices, swing: 0.008, digits: 1 },
    { type: "dgcx", underlyings: gulfFutures, swing: 0.009, expiries: monthly },
    { type: "ncdex", underlyings: crops, swing: 0.01, digits: 0, expiries: monthly },
  ];
}

const allUnderlyings = [
  ...indianIndices,
  ...metals,
  ...worldMetals,
  ...coins,
  ...currencies,
  ...worldIndices,
  ...asianFutures,
  ...gulfFutures,
  ...crops,
  ...indianCompanies,
  ...americanCompanies,
  ...hintedFutures,
];
const indexOfCode = new Map(allUnderlyings.map(({ code }, place) => [code, place + 1]));
const indexOf = (code: string) => indexOfCode.get(code) ?? 0;

/** Id ranges reserved for the weeks of a year and the strikes of a chain. */
const EXPIRIES = 54;
const STRIKES = 200;

/** The id is derived from the contract, so it is stable across restarts and days. */
function idOf(
  segment: Segment,
  underlying: Underlying,
  expiry: number | undefined,
  strikePlace: number,
): number {
  const date = expiry === undefined ? undefined : exchangeDate(expiry);
  const week = date
    ? 1 + Math.floor((date.getTime() - Date.UTC(date.getUTCFullYear(), 0, 1)) / (7 * DAY))
    : 0;
  const family = (segments.indexOf(segment) + 1) * 1000 + indexOf(underlying.code);
  return (family * EXPIRIES + week) * STRIKES + strikePlace;
}

/** The nearest of the round numbers 1, 2, 5, 10, 20 ... */
function roundStep(size: number): number {
  const power = 10 ** Math.floor(Math.log10(size));
  const lead = size / power;
  return Number((power * (lead < 1.5 ? 1 : lead < 3.5 ? 2 : lead < 7.5 ? 5 : 10)).toPrecision(1));
}

type Option = NonNullable<Instrument["option"]>;

function chainOf(underlying: Underlying, { around, apart }: NonNullable<Listing["strikes"]>): Option[] {
  const step = roundStep(underlying.price * apart);
  const middle = Math.round(underlying.price / step);
  return Array.from({ length: 2 * around + 1 }, (_, place) =>
    Number(((middle - around + place) * step).toFixed(2)),
  ).flatMap((strike) => [
    { strike, call: true },
    { strike, call: false },
  ]);
}

const months = ["JAN", "FEB", "MAR", "APR", "MAY", "JUN", "JUL", "AUG", "SEP", "OCT", "NOV", "DEC"];

function dayAndMonth(time: number): string {
  const date = exchangeDate(time);
  return `${String(date.getUTCDate()).padStart(2, "0")}${months[date.getUTCMonth()]}`;
}

interface Contract {
  underlying: Underlying;
  expiry?: number;
  /** Premium over the base price, higher for later months. */
  carry?: number;
  option?: Option;
  strikePlace?: number;
}

function instrumentOf(
  listing: Listing,
  { underlying, expiry, carry = 0, option, strikePlace = 0 }: Contract,
): Instrument {
  const segment = segmentOf(listing.type);
  const id = idOf(segment, underlying, expiry, strikePlace);
  const digit = listing.digits ?? (underlying.price > 500 ? 2 : underlying.price > 10 ? 3 : 4);
  const right = option && `${option.strike}${option.call ? "CE" : "PE"}`;
  return {
    record: {
      id,
      symbol_id: id,
      symbol:
        expiry === undefined ? underlying.code : underlying.code + dayAndMonth(expiry) + (right ?? "FUT"),
      symbol_display: option
        ? `${underlying.code} ${option.strike} ${option.call ? "CE" : "PE"}`
        : underlying.code,
      name: underlying.name,
      type: listing.type,
      symbol_type: listing.type,
      expiry_date: expiry === undefined ? "" : dateText(expiry),
      digit,
      tick_size: listing.tick ?? Number((10 ** -digit).toFixed(digit)),
      lot_size: underlying.lot,
      min_qty: segment.minimum * underlying.lot,
      qty_per_order: segment.perOrder * underlying.lot,
      total_quantity: segment.total * underlying.lot,
      margin: 0,
      margin_buy: 0,
      margin_sell: 0,
      brokerage: 0,
      status: 1,
      only_sq: 0,
      only_sq_day: 0,
      block: 0,
      allow: 0,
    },
    segment,
    seed: indexOf(underlying.like ?? underlying.code) * 64,
    base: underlying.price * (1 + carry),
    swing: listing.swing,
    ...(expiry !== undefined && { expires: expiry + DAY }),
    ...(option && { option }),
  };
}

function contractsOf({ underlyings, expiries, strikes }: Listing): Contract[] {
  if (!expiries) return underlyings.map((underlying) => ({ underlying }));
  if (!strikes) {
    return expiries.flatMap((expiry, month) =>
      underlyings.map((underlying) => ({ underlying, expiry, carry: 0.004 * (month + 1) })),
    );
  }
  return underlyings.flatMap((underlying) => {
    const chain = chainOf(underlying, strikes);
    return expiries.flatMap((expiry) =>
      chain.map((option, place) => ({ underlying, expiry, option, strikePlace: place + 1 })),
    );
  });
}

/** In some segments the last two symbols are close-only and closed, in every expiry, so those states can be tried. */
function addExceptions(instruments: Instrument[]) {
  for (const type of ["nse_cash", "mcx", "crypto_future"]) {
    const records = instruments.map(({ record }) => record).filter((record) => record.type === type);
    const [closing, closed] = [...new Set(records.map((record) => record.symbol_display))].slice(-2);
    for (const record of records) {
      if (record.symbol_display === closing) record.only_sq = 1;
      if (record.symbol_display === closed) record.status = 0;
    }
  }
}

/** Every instrument listed on the day of `now`. */
export function buildCatalogue(now: number): Instrument[] {
  const instruments = listingsOn(dayStart(now)).flatMap((listing) =>
    contractsOf(listing).map((contract) => instrumentOf(listing, contract)),
  );
  addExceptions(instruments);
  return instruments;
}
