import { useLayoutEffect, useState } from "react";
import { createStore } from "zustand";
import { Tally } from "@/core/valuation/tally";
import { useAccountValuation } from "@/core/valuation/useLiveValuation";
import type { PlEntry } from "./entries";
import { figuresOf, type PlFigures, sumFigures } from "./figures";

/** The live figures of a screen. Rows, totals and documents only read it. */
export interface LiveBook {
  /** Notifies rows and totals together, however many positions have moved. */
  subscribe: (listener: () => void) => () => void;
  liveOf: (entry: PlEntry) => number;
  figuresOf: (entry: PlEntry) => PlFigures;
  totals: () => PlFigures;
}

/** An account with hundreds of positions changes in every frame, which nobody can read and which costs a table layout. */
const UPDATE_INTERVAL = 100;

function createBook() {
  const tally = new Tally();
  const totals = createStore(() => sumFigures([]));
  const liveOf = ({ id }: PlEntry) => tally.entry(id)?.pf ?? 0;
  const book: LiveBook = {
    subscribe: totals.subscribe,
    liveOf,
    figuresOf: (entry) => figuresOf(entry, liveOf(entry)),
    totals: totals.getState,
  };
  return { tally, totals, book };
}

/** Values all entries, whether or not their rows are rendered. The returned object is stable. */
export function useLiveBook(entries: readonly PlEntry[]): LiveBook {
  const [{ tally, totals, book }] = useState(createBook);
  useAccountValuation(tally, entries);
  useLayoutEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const update = () => {
      timer = undefined;
      totals.setState(sumFigures(entries.map(book.figuresOf)), true);
    };
    update();
    const unsubscribe = tally.subscribeToSums(() => {
      timer ??= setTimeout(update, UPDATE_INTERVAL);
    });
    return () => {
      unsubscribe();
      clearTimeout(timer);
    };
  }, [entries, tally, totals, book]);
  return book;
}
