import { useEffect, useMemo } from "react";
import { useStore } from "zustand";
import { useLoad } from "@/core/api/useLoad";
import { deviceStore } from "@/core/platform/storage";
import { isRecord, text } from "@/core/read";
import { isNextOf, symbolName } from "@/core/symbols/names";
import { readWatchedSymbols, type SymbolFields, symbolIdOf, WATCHLIST } from "@/core/symbols/record";
import { chartSymbol, findSymbol, setChartSymbol, symbolAll } from "@/core/symbols/symbols";

const ID_KEY = "active_chart_symbol_id";
const NAME_KEY = "active_chart_symbol_name";
const HAND_OFF_MS = 600;

/** Stores the symbol that the chart opens with next time. */
export function rememberChartSymbol(symbol: SymbolFields): void {
  deviceStore.set(ID_KEY, symbolIdOf(symbol));
  deviceStore.set(NAME_KEY, symbolName(symbol));
}

let lastHandOff: unknown;

/** A host page and the order panel hand a symbol over in `window.symboldata`. Each record is taken once. */
function takeHandOff(): void {
  const record: unknown = window.symboldata;
  if (record !== lastHandOff && isRecord(record) && symbolIdOf(record)) setChartSymbol(record);
  lastHandOff = record;
}

/**
 * The charted symbol: the one handed over, else the one charted last. A position or a stored id says little of its
 * symbol, so the record is completed from the symbol lists, else from the watchlist. For an expired contract comes the
 * one of its name from the watchlist.
 */
export function useScreenSymbol(): SymbolFields | undefined {
  const handed = useStore(chartSymbol, ({ symbol }) => (symbolIdOf(symbol) ? symbol : undefined));
  const id = symbolIdOf(handed) || (deviceStore.get(ID_KEY) ?? "");
  useStore(symbolAll);
  const listed = findSymbol(id);
  const { data: watchlist } = useLoad("watchlist", WATCHLIST, {
    read: readWatchedSymbols,
    when: id !== "" && !listed,
  });
  const known = listed ?? watchlist?.find((item) => text(item.symbol_id) === id);

  const symbol = useMemo((): SymbolFields | undefined => {
    if (!id) return undefined;
    const given = Object.entries(handed ?? {}).filter(([, value]) => text(value) !== "");
    const merged: SymbolFields = { ...known, ...Object.fromEntries(given) };
    const name = symbolName(merged) || (handed ? "" : (deviceStore.get(NAME_KEY) ?? ""));
    return { ...merged, symbol_id: id, symbol_display: name, type: known?.type ?? merged.type };
  }, [id, handed, known]);

  // Where the next contract is listed and this one is not, it has expired.
  const next =
    symbol && !known
      ? watchlist?.find((item) => isNextOf(symbol, item) && findSymbol(item.symbol_id))
      : undefined;
  useEffect(() => {
    if (next) setChartSymbol(next);
    else if (symbol) rememberChartSymbol(symbol);
  }, [symbol, next]);

  useEffect(() => {
    takeHandOff();
    const timer = setInterval(takeHandOff, HAND_OFF_MS);
    return () => clearInterval(timer);
  }, []);
  return symbol;
}
