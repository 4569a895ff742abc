import { withSocket } from "@/core/channel/channel";
import type { ChartFields, ReceivedEvents } from "@/core/channel/events";
import { lastQuote, type QuoteTick, tradedPrice, watchQuote } from "@/core/channel/quotes";
import { record, text } from "@/core/read";
import { applyBar, barAfterTick, type Candle, dailyBar, readCandle, readHistory } from "./candles";
import { DAY, type Timeframe } from "./timeframes";

const HISTORY_BARS = 1000;

/** `reset`: a subscription starts with no bars. `history`: all bars were replaced. `live`: the last one changed or is new. */
export type FeedChange = "reset" | "history" | "live";

/** Loads a symbol's candles and keeps them live. Live updates change the reported list in place. */
export function subscribeToCandles(
  symbolId: string,
  { key, seconds }: Timeframe,
  onChange: (candles: readonly Candle[], change: FeedChange) => void,
): () => void {
  const chart: ChartFields = { symbol_id: symbolId, timeframe: key };
  const ticks = `trade${symbolId}` as const;
  return withSocket((socket) => {
    let candles: Candle[] = [];
    let latestRequest: object | undefined;

    const apply = (bar: Candle | undefined) => {
      if (bar && applyBar(candles, bar)) onChange(candles, "live");
    };
    const applyPrice = (price: number) => {
      if (price > 0) apply(barAfterTick(candles.at(-1), price, seconds, Date.now() / 1000));
    };
    const applyDay = (quote: QuoteTick | undefined) => {
      if (quote && seconds === DAY) apply(dailyBar(candles.at(-1), quote));
    };
    /** For the day's bar, whose high and low are in its quote. */
    const onQuote = (quote: QuoteTick) => {
      if (seconds !== DAY) return;
      // The day comes first, so the first price of a new day never lands in yesterday's bar.
      applyDay(quote);
      applyPrice(quote.LTP ?? 0);
    };
    /**
     * For all other bars. Quotes come once a frame, and not while the window is hidden: a high or low may lie between
     * two of them, and the last price of one bar would land in the next.
     */
    const onTick: ReceivedEvents[typeof ticks] = (tick) => {
      if (seconds !== DAY) applyPrice(tradedPrice(record(tick)));
    };
    const onUpdate: ReceivedEvents["candle_update"] = (payload) => {
      const { symbol_id, timeframe, candle } = record(payload);
      if (text(symbol_id) === symbolId && text(timeframe ?? key) === key) apply(readCandle(candle));
    };
    /** Runs on every connection: the history fills whatever was missed. */
    const join = () => {
      const request = {};
      latestRequest = request;
      socket.emit("join_chart", chart);
      socket.emit("giverate", symbolId);
      socket.emit("get_candles", { ...chart, limit: HISTORY_BARS }, (answer) => {
        if (request !== latestRequest) return;
        candles = readHistory(record(answer).data);
        onChange(candles, "history");
        applyDay(lastQuote(symbolId));
      });
    };

    onChange(candles, "reset");
    const stopQuotes = watchQuote(symbolId, onQuote);
    socket.on(ticks, onTick).on("candle_update", onUpdate).on("connect", join);
    if (socket.connected) join();
    return () => {
      latestRequest = undefined;
      stopQuotes();
      socket.off(ticks, onTick).off("candle_update", onUpdate).off("connect", join);
      if (socket.connected) socket.emit("leave_chart", chart);
    };
  });
}
