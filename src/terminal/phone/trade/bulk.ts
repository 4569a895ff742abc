/*
 * Defines the bulk operations on positions and orders as pairs of a label and a predicate. Nothing
 * is filtered or sent here: the caller applies the predicate to its rows. A chosen row adds two
 * narrower groups.
 */
import type { PendingOrder, Position } from "@/portfolio";
import { capitalised, pendingTypeText } from "../../model/deals";

/** A bulk operation: its label and the rows that it takes. */
export type Group<Row> = [label: string, isMember: (row: Row) => boolean];

/** `profitOf` gives 0 without a live price, so such a position is neither profitable nor losing. */
export function positionGroups(
  profitOf: (position: Position) => number,
  chosen?: Position,
): Group<Position>[] {
  // Groups overlap on purpose: a winning buy position belongs to three of these.
  const groups: Group<Position>[] = [
    ["Close All Positions", () => true],
    ["Close Profitable Positions", (position) => profitOf(position) > 0],
    ["Close Losing Positions", (position) => profitOf(position) < 0],
    ["Close Buy Positions", ({ side }) => side === "buy"],
    ["Close Sell Positions", ({ side }) => side === "sell"],
  ];
  if (!chosen) return groups;
  // Compared as strings, so an id of 1 equals "1".
  const isSameSymbol = ({ symbolId }: Position) => String(symbolId) === String(chosen.symbolId);
  return [
    ...groups,
    [`Close ${chosen.symbol} Positions`, isSameSymbol],
    [
      `Close ${chosen.symbol} ${capitalised(chosen.side)} Positions`,
      (position) => isSameSymbol(position) && position.side === chosen.side,
    ],
  ];
}

export function orderGroups(chosen?: PendingOrder): Group<PendingOrder>[] {
  const groups: Group<PendingOrder>[] = [
    ["Delete All Orders", () => true],
    ["Delete Limit Orders", ({ kind }) => kind === "limit"],
    ["Delete Stop Orders", ({ kind }) => kind === "stop"],
  ];
  if (!chosen) return groups;
  // Holds side and kind together, as in "Buy Limit" once capitalised. The last group compares this
  // text, so its label and its members can't drift apart.
  const type = pendingTypeText(chosen);
  const isSameSymbol = ({ symbolId }: PendingOrder) => String(symbolId) === String(chosen.symbolId);
  return [
    ...groups,
    [`Delete ${chosen.symbol} Orders`, isSameSymbol],
    [
      `Delete ${chosen.symbol} ${capitalised(type)} Orders`,
      (order) => isSameSymbol(order) && pendingTypeText(order) === type,
    ],
  ];
}
