import { perBroker } from "../per-broker.ts";
import { Market } from "./market.ts";

/** The whole market's ticks a second; 0 holds every price where it is, undefined keeps it calm. */
export function ticksPerSecond(): number | undefined {
  const setting = process.env.SANDBOX_TICKS_PER_SECOND;
  return setting ? Number(setting) : undefined;
}

/** The one market of a broker, which all its features share. */
export const marketOf = perBroker(() => {
  const start = Date.now();
  const clock = ticksPerSecond() === 0 ? () => start : Date.now;
  return new Market({ seed: Number(process.env.SANDBOX_SEED ?? 1), clock });
});
