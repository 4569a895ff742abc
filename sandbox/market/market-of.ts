import { perBroker } from "../server/per-broker.ts";
import { Market } from "./market.ts";

/** The broker's market, shared by all features. */
export const marketOf = perBroker(({ settings }) => {
  const { seed, ticksPerSecond } = settings.market;
  const start = Date.now();
  return new Market({ seed, clock: ticksPerSecond === 0 ? () => start : Date.now });
});
