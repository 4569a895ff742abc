import { type Fields, num, text } from "@/core/read";
import { expiryText } from "@/core/symbols/names";
import { SymbolName } from "@/core/symbols/SymbolName";
import type { Column } from "@/core/table/columns";
import { cx } from "@/core/ui/cx";
import { TONE_TEXT } from "@/core/ui/tones";
import { sideOf } from "@/core/valuation/positions";

/** A day and its time, which stand under each other where the window is small. */
export const MOMENT = "block leading-4 whitespace-normal";

/** The second line of a cell. */
export const SMALL = "block truncate text-2xs leading-3.5";

/** A contract's name over the day on which it ends. */
export const symbolColumn = (datePattern: string): Column<Fields> => ({
  key: "symbol",
  title: "Symbol",
  width: 160,
  pinned: true,
  value: ({ symbol }) => text(symbol),
  cell: (entry) => {
    const expiry = expiryText(entry, datePattern);
    return (
      <span className="block uppercase">
        <SymbolName name={text(entry.symbol) || "--"} className="leading-4 font-semibold" />
        {expiry && <span className={cx(SMALL, "text-muted")}>Exp: {expiry}</span>}
      </span>
    );
  },
});

/** A quantity over its side. */
export const quantityColumn = (title: string): Column<Fields> => ({
  key: "qty",
  title,
  width: 84,
  align: "right",
  value: ({ qty }) => num(qty),
  cell: ({ qty, buy_sell }) => {
    const side = sideOf(buy_sell);
    return (
      <span className="block leading-4 font-medium">
        {text(qty) || "0"}
        <span className={cx(SMALL, "font-semibold", TONE_TEXT[side])}>{side.toUpperCase()}</span>
      </span>
    );
  },
});
