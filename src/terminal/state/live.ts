import { useMemo, useSyncExternalStore } from "react";
import { lastQuote, type QuoteTick, type SymbolId } from "@/core/channel/quotes";
import { useSymbolQuote } from "@/core/channel/useSymbolQuote";
import type { Position } from "@/portfolio";
import { useTerminal } from "./terminal";
import { terminalAccount } from "./useTerminalData";

const INTERVAL_MS = 250;

const listeners = new Set<() => void>();
let timer: ReturnType<typeof setInterval> | undefined;

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  timer ??= setInterval(() => {
    for (const notify of listeners) notify();
  }, INTERVAL_MS);
  return () => {
    listeners.delete(listener);
    if (listeners.size > 0) return;
    clearInterval(timer);
    timer = undefined;
  };
}

/**
 * Reads a live value four times a second and re-renders when it has changed. All callers share one timer, so prices,
 * results and totals change in the same render, whatever the tick rate.
 */
export const useSampled = <T>(read: () => T): T => useSyncExternalStore(subscribe, read);

/** A quote with the direction of each side's last move: 1, -1, or 0 before the first. */
export interface LiveQuote extends QuoteTick {
  bidDir: number;
  askDir: number;
}

const direction = (from = 0, to = 0): number => (from && to ? Math.sign(to - from) : 0);

const withDirections = (previous: LiveQuote, tick: QuoteTick): LiveQuote => ({
  ...tick,
  bidDir: direction(previous.Bid, tick.Bid) || previous.bidDir,
  askDir: direction(previous.Ask, tick.Ask) || previous.askDir,
});

export function useLiveQuote(id: SymbolId): LiveQuote {
  const latest = useMemo(() => ({ quote: { ...lastQuote(id), bidDir: 0, askDir: 0 } }), [id]);
  useSymbolQuote(id, (tick) => {
    latest.quote = withDirections(latest.quote, tick);
  });
  return useSampled(() => latest.quote);
}

/** Undefined while the position's symbol has no price. */
export function useProfit({ id }: Position): number | undefined {
  const { tally } = useTerminal();
  return useSampled(() => tally.entry(id)?.pf);
}

/** The account's live figures; undefined until both its funds and its positions have loaded. */
export function useAccount() {
  const { tally, funds, loaded } = useTerminal();
  const floating = useSampled(() => tally.getSums().total);
  return funds && loaded.positions ? terminalAccount(funds, floating) : undefined;
}
