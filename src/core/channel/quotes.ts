import type { Socket } from "socket.io-client";
import { isRecord, num, text } from "../read";
import { onVisible, withSocket } from "./channel";

export type SymbolId = string | number;

/** 0 is an id like any other. */
const isMissing = (id: SymbolId | undefined | null): id is undefined | null | "" =>
  id === undefined || id === null || id === "";

type DepthLevel = 1 | 2 | 3 | 4;
type Depth = Partial<
  Record<`${"Bid" | "Ask"}${DepthLevel}` | `${"Bid" | "Ask"}Qty${"" | DepthLevel}`, number>
>;

/** The live quote of one symbol. Prices that have not arrived are absent; `Bid` or `Ask` 0 means that side is empty. */
export interface QuoteTick extends Depth {
  Bid?: number;
  Ask?: number;
  LTP?: number;
  Open?: number;
  High?: number;
  Low?: number;
  Previous_Close?: number;
  /** A date, a blank and the time of day, as received. */
  Timestamp?: string;
  TotalVolume?: number;
  TickVolume?: number;
  ATP?: number;
  UC?: number;
  LC?: number;
  Today_OI?: number;
  HIGH52?: number;
  LOW52?: number;
}

/** Other names under which some feeds send a field. */
const ALIASES = new Map([
  ["Ltp", "LTP"],
  ["ltp", "LTP"],
  ["close", "Previous_Close"],
  ["previous_close", "Previous_Close"],
]);
/** A price of 0 is no price: the previous value stays. */
const NEVER_ZERO = new Set(["LTP", "Open", "High", "Low", "Previous_Close"]);

/**
 * Merges a tick into the symbol's quote. A tick may carry only some fields; one without any price above 0 leaves bid
 * and ask as they were.
 */
export function mergeTick(known: QuoteTick, tick: Record<string, unknown>): void {
  const isPriced = num(tick.Bid) > 0 || num(tick.Ask) > 0 || num(tick.LTP ?? tick.Ltp ?? tick.ltp) > 0;
  const fields = known as Record<string, unknown>;
  for (const sent in tick) {
    const field = ALIASES.get(sent) ?? sent;
    if (field === "Timestamp") {
      fields.Timestamp = text(tick[sent]) || fields.Timestamp;
      continue;
    }
    const value = num(tick[sent], Number.NaN);
    if (Number.isNaN(value)) continue;
    if (value <= 0 && (NEVER_ZERO.has(field) || (!isPriced && (field === "Bid" || field === "Ask"))))
      continue;
    fields[field] = value;
  }
}

export type QuoteSide = "Bid" | "Ask";

type Listener = (tick: QuoteTick) => void;

interface Stream {
  id: SymbolId;
  tick: QuoteTick | undefined;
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
const changed = new Set<Stream>();
let socket: Socket | undefined;
let frame = 0;

function requestStream({ id }: Stream): void {
  if (socket?.connected) socket.emit("giverate", id);
}

function listen(stream: Stream): void {
  const event = `trade${stream.id}`;
  const onTick = (tick: unknown) => receive(stream, tick);
  const client = socket;
  client?.on(event, onTick);
  stream.stopListening = () => client?.off(event, onTick);
}

function receive(stream: Stream, tick: unknown): void {
  if (!isRecord(tick)) return;
  if (!changed.has(stream)) {
    // A copy, so that the quote which listeners got in the last frame stays unchanged.
    stream.tick = { ...stream.tick };
    stream.carries.Bid = stream.carries.Ask = false;
    changed.add(stream);
  }
  stream.carries.Bid ||= tick.Bid !== undefined && tick.Bid !== null;
  stream.carries.Ask ||= tick.Ask !== undefined && tick.Ask !== null;
  mergeTick(stream.tick as QuoteTick, tick);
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
    const { tick, listeners } = stream;
    if (tick) for (const listener of listeners) listener(tick);
    if (performance.now() > deadline) break;
  }
  if (changed.size) frame ||= requestAnimationFrame(deliver);
}

function close(stream: Stream): void {
  stream.stopListening();
  streams.delete(String(stream.id));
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

const requestAll = () => streams.forEach(requestStream);

if (typeof window !== "undefined") {
  withSocket((client) => {
    socket = client;
    for (const stream of streams.values()) listen(stream);
    const onBroadcast = (tick: unknown) => {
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
        stream.tick = undefined;
      }
      changed.clear();
      socket = undefined;
    };
  });
  onVisible(requestAll);
}
