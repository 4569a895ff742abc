/*
 * Loads the top symbols, repeats that every minute and whenever the window becomes visible, and
 * shows them as a row of cards. Those who may edit also get a button that opens the editor, which
 * saves under a lock whose name is shared with this component. The section disappears when there
 * is neither a card nor a button to show.
 */
import { Pencil, Plus } from "lucide-react";
import { useEffect, useState } from "react";
import { useSubmit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { onVisible } from "@/core/channel/channel";
import { useSession } from "@/core/session/session";
import { useBrandStyle } from "@/core/ui/brand-style";
import { useWatchlistCardsPref } from "../../cards/useWatchlistCardsPref";
import type { WatchlistItem } from "../records";
import { readTopSymbols, SLOTS } from "./records";
import { TopSymbolCard } from "./TopSymbolCard";
import { TOP_SYMBOLS_LOCK, TopSymbolEditor } from "./TopSymbolEditor";

/**
 * Defined once outside the component, so that each render hands useLoad the same object.
 */
const FIELDS = {};
const EVERY_MINUTE = 60_000;

/** The top symbols chosen by the account's upline; staff pick them here from their own watchlist. */
export function TopSymbolCards({ watchlist }: { watchlist: readonly WatchlistItem[] }) {
  const { data, reload } = useLoad("top_symbols_get", FIELDS, { read: readTopSymbols, every: EVERY_MINUTE });
  // What onVisible returns serves as the effect's cleanup, and a new reload function leads to a
  // new registration.
  useEffect(() => onVisible(reload), [reload]);
  const { accentInk } = useBrandStyle();
  const [isWanted] = useWatchlistCardsPref();
  const [isEditing, setEditing] = useState(false);
  // Watches the lock that the editor submits under, to disable the button while a save is running.
  const [, isSaving] = useSubmit(TOP_SYMBOLS_LOCK);
  const viewOnly = useSession((session) => session.viewOnly);
  if (!data) return null;
  const { symbols } = data;
  // The backend's permission is not enough: a view-only login sees the cards without the button.
  const mayEdit = data.mayEdit && !viewOnly;
  // The preference hides the cards only. The editor below still receives the full list, so hidden
  // cards are not lost when it saves.
  const shown = isWanted ? symbols.slice(0, SLOTS.length) : [];
  if (!shown.length && !mayEdit) return null;
  return (
    <section aria-label="Top symbols" className="shrink-0 px-3 pb-2">
      {shown.length > 0 && (
        <div className="grid grid-cols-4 gap-2">
          {shown.map((symbol) => (
            <TopSymbolCard key={`${symbol.slot} ${symbol.symbol_id}`} symbol={symbol} />
          ))}
        </div>
      )}
      {mayEdit && (
        <button
          type="button"
          disabled={isSaving}
          onClick={() => setEditing(true)}
          style={{ color: accentInk, borderColor: accentInk }}
          className={
            shown.length
              ? "ml-auto flex h-8 items-center gap-1.5 font-semibold text-xs"
              : "flex h-[74px] w-full items-center justify-center gap-2 rounded-xl border border-dashed font-semibold text-sm"
          }
        >
          {shown.length ? <Pencil className="size-3.5" /> : <Plus className="size-4" />}
          {shown.length ? "Edit top symbols" : "Set 4 top symbols for your users"}
        </button>
      )}
      {mayEdit && (
        <TopSymbolEditor
          open={isEditing}
          symbols={symbols}
          watchlist={watchlist}
          onClose={() => setEditing(false)}
        />
      )}
    </section>
  );
}
