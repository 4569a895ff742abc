/*
 * Sends chart bars to connected clients once a second. Joining puts a connection in a room named
 * after symbol id and timeframe and records that pair in a map shared with the timer, which emits
 * two bars to each recorded room. Entries go when the adapter reports the room deleted, so leaving
 * only has to leave the room.
 */
import { num, text } from "../../src/core/read.ts";
import type { Channel, Connection } from "../server/channel.ts";
import { candles, isTimeframe } from "./candles.ts";
import type { Market } from "./market.ts";

const INTERVAL = 1000;
const prefix = "chart of ";

interface Chart {
  symbol: number;
  timeframe: string;
}

/** Streams the current bar of every subscribed chart. */
export class ChartStream {
  private readonly joined = new Map<string, Chart>();
  private readonly timer: NodeJS.Timeout;

  constructor(
    private readonly channel: Channel,
    private readonly market: Market,
  ) {
    channel.of("/").adapter.on("delete-room", (room: string) => this.joined.delete(room));
    this.timer = setInterval(() => this.flush(), INTERVAL);
  }

  join(socket: Connection, symbol: unknown, timeframe: unknown): void {
    const known = this.market.find(symbol)?.record.symbol_id;
    if (known === undefined || !isTimeframe(timeframe)) return;
    const room = `${prefix}${known} ${timeframe}`;
    this.joined.set(room, { symbol: known, timeframe });
    socket.join(room);
  }

  leave(socket: Connection, symbol: unknown, timeframe: unknown): void {
    // Must build exactly the name that join built, or the socket stays subscribed.
    socket.leave(`${prefix}${num(symbol)} ${text(timeframe)}`);
  }

  end(): void {
    clearInterval(this.timer);
  }

  private flush(): void {
    for (const [room, { symbol, timeframe }] of this.joined) {
      const instrument = this.market.find(symbol);
      // A contract can expire while its chart is still open.
      if (!instrument) continue;
      // Also sends the previous bar, whose final price came after its last update.
      for (const candle of candles(this.market, instrument, timeframe, 2)) {
        this.channel.to(room).emit("candle_update", { symbol_id: symbol, timeframe, candle });
      }
    }
  }
}
