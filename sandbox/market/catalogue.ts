import { DAY, dateText, dayStart, exchangeDate, startOf } from "./calendar.ts";
import {
  americanCompanies,
  asianFutures,
  coins,
  currencies,
  type Good,
  gulfFutures,
  harvests,
  hintedFutures,
  indianCompanies,
  indianIndices,
  metals,
  worldIndices,
  worldMetals,
} from "./names.ts";
import { type Segment, segmentOf, segments } from "./segments.ts";

/** What may be done with a symbol. Quantities are in units; 0 means that there is no limit. */
export interface SymbolTerms {
  lot_size: number;
  min_qty: number;
  qty_per_order: number;
  total_quantity: number;
  /** Money that one lot blocks when it is above 0; else the account's own multiple counts. */
  margin: number;
  margin_buy: number;
  margin_sell: number;
  /** The symbol's own rate; 0 leaves the account's. */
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

/** A symbol as `symbols`, `watchlist` and `search_watchlist` name it. */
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
  /** What it moves with: contracts on one good share the seed. */
  seed: number;
  base: number;
  /** How much it moves in a day, as a share of the price. */
  swing: number;
  /** The end of its last day; nothing for what never expires. */
  expires?: number;
  option?: { strike: number; call: boolean };
}

/** Goods that a segment offers on the same terms. */
interface Listing {
  type: string;
  goods: readonly Good[];
  swing: number;
  /** Decimals of the prices; by default a cheap good has more of them. */
  digits?: number;
  /** The smallest move of the price; by default one unit of the last decimal. */
  tick?: number;
  /** The last days of its contracts, as moments at which those days begin. */
  expiries?: readonly number[];
  /** Options: so many strikes above and below the base price, so far apart as a share of it. */
  strikes?: { around: number; apart: number };
}

/** The next last Thursdays of a month; a contract still trades on its last day. */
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
      goods: [...indianIndices, ...indianCompanies.slice(0, 97), ...hintedFutures],
      ...indian,
      expiries: monthly,
    },
    { type: "nse_cash", goods: indianCompanies.map((company) => ({ ...company, lot: 1 })), ...indian },
    {
      type: "fo",
      goods: indianIndices,
      ...indian,
      expiries: weekly,
      strikes: { around: 35, apart: 0.004 },
    },
    {
      type: "fo",
      goods: indianCompanies.slice(0, 36),
      ...indian,
      expiries: monthly,
      strikes: { around: 13, apart: 0.01 },
    },
    { type: "mcx", goods: metals, ...mined, expiries: monthly },
    {
      type: "mcx_options",
      goods: metals.filter(({ code }) => optioned.includes(code)),
      ...mined,
      expiries: monthly,
      strikes: { around: 20, apart: 0.01 },
    },
    { type: "comex_future", goods: worldMetals, swing: 0.009 },
    { type: "crypto_future", goods: coins, swing: 0.028 },
    { type: "forex_future", goods: currencies, swing: 0.004, digits: 5 },
    { type: "us_stock", goods: americanCompanies, swing: 0.014, digits: 2 },
    { type: "sgx", goods: asianFutures, swing: 0.009, digits: 1, tick: 0.5, expiries: monthly },
    { type: "index", goods: worldIndices, swing: 0.008, digits: 1 },
    { type: "dgcx", goods: gulfFutures, swing: 0.009, expiries: monthly },
    { type: "ncdex", goods: harvests, swing: 0.01, digits: 0, expiries: monthly },
  ];
}

const everyGood = [
  ...indianIndices,
  ...metals,
  ...worldMetals,
  ...coins,
  ...currencies,
  ...worldIndices,
  ...asianFutures,
  ...gulfFutures,
  ...harvests,
  ...indianCompanies,
  ...americanCompanies,
  ...hintedFutures,
];
const placeOfGood = new Map(everyGood.map(({ code }, place) => [code, place + 1]));
const placeOf = (code: string) => placeOfGood.get(code) ?? 0;

/** Room for the weeks of a year and for the strikes of one chain. */
const EXPIRIES = 54;
const STRIKES = 200;

