import { type Ref, useState } from "react";
import { text } from "@/core/read";
import { segmentOf } from "@/core/segments";
import { expiryText } from "@/core/symbols/names";
import type { SymbolRecord } from "@/core/symbols/record";
import { FoundItem, SymbolFinder } from "@/core/symbols/SymbolFinder";
import { AddMark, type AddSymbols, useAdd } from "./AddMark";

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
    >
      {(symbol) => <Found key={symbol.symbol_id} symbol={symbol} adding={adding} />}
    </SymbolFinder>
  );
}

function Found({ symbol, adding }: { symbol: SymbolRecord; adding: AddSymbols }) {
  const { run, ...state } = useAdd(symbol, adding);
  const type = text(symbol.type);
  const end = expiryText(symbol, "DD MMM YYYY");
  return (
    <FoundItem
      symbol={symbol}
      sub={`${segmentOf(type)?.longLabel ?? type} ${end && `• ${end}`}`}
      mark={
        <span className="uppercase">
          <AddMark {...state} />
        </span>
      }
      onPick={run}
    />
  );
}
