/*
 * Asks the user which of the given bills to download. The dialog keeps the included bills in one
 * set that starts full, and the checkboxes, Select All and Ignore All each replace that set with a
 * new one. The search only narrows the rows on show: the set, the counts and the answer still
 * cover the whole list. Download answers with the given list filtered by the set, while Cancel and
 * closing answer with nothing.
 */
import { useState } from "react";
import { ask } from "@/core/overlay/ask";
import { Dialog } from "@/core/overlay/Dialog";
import { useSearch } from "@/core/table/useSearch";
import { VirtualList } from "@/core/table/VirtualList";
import { Button } from "@/core/ui/controls/Button";
import { Checkbox } from "@/core/ui/controls/Checkbox";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { TONE_TEXT, toneOf } from "@/core/ui/tones";
import { billAmount } from "../amounts";
import { billKey, type WeeklyBill } from "../bills";

/** The bills that the user keeps, in their given order; undefined when the dialog is dismissed. */
export const askWhichBills = (bills: readonly WeeklyBill[]) =>
  ask<WeeklyBill[]>((isOpen, answer) => <BatchSelection bills={bills} isOpen={isOpen} answer={answer} />);

interface BatchSelectionProps {
  bills: readonly WeeklyBill[];
  isOpen: boolean;
  /**
   * Called without an argument when the dialog is dismissed.
   */
  answer: (chosen?: WeeklyBill[]) => void;
}

/**
 * Defined outside the component, so useSearch gets the same function on every render.
 */
const searchFields = ({ owner }: WeeklyBill) => [owner.name, owner.username, owner.id];

function BatchSelection({ bills, isOpen, answer }: BatchSelectionProps) {
  // Filled on the first render only. The set holds the bill objects themselves, so a bill counts
  // as included by identity and not by its billKey; rows and bills have to share the same objects.
  const [included, setIncluded] = useState<ReadonlySet<WeeklyBill>>(() => new Set(bills));
  const { rows, query, setQuery } = useSearch(bills, searchFields);
  // Counts bills that the search hides as well: with 5 bills and 3 in the set, 2 are ignored
  // whatever the query is.
  const ignored = bills.length - included.size;
  const toggle = (bill: WeeklyBill) => {
    // React compares state by identity, so changing the old set in place would not render the list
    // again.
    const next = new Set(included);
    // delete tells whether the bill was in the set, so one call both tests and removes it; the
    // bill is added only when it was absent.
    if (!next.delete(bill)) next.add(bill);
    setIncluded(next);
  };
  // Download is disabled while the set is empty, so an answer from it holds at least one bill,
  // also when the search hides the included ones. Select All and Ignore All act on the full list,
  // not just on the rows found.
  return (
    <Dialog
      open={isOpen}
      onClose={() => answer()}
      sheetOnPhones
      title="Select Users for Bill Download"
      subtitle="Uncheck any user you want to ignore for bill generation"
      footer={
        <>
          <span className="self-center whitespace-nowrap text-muted text-xs max-sm:hidden">
            {included.size} of {bills.length} selected
          </span>
          <Button onClick={() => answer()}>Cancel</Button>
          <Button
            variant="primary"
            disabled={included.size === 0}
            onClick={() => answer(bills.filter((bill) => included.has(bill)))}
          >
            Download ({included.size})
          </Button>
        </>
      }
    >
      <SearchBox
        className="mt-0.5"
        label="Search by username, name or ID..."
        value={query}
        onChange={setQuery}
      />
      <div className="my-2 flex flex-wrap items-center gap-1.5">
        <Button size="small" onClick={() => setIncluded(new Set(bills))}>
          Select All
        </Button>
        <Button size="small" className="mr-auto" onClick={() => setIncluded(new Set())}>
          Ignore All
        </Button>
        <span className="flex gap-1.5">
          <Badge tone="buy">{included.size} Included</Badge>
          {ignored > 0 && <Badge tone="sell">{ignored} Ignored</Badge>}
        </span>
      </div>
      <div className="h-[40dvh] overflow-y-auto overscroll-contain rounded-xl border border-line">
        {rows.length === 0 ? (
          <EmptyState title={`No users found matching "${query}"`} />
        ) : (
          <VirtualList items={rows} itemKey={billKey} height={57}>
            {(bill) => <Entry bill={bill} isIncluded={included.has(bill)} onToggle={() => toggle(bill)} />}
          </VirtualList>
        )}
      </div>
    </Dialog>
  );
}

interface EntryProps {
  bill: WeeklyBill;
  isIncluded: boolean;
  onToggle: () => void;
}

/**
 * Keeps no state of its own: the tick, the badge and the toggle come from the dialog's set, so an
 * entry that scrolls out of view loses nothing. An empty username falls back to the name.
 */
function Entry({ bill: { owner, weekRange, profitLoss }, isIncluded, onToggle }: EntryProps) {
  return (
    <Checkbox
      className="border-line border-b px-3 py-2 hover:bg-hover *:last:min-w-0 *:last:flex-1"
      checked={isIncluded}
      onChange={onToggle}
      label={
        <span className="grid grid-cols-[minmax(0,1fr)_auto] items-center gap-x-2">
          <span className="truncate font-semibold">
            {owner.username || owner.name} <span className="font-normal text-muted">({owner.name})</span>
          </span>
          <span className={cx("text-right font-semibold tabular-nums", TONE_TEXT[toneOf(profitLoss)])}>
            {billAmount(profitLoss)}
          </span>
          <span className="whitespace-nowrap font-normal text-2xs text-muted">• {weekRange}</span>
          <span className="text-right">
            <Badge tone={isIncluded ? "buy" : "neutral"}>{isIncluded ? "Include" : "Ignored"}</Badge>
          </span>
        </span>
      }
    />
  );
}
