/*
 * Finds a symbol by typed text and reports the pick to the trade state. The text lives in the form
 * beside the chosen symbol: typing goes through withSearch, which drops a symbol that the text no
 * longer names, and a click on a suggestion goes to chooseSymbol. With no symbols at all, the
 * field is disabled and a notice about their load stands below it.
 */
import { Autocomplete } from "@base-ui/react/autocomplete";
import { useMemo } from "react";
import { SuggestionField } from "@/core/overlay/SuggestionField";
import { givenName } from "@/core/symbols/names";
import { useSymbolLoad } from "@/core/symbols/symbols";
import { StaleNotice } from "@/core/ui/states/StaleNotice";
import { withSearch } from "./form";
import { codeOf, searchTradeSymbols } from "./symbols";
import type { ManualTradeState } from "./useManualTrade";

export function SymbolField({ trade }: { trade: ManualTradeState }) {
  const { symbols, form, setForm, chooseSymbol, variant } = trade;
  // Searches again only when the symbols or the text change, not when another field of the form
  // does.
  const found = useMemo(() => searchTradeSymbols(symbols, form.search), [symbols, form.search]);
  // A variant without this text stays silent when nothing is found. With it, the message appears
  // only once something other than spaces is typed and no symbol is chosen.
  const { noSymbols } = variant.texts;
  const load = useSymbolLoad();
  // The given name gets its own line in a suggestion only where it differs from the symbol's code.
  return (
    <div className="grid gap-1.5">
      <span className="font-medium text-muted text-xs">Symbol</span>
      <SuggestionField
        closesOnPick
        name="symbol"
        inputRef={trade.symbolField}
        label="Symbol"
        placeholder="Search symbol..."
        disabled={symbols.length === 0}
        query={form.search}
        onQuery={(search) => setForm(withSearch(form, search))}
        items={found}
        itemText={codeOf}
        itemHeight={44}
      >
        {(symbol, index) => (
          <Autocomplete.Item
            value={symbol}
            index={index}
            onClick={() => chooseSymbol(symbol)}
            className="flex h-full cursor-pointer select-none items-center gap-3 px-3 outline-none data-highlighted:bg-hover"
          >
            <span className="min-w-0 flex-1">
              <span className="block truncate font-semibold text-xs">{codeOf(symbol)}</span>
              {givenName(symbol) !== symbol.code && (
                <span className="block truncate text-2xs text-muted">{givenName(symbol)}</span>
              )}
            </span>
            <span className="shrink-0 text-2xs text-muted uppercase">{symbol.type || "N/A"}</span>
          </Autocomplete.Item>
        )}
      </SuggestionField>
      {symbols.length === 0 && <StaleNotice title="No symbols" load={load} />}
      {noSymbols && form.search.trim() && !form.symbol && found.length === 0 && (
        <p role="status" className="text-muted text-xs">
          {noSymbols}
        </p>
      )}
    </div>
  );
}
