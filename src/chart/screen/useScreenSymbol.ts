import { useEffect, useMemo } from "react";
import { useStore } from "zustand";
import { useLoad } from "@/core/api/useLoad";
import { deviceStore } from "@/core/platform/storage";
import { isRecord, text } from "@/core/read";
import {
  completeInstrument,
  type Instrument,
  readInstrument,
  readWatchedSymbols,
  WATCHLIST,
} from "@/core/symbols/instruments";
import { isNextOf } from "@/core/symbols/names";
import { chartSymbol, findSymbol, setChartSymbol, symbolAll } from "@/core/symbols/symbols";

const ID_KEY = "active_chart_symbol_id";
const NAME_KEY = "active_chart_symbol_name";
const HAND_OFF_MS = 600;

/** A host page may hand over a symbol that carries its id as `id`. */
const idOf = (symbol: Instrument | undefined): string => text(symbol?.symbolId) || text(symbol?.record.id);

/** Stores the symbol that the chart opens with next time. */
export function rememberChartSymbol(symbol: Instrument): void {
  deviceStore.set(ID_KEY, idOf(symbol));
  deviceStore.set(NAME_KEY, symbol.name);
}

/** A host page and the order panel hand a symbol over in `window.symboldata`. */
function takeHandOff(): void {
  const record = window.symboldata;
  if (!isRecord(record) || record === chartSymbol.getState().symbol?.record) return;
  const symbol = readInstrument(record);
  if (idOf(symbol)) setChartSymbol(symbol);
}

/**
 * The charted symbol: the one handed over, else the one charted last. A position or a stored id says little of its
 * symbol, so the record is completed from the symbol lists, else from the watchlist. For an expired contract comes the
 * one of its name from the watchlist.
 */
export function useScreenSymbol(): Instrument | undefined {
  const handed = useStore(chartSymbol, ({ symbol }) => (idOf(symbol) ? symbol : undefined));
  const id = idOf(handed) || (deviceStore.get(ID_KEY) ?? "");
  useStore(symbolAll);
  const listed = findSymbol(id);
  const { data: watchlist } = useLoad("watchlist", WATCHLIST, {
    read: readWatchedSymbols,
    when: id !== "" && !listed,
  });
  const known = listed ?? watchlist?.find((item) => text(item.symbolId) === id);

  const symbol = useMemo(() => {
    if (!id) return undefined;
    const { name, record } = completeInstrument(handed?.record ?? {}, known);
    return readInstrument({
      ...record,
      symbol_id: id,
      symbol_display: name || (handed ? "" : (deviceStore.get(NAME_KEY) ?? "")),
      type: known?.record.type ?? record.type,
    });
  }, [id, handed, known]);

  // Where the next contract is listed and this one is not, it has expired.
  const next =
    symbol && !known
      ? watchlist?.find((item) => isNextOf(symbol, item) && findSymbol(item.symbolId))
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
