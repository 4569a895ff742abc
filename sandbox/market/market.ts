import { num } from "../../src/core/read.ts";
import { timestamp } from "../server/days.ts";
import { DAY, dayStart, LAST_HALF_HOUR, MINUTE, SECOND } from "./calendar.ts";
import { buildCatalogue, type Instrument } from "./catalogue.ts";
import { drift, noise, optionPrice, tradingTime } from "./path.ts";

type Level = "" | 1 | 2 | 3 | 4;
type Depth = Record<`${"Bid" | "Ask"}${"" | "Qty"}${Level}`, number>;

/** A quote as the event channel sends it. */
export interface Quote extends Depth {
  symbol_id: number;
  LTP: number;
  Open: number;
  High: number;
  Low: number;
  Previous_Close: number;
  Timestamp: string;
  TotalVolume: number;
  TickVolume: number;
  ATP: number;
  UC: number;
  LC: number;
  Today_OI: number;
  HIGH52: number;
  LOW52: number;
}

/** When a price path was highest and lowest between `from` and `until`. */
interface Extremes {
  from: number;
  until: number;
  high: number;
  low: number;
  highAt: number;
  lowAt: number;
}

/** An instrument's figures for the day, with its 52-week range. */
interface Day {
  start: number;
  /** `high` and `low` cover the time up to here. */
  until: number;
  close: number;
  open: number;
  high: number;
  low: number;
  highest: number;
  lowest: number;
}

const levels: readonly Level[] = ["", 1, 2, 3, 4];
/** How long a quote is cached, in milliseconds. */
const QUOTE_MAX_AGE = 500;
/** Caps the time to expiry used in option prices. */
const LONGEST_OPTION = 60 * DAY;

interface MarketOptions {
  seed?: number;
  clock?: () => number;
}

/** All instruments and their prices. Prices are calculated on demand. */
export class Market {
  readonly clock: () => number;
  private readonly seed: number;
  private listed: readonly Instrument[] = [];
  private listedOn = 0;
  private byId = new Map<number, Instrument>();
  private readonly days = new Map<number, Day>();
  private readonly paths = new Map<number, Extremes>();
  private readonly latest = new Map<number, { quote: Quote; time: number }>();
  private second = 0;
  private timestamp = "";
  private ticks = 0;

  constructor({ seed = 1, clock = Date.now }: MarketOptions = {}) {
    this.seed = seed * 1_000_003;
    this.clock = clock;
  }

  /** Today's instruments. The list is rebuilt at midnight, when contracts expire and new ones are listed. */
  get instruments(): readonly Instrument[] {
    const today = dayStart(this.clock());
    if (today !== this.listedOn) {
      this.listedOn = today;
      this.listed = buildCatalogue(today);
      this.byId = new Map(this.listed.map((instrument) => [instrument.record.symbol_id, instrument]));
    }
    return this.listed;
  }

  find(id: unknown): Instrument | undefined {
    return this.instruments.length > 0 ? this.byId.get(num(id)) : undefined;
  }

  /** The nearest contract with this display name, such as "GOLD" of type "mcx". */
  named(type: string, name: string): Instrument | undefined {
    return this.instruments.find(({ record }) => record.type === type && record.symbol_display === name);
  }

  /** An instrument's price at any time, past or present. */
  priceAt(instrument: Instrument, time: number): number {
    const { base, swing, option, expires = 0, record } = instrument;
    const spot = base * drift(this.seed + instrument.seed, swing, time);
    if (!option) return roundToTick(spot, record.tick_size);
    const price = optionPrice(spot, option, swing, Math.min(expires - time, LONGEST_OPTION));
    return Math.max(record.tick_size, roundToTick(price, record.tick_size));
  }

  /** Units traded between two times. */
  volume({ record, seed }: Instrument, from: number, until: number): number {
    const lotsADay = 2000 * (1.2 + noise(seed, record.symbol_id)) ** 3;
    const share = (tradingTime(seed, until) - tradingTime(seed, from)) / DAY;
    return Math.round(lotsADay * share) * record.lot_size;
  }

  /** The latest quote, or a new one if that is stale. */
  quote(instrument: Instrument): Quote {
    const known = this.latest.get(instrument.record.symbol_id);
    return known && this.clock() - known.time < QUOTE_MAX_AGE ? known.quote : this.tick(instrument);
  }

