import { type Fields, isRecord, type Nested, num, text } from "../read";
import { onVisible, withSocket } from "./channel";
import type { Socket, TickFields } from "./events";

export type SymbolId = string | number;

/** 0 is an id like any other. */
const isMissing = (id: SymbolId | undefined | null): id is undefined | null | "" =>
  id === undefined || id === null || id === "";

type IdName = "symbol_id" | "symbol" | "id";
/** Other names under which some feeds send a field. */
type AliasName = "Ltp" | "ltp" | "close" | "previous_close";
type FigureName = Exclude<keyof TickFields, IdName | AliasName | "Timestamp">;

/** The live quote of one symbol. Prices that have not arrived are absent; `Bid` or `Ask` 0 means that side is empty. */
export type QuoteTick = { [Name in FigureName]?: number } & {
  /** A date, a blank and the time of day, as received. */
  Timestamp?: string;
  /** The last price of a side that is empty now. */
  lastBid?: number;
  lastAsk?: number;
};

const ALIASES: ReadonlyMap<string, string> = new Map<AliasName, FigureName>([
  ["Ltp", "LTP"],
  ["ltp", "LTP"],
  ["close", "Previous_Close"],
  ["previous_close", "Previous_Close"],
]);
/** A price of 0 is no price: the previous value stays. */
const NEVER_ZERO: ReadonlySet<string> = new Set<FigureName>(["LTP", "Open", "High", "Low", "Previous_Close"]);

export type QuoteSide = "Bid" | "Ask";

const isSide = (field: string): field is QuoteSide => field === "Bid" || field === "Ask";

/** The latest price of a side above 0. At a circuit limit one side is empty, and its last price stays. */
export const lastPriceOf = (side: QuoteSide, quote: QuoteTick): number | undefined =>
  quote[side] || quote[`last${side}`];

/** The last price that a tick carries; 0 when it has none. */
export const tradedPrice = ({ LTP, Ltp, ltp }: TickFields): number => num(LTP ?? Ltp ?? ltp);

/**
 * Merges a tick into the symbol's quote. A tick may carry only some fields; one without any price above 0 leaves bid
 * and ask as they were.
 */
export function mergeTick(known: QuoteTick, tick: TickFields): void {
  const isPriced = num(tick.Bid) > 0 || num(tick.Ask) > 0 || tradedPrice(tick) > 0;
  const received: Fields = tick;
  for (const sent in received) {
    const field = (ALIASES.get(sent) ?? sent) as keyof QuoteTick;
    if (field === "Timestamp") {
      known.Timestamp = text(received[sent]) || known.Timestamp;
      continue;
    }
    const value = num(received[sent], Number.NaN);
    if (Number.isNaN(value)) continue;
    if (value <= 0 && (NEVER_ZERO.has(field) || (!isPriced && isSide(field)))) continue;
    if (value <= 0 && isSide(field)) known[`last${field}`] = lastPriceOf(field, known);
    known[field] = value;
  }
}

type Listener = (tick: QuoteTick) => void;

interface Stream {
  id: SymbolId;
  /** What its listeners were given last, so that a view which opens shows the same as those that are open. */
  tick: QuoteTick | undefined;
  /** The quote for the next frame, once a tick has arrived since the last one. */
  next?: QuoteTick;
  /** Whether the ticks since the last frame carried a bid, and an ask. */
  carries: Record<QuoteSide, boolean>;
  listeners: Set<Listener>;
  stopListening: () => void;
  /** Runs while the stream has no listener, and then closes it. */
  closeTimer?: ReturnType<typeof setTimeout>;
}

/** A row that scrolls out and back in within this time costs no message. */
const GRACE = 1500;

const streams = new Map<string, Stream>();
/** The last quotes of symbols that were watched earlier. */
const earlier = new Map<string, QuoteTick>();
const changed = new Set<Stream>();
let socket: Socket | undefined;
let frame = 0;

function requestStream({ id }: Stream): void {
  if (socket?.connected) socket.emit("giverate", id);
}

function listen(stream: Stream): void {
  const event = `trade${stream.id}` as const;
  const onTick = (tick?: Nested<TickFields>) => receive(stream, tick);
  const client = socket;
  client?.on(event, onTick);
  stream.stopListening = () => client?.off(event, onTick);
}

