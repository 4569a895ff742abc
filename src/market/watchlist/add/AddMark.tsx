/*
 * Gives the add controls their shared state and their shared look. useAdd ties a symbol to its
 * lock and to the watchlist, and AddMark draws the result.
 */
import { Check, Plus } from "lucide-react";
import { useSubmit } from "@/core/api/submit";
import type { Instrument } from "@/core/symbols/instruments";
import { cx } from "@/core/ui/cx";
import { Spinner } from "@/core/ui/states/Spinner";
import type { Watchlist } from "../useWatchlist";
import { watchLock } from "../watch";

export type AddSymbols = Pick<Watchlist, "add" | "has">;

interface AddState {
  run: () => void;
  busy: boolean;
  isAdded: boolean;
}

export function useAdd(symbol: Instrument, { add, has }: AddSymbols): AddState {
  // Only the busy flag is taken from the lock; adding itself goes through add.
  const [, busy] = useSubmit(watchLock(symbol));
  return { run: () => void add(symbol), busy, isAdded: has(symbol) };
}

/** "Add", until the symbol is in the watchlist. */
export function AddMark({ busy, isAdded }: Omit<AddState, "run">) {
  // Icon and text are chosen separately: busy swaps just the icon, while the text follows isAdded.
  return (
    <span
      className={cx(
        "inline-flex h-7 shrink-0 items-center gap-1 rounded-full px-2.5 text-xs font-semibold [&_svg]:size-3.5",
        isAdded
          ? "bg-[color-mix(in_srgb,var(--buy-fill)_12%,var(--surface))] text-buy"
          : "bg-brand text-on-brand",
      )}
    >
      {busy ? <Spinner /> : isAdded ? <Check /> : <Plus />}
      {isAdded ? "Added" : "Add"}
    </span>
  );
}
