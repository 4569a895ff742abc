/*
 * Offers what can be done with a symbol in a bottom sheet. Each button closes the sheet and then
 * passes the symbol to its handler: trading and the chart are handled here, the rest goes to the
 * parent's callbacks. Which buttons appear depends on the session and on the optional props.
 */
import { BookOpen, CandlestickChart, Info, Repeat, Rows2, Trash2 } from "lucide-react";
import type { ReactNode } from "react";
import { BottomSheet } from "@/core/overlay/BottomSheet";
import { segmentOf } from "@/core/segments";
import { useSession } from "@/core/session/session";
import type { Instrument } from "@/core/symbols/instruments";
import { cx } from "@/core/ui/cx";
import { trade, tradesByTap, useOpenChart } from "../trade";
import { useLasting } from "./useLasting";

interface SymbolActionSheetProps<T extends Instrument> {
  /** The sheet is open while this is set. */
  symbol: T | undefined;
  onClose: () => void;
  onDepth: (symbol: T) => void;
  onDetails: (symbol: T) => void;
  /** Only the watchlist offers removal and the choice of row style. */
  onRemove?: (symbol: T) => void;
  /**
   * `adv` is the current style. The button names the other one, and `onChange` receives it.
   */
  rowStyle?: { adv: boolean; onChange: (adv: boolean) => void };
}

/**
 * A type without a known segment is shown in capitals: GOLD of type "abc" gives "GOLD : ABC".
 */
const titleOf = ({ name, type }: Instrument): string =>
  `${name} : ${segmentOf(type)?.title ?? type.toUpperCase()}`;

/** The actions for a symbol. */
export function SymbolActionSheet<T extends Instrument>({
  symbol,
  onClose,
  onDepth,
  onDetails,
  onRemove,
  rowStyle,
}: SymbolActionSheetProps<T>) {
  // Used for the title only; the buttons act on `symbol` itself.
  const shown = useLasting(symbol);
  const trades = useSession(tradesByTap);
  const openChart = useOpenChart();
  const action = (label: string, icon: ReactNode, act: (symbol: T) => void, className?: string) => (
    <button
      key={label}
      type="button"
      onClick={() => {
        // Closing comes first, so whatever the action opens is requested after it. `symbol` is
        // this render's value and stays set through the call.
        onClose();
        // Once the sheet has been closed and rendered again, a late tap finds no symbol and does
        // nothing more.
        if (symbol) act(symbol);
      }}
      className={cx(
        "flex h-12 w-full items-center gap-3.5 px-5 text-left font-medium text-md -outline-offset-2 hover:bg-hover [&_svg]:size-5",
        className ?? "[&_svg]:text-muted",
      )}
    >
      {icon}
      {label}
    </button>
  );
  return (
    <BottomSheet
      open={symbol !== undefined}
      onClose={onClose}
      title={shown && <span className="text-xs uppercase tracking-wide">{titleOf(shown)}</span>}
    >
      <div className="-mx-5 -mb-2">
        {trades && action("New Order", <Repeat />, (chosen) => trade(chosen, "buy"))}
        {action("Chart", <CandlestickChart />, openChart)}
        {onRemove && action("Remove From Watchlist", <Trash2 />, onRemove, "text-sell")}
        {action("MarketDepth", <BookOpen />, onDepth)}
        {action("Details", <Info />, onDetails)}
        {rowStyle &&
          action(rowStyle.adv ? "Simple View Mode" : "Advance View Mode", <Rows2 />, () =>
            rowStyle.onChange(!rowStyle.adv),
          )}
      </div>
    </BottomSheet>
  );
}
