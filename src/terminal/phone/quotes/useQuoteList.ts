import { useMemo } from "react";
import { runBatch } from "@/core/api/batch";
import { explain } from "@/core/api/request";
import { submit } from "@/core/api/submit";
import { useStoredSetting } from "@/core/platform/useStoredSetting";
import { text } from "@/core/read";
import { moveItem, type RowKey } from "@/core/table/columns";
import { addToWatchlist, removeFromWatchlist, saveWatchlistOrder } from "@/market";
import { type Instrument, instrumentKey } from "../../model/instruments";
import { useTerminal } from "../../state/terminal";

const network = "No connection to server";

const readIds = (stored: unknown): string[] => (Array.isArray(stored) ? stored.map(text) : []);

/** Symbols without a stored place follow the others, in their given order. */
function inOrder(market: readonly Instrument[], order: readonly string[]): Instrument[] {
  const places = new Map(order.map((id, place) => [id, place]));
  const placeOf = ({ id }: Instrument) => places.get(id) ?? order.length;
  return [...market].sort((a, b) => placeOf(a) - placeOf(b));
}

const deleteRow = ({ record }: Instrument) =>
  removeFromWatchlist({ symbol_id: record.id, symboltype: record.type });

/** The market list as this device arranges it, and the changes to it. */
export function useQuoteList() {
  const { market, notify, reloadMarket } = useTerminal();
  const [hidden, setHidden] = useStoredSetting("zr4Hidden", readIds);
  const [order, setOrder] = useStoredSetting("zr4Order", readIds);
  const all = useMemo(() => inOrder(market, order), [market, order]);
  const quotes = useMemo(() => all.filter(({ id }) => !hidden.includes(id)), [all, hidden]);

  async function removeAll(chosen: readonly Instrument[]) {
    const watched = chosen.filter(({ isWatched }) => isWatched);
    const { done, failed, unknown } = await runBatch(watched, deleteRow, { atOnce: 1 });
    const removed = chosen.filter((one) => !one.isWatched || done.includes(one));
    setHidden([...hidden, ...removed.map(instrumentKey)]);
    const count = `${removed.length} symbol(s) removed`;
    if (removed.length === chosen.length) notify({ ok: true, message: count });
    else {
      const texts = { refused: "Could not remove symbol", network };
      const reason = unknown.length > 0 ? network : explain(failed.at(-1)?.failure, texts);
      notify({ ok: false, message: `${count}. ${reason}` });
    }
    if (watched.length > 0) void reloadMarket();
    return {};
  }

  return {
    quotes,
    hiddenCount: hidden.length,
    showHidden: () => setHidden([]),

    /** Resolves with whether the symbol was added. */
    async add({ id, name, record }: Instrument): Promise<boolean> {
      const texts = { inlineError: true, refused: "Could not add symbol", network };
      const { status, message } = await submit(`watch:${id}`, () => addToWatchlist(record), texts);
      if (status === "failed") notify({ ok: false, message });
      if (status === "unknown" || status === "done") void reloadMarket();
      if (status !== "done") return false;
      notify({ ok: true, message: `${name} added` });
      setHidden(hidden.filter((one) => one !== id));
      return true;
    },

    remove: (ids: readonly string[]) =>
      submit("watchlist-removal", () => removeAll(quotes.filter(({ id }) => ids.includes(id)))),

    /** The backend replaces the watchlist by what it is sent, so hidden and filtered rows are sent too. */
    move(moved: RowKey, target: RowKey) {
      const next = moveItem(all, instrumentKey, moved, target);
      setOrder(next.map(instrumentKey));
      if (!next.every(({ isWatched }) => isWatched)) return;
      // This device keeps its order even when the backend does not.
      saveWatchlistOrder(next.map(({ record }) => record)).catch(() => {});
    },
  };
}
