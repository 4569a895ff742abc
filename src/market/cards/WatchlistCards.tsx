/*
 * Loads the viewer's watchlist cards and lays them out as a grid or as tiles in a strip. The cards
 * are fetched again every minute, when the page becomes visible, when the window gains focus and
 * after the editor saves. What appears depends on the viewer's own preference and on whether the
 * viewer may edit: an editor keeps the edit button even with no cards to show.
 */
import { Pencil, Plus } from "lucide-react";
import { type ComponentType, useEffect, useRef, useState } from "react";
import type { AnswerOf } from "@/core/api/contract";
import { toastFailure } from "@/core/api/request";
import { useLoad } from "@/core/api/useLoad";
import { onVisible } from "@/core/channel/channel";
import { useWindowFocus } from "@/core/device/useWindowFocus";
import { LazyBoundary } from "@/core/lazy";
import { Dialog } from "@/core/overlay/Dialog";
import { records } from "@/core/read";
import { STAFF } from "@/core/roles";
import { useMayAct } from "@/core/session/session";
import { type Instrument, readInstrument } from "@/core/symbols/instruments";
import { Button } from "@/core/ui/controls/Button";
import { Loading } from "@/core/ui/states/Loading";
import { Skeleton } from "@/core/ui/states/Skeleton";
import { useWatchlistCardsPref } from "./useWatchlistCardsPref";
import { WatchlistCard } from "./WatchlistCard";

/**
 * A constant, so that each render passes the same object to the loader.
 */
const FIELDS = {};
const EVERY_MINUTE = 60_000;
const MOST = 4;
/**
 * One shared empty list, which keeps its identity from render to render.
 */
const NONE: Instrument[] = [];

/**
 * Cuts the list to four before reading any card. An empty expiry_date falls back to expiry just as
 * a missing one does.
 */
const readCards = ({ index }: AnswerOf<"index">) =>
  records(index)
    .slice(0, MOST)
    .map((card) => readInstrument({ ...card, expiry_date: card.expiry_date || card.expiry }));

/** The viewer's cards. Only the first refusal is toasted; later ones keep the cards shown. */
function useCards() {
  const {
    data = NONE,
    isFirst,
    failure,
    reload,
  } = useLoad("index", FIELDS, { read: readCards, every: EVERY_MINUTE });
  // What onVisible returns is the effect's cleanup.
  useEffect(() => onVisible(reload), [reload]);
  useWindowFocus(reload);
  // Set once the first load has ended, whether it succeeded or failed. A ref suffices, since
  // nothing drawn depends on it.
  const isOver = useRef(false);
  useEffect(() => {
    // After a successful first load, later failures stay silent as well, because the flag is
    // already set.
    if (isFirst || isOver.current) return;
    isOver.current = true;
    if (failure) toastFailure(failure, { network: "" });
  }, [isFirst, failure]);
  return { cards: data, isFirst, reload };
}

interface WatchlistCardsProps {
  /** A row of its own, or the end of a row of other tiles. */
  layout?: "grid" | "strip";
  /** The editor in which staff choose the cards; without it they are read-only. */
  Editor?: ComponentType<{ onSaved: () => void }>;
}

/** Up to four symbols that an upline shows to everybody below it. */
export function WatchlistCards({ layout = "strip", Editor }: WatchlistCardsProps) {
  const { cards, isFirst, reload } = useCards();
  const [isWanted] = useWatchlistCardsPref();
  // Takes both the staff role and an editor passed in by the page; staff on a page without one
  // only look.
  const isEditor = useMayAct(STAFF) && Editor !== undefined;
  const [isEditing, setEditing] = useState(false);
  const isGrid = layout === "grid";
  // A viewer who hid the cards gets no placeholders for them.
  const isLoading = isWanted && isFirst;
  const shown = isWanted ? cards : NONE;
  // Stands below all the hooks, since React needs them to run in the same order on every render,
  // including those that show nothing.
  if (!isLoading && !shown.length && !isEditor) return null;

  // Looks at the loaded cards and not at the shown ones, so an editor who hid them is offered
  // "Edit" and not "Add cards".
  const hasCards = isLoading || cards.length > 0;
  // Sets the size of the grid: at least two columns, and 200 pixels of width for each card, so
  // four cards take up to 800 pixels.
  const count = isLoading ? MOST : shown.length;
  const list = isLoading
    ? Array.from({ length: MOST }, (_, index) => (
        <Skeleton key={index} className={isGrid ? "h-16.25 rounded-xl" : "h-auto w-36 rounded-xl"} />
      ))
    : shown.map((item) => <WatchlistCard key={item.symbolId} item={item} compact={isGrid} />);
  // The button goes into the header of the grid, but stands as a tile before the cards in a strip.
  const edit = isEditor && (
    <Button
      size="small"
      icon={hasCards ? <Pencil className="size-3.5" /> : <Plus className="size-4" />}
      title="Choose the cards your accounts see on top of the watchlist"
      className={isGrid ? undefined : "h-auto! self-stretch border-dashed"}
      onClick={() => setEditing(true)}
    >
      {!hasCards ? "Add cards" : isGrid ? "Edit" : "Edit cards"}
    </Button>
  );
  return (
    <>
      {isGrid ? (
        <section aria-label="Watchlist cards" className="shrink-0 px-3 py-2">
          {edit && (
            <header className="mb-2 flex items-center justify-between gap-3 font-semibold text-muted text-xs uppercase">
              Watchlist cards{!isWanted && " (hidden for you)"}
              {edit}
            </header>
          )}
          <div
            className="grid gap-2"
            style={{
              gridTemplateColumns: `repeat(${Math.max(2, count)}, minmax(0, 1fr))`,
              maxWidth: count * 200,
            }}
          >
            {list}
          </div>
        </section>
      ) : (
        <>
          {edit}
          {list}
        </>
      )}
      {Editor && (
        <Dialog
          open={isEditing}
          onClose={() => setEditing(false)}
          title="Watchlist cards"
          className="max-h-[86dvh]! max-w-[540px]"
        >
          <LazyBoundary fallback={<Loading />}>
            <Editor onSaved={reload} />
          </LazyBoundary>
        </Dialog>
      )}
    </>
  );
}
