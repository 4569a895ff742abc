/*
 * Wraps SymbolFinder with a query of its own and marks each found symbol as added or not. A pick
 * goes straight to add, and nothing here closes the field or clears the query afterwards. The
 * caller's ref lands on the input, so the field can be focused from outside.
 */
import { type Ref, useState } from "react";
import { segmentOf } from "@/core/segments";
import type { Instrument } from "@/core/symbols/instruments";
import { expiryText } from "@/core/symbols/names";
import { SymbolFinder } from "@/core/symbols/SymbolFinder";
import { AddMark, type AddSymbols, useAdd } from "./AddMark";

function termsOf(symbol: Instrument): string {
  const { type } = symbol;
  const end = expiryText(symbol, "DD MMM YYYY");
  // A type without a known segment shows as it is, and an empty expiry drops the bullet as well.
  return `${segmentOf(type)?.longLabel ?? type} ${end && `• ${end}`}`;
}

/** The add field on wide windows: it stays open so that several symbols can be added in a row. */
export function AddField({ ref, ...adding }: AddSymbols & { ref: Ref<HTMLInputElement> }) {
  const [query, setQuery] = useState("");
  return (
    <SymbolFinder
      autoFocus
      inputRef={ref}
      query={query}
      onQuery={setQuery}
      label="Find a symbol to add"
      placeholder="Type symbol to add... (e.g. HDFC)"
      className="w-80! border-brand!"
      listClassName="w-96"
      title={(count) => (
        <>
          <span className="font-semibold uppercase">Global Search ({count})</span>
          <span className="uppercase">↑↓ keys</span>
        </>
      )}
      sub={termsOf}
      mark={(symbol) => <Mark symbol={symbol} adding={adding} />}
      onPick={adding.add}
    />
  );
}

/**
 * A component of its own because useAdd is a hook, which can't be called from the mark callback
 * for each symbol.
 */
function Mark({ symbol, adding }: { symbol: Instrument; adding: AddSymbols }) {
  const { busy, isAdded } = useAdd(symbol, adding);
  return (
    <span className="uppercase">
      <AddMark busy={busy} isAdded={isAdded} />
    </span>
  );
}
