/*
 * Adapts the shared position columns for staff: the account levels go in front, widths and the
 * live rate cell are replaced, and a square-off button closes the row. The search texts for the
 * same rows are given at the end.
 */
import { LivePrice } from "@/core/live/LivePrice";
import { text } from "@/core/read";
import type { Column } from "@/core/table/columns";
import type { Tally } from "@/core/valuation/tally";
import { type Deal, LiveCell, type Position, positionColumns } from "@/portfolio";
import { levelColumns, levelNames, namedById, staffSymbolColumn } from "../frame/columns";
import { actionColumn } from "../RowAction";
import { SQUARE_OFF_IN_TABLE } from "../row-actions";

const withClientId = (column: Column<Deal>): Column<Deal> => ({
  ...column,
  // Only the drawn cell sees the renamed deal; the column's other properties still get the
  // original. A column without a cell yields undefined.
  cell: (deal) => column.cell?.(namedById(deal)),
});

export function staffPositionColumns(tally: Tally): Column<Position>[] {
  const { qty, rate, liveRate, profitLoss, selfProfitLoss, ltt } = positionColumns(tally);
  return [
    ...levelColumns().map((column) => (column.key === "user" ? withClientId(column) : column)),
    staffSymbolColumn("DD-MMM"),
    { ...qty, width: 56 },
    { ...rate, width: 72 },
    {
      ...liveRate,
      width: 80,
      // A loaded price of 0 counts as missing, so "--" stands there until a live price arrives.
      cell: ({ symbolId, side, loadedPrice }) => (
        <LiveCell minWidth="8ch">
          <LivePrice symbolId={symbolId} side={side} before={text(loadedPrice || "--")} flash="trend" />
        </LiveCell>
      ),
    },
    { ...profitLoss, width: 92 },
    { ...selfProfitLoss, width: 88 },
    { ...ltt, width: 84 },
    actionColumn("sqoff", "Sq Off", SQUARE_OFF_IN_TABLE),
  ];
}

export const searchPosition = (position: Position) => [
  position.symbol,
  position.token,
  ...levelNames(position),
];
