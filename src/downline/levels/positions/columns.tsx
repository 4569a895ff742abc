/*
 * Builds the table columns of a positions screen, and the square-off action and exit price that
 * belong to a position. The columns start from the portfolio's own set, tallied with `masterPl`;
 * this code puts the account columns in front, sets new widths and swaps in the exit price. The
 * screen's descriptor decides how many account columns there are and how a failure is worded.
 */
import { accountAt } from "@/core/accounts/chain";
import type { Level } from "@/core/accounts/levels";
import { UPLINE_JOINS } from "@/core/accounts/upline-columns";
import { LivePrice } from "@/core/live/LivePrice";
import { text } from "@/core/read";
import type { Column } from "@/core/table/columns";
import { longerOf } from "@/core/table/fit";
import { PulsingDot } from "@/core/ui/display/PulsingDot";
import { masterPl } from "@/core/valuation/tally";
import { type Position, positionColumns } from "@/portfolio";
import { squareOffPosition } from "../../actions";
import { actionColumn, type RowAction } from "../../RowAction";
import { SQUARE_OFF_IN_TABLE } from "../../row-actions";
import type { LevelScreen } from "./descriptors";

/**
 * The shared table settings are spread first, so the texts and `send` given here win over them.
 */
export const squareOffAction = ({ squareOffFailed }: LevelScreen): RowAction<Position> => ({
  ...SQUARE_OFF_IN_TABLE,
  title: "Square Off Position",
  // The position's own id is enough here; no account or criterion goes along.
  send: ({ id }, tpassword) => squareOffPosition(id, tpassword),
  done: "Position Squared Off",
  refused: "Position Square Off Failed",
  network: squareOffFailed,
});

/** The user name over the account's id. The admin screen leaves out the line of a missing id. */
const accountColumn = ({ key, word }: Level, hidesMissingId: boolean): Column<Position> => ({
  key,
  title: word,
  width: 92,
  truncate: true,
  // After all figures: an account takes two lines.
  joins: UPLINE_JOINS[key] && UPLINE_JOINS[key] + 10,
  // Gives the longer of the cell's two lines: "RAVI" with id "10234" yields "ID: 10234".
  value(position) {
    const { id, username } = accountAt(position, key);
    return longerOf(username, `ID: ${id}`);
  },
  // Needed because `value` may be the id line; sorting by it would mix names with ids.
  sortBy: (position) => accountAt(position, key).username,
  cell: (position) => {
    const { id, username } = accountAt(position, key);
    return (
      <span className="block leading-4 uppercase">
        <span title={username} className="block truncate">
          {username || "-"}
        </span>
        {(id || !hidesMissingId) && (
          <span className="block text-2xs leading-3.5 text-muted">ID: {id || "-"}</span>
        )}
      </span>
    );
  },
});

/**
 * The price at which the position could be closed: a buy is closed by selling, at the bid, and a
 * sell by buying back, at the ask. A loaded price of 0 or none is passed on as "--".
 */
export const ExitRate = ({ position: { symbolId, side, loadedPrice } }: { position: Position }) => (
  <LivePrice symbolId={symbolId} price={side === "buy" ? "Bid" : "Ask"} before={text(loadedPrice || "--")} />
);

/**
 * Makes new column objects by spreading, so the overrides never reach the objects that
 * `positionColumns` returned.
 */
export function levelPositionColumns(screen: LevelScreen, isViewOnly: boolean): Column<Position>[] {
  const { symbol, qty, rate, liveRate, profitLoss, selfProfitLoss, ltt } = positionColumns(masterPl);
  const action = {
    ...actionColumn("sqoff", "", { ...squareOffAction(screen), icon: <PulsingDot /> }),
    head: <span className="sr-only">Square off</span>,
  };
  // The admin screen has four lower levels, hence 4 + 7 columns and the action, 12 in all; a
  // view-only session gets 11. The user screen has no account column, so there the symbol is
  // pinned instead.
  return [
    ...screen.lower.map((level) => accountColumn(level, screen.level.key === "admin")),
    { ...symbol, pinned: screen.lower.length === 0, width: 104 },
    { ...qty, width: 44 },
    { ...rate, value: (position) => position.rate, width: 72 },
    { ...liveRate, width: 64, cell: (position) => <ExitRate position={position} /> },
    { ...profitLoss, title: "P&L", width: 84 },
    { ...selfProfitLoss, title: "Self P&L", width: 84 },
    { ...ltt, width: 72 },
    ...(isViewOnly ? [] : [action]),
  ];
}
