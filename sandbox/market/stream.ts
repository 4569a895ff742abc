import { num } from "../../src/core/read.ts";
import type { Channel, Connection } from "../server/channel.ts";
import type { Instrument } from "./catalogue.ts";
import type { Market } from "./market.ts";

const INTERVAL = 20;
/** Ticks per second of each symbol when no market-wide rate is set. */
const DEFAULT_TICK_RATE = 2;
/** Quotes per second that are also broadcast as `trade_tick`. */
const BROADCASTS = 20;

const prefix = "quotes of ";

/** Streams each symbol's quotes to its subscribers, with one channel room per symbol. */
export class QuoteStream {
  private readonly streamed = new Map<string, Instrument>();
  /** The subscribed symbols that trade, in tick order; rebuilt when the subscriptions change. */
  private order: Instrument[] | undefined;
  private next = 0;
  private due = 0;
  private broadcastsDue = 0;
  private last = performance.now();
  private readonly timer: NodeJS.Timeout;

  constructor(
    private readonly channel: Channel,
    private readonly market: Market,
    private readonly rate: number | undefined,
  ) {
    const rooms = channel.of("/").adapter;
    rooms.on("create-room", (room: string) => this.change(room, true));
    rooms.on("delete-room", (room: string) => this.change(room, false));
    this.timer = setInterval(() => this.flush(), INTERVAL);
  }

  subscribe(socket: Connection, id: unknown): void {
    const instrument = this.market.find(id);
    if (!instrument) return;
    const { symbol_id } = instrument.record;
    socket.join(prefix + symbol_id);
    socket.emit(`trade${symbol_id}`, this.market.quote(instrument));
  }

  unsubscribe(socket: Connection, id: unknown): void {
    socket.leave(prefix + num(id));
  }

  end(): void {
    clearInterval(this.timer);
  }

  private change(room: string, opened: boolean): void {
    if (!room.startsWith(prefix)) return;
    const instrument = this.market.find(room.slice(prefix.length));
    if (opened && instrument) this.streamed.set(room, instrument);
    else this.streamed.delete(room);
    this.order = undefined;
  }

  private flush(): void {
    const now = performance.now();
    // After a pause of the process, missed ticks are dropped instead of sent in a burst.
    const passed = Math.min(now - this.last, 200) / 1000;
    this.last = now;
    this.order ??= [...this.streamed.values()].filter(({ record }) => record.status === 1);
    const { order } = this;
    if (order.length === 0) return;
    this.due += passed * (this.rate ?? DEFAULT_TICK_RATE * order.length);
    this.broadcastsDue = Math.min(1, this.broadcastsDue + passed * BROADCASTS);
    for (; this.due >= 1; this.due--) this.send(order[this.next++ % order.length] as Instrument);
  }

  private send(instrument: Instrument): void {
    const quote = this.market.tick(instrument);
    this.channel.to(prefix + quote.symbol_id).emit(`trade${quote.symbol_id}`, quote);
    if (this.broadcastsDue < 1) return;
    this.broadcastsDue--;
    this.channel.emit("trade_tick", quote);
  }
}