/** An id says what the contract is, so it means the same after a restart and on any later day. */
function idOf(segment: Segment, good: Good, expiry: number | undefined, strikePlace: number): number {
  const date = expiry === undefined ? undefined : exchangeDate(expiry);
  const week = date
    ? 1 + Math.floor((date.getTime() - Date.UTC(date.getUTCFullYear(), 0, 1)) / (7 * DAY))
    : 0;
  const family = (segments.indexOf(segment) + 1) * 1000 + placeOf(good.code);
  return (family * EXPIRIES + week) * STRIKES + strikePlace;
}

/** The nearest of the round numbers 1, 2, 5, 10, 20 ... */
function roundStep(size: number): number {
  const power = 10 ** Math.floor(Math.log10(size));
  const lead = size / power;
  return Number((power * (lead < 1.5 ? 1 : lead < 3.5 ? 2 : lead < 7.5 ? 5 : 10)).toPrecision(1));
}

type Option = NonNullable<Instrument["option"]>;

function chainOf(good: Good, { around, apart }: NonNullable<Listing["strikes"]>): Option[] {
  const step = roundStep(good.price * apart);
  const middle = Math.round(good.price / step);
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
  good: Good;
  expiry?: number;
  /** Later months cost a little more. */
  carry?: number;
  option?: Option;
  strikePlace?: number;
}

function instrumentOf(
  listing: Listing,
  { good, expiry, carry = 0, option, strikePlace = 0 }: Contract,
): Instrument {
  const segment = segmentOf(listing.type);
  const id = idOf(segment, good, expiry, strikePlace);
  const digit = listing.digits ?? (good.price > 500 ? 2 : good.price > 10 ? 3 : 4);
  const right = option && `${option.strike}${option.call ? "CE" : "PE"}`;
  return {
    record: {
      id,
      symbol_id: id,
      symbol: expiry === undefined ? good.code : good.code + dayAndMonth(expiry) + (right ?? "FUT"),
      symbol_display: option ? `${good.code} ${option.strike} ${option.call ? "CE" : "PE"}` : good.code,
      name: good.name,
      type: listing.type,
      symbol_type: listing.type,
      expiry_date: expiry === undefined ? "" : dateText(expiry),
      digit,
      tick_size: listing.tick ?? Number((10 ** -digit).toFixed(digit)),
      lot_size: good.lot,
      min_qty: segment.minimum * good.lot,
      qty_per_order: segment.perOrder * good.lot,
      total_quantity: segment.total * good.lot,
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
    seed: placeOf(good.like ?? good.code) * 64,
    base: good.price * (1 + carry),
    swing: listing.swing,
    ...(expiry !== undefined && { expires: expiry + DAY }),
    ...(option && { option }),
  };
}

function contractsOf({ goods, expiries, strikes }: Listing): Contract[] {
  if (!expiries) return goods.map((good) => ({ good }));
  if (!strikes) {
    return expiries.flatMap((expiry, month) =>
      goods.map((good) => ({ good, expiry, carry: 0.004 * (month + 1) })),
    );
  }
  return goods.flatMap((good) => {
    const chain = chainOf(good, strikes);
    return expiries.flatMap((expiry) =>
      chain.map((option, place) => ({ good, expiry, option, strikePlace: place + 1 })),
    );
  });
}

/** The last two symbols of some segments show what a trader can meet besides one that trades freely. */
function addExceptions(instruments: Instrument[]) {
  for (const type of ["nse_cash", "mcx", "crypto_future"]) {
    const [closing, closed] = instruments.filter(({ record }) => record.type === type).slice(-2);
    if (closing) closing.record.only_sq = 1;
    if (closed) closed.record.status = 0;
  }
}

/** Everything that can be traded on the day that holds a moment. */
export function buildCatalogue(now: number): Instrument[] {
  const instruments = listingsOn(dayStart(now)).flatMap((listing) =>
    contractsOf(listing).map((contract) => instrumentOf(listing, contract)),
  );
  addExceptions(instruments);
  return instruments;
}
