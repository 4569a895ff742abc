import type { ReactNode } from "react";
import { deviceStore } from "@/core/platform/storage";
import type { Instrument } from "@/core/symbols/instruments";
import type { RowKey } from "@/core/table/columns";
import { RecycledList } from "@/core/table/RecycledList";
import { useBrandStyle } from "@/core/ui/brand-style";
import { cx } from "@/core/ui/cx";
import { PhoneRow, SIMPLE_COLUMNS } from "./PhoneRow";

/** "false" selects the one-line style; the default is two lines. */
export const ROW_STYLE_KEY = "watchlist_adv";
export const isAdvanced = (chosen: string | null): boolean => chosen !== "false";

/** A row's height including its gap. */
export const rowHeight = (adv: boolean): number => (adv ? 80 : 56);

function WatchlistColumnHeader() {
  const { rows, page, card, line } = useBrandStyle();
  const isGroup = rows === "group";
  return (
    <div
      className={cx(
        SIMPLE_COLUMNS,
        "sticky top-0 z-[2] h-7 px-3 text-right font-semibold text-3xs text-muted uppercase tracking-wide",
        !isGroup && "mx-3",
        rows === "cardsBorder" && "px-[13px]",
        (isGroup || rows === "lines") && "border-b",
      )}
      style={{ background: isGroup ? card : page, borderColor: line }}
    >
      <span className="text-left">Symbol</span>
      <span>Bid</span>
      <span>Ask</span>
      <span>Day %</span>
    </div>
  );
}

/** The frame of a phone list: column captions for the one-line style, and a grouped block for brands that use one. */
export function PhoneListFrame({ adv, children }: { adv: boolean; children: ReactNode }) {
  const { rows, card } = useBrandStyle();
  const isGroup = rows === "group";
  return (
    <div
      className={cx(isGroup && "mx-3 rounded-[14px] [overflow:clip]")}
      style={isGroup ? { background: card } : undefined}
    >
      {!adv && <WatchlistColumnHeader />}
      {children}
    </div>
  );
}

interface SymbolMasterListProps<T extends Instrument> {
  list: readonly T[];
  onSelect: (symbol: T) => void;
}

/** The symbols of a segment, in the style of the watchlist's rows. */
export function SymbolMasterList<T extends Instrument>({ list, onSelect }: SymbolMasterListProps<T>) {
  const adv = isAdvanced(deviceStore.get(ROW_STYLE_KEY));
  const keyOf = ({ symbolId }: T, index: number): RowKey => symbolId ?? index;
  return (
    <div className="pb-[100px]">
      <PhoneListFrame adv={adv}>
        <RecycledList items={list} itemKey={keyOf} height={rowHeight(adv)}>
          {(symbol) => <PhoneRow symbol={symbol} adv={adv} onOpen={onSelect} />}
        </RecycledList>
      </PhoneListFrame>
    </div>
  );
}
