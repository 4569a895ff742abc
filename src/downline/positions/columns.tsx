import type { Column } from "@/core/table/columns";
import type { Tally } from "@/core/valuation/tally";
import { type Position, positionColumns } from "@/portfolio";
import { levelColumns, levelNames, staffSymbolColumn } from "../frame/columns";
import { actionColumn } from "../RowAction";
import { SQUARE_OFF_IN_TABLE } from "../row-actions";

export function staffPositionColumns(tally: Tally): Column<Position>[] {
  const { qty, rate, liveRate, profitLoss, selfProfitLoss, ltt } = positionColumns(tally);
  return [
    ...levelColumns(),
    staffSymbolColumn("DD-MMM"),
    { ...qty, width: 64 },
    { ...rate, width: 84 },
    liveRate,
    profitLoss,
    { ...selfProfitLoss, width: 112 },
    { ...ltt, width: 92 },
    actionColumn("sqoff", "Sq Off", SQUARE_OFF_IN_TABLE),
  ];
}

export const searchPosition = (position: Position) => [
  position.symbol,
  position.token,
  ...levelNames(position),
];
