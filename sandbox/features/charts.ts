/*
 * Joins sockets to live charts and answers their requests for past candles. Each broker has one
 * stream, which start touches early so that a missing event channel fails there and not at the
 * first join.
 */
import { num, record, text } from "../../src/core/read.ts";
import type { Feature } from "../feature.ts";
import { candles } from "../market/candles.ts";
import { ChartStream } from "../market/charts.ts";
import { marketOf } from "../market/market-of.ts";
import { perBroker } from "../server/per-broker.ts";

const MAX_BARS = 1000;

const streams = perBroker((broker) => {
  if (!broker.channel) throw new Error("Charts need the event channel.");
  return new ChartStream(broker.channel, marketOf(broker));
});

const charts: Feature = {
  start: (broker) => void streams(broker),
  stop: (broker) => streams(broker).end(),

  connect(socket, broker) {
    const market = marketOf(broker);
    socket.on("join_chart", (chart) => {
      const { symbol_id, timeframe } = record(chart);
      streams(broker).join(socket, symbol_id, timeframe);
    });
    socket.on("leave_chart", (chart) => {
      const { symbol_id, timeframe } = record(chart);
      streams(broker).leave(socket, symbol_id, timeframe);
    });
    socket.on("get_candles", (wanted, answer) => {
      // Without a callback there is nowhere to send the candles.
      if (typeof answer !== "function") return;
      const { symbol_id, timeframe, limit } = record(wanted);
      const instrument = market.find(symbol_id);
      // Keeps the count between 1 and 1000: 50 stays 50, 5000 becomes 1000 and -3 becomes 1. A
      // limit of 0 falls back to the full 1000.
      const count = Math.min(MAX_BARS, Math.max(1, Math.trunc(num(limit)) || MAX_BARS));
      answer({ data: instrument ? candles(market, instrument, text(timeframe), count) : [] });
    });
  },
};

export default charts;
