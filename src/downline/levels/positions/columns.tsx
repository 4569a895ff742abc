import { accountAt } from "@/core/accounts/chain";
import type { Level } from "@/core/accounts/levels";
import { LivePrice } from "@/core/live/LivePrice";
import type { Column } from "@/core/table/columns";
import { PulsingDot } from "@/core/ui/display/PulsingDot";
import { masterPl } from "@/core/valuation/tally";
import { type Position, positionColumns } from "@/portfolio";
import { squareOffPosition } from "../../actions";
import { actionColumn, type RowAction } from "../../RowAction";
import { SQUARE_OFF_IN_TABLE } from "../../row-actions";
import type { LevelScreen } from "./descriptors";

export const squareOffAction = ({ squareOffFailed }: LevelScreen): RowAction<Position> => ({
  ...SQUARE_OFF_IN_TABLE,
  title: "Square Off Position",
  send: ({ id }, tpassword) => squareOffPosition(id, tpassword),
  done: "Position Squared Off",
  refused: "Position Square Off Failed",
  network: squareOffFailed,
});

/** The user name over the account's id. The admin screen leaves out the line of a missing id. */
const accountColumn = ({ key, word }: Level, hidesMissingId: boolean): Column<Position> => ({
  key,
  title: word,
  width: 56,
  value: (position) => accountAt(position, key).username,
  cell: (position) => {
    const { id, username } = accountAt(position, key);
    return (
      <span className="block leading-4 uppercase">
        <span title={username} className="block max-w-[6em] truncate">
          {username || "-"}
        </span>
        {(id || !hidesMissingId) && (
          <span className="block text-2xs leading-3.5 text-muted">ID: {id || "-"}</span>
        )}
      </span>
    );
  },
});

export const ExitRate = ({ position }: { position: Position }) => (
  <LivePrice symbolId={position.symbolId} price={position.side === "buy" ? "Bid" : "Ask"} />
);

export function levelPositionColumns(screen: LevelScreen, isViewOnly: boolean): Column<Position>[] {
  const { symbol, qty, rate, liveRate, profitLoss, selfProfitLoss, ltt } = positionColumns(masterPl);
  const action = {
    ...actionColumn("sqoff", "", { ...squareOffAction(screen), icon: <PulsingDot /> }),
    head: <span className="sr-only">Square off</span>,
  };
  return [
    ...screen.lower.map((level) => accountColumn(level, screen.level.key === "admin")),
    { ...symbol, pinned: screen.lower.length === 0, width: 104 },
    { ...qty, width: 44 },
    { ...rate, value: (position) => position.rate, width: 64 },
    { ...liveRate, width: 64, cell: (position) => <ExitRate position={position} /> },
    { ...profitLoss, title: "P&L", width: 84 },
    { ...selfProfitLoss, title: "Self P&L", width: 84 },
    { ...ltt, width: 72 },
    ...(isViewOnly ? [] : [action]),
  ];
}
