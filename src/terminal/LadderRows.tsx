/*
 * Draws a price ladder as a scrolling list, with a volume bar, a price and a sell and a buy button
 * on each row. The caller supplies the ladder, the way volumes are written and the row's grid, so
 * the list carries no layout of its own. Pressing a button only stages an order for that row
 * through `ladder.stage`; sending it is left to the caller.
 */
import { ChevronDown, ChevronUp } from "lucide-react";
import { priceText } from "@/chart";
import { cx } from "@/core/ui/cx";
import { capitalised } from "./model/deals";
import type { LadderRow } from "./model/ladder";
import { SIDE_TEXT } from "./parts";
import type { Ladder } from "./state/useOrderEntry";

/**
 * The order here is the order of the last two grid columns. `as const` keeps the sides as literal
 * types, so they can index `SIDE_TEXT` and be passed to `stage`.
 */
const BUTTONS = [
  ["sell", ChevronDown],
  ["buy", ChevronUp],
] as const;

interface LadderRowsProps {
  ladder: Ladder;
  volumeText: (volume: number) => string;
  /** The height and columns of a row: volume, price and the two buttons. */
  rowClass: string;
}

/** Opens with the best prices in the middle. */
const centre = (row: HTMLElement | null) => row?.scrollIntoView({ block: "center" });

export function LadderRows({ ladder, volumeText, rowClass }: LadderRowsProps) {
  // `centre` is one function for all renders, so React calls it when the ref is attached and not
  // at every redraw, which would undo the user's scrolling. When the best bid passes to another
  // row, that row gets the ref and the list is centred again. A `share` of 0.25 draws a bar 25%
  // wide.
  const renderRow = (row: LadderRow) => {
    const price = priceText(row.price, ladder.digits);
    const isAsk = row.side === "Ask";
    return (
      <li
        key={row.key}
        ref={row.isBestBid ? centre : undefined}
        className={cx("grid tabular-nums", rowClass, row.isBestBid && "border-muted border-t border-dashed")}
      >
        <span className="relative flex items-center justify-end px-2">
          <span
            style={{ width: `${row.share * 100}%` }}
            className={cx("absolute inset-y-px right-0", isAsk ? "bg-sell/20" : "bg-buy/20")}
          />
          <span className="relative">{volumeText(row.volume)}</span>
        </span>
        <span
          className={cx(
            "grid place-items-center font-medium",
            isAsk ? "bg-sell/8 text-sell" : "bg-buy/8 text-buy",
          )}
        >
          {price}
        </span>
        {BUTTONS.map(([side, Icon]) => (
          <button
            key={side}
            type="button"
            title={`${capitalised(side)} at ${price}`}
            onClick={() => ladder.stage(side, row)}
            className={cx("grid place-items-center -outline-offset-2 hover:bg-hover", SIDE_TEXT[side])}
          >
            <Icon className="size-4" />
          </button>
        ))}
      </li>
    );
  };
  return (
    <div className="min-h-0 flex-1 overflow-y-auto">
      {ladder.rows.length > 0 ? (
        <ul aria-label="Depth of market">{ladder.rows.map(renderRow)}</ul>
      ) : (
        <p className="p-6 text-center text-muted">Waiting for quotes…</p>
      )}
    </div>
  );
}
