import { useMemo } from "react";
import { requireAllDone, runBatch } from "@/core/api/batch";
import { submit } from "@/core/api/submit";
import { deviceStore } from "@/core/platform/storage";
import { useStoredSetting } from "@/core/platform/useStoredSetting";
import { text } from "@/core/read";
import { moveItem, type RowKey } from "@/core/table/columns";
import { addToWatchlist, removeFromWatchlist, saveWatchlistOrder } from "@/market";
import { instrumentKey, type Listing } from "../../model/instruments";
import { useTerminal } from "../../state/terminal";

const HIDDEN = "zr4Hidden";

const readIds = (stored: unknown): string[] => (Array.isArray(stored) ? stored.map(text) : []);

/** Symbols without a stored place follow the others, in their given order. */
function inOrder<T>(all: readonly T[], idOf: (one: T) => string, order: readonly string[]): T[] {
  const places = new Map(order.map((id, place) => [id, place]));
  const placeOf = (one: T) => places.get(idOf(one)) ?? order.length;
  return [...all].sort((a, b) => placeOf(a) - placeOf(b));
}

const TEXTS = { where: "your quotes", inlineError: true, network: "No connection to server" };

/** The market list as this device arranges it, and the changes to it. */
export function useQuoteList() {
  const { market, notify, showNotice, reloadMarket } = useTerminal();
  const [hidden, storeHidden] = useStoredSetting(HIDDEN, readIds);
  const [order, setOrder] = useStoredSetting("zr4Order", readIds);
  const all = useMemo(() => inOrder(market, instrumentKey, order), [market, order]);
  const quotes = useMemo(() => all.filter(({ id }) => !hidden.includes(id)), [all, hidden]);
  /** An answer may come after another change. */
  const changeHidden = (change: (ids: readonly string[]) => string[]) =>
    storeHidden(change(readIds(deviceStore.json(HIDDEN))));

  return {
    quotes,
    /** Those that can be shown again: others may have left the list meanwhile. */
    hiddenCount: all.length - quotes.length,
    showHidden: () => storeHidden([]),

    /** Resolves with whether the symbol was added. */
    async add(instrument: Listing): Promise<boolean> {
      const { id, name } = instrument;
      const { status, message } = await submit(`watch:${id}`, () => addToWatchlist(instrument), {
        ...TEXTS,
        what: `Add ${name} to your quotes`,
        refused: "Could not add symbol",
        reload: reloadMarket,
      });
      if (status === "failed") notify({ ok: false, message });
      if (status !== "done") return false;
      notify({ ok: true, message: `${name} added` });
      changeHidden((ids) => ids.filter((one) => one !== id));
      return true;
    },

    /** A symbol that is not in the watchlist is only hidden on this device. */
    async remove(ids: readonly string[]): Promise<void> {
      const chosen = quotes.filter(({ id }) => ids.includes(id));
      const watched = chosen.filter(({ isWatched }) => isWatched);
      const isSent = watched.length > 0;
      let count = "";
      const send = async () => {
        const result = await runBatch(watched, removeFromWatchlist, { atOnce: 1 });
        const removed = chosen.filter((one) => !one.isWatched || result.done.includes(one));
        changeHidden((before) => [...before, ...removed.map(instrumentKey)]);
        count = `${removed.length} symbol(s) removed`;
        return requireAllDone(
          result,
          () => count,
          ({ name }) => name,
        );
      };
      const { status, message } = await submit(`unwatch:${ids.join()}`, send, {
        ...TEXTS,
        what: `Remove ${chosen.map(({ name }) => name).join(", ")} from your quotes`,
        refused: "Could not remove symbol",
        reload: isSent ? reloadMarket : undefined,
      });
      if (status === "done") (isSent ? notify : showNotice)({ ok: true, message: count });
      if (status === "failed") notify({ ok: false, message });
    },

    /** Hidden and filtered rows are moved too. */
    move(moved: RowKey, target: RowKey) {
      const next = moveItem(all, instrumentKey, moved, target);
      const ids = next.map(instrumentKey);
      setOrder(ids);
      if (!next.every(({ isWatched }) => isWatched)) return;
      // This device keeps its order even when the backend does not.
      saveWatchlistOrder((rows) => inOrder(rows, ({ symbolId }) => text(symbolId), ids)).catch(() => {});
    },
  };
}
