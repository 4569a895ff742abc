import type { Server, Socket } from "socket.io";
import { num } from "../../src/core/read.ts";
import type { Instrument } from "./catalogue.ts";
import type { Market } from "./market.ts";

const BEAT = 20;
/** Ticks a second of one symbol when no rate is set for the whole market. */
const CALM = 2;
/** Of all quotes, so many a second also go to everybody as `trade_tick`. */
const BROADCASTS = 20;

const prefix = "quotes of ";

/** Sends the quotes of the asked-for symbols, each to the clients that asked. The channel's rooms keep count. */
export class QuoteStream {
  private readonly streamed = new Map<string, Instrument>();
  /** The streamed symbols that trade, in the order of their ticks; made again when one comes or goes. */
  private order: Instrument[] | undefined;
  private next = 0;
  private due = 0;
  private broadcastsDue = 0;
  private last = performance.now();
  private readonly timer: NodeJS.Timeout;

  constructor(
    private readonly channel: Server,
    private readonly market: Market,
    private readonly rate: number | undefined,
  ) {
    const rooms = channel.of("/").adapter;
    rooms.on("create-room", (room: string) => this.change(room, true));
    rooms.on("delete-room", (room: string) => this.change(room, false));
    this.timer = setInterval(() => this.beat(), BEAT);
  }

  ask(socket: Socket, id: unknown): void {
    const instrument = this.market.find(id);
    if (!instrument) return;
    const { symbol_id } = instrument.record;
    socket.join(prefix + symbol_id);
    socket.emit(`trade${symbol_id}`, this.market.quote(instrument));
  }

  stop(socket: Socket, id: unknown): void {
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

  private beat(): void {
    const now = performance.now();
    // After a pause of the process the missed ticks are gone, not sent in one burst.
    const passed = Math.min(now - this.last, 200) / 1000;
    this.last = now;
    this.order ??= [...this.streamed.values()].filter(({ record }) => record.status === 1);
    const { order } = this;
    if (order.length === 0) return;
    this.due += passed * (this.rate ?? CALM * order.length);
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
