/*
 * Gives an open position its two looks, a table row and a phone card. Both read live results from
 * the same tally by the position's id and offer the same square-off action, so they cannot show
 * different amounts for one position.
 */
import { digitsOf, grouped } from "@/core/format/numbers";
import { LivePnl } from "@/core/live/LivePnl";
import { LivePrice } from "@/core/live/LivePrice";
import { text } from "@/core/read";
import { UserRole } from "@/core/roles";
import type { Column } from "@/core/table/columns";
import { CardFields } from "@/core/ui/display/CardFields";
import { scopedPl } from "@/core/valuation/tally";
import { LastTickTime, LiveCell, type Position, positionColumns } from "@/portfolio";
import { CardLines } from "../../frame/cards";
import { ActionButton, actionColumn } from "../../RowAction";
import { SQUARE_OFF_IN_TABLE } from "../../row-actions";
import { tabColumns } from "../columns";
import { CardFoot, CardHead } from "../parts";

/** The screen behind the workspace goes on valuing its own positions, so the tab has a tally of its own. */
export const tally = scopedPl("edituser");

/**
 * Differs from the table's action in its label alone, so a change to the action itself reaches
 * both.
 */
const SQUARE_OFF_ON_CARD = { ...SQUARE_OFF_IN_TABLE, label: "SQ-OFF" };

/**
 * A buy is closed by selling, so it is priced at the Bid, and a sell at the Ask. The price that
 * came with the position is shown until a live one arrives, or 0 if there was none.
 */
const LiveRate = ({ position: { symbolId, side, loadedPrice = 0 } }: { position: Position }) => (
  <LivePrice symbolId={symbolId} price={side === "buy" ? "Bid" : "Ask"} before={text(loadedPrice)} />
);

export function positionTabColumns(role: number): Column<Position>[] {
  const { qty, rate, liveRate, profitLoss, selfProfitLoss, ltt } = positionColumns(tally);
  // Each override follows its spread and so wins over the shared column. The square-off column has
  // no visible title, just one for screen readers.
  return tabColumns(role, [
    { ...qty, width: 56 },
    { ...rate, width: 72, value: (position) => position.rate },
    {
      ...liveRate,
      cell: (position) => (
        <LiveCell minWidth="8ch">
          <LiveRate position={position} />
        </LiveCell>
      ),
    },
    { ...profitLoss, title: "P&L" },
    { ...selfProfitLoss, title: "Self P&L" },
    ltt,
    { ...actionColumn("sqoff", "", SQUARE_OFF_IN_TABLE), head: <span className="sr-only">Square off</span> },
  ]);
}

/**
 * The list gives these cards a fixed `cardHeight`, so check that number when adding or removing a
 * line. The trade rate gets at least two decimals and at most three, or more where the symbol has
 * more: with five digits the limit is five, with two it is three.
 */
export function PositionTabCard({ position, accountRole }: { position: Position; accountRole: number }) {
  const { id, qty, lots, rate, symbolId } = position;
  // Left out for a client's account, where the foot holds the total and the last tick time alone.
  const share = { label: "Self P/L", value: <LivePnl share tally={tally} id={id} /> };
  return (
    <CardLines>
      <CardHead
        deal={position}
        accountRole={accountRole}
        action={<ActionButton action={SQUARE_OFF_ON_CARD} row={position} />}
      />
      <CardFields
        fields={[
          { label: "Qty (Lot)", value: lots ? `${text(qty)} (${text(lots)})` : text(qty) },
          { label: "Trade Rate", value: grouped(rate, 2, Math.max(3, digitsOf(position.digits))) },
          { label: "Live Rate", value: <LiveRate position={position} /> },
        ]}
      />
      <CardFoot
        fields={[
          { label: "Total P/L", value: <LivePnl tally={tally} id={id} /> },
          ...(accountRole === UserRole.client ? [] : [share]),
          { label: "LTT", value: <LastTickTime stacked symbolId={symbolId} /> },
        ]}
      />
    </CardLines>
  );
}
