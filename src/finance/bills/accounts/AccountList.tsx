/*
 * Renders a searchable column of accounts, with the chosen one highlighted. All state lives in the
 * `Bills` object: the search box writes the query, `search.rows` comes back as the accounts to
 * draw, and a click on a row hands its account to `choose`. Rows go through a virtual list, and
 * when there are none a text explains why. The session's role decides which upline names a row may
 * show.
 */
import { ChevronRight, User } from "lucide-react";
import { LEVEL, levelsBelow } from "@/core/accounts/levels";
import { useSession } from "@/core/session/session";
import { VirtualList } from "@/core/table/VirtualList";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { accountKey, type BillAccount } from "../bills";
import type { Bills } from "../useBills";

/** The accounts beside the bills, on wide windows. */
export function AccountList({ bills }: { bills: Bills }) {
  // `search.rows` is drawn as it comes, with no filtering here. While `currentOnly` is on, an
  // empty list also offers a button that turns it off, whatever the reason for the emptiness.
  const { level, search, currentOnly, setCurrentOnly } = bills;
  const title = `${level.word} List`;
  return (
    <section aria-label={title} className="flex w-65 shrink-0 flex-col border-line border-r bg-card">
      <header className="grid grid-cols-1 gap-2 border-line border-b p-3 pl-5">
        <h2 className="flex h-5 items-center justify-between font-semibold text-sm">
          {title}
          {currentOnly && <Badge tone="brand">Current Only</Badge>}
        </h2>
        <SearchBox label={`Search ${level.key}...`} value={search.query} onChange={search.setQuery} />
      </header>
      <div className="min-h-0 flex-1 overflow-y-auto">
        {search.rows.length > 0 ? (
          <VirtualList items={search.rows} itemKey={accountKey} height={88}>
            {(account) => <BillAccountListRow bills={bills} account={account} />}
          </VirtualList>
        ) : (
          <EmptyState
            title={emptyText(bills)}
            action={
              currentOnly && (
                <Button variant="quiet" size="small" onClick={() => setCurrentOnly(false)}>
                  Show all {level.key}s
                </Button>
              )
            }
          />
        )}
      </div>
    </section>
  );
}

/**
 * The order of the checks matters. A first load also has no rows, so it is tested first, or it
 * would read as an empty result. A query comes before the week filter: with both active and
 * nothing matching, the text is "No results found".
 */
function emptyText({ load, search, currentOnly, level }: Bills): string {
  if (load.isFirst) return "Loading...";
  if (search.query) return "No results found";
  return currentOnly ? `No ${level.key}s have current week bills` : `No ${level.key}s found`;
}

function BillAccountListRow({ bills, account }: { bills: Bills; account: BillAccount }) {
  const { level, chosen, choose } = bills;
  // An upline's username is drawn only if its level is among those that `levelsBelow` gives for
  // the session's role. The `includes` check compares level objects by identity, so both sides
  // must use the entries of `LEVEL`.
  const visibleLevels = levelsBelow(useSession(({ role }) => role));
  // Compared by identity: `chosen` has to be the same object as the one in `search.rows`, as an
  // equal copy would highlight nothing.
  const isChosen = account === chosen;
  const { name, username } = account;
  // The level decides which name leads. Name "North" and username "n1" give the tooltip "North
  // (n1)" when listed by name, otherwise "n1 (North)".
  const [first, second] = level.listedBy === "name" ? [name, username] : [username, name];
  return (
    <button
      type="button"
      aria-current={isChosen}
      title={`${first} (${second})`}
      onClick={() => choose(account)}
      className={cx(
        "flex w-full items-center gap-2 border-line border-b border-l-3 py-2 pr-2 pl-4.25 text-left -outline-offset-2",
        isChosen ? "border-l-brand bg-brand/10" : "border-l-transparent hover:bg-hover",
      )}
    >
      <span className="grid min-w-0 flex-1 grid-cols-1 text-2xs text-muted">
        {level.uplines
          .filter((key) => visibleLevels.includes(LEVEL[key]))
          .map((key) => (
            <span key={key} className="truncate text-3xs uppercase">
              {LEVEL[key].word} : {account.chain[key].username}
            </span>
          ))}
        <span className="flex min-h-6 items-center gap-1.5">
          <User aria-hidden="true" className="size-3.5 shrink-0" />
          <span className="truncate font-semibold text-dense text-ink uppercase">{first}</span>
          {account.hasCurrentBill && <Badge tone="buy">C</Badge>}
        </span>
        <span className="truncate uppercase">{second}</span>
        <span>{account.bills.length} bills</span>
      </span>
      <ChevronRight
        aria-hidden="true"
        className={cx("size-4 shrink-0", isChosen ? "text-brand" : "text-muted")}
      />
    </button>
  );
}
