/*
 * Builds the front part that the tables of the account tabs share and sets a tab's own columns
 * behind it. The role of the shown account fixes which level columns come out, and each of them
 * looks its account up in the deal by the level's key.
 */
import { AccountLink } from "@/core/accounts/AccountLink";
import { accountAt } from "@/core/accounts/chain";
import { levelsBelow } from "@/core/accounts/levels";
import { UPLINE_JOINS } from "@/core/accounts/upline-columns";
import type { Column } from "@/core/table/columns";
import { longerOf } from "@/core/table/fit";
import { type Deal, symbolColumn } from "@/portfolio";

const levelColumns = (role: number): Column<Deal>[] =>
  levelsBelow(role).map(({ key, word }) => ({
    key,
    title: word,
    width: 92,
    truncate: true,
    joins: UPLINE_JOINS[key],
    // The cell stacks two lines, so the longer one stands for both: for "asha" with id 9 that is
    // "Id: 9".
    value(deal) {
      const { id, username } = accountAt(deal, key);
      return longerOf(username, `Id: ${id}`);
    },
    cell(deal) {
      const account = accountAt(deal, key);
      return (
        <AccountLink account={account} className="leading-4">
          <span className="block truncate uppercase">{account.username || "--"}</span>
          {account.id && <span className="block text-2xs text-muted leading-3.5">Id: {account.id}</span>}
        </AccountLink>
      );
    },
  }));

/** The levels below an account of this role, the symbol and the tab's own columns. Rows keep the backend's order. */
export function tabColumns<Row extends Deal>(role: number, own: readonly Column<Row>[]): Column<Row>[] {
  const levels = levelColumns(role);
  const symbol = { ...symbolColumn("DD-MMM"), width: 108, pinned: levels.length === 0 };
  // `sortBy` is set after the spread, so it overrides any sorting that a column brings along.
  return [...levels, symbol, ...own].map((column) => ({ ...column, sortBy: false }));
}
