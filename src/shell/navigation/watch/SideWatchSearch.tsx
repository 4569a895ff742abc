/*
 * Ties the symbol finder to a query that the caller owns, so the same text can filter the caller's
 * list. Picking a symbol adds it through `watch`, and the finder is busy until that answers.
 */
import { Plus } from "lucide-react";
import { type Dispatch, type SetStateAction, useState } from "react";
import type { Instrument } from "@/core/symbols/instruments";
import { termText } from "@/core/symbols/names";
import { SymbolFinder } from "@/core/symbols/SymbolFinder";
import { watch } from "@/market";

interface SideWatchSearchProps {
  query: string;
  onQuery: Dispatch<SetStateAction<string>>;
}

/** Filters the list below, and finds symbols to add to it. */
export function SideWatchSearch({ query, onQuery }: SideWatchSearchProps) {
  const [isAdding, setAdding] = useState(false);
  // `query` is the text at the time of the pick. If "gold" has become "gold m" by the time the
  // symbol is added, the two differ and the new text is kept. A falsy answer leaves the text as it
  // is.
  const add = async (symbol: Instrument) => {
    setAdding(true);
    // What was typed meanwhile stays.
    if (await watch(symbol)) onQuery((now) => (now === query ? "" : now));
    setAdding(false);
  };
  return (
    <SymbolFinder
      query={query}
      onQuery={onQuery}
      busy={isAdding}
      label="Search symbols"
      placeholder="Search e.g. NIFTY, CRUDEOIL"
      className="[&_input]:placeholder:text-dense"
      title={(count) => `Instruments Found (${count})`}
      sub={(symbol) => termText(symbol, "DD MMM", "Spot Price")}
      mark={() => <Plus aria-hidden="true" className="size-4 shrink-0 text-brand" />}
      onPick={add}
    />
  );
}
