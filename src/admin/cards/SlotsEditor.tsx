/*
 * Shows the four card slots of one account and lets a user who is not view-only change and save
 * them. Loaded slots are shown until the first change; from then on a draft in `edit` pairs the
 * slots as they were seen with the slots as wanted. Picking or removing a symbol alters only the
 * draft. Saving hands both halves to `saveCards`, reloads the settings, and then drops the draft
 * so that the loaded slots show again.
 */
import { Info, Plus, TriangleAlert, X } from "lucide-react";
import { useState } from "react";
import type { AccountRef } from "@/core/accounts/chain";
import { useSubmit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { formatTime } from "@/core/format/dates";
import { text } from "@/core/read";
import { useSession } from "@/core/session/session";
import type { Instrument } from "@/core/symbols/instruments";
import { describeCards, isSameSymbol } from "@/core/symbols/own-cards";
import { SymbolPicker } from "@/core/symbols/SymbolPicker";
import { toast } from "@/core/toast";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { RefreshButton } from "@/core/ui/controls/RefreshButton";
import { Chip } from "@/core/ui/display/Chip";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { Loading } from "@/core/ui/states/Loading";
import { saveCards } from "./actions";
import {
  type CardSettings,
  readCardSettings,
  readSlot,
  type Slots,
  segmentOffWarning,
  type WatchlistCardSlot,
} from "./slots";

const TEXTS = { refused: "Could not load", network: "Could not load" };

interface SlotsEditorProps {
  /** The Admin whose cards the top owner edits. */
  owner: AccountRef | undefined;
  onSaved?: () => void;
}

/**
 * The draft and the open picker live in state that does not follow `owner`. A caller that switches
 * owners must therefore remount this component with a key, as `WatchlistCardsEditor` does, or one
 * owner's draft would be saved under another.
 */
export function SlotsEditor({ owner, onSaved }: SlotsEditorProps) {
  const ownerId = owner?.id;
  const canEdit = useSession(({ viewOnly }) => !viewOnly);
  const load = useLoad("index_symbols_get", { owner_id: ownerId }, { read: readCardSettings, texts: TEXTS });
  /** The cards as the user saw them when he began to change them, and as he wants them. */
  const [edit, setEdit] = useState<{ seen: Slots; entered: Slots }>();
  // The position, 0 to 3, whose symbol is being picked. 0 is a real position, so compare with
  // undefined and never test for truthiness.
  const [picking, setPicking] = useState<number>();
  const [submit, isSaving] = useSubmit(`cards:${ownerId ?? "own"}`);
  const settings = load.data;
  // Hooks must stay above this early return, because React needs the same hooks on each render.
  // Settings that are already loaded keep the editor on screen even when a later reload fails.
  if (!settings)
    return load.isFirst ? <Loading /> : <LoadFailed message={load.problem} onRetry={load.reload} />;

  // While a draft exists, a reload in the background changes neither the shown slots nor the basis
  // of the comparison.
  const seen = edit?.seen ?? settings.slots;
  const slots = edit?.entered ?? seen;
  const count = slots.filter(Boolean).length;
  // Doubles as the "is there anything to save" test: when empty, Save is disabled and Undo is
  // hidden.
  const changes = describeCards(seen, slots);
  // `with` copies the array, so `seen` stays intact, the length stays four and each change gives a
  // new identity, which the check after a save relies on. Removing B from [A, B, –, –] gives [A,
  // –, –, –] as entered, with [A, B, –, –] still as seen.
  const setSlot = (place: number, slot: WatchlistCardSlot | undefined) =>
    setEdit({ seen, entered: slots.with(place, slot) });
  const startAgain = () => setEdit(undefined);
  // The Reload button discards unsaved changes at once. The reload after a save calls
  // `load.reload` directly instead, so that changes made meanwhile survive.
  const reload = () => {
    startAgain();
    return load.reload();
  };

  // A symbol may fill only one card. The slot being changed is left out of the comparison, so
  // choosing its present symbol again is accepted, while choosing the symbol of another slot only
  // shows the error.
  const pick = ({ record }: Instrument) => {
    const slot = readSlot(record);
    if (slots.some((other, place) => place !== picking && isSameSymbol(other, slot)))
      toast.error("This symbol is already in another card");
    else if (picking !== undefined) setSlot(picking, slot);
  };
  // Once saved, the sent slots become the new `seen`, so that anything changed during the request
  // is compared with what was stored. If `saveCards` throws, this step is skipped and the draft
  // stays as it was.
  const send = async () => {
    const answer = await saveCards(seen, slots, ownerId);
    setEdit((now) => now && { ...now, seen: slots });
    return answer;
  };
  const save = () =>
    submit(send, {
      what: `Change the cards of ${owner?.username ?? "your accounts"}: ${changes}`,
      where: "the cards",
      done: "Saved",
      refused: "Could not save",
      network: "Could not save",
      async reload() {
        onSaved?.();
        await load.reload();
        // Runs after the reload, so the old slots do not flash up in between. The draft is dropped
        // only if it is still the very array that was sent; a newer one stays open for another
        // save.
        setEdit((now) => (now?.entered === slots ? undefined : now));
      },
    });

  return (
    <section className="grid grid-cols-1 gap-3">
      <header className="flex items-center justify-between">
        <h2 className="font-semibold text-sm">Cards · {count} of 4</h2>
        <RefreshButton label="Reload" load={{ ...load, reload }} disabledWhileLoading />
      </header>
      <ol className="divide-y divide-line rounded-xl border border-line bg-card">
        {slots.map((slot, place) => (
          <li key={place} className="flex min-h-16 items-center gap-1 py-2 pr-1.5 pl-3">
            <span className="mr-2 grid size-6 shrink-0 place-items-center rounded-full bg-well font-semibold text-muted text-xs">
              {place + 1}
            </span>
            {slot && <SlotFacts slot={slot} warning={segmentOffWarning(slot, settings)} />}
            {canEdit && (
              <Button
                size="small"
                variant="quiet"
                icon={!slot && <Plus className="size-4" />}
                onClick={() => setPicking(place)}
              >
                {slot ? "Change" : "Add symbol"}
              </Button>
            )}
            {canEdit && slot && (
              <IconButton
                label="Remove"
                onClick={({ currentTarget }) => {
                  // This button goes with its symbol, and the one before it stays.
                  (currentTarget.previousElementSibling as HTMLElement).focus();
                  setSlot(place, undefined);
                }}
              >
                <X />
              </IconButton>
            )}
          </li>
        ))}
      </ol>
      {canEdit && (
        <div className="flex gap-2">
          <Button variant="primary" className="min-w-24" busy={isSaving} disabled={!changes} onClick={save}>
            {isSaving ? "Saving…" : "Save"}
          </Button>
          {changes && <Button onClick={startAgain}>Undo changes</Button>}
        </div>
      )}
      <div className="flex gap-2 text-muted text-sm">
        <Info aria-hidden="true" className="mt-0.5 size-4 shrink-0" />
        <p>
          <Notice hasCards={count > 0} settings={settings} />
        </p>
      </div>
      <SymbolPicker
        isOpen={picking !== undefined}
        onClose={() => setPicking(undefined)}
        onSelectSymbol={pick}
        currentSymbolId={picking === undefined ? undefined : text(slots[picking]?.symbol_id)}
        currentText="On this card"
      />
    </section>
  );
}

/**
 * An expiry is shown only for a live contract that has one, and an empty `warning` shows nothing.
 */
function SlotFacts({ slot, warning }: { slot: WatchlistCardSlot; warning: string }) {
  const { symbol, segment, expiry, isLive } = slot;
  return (
    <div className="min-w-0 flex-1 text-xs">
      <p className="flex flex-wrap items-center gap-x-2">
        <span className="wrap-anywhere font-semibold text-sm">{symbol}</span>
        {segment && <Chip>{segment.toUpperCase()}</Chip>}
      </p>
      {!isLive && <p className="text-sell">No live contract right now: card hidden until one is listed</p>}
      {isLive && expiry !== undefined && (
        <p className="text-muted">Expiry {formatTime(expiry, "DD MMM YYYY")}</p>
      )}
      {warning && (
        <p className="flex gap-1 text-sell">
          <TriangleAlert aria-hidden="true" className="mt-0.5 size-3 shrink-0" />
          {warning}
        </p>
      )}
    </div>
  );
}

/**
 * `inheritedFrom` is undefined when no upline sets cards; a record without a readable role still
 * counts as an upline, under the plain word "upline".
 */
function Notice({ hasCards, settings }: { hasCards: boolean; settings: CardSettings }) {
  const { inherited, inheritedFrom } = settings;
  const upline = inheritedFrom || "upline";
  if (hasCards) {
    return inheritedFrom === undefined
      ? "These are the cards your accounts see."
      : `These replace the cards set by your ${upline}.`;
  }
  if (inherited.length === 0)
    return "No cards are set: your accounts see no cards on top of their watchlist.";
  return (
    <>
      Right now your accounts see the cards set by your {upline}:{" "}
      <strong className="text-ink">{inherited.join(", ")}</strong>. Add your own to replace them.
    </>
  );
}
