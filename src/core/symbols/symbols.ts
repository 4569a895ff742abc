import { useEffect, useLayoutEffect, useState } from "react";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { whenLoadsSettle } from "../api/cache";
import type { AnswerOf } from "../api/contract";
import type { SymbolFields } from "../api/records";
import { type Load, useLoad } from "../api/useLoad";
import { useNewDay } from "../period/useNewDay";
import { type List, text } from "../read";
import { SEGMENTS, type SymbolList } from "../segments";
import { onSessionEnd } from "../session/session";
import { emit } from "../signals";
import { type Instrument, readInstruments } from "./instruments";

/** The lists of the `symbols` response under their own names. */
type SymbolLists = Readonly<Record<string, readonly Instrument[]>>;

const LISTS: SymbolList[] = [...SEGMENTS.map(({ storeList }) => storeList), "indexArray"];
const empty: SymbolLists = Object.fromEntries(LISTS.map((list) => [list, []]));

export const symbolAll = createStore<SymbolLists>(() => empty);
onSessionEnd(() => symbolAll.setState(empty, true));

export function setSymbol(lists: { [L in SymbolList]?: List<SymbolFields> }): void {
  symbolAll.setState(Object.fromEntries(LISTS.map((list) => [list, readInstruments(lists[list])])), true);
}

const none: readonly Instrument[] = [];

/** The symbols of one store list, such as `live_symbol_nse`. */
export const useSymbols = (storeList: string): readonly Instrument[] =>
  useStore(symbolAll, (lists) => lists[storeList] ?? none);

let indexed: SymbolLists | undefined;
let byId = new Map<string, Instrument>();

/** Looks up the symbol of a position, an order or a stored id. */
export function findSymbol(id: unknown): Instrument | undefined {
  const lists = symbolAll.getState();
  if (lists !== indexed) {
    byId = new Map(
      LISTS.flatMap((list) => (lists[list] ?? []).map((symbol) => [text(symbol.symbolId), symbol])),
    );
    indexed = lists;
  }
  return byId.get(text(id));
}

/** The symbol that the chart shows. Set it before navigating to "/Chart"; an open chart follows it. */
export const chartSymbol = createStore<{ symbol?: Instrument }>(() => ({}));
onSessionEnd(() => {
  chartSymbol.setState({}, true);
  clearHandOff();
});

export function setChartSymbol(symbol: Instrument): void {
  chartSymbol.setState({ symbol });
  window.symboldata = symbol.record;
}

/** Removes the symbol and the side that `window` shares with a host page. */
export function clearHandOff(): void {
  delete window.symboldata;
  delete window.symboldata_buy_sell;
}

/** How the symbol lists are loading, for views whose list is empty. */
type SymbolLoad = Pick<Load<unknown>, "isFirst" | "isLoading" | "failure" | "problem" | "reload">;

const symbolLoad = createStore<SymbolLoad>(() => ({
  isFirst: false,
  isLoading: false,
  failure: null,
  problem: "",
  reload: async () => {},
}));
export const useSymbolLoad = (): SymbolLoad => useStore(symbolLoad);

/** The lists take megabytes: on a slow line they would hold up what the first screen shows. */
const LONGEST_WAIT = 2000;

const OPTIONS = {
  read: (answer: AnswerOf<"symbols">) => answer,
  texts: { network: "Network Error: Could not load market symbols" },
};

/** Loads the symbol lists after the screen's own data; a failed load leaves them as they were. */
export function SymbolLoader(): null {
  const [isTurn, setTurn] = useState(false);
  useEffect(() => whenLoadsSettle(() => setTurn(true), LONGEST_WAIT), []);
  const load = useLoad("symbols", {}, { ...OPTIONS, when: isTurn });
  const { data, isFirst, isLoading, failure, problem, reload } = load;
  // Contracts have expired, here and in the watchlist.
  useNewDay(() => {
    void reload();
    emit("watchlist_changed");
  });
  useLayoutEffect(() => {
    const isWaiting = !isTurn || isFirst;
    symbolLoad.setState({ isFirst: isWaiting, isLoading: isWaiting || isLoading, failure, problem, reload });
  }, [isTurn, isFirst, isLoading, failure, problem, reload]);
  useLayoutEffect(() => {
    if (data) setSymbol(data);
  }, [data]);
  return null;
}
