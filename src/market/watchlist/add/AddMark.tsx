import { Check, Plus } from "lucide-react";
import { useAction } from "@/core/api/useAction";
import type { SymbolFields } from "@/core/symbols/record";
import { cx } from "@/core/ui/cx";
import { Spinner } from "@/core/ui/states/Spinner";
import type { Watchlist } from "../useWatchlist";

export type AddSymbols = Pick<Watchlist, "add" | "has">;

interface AddState {
  run: () => void;
  busy: boolean;
  isAdded: boolean;
}

/** Each symbol has its own busy state, so that several can be added at once. */
export function useAdd(symbol: SymbolFields, { add, has }: AddSymbols): AddState {
  const [run, busy] = useAction(() => add(symbol));
  return { run, busy, isAdded: has(symbol) };
}

/** "Add", until the symbol is in the watchlist. */
export function AddMark({ busy, isAdded }: Omit<AddState, "run">) {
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
