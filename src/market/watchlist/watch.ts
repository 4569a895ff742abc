import { Refusal } from "@/core/api/request";
import { submit } from "@/core/api/submit";
import { text } from "@/core/read";
import { emit } from "@/core/signals";
import type { Instrument } from "@/core/symbols/instruments";
import { addToWatchlist } from "./actions";
import { identityOf, titleOf } from "./records";

/** The backend refuses a duplicate with a specific message. */
const isDuplicate = (failure: unknown): boolean =>
  failure instanceof Refusal &&
  /already|(?<!not )exist/i.test(text(failure.answer.message) || text(failure.answer.msg));

/** Each symbol has its own lock, so that several can be added at once. */
export const watchLock = (symbol: Instrument): string => `watch:${identityOf(symbol)}`;

/** Adds a symbol to the watchlist. True when it is there now, be it for longer. */
export async function watch(symbol: Instrument): Promise<boolean> {
  const send = () =>
    addToWatchlist(symbol).catch((failure: unknown) => {
      if (isDuplicate(failure)) return {};
      throw failure;
    });
  const { status } = await submit(watchLock(symbol), send, {
    what: `Add ${titleOf(symbol)} to your watchlist`,
    where: "your watchlist",
    refused: "The symbol was not added",
  });
  if (status === "done" || status === "unknown") emit("watchlist_changed");
  return status === "done";
}
