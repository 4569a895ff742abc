import type { Column } from "../table/columns";
import { AccountLink } from "./AccountLink";
import { accountAt, type ChainedRow } from "./chain";
import type { Level, LevelKey } from "./levels";

/** For `joins`: two uplines share a cell before three or four do. */
export const UPLINE_JOINS: Partial<Record<LevelKey, number>> = { super: 1, broker: 1, master: 5 };

/**
 * One column per level with the account's user name as a link, keyed and titled by the level. `levelsBelow(role)` gives
 * the levels that a viewer may see.
 */
export const uplineColumns = <Row extends ChainedRow>(
  levels: readonly Level[],
  missing = "—",
): Column<Row>[] =>
  levels.map(({ key, word }) => ({
    key,
    title: word,
    width: 96,
    truncate: true,
    joins: UPLINE_JOINS[key],
    value: (row) => accountAt(row, key).username || missing,
    cell: (row) => {
      const account = accountAt(row, key);
      return <AccountLink account={account}>{account.username || missing}</AccountLink>;
    },
  }));
