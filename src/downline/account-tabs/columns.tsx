import { AccountLink } from "@/core/accounts/AccountLink";
import { accountAt } from "@/core/accounts/chain";
import { levelsBelow } from "@/core/accounts/levels";
import type { Column } from "@/core/table/columns";
import { cx } from "@/core/ui/cx";
import { type Deal, symbolColumn } from "@/portfolio";

function levelColumns(role: number): Column<Deal>[] {
  const levels = levelsBelow(role);
  // Four or five level columns only fit with shortened names.
  const nameWidth = levels.length > 3 ? "max-w-[6em]" : "max-w-[10em]";
  return levels.map(({ key, word }) => ({
    key,
    title: word,
    width: 64,
    cell: (deal) => {
      const account = accountAt(deal, key);
      return (
        <AccountLink account={account} className="leading-4">
          <span className={cx("block truncate uppercase", nameWidth)}>{account.username || "--"}</span>
          {account.id && <span className="block text-2xs text-muted leading-3.5">Id: {account.id}</span>}
        </AccountLink>
      );
    },
  }));
}

/** The levels below an account of this role, the symbol and the tab's own columns. Rows keep the backend's order. */
export function tabColumns<Row extends Deal>(role: number, own: readonly Column<Row>[]): Column<Row>[] {
  const levels = levelColumns(role);
  const symbol = { ...symbolColumn("DD-MMM"), width: 108, pinned: levels.length === 0 };
  return [...levels, symbol, ...own].map((column) => ({ ...column, sortBy: false }));
}