  /** Generates the next quote. A closed symbol's price does not move. */
  tick(instrument: Instrument): Quote {
    const { symbol_id, status, tick_size: step, lot_size } = instrument.record;
    const now = this.clock();
    const day = this.dayOf(instrument, now);
    const last = status === 1 ? this.priceAt(instrument, now) : day.open;
    day.high = Math.max(day.high, last);
    day.low = Math.min(day.low, last);

    const chance = (noise(this.seed, this.ticks++) + 1) / 2;
    // Spacing of the depth levels, wider for expensive instruments.
    const gap = Math.max(step, roundToTick(last * 0.00003, step));
    const bid = Math.max(step, roundToTick(last - gap * Math.floor(chance * 2), step));
    const ask = roundToTick(bid + gap * (1 + (Math.floor(chance * 4) % 2)), step);
    const reach = instrument.base * 0.2;
    const quote = {
      symbol_id,
      LTP: last,
      Open: day.open,
      High: day.high,
      Low: day.low,
      Previous_Close: day.close,
      Timestamp: this.timeText(now),
      TotalVolume: status === 1 ? this.volume(instrument, day.start, now) : 0,
      TickVolume: lot_size * (1 + Math.floor(chance * 40)),
      ATP: roundToTick((day.open + day.high + day.low + last) / 4, step),
      UC: roundToTick(day.close + reach, step),
      LC: Math.max(step, roundToTick(day.close - reach, step)),
      Today_OI: instrument.expires ? this.volume(instrument, day.start - 3 * DAY, day.start) : 0,
      HIGH52: Math.max(day.highest, day.high),
      LOW52: Math.min(day.lowest, day.low),
    } as Quote;
    for (const level of levels) {
      const depth = Number(level);
      quote[`Bid${level}`] = Math.max(step, roundToTick(bid - gap * depth, step));
      quote[`BidQty${level}`] = lot_size * (1 + (Math.floor(chance * 97 * (depth + 1)) % 60));
      quote[`Ask${level}`] = roundToTick(ask + gap * depth, step);
      quote[`AskQty${level}`] = lot_size * (1 + (Math.floor(chance * 89 * (depth + 2)) % 60));
    }
    this.latest.set(symbol_id, { quote, time: now });
    return quote;
  }

  private dayOf(instrument: Instrument, now: number): Day {
    const id = instrument.record.symbol_id;
    const start = dayStart(now);
    let day = this.days.get(id);
    if (day?.start !== start) {
      day = this.startDay(instrument, start);
      this.days.set(id, day);
    }
    if (now - day.until >= MINUTE) {
      // Catches up on the highs and lows reached while no quote was requested.
      const { highAt, lowAt, until } = this.extremesOf(instrument, start, now);
      const ends = [this.priceAt(instrument, highAt), this.priceAt(instrument, lowAt)];
      day.high = Math.max(day.high, ...ends);
      day.low = Math.min(day.low, ...ends);
      day.until = until;
    }
    return day;
  }

  private startDay(instrument: Instrument, start: number): Day {
    const open = this.priceAt(instrument, start);
    const weeks = Array.from({ length: 52 }, (_, week) => this.priceAt(instrument, start - week * 7 * DAY));
    return {
      start,
      until: start,
      close: this.priceAt(instrument, start - LAST_HALF_HOUR),
      open,
      high: open,
      low: open,
      highest: Math.max(...weeks),
      lowest: Math.min(...weeks),
    };
  }

  /** Sampled per minute and shared by all contracts on an underlying, since options peak when it does. */
  private extremesOf({ seed, swing }: Instrument, from: number, now: number): Extremes {
    let path = this.paths.get(seed);
    if (path?.from !== from) {
      const price = drift(this.seed + seed, swing, from);
      path = { from, until: from, high: price, low: price, highAt: from, lowAt: from };
      this.paths.set(seed, path);
    }
    for (; path.until + MINUTE <= now; path.until += MINUTE) {
      const time = path.until + MINUTE;
      const price = drift(this.seed + seed, swing, time);
      if (price > path.high) Object.assign(path, { high: price, highAt: time });
      if (price < path.low) Object.assign(path, { low: price, lowAt: time });
    }
    return path;
  }

  /** "DD-MM-YYYY HH:mm:ss" like the dates of orders and trades. */
  private timeText(now: number): string {
    const second = Math.floor(now / SECOND);
    if (second !== this.second) {
      const [date = "", time = ""] = timestamp(new Date(now)).split(" ");
      this.timestamp = `${date.split("-").reverse().join("-")} ${time}`;
      this.second = second;
    }
    return this.timestamp;
  }
}

/** Rounds to the tick size without floating-point noise. */
export function roundToTick(price: number, step: number): number {
  const perUnit = Math.round(1 / step);
  return Math.round(price * perUnit) / perUnit;
}
