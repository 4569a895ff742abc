/*
 * Gives each broker a quote stream that starts and ends with the feature, and lets sockets
 * subscribe to an id or drop it again.
 */
import type { Feature } from "../feature.ts";
import { marketOf } from "../market/market-of.ts";
import { QuoteStream } from "../market/stream.ts";
import { perBroker } from "../server/per-broker.ts";

const streams = perBroker((broker) => {
  // The stream is built on the channel, so a broker without one fails at start.
  if (!broker.channel) throw new Error("Quotes need the event channel.");
  return new QuoteStream(broker.channel, marketOf(broker), broker.settings.market.ticksPerSecond);
});

const quotes: Feature = {
  start: (broker) => void streams(broker),
  stop: (broker) => streams(broker).end(),
  connect(socket, broker) {
    socket.on("giverate", (id: unknown) => streams(broker).subscribe(socket, id));
    socket.on("stoprate", (id: unknown) => streams(broker).unsubscribe(socket, id));
  },
};

export default quotes;
