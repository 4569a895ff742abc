/*
 * Lets staff fill, replace or clear the four cards in a bottom sheet and then save them together.
 * The sheet switches between the four tiles and a list of watchlist rows for the tile being
 * filled. Two sets of slots carry the work: the one the editing started from and the one chosen
 * now. Their difference is described to the user and passed to the save, and nothing is sent while
 * they match.
 */
import { X } from "lucide-react";
import { useState } from "react";
import { NoLongerTrue } from "@/core/api/own-changes";
import { useSubmit } from "@/core/api/submit";
import { BottomSheet } from "@/core/overlay/BottomSheet";
import { useCloseWhenSent } from "@/core/overlay/useCloseWhenSent";
import { text } from "@/core/read";
import { termText } from "@/core/symbols/names";
import { describeCards } from "@/core/symbols/own-cards";
import { Button } from "@/core/ui/controls/Button";
import { saveTopSymbols } from "../actions";
import type { WatchlistItem } from "../records";
import { bySlot, SLOTS, type TopSymbol } from "./records";

interface TopSymbolEditorProps {
  open: boolean;
  symbols: readonly TopSymbol[];
  watchlist: readonly WatchlistItem[];
  onClose: () => void;
}

/**
 * The cards component uses the same name to learn of a running save.
 */
export const TOP_SYMBOLS_LOCK = "top-symbols";

/** Chooses the four cards that the accounts below see. Each opening starts from what is saved. */
export function TopSymbolEditor({ open, symbols, watchlist, onClose }: TopSymbolEditorProps) {
  // The starting point for comparison. It stays as it was while the user edits, even if a reload
  // brings new symbols in the meantime.
  const [opened, setOpened] = useState(() => bySlot(symbols));
  const [chosen, setChosen] = useState(opened);
  // The slot being filled, from 1 to 4; undefined shows the tiles.
  const [picking, setPicking] = useState<number>();
  const [wasOpen, setWasOpen] = useState(open);
  // Runs during render when the sheet opens or closes, so React renders again with the fresh slots
  // before anything old is painted. Recording the new open value is what ends this; without it
  // every render would start another.
  if (open !== wasOpen) {
    const saved = bySlot(symbols);
    setWasOpen(open);
    setOpened(saved);
    setChosen(saved);
    setPicking(undefined);
  }
  // Slots count from 1 and the array from 0, so put(3, symbol) writes index 2. Without a symbol
  // the slot becomes empty. The with method returns a copy, which matters because opened and
  // chosen start out as the same array.
  const put = (slot: number, symbol?: TopSymbol) => {
    setChosen((before) => before.with(slot - 1, symbol));
    setPicking(undefined);
  };
  const [submit, isSaving] = useSubmit(TOP_SYMBOLS_LOCK);
  const closeWhenSent = useCloseWhenSent(onClose, chosen);
  const save = async () => {
    // An empty description means that nothing differs, so the sheet closes without a request.
    const changes = describeCards(opened, chosen);
    if (!changes) return onClose();
    const close = closeWhenSent();
    const send = async () => {
      const answer = await saveTopSymbols(opened, chosen);
      // Moves the starting point to what was just sent; if saveTopSymbols throws, it stays. Here
      // chosen is the value from the moment of the press, so an edit made during the request still
      // counts as a change at the next save.
      setOpened(chosen);
      return answer;
    };
    const outcome = await submit(send, {
      what: `Change the top symbols of your users: ${changes}`,
      where: "the cards above the watchlist",
      done: "Saved",
      refused: "Could not save",
      reload: ["top_symbols_get"],
    });
    // A failure of the kind NoLongerTrue closes the sheet, as success and an unknown result do.
    // After any other outcome it stays open with the choice kept, so the user can try again.
    const { status } = outcome;
    // The cards behind it show what is there today.
    const isOutdated = status === "failed" && outcome.failure instanceof NoLongerTrue;
    if (status === "done" || status === "unknown" || isOutdated) close();
  };
  return (
    <BottomSheet
      open={open}
      onClose={onClose}
      title="Top symbols"
      subtitle="Your users see these 4 cards"
      footer={
        <Button variant="primary" size="large" busy={isSaving} onClick={save}>
          {isSaving ? "Saving…" : "Save for my users"}
        </Button>
      }
    >
      {picking === undefined ? (
        <div className="grid grid-cols-2 gap-3">
          {SLOTS.map((slot) => (
            <SlotTile
              key={slot}
              slot={slot}
              symbol={chosen[slot - 1]}
              onPick={() => setPicking(slot)}
              onClear={() => put(slot)}
            />
          ))}
        </div>
      ) : (
        <div className="-mx-2 max-h-[50dvh] overflow-y-auto">
          <button
            type="button"
            onClick={() => setPicking(undefined)}
            className="h-10 px-2 font-semibold text-brand text-sm"
          >
            ‹ Back · Card {picking}
          </button>
          {!watchlist.length && (
            <p className="px-2 py-6 text-center text-muted text-sm">Add scripts to your watchlist first.</p>
          )}
          {watchlist.map((item) => (
            <button
              key={item.id}
              type="button"
              onClick={() => put(picking, topSymbolOf(item, picking))}
              className="flex h-11 w-full items-center justify-between gap-3 rounded-lg px-2 text-left text-sm hover:bg-hover"
            >
              <span className="truncate font-semibold uppercase">{item.name}</span>
              <span className="shrink-0 text-muted text-xs">{termText(item, "DD-MMM")}</span>
            </button>
          ))}
        </div>
      )}
    </BottomSheet>
  );
}

/**
 * Turns a watchlist row into a card for the given slot. The expiry date comes from the row's
 * underlying record and becomes text, as in the cards that the backend delivers.
 */
const topSymbolOf = (item: WatchlistItem, slot: number): TopSymbol => ({
  slot,
  symbol_id: item.symbolId,
  symbol: item.name,
  type: item.type,
  expiry_date: text(item.record.expiry_date),
});

interface SlotTileProps {
  slot: number;
  symbol: TopSymbol | undefined;
  onPick: () => void;
  onClear: () => void;
}

/**
 * The clear button lies over the tile as its sibling, because HTML allows no button inside
 * another. This also keeps a press on it from opening the picker.
 */
function SlotTile({ slot, symbol, onPick, onClear }: SlotTileProps) {
  return (
    <div className="relative">
      <button
        type="button"
        onClick={onPick}
        className="grid min-h-16 w-full content-center gap-0.5 rounded-xl border border-line bg-surface px-3.5 text-left"
      >
        <span className="text-muted text-xs">Card {slot}</span>
        {symbol ? (
          <span className="truncate pr-6 font-semibold text-sm uppercase">{symbol.symbol}</span>
        ) : (
          <span className="font-semibold text-brand text-sm">+ Choose</span>
        )}
      </button>
      {symbol && (
        <button
          type="button"
          aria-label="Clear"
          onClick={onClear}
          className="absolute top-0 right-0 grid size-10 place-items-center text-muted"
        >
          <X className="size-4" />
        </button>
      )}
    </div>
  );
}
