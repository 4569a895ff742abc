/*
 * Shows the current symbol as a button and lets the user pick another one from the watchlist in a
 * dialog. Watched instruments are turned into list options, and the id of the chosen option is
 * looked up in the same watchlist to hand the full instrument to `onChoose`. The open state lives
 * here, while the chosen symbol belongs to the parent.
 */
import { ChevronDown } from "lucide-react";
import { useState } from "react";
import { useLoad } from "@/core/api/useLoad";
import { Dialog } from "@/core/overlay/Dialog";
import { type PickOption, SearchList } from "@/core/overlay/PickList";
import { text } from "@/core/read";
import { type Instrument, readWatchedSymbols } from "@/core/symbols/instruments";
import { expiryText } from "@/core/symbols/names";
import { SymbolName } from "@/core/symbols/SymbolName";
import { cx } from "@/core/ui/cx";

/**
 * The option's value is the id as text. `choose` and the list's selected value convert with the
 * same `text` call, so the three must change together or ids stop matching.
 */
function optionOf(item: Instrument): PickOption {
  const expiry = expiryText(item, "DD MMM YYYY");
  const type = item.type.toUpperCase();
  return {
    value: text(item.symbolId),
    label: item.name.toUpperCase(),
    sub: expiry ? `${type} • ${expiry}` : type,
    badge: text(item.record.ltp),
    keywords: `${item.code} ${item.type}`,
  };
}

const TIP = "Click to search & switch symbol";

interface SymbolSwitcherProps {
  symbol: Instrument;
  onChoose: (item: Instrument) => void;
  className?: string;
}

/** The symbol's name as a button that opens the watchlist to switch to another symbol. */
export function SymbolSwitcher({ symbol, onChoose, className }: SymbolSwitcherProps) {
  // The load belongs to the button and not to the dialog's content. Until there is data the list
  // is empty.
  const { data: watchlist = [], isFirst } = useLoad(
    "watchlist",
    { watchlist_id: 1 },
    { read: readWatchedSymbols },
  );
  const [isOpen, setOpen] = useState(false);
  // The dialog closes even when the id is not in the watchlist; `onChoose` is then not called.
  const choose = (id: string) => {
    const item = watchlist.find(({ symbolId }) => text(symbolId) === id);
    if (item) onChoose(item);
    setOpen(false);
  };
  return (
    <>
      <button
        type="button"
        title={TIP}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        className={cx("flex min-w-0 items-center gap-1 rounded-lg font-bold hover:text-brand", className)}
      >
        <SymbolName name={symbol.name} title={TIP} className="min-w-0" />
        <ChevronDown
          aria-hidden="true"
          className={cx("size-4 shrink-0 transition-transform", isOpen && "rotate-180")}
        />
      </button>
      <Dialog
        open={isOpen}
        onClose={() => setOpen(false)}
        title="Search & Switch Symbol"
        className="max-w-md"
      >
        <SearchList
          options={watchlist.map(optionOf)}
          busy={isFirst}
          value={text(symbol.symbolId)}
          onChange={choose}
          searchLabel="Search symbols in watchlist..."
          emptyText="No matching symbols found in watchlist"
          className="h-96"
        />
      </Dialog>
    </>
  );
}