function receive(stream: Stream, tick: Nested<TickFields> | undefined): void {
  if (!isRecord(tick)) return;
  if (!stream.next) {
    stream.next = { ...stream.tick };
    stream.carries.Bid = stream.carries.Ask = false;
    changed.add(stream);
  }
  stream.carries.Bid ||= tick.Bid !== undefined && tick.Bid !== null;
  stream.carries.Ask ||= tick.Ask !== undefined && tick.Ask !== null;
  mergeTick(stream.next, tick);
  // A hidden window gets no animation frames, so only the latest quote of each symbol waits for it.
  if (!frame) frame = requestAnimationFrame(deliver);
}

/**
 * Milliseconds per frame. Rendering what the listeners wrote takes several times as long, so a burst of ticks is spread
 * over the next frames, oldest first. All listeners of one symbol are still called in the same frame.
 */
const FRAME_BUDGET = 1.5;

function deliver(): void {
  frame = 0;
  const deadline = performance.now() + FRAME_BUDGET;
  for (const stream of [...changed]) {
    changed.delete(stream);
    const { next, listeners } = stream;
    if (!next) continue;
    stream.tick = next;
    stream.next = undefined;
    for (const listener of listeners) listener(next);
    if (performance.now() > deadline) break;
  }
  if (changed.size) frame ||= requestAnimationFrame(deliver);
}

function close(stream: Stream): void {
  const key = String(stream.id);
  stream.stopListening();
  streams.delete(key);
  const last = stream.next ?? stream.tick;
  if (last) earlier.set(key, last);
  if (socket?.connected) socket.emit("stoprate", stream.id);
}

/**
 * Subscribes to a symbol: the listener gets its merged quote at most once per animation frame. However many listeners
 * there are, the stream is requested once, and again after every reconnection and when the window becomes visible.
 */
export function watchQuote(id: SymbolId | undefined | null, listener: Listener): () => void {
  if (isMissing(id)) return () => {};
  const key = String(id);
  let stream = streams.get(key);
  if (!stream) {
    stream = {
      id,
      tick: undefined,
      carries: { Bid: false, Ask: false },
      listeners: new Set(),
      stopListening: () => {},
    };
    streams.set(key, stream);
    listen(stream);
    requestStream(stream);
  }
  const watched = stream;
  clearTimeout(watched.closeTimer);
  watched.listeners.add(listener);
  return () => {
    watched.listeners.delete(listener);
    if (!watched.listeners.size) watched.closeTimer = setTimeout(close, GRACE, watched);
  };
}

/** `watchQuote` for the ticks that carry the bid, or the ask: the others must not end or prolong its flash. */
export const watchQuoteSide = (id: SymbolId | undefined | null, side: QuoteSide, listener: Listener) =>
  watchQuote(id, (tick) => streams.get(String(id))?.carries[side] && listener(tick));

export const lastQuote = (id: SymbolId | undefined | null): QuoteTick | undefined =>
  streams.get(String(id))?.tick;

/** Also the quote of a symbol that nobody watches any more, or not for long enough: it may be old. */
export const lastKnownQuote = (id: SymbolId): QuoteTick | undefined =>
  lastQuote(id) ?? earlier.get(String(id));

const requestAll = () => streams.forEach(requestStream);

if (typeof window !== "undefined") {
  withSocket((client) => {
    socket = client;
    for (const stream of streams.values()) listen(stream);
    const onBroadcast = (tick?: Nested<TickFields>) => {
      const id = isRecord(tick) ? (tick.symbol_id ?? tick.symbol ?? tick.id) : undefined;
      const stream = streams.get(text(id));
      if (stream) receive(stream, tick);
    };
    client.on("trade_tick", onBroadcast);
    client.on("connect", requestAll);
    requestAll();
    return () => {
      client.off("trade_tick", onBroadcast).off("connect", requestAll);
      for (const stream of streams.values()) {
        stream.stopListening();
        // The next client belongs to another brand, with prices of its own.
        stream.tick = stream.next = undefined;
      }
      earlier.clear();
      changed.clear();
      socket = undefined;
    };
  });
  onVisible(requestAll);
}

// After an edit under the dev server, the replaced module would end the streams of the new one.
import.meta.hot?.accept(() => window.location.reload());
