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
/** A price of 0 is no price: what was known before stays. */
const NEVER_ZERO = new Set(["LTP", "Open", "High", "Low", "Previous_Close"]);

/**
 * Takes a tick into what is known of the symbol. A tick may carry only some fields; one without any price above 0
 * says nothing about bid and ask either.
 */
export function takeTick(known: QuoteTick, tick: Record<string, unknown>): void {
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

type Hear = (tick: QuoteTick) => void;

interface Stream {
  id: SymbolId;
  tick: QuoteTick | undefined;
  hearers: Set<Hear>;
  stopListening: () => void;
  /** Set while nobody looks; the stream is given up when it runs out. */
  farewell?: ReturnType<typeof setTimeout>;
}

/** A row that scrolls out and back in within this time costs no message. */
const GRACE = 1500;

const streams = new Map<string, Stream>();
const changed = new Set<Stream>();
let socket: Socket | undefined;
let frame = 0;

function ask({ id }: Stream): void {
  if (socket?.connected) socket.emit("giverate", id);
}

function listen(stream: Stream): void {
  const event = `trade${stream.id}`;
  const take = (tick: unknown) => receive(stream, tick);
  const present = socket;
  present?.on(event, take);
  stream.stopListening = () => present?.off(event, take);
}

function receive(stream: Stream, tick: unknown): void {
  if (!isRecord(tick)) return;
  if (!changed.has(stream)) {
    // The views keep the quote of the last frame as it was.
    stream.tick = { ...stream.tick };
    changed.add(stream);
  }
  takeTick(stream.tick as QuoteTick, tick);
  // A hidden window draws no frames: until it is shown again one last tick per symbol waits, and no more.
  if (!frame) frame = requestAnimationFrame(deliver);
}

function deliver(): void {
  frame = 0;
  const due = [...changed];
  changed.clear();
  for (const { tick, hearers } of due) if (tick) for (const hear of hearers) hear(tick);
}

function close(stream: Stream): void {
  stream.stopListening();
  streams.delete(String(stream.id));
  if (socket?.connected) socket.emit("stoprate", stream.id);
}

/**
 * Hears a symbol's quotes, once per drawn frame and with all that is known of it. However many views look at a
 * symbol, the backend is asked once, again after every reconnection and when the window is shown again.
 */
export function watchQuote(id: SymbolId | undefined | null, hear: Hear): () => void {
  if (isMissing(id)) return () => {};
  const key = String(id);
  let stream = streams.get(key);
  if (!stream) {
    stream = { id, tick: undefined, hearers: new Set(), stopListening: () => {} };
    streams.set(key, stream);
    listen(stream);
    ask(stream);
  }
  const watched = stream;
  clearTimeout(watched.farewell);
  watched.hearers.add(hear);
  return () => {
    watched.hearers.delete(hear);
    if (!watched.hearers.size) watched.farewell = setTimeout(close, GRACE, watched);
  };
}

export const lastQuote = (id: SymbolId | undefined | null): QuoteTick | undefined =>
  streams.get(String(id))?.tick;

const askForAll = () => streams.forEach(ask);

if (typeof window !== "undefined") {
  withSocket((present) => {
    socket = present;
    for (const stream of streams.values()) listen(stream);
    const takeAny = (tick: unknown) => {
      const id = isRecord(tick) ? (tick.symbol_id ?? tick.symbol ?? tick.id) : undefined;
      const stream = streams.get(text(id));
      if (stream) receive(stream, tick);
    };
    present.on("trade_tick", takeAny);
    present.on("connect", askForAll);
    askForAll();
    return () => {
      present.off("trade_tick", takeAny).off("connect", askForAll);
      for (const stream of streams.values()) {
        stream.stopListening();
        // Another brand's market: its prices are not this one's.
        stream.tick = undefined;
      }
      changed.clear();
      socket = undefined;
    };
  });
  onVisible(askForAll);
}
