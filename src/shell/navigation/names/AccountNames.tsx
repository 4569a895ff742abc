/*
 * Draws an eye button and the list of account names that it opens. Both read `useNamesShown` for
 * their kind, so one click on the button reaches each mounted list of that kind without props
 * between them. An open list loads its accounts, filters them by the typed text and passes a
 * tapped one to `openAccount`, unless the session is view-only.
 */
import { Eye, EyeOff } from "lucide-react";
import { useState } from "react";
import type { AccountRef } from "@/core/accounts/chain";
import type { LevelKey } from "@/core/accounts/levels";
import { openAccount } from "@/core/entry-points";
import { getSession } from "@/core/session/session";
import { VirtualList } from "@/core/table/VirtualList";
import { cx } from "@/core/ui/cx";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { useAccountNames, useNamesShown } from "./names";

/** Shows or hides the names under an account list's entry. */
export function AccountNamesToggle({
  kind,
  size = 15,
  className,
}: {
  kind: LevelKey;
  size?: number;
  className?: string;
}) {
  const [isShown, toggle] = useNamesShown(kind);
  // The label and the icon tell what a click will do, not the present state.
  const label = isShown ? "Hide names" : "Show names";
  const Icon = isShown ? EyeOff : Eye;
  return (
    <button
      type="button"
      title={label}
      aria-label={label}
      onClick={toggle}
      className={cx(
        "grid size-10 shrink-0 place-items-center rounded-md text-muted hover:bg-hover hover:text-ink lg:size-7",
        className,
      )}
    >
      <Icon size={size} />
    </button>
  );
}

interface AccountNamesProps {
  kind: LevelKey;
  size?: "sm" | "md";
  onPicked?: () => void;
  className?: string;
}

/** The accounts of a kind under the entry of their list; nothing while they are hidden. */
export function AccountNames(props: AccountNamesProps) {
  const [isShown] = useNamesShown(props.kind);
  // The list is a component of its own so that its hooks run only while it is shown. Hiding it
  // unmounts it, which also clears the typed search.
  return isShown && <NameList {...props} />;
}

/** A longer list gets a search box. */
const MAX_WITHOUT_SEARCH = 12;

const ROW_HEIGHT = { sm: 28, md: 32 };

function NameList({ kind, size = "sm", onPicked, className }: AccountNamesProps) {
  const { names, problem } = useAccountNames(kind);
  const [query, setQuery] = useState("");
  // An empty query is part of each string, so all names pass until something is typed. "U1"
  // becomes "u1" and finds u1, but also u10 to u12.
  const wanted = query.trim().toLowerCase();
  // Stays undefined until the names have loaded. The text below relies on this to tell loading or
  // a problem from a list that is empty or has no match.
  const found = names?.filter(({ username, name }) =>
    [username, name].some((one) => one.toLowerCase().includes(wanted)),
  );
  // `onPicked` runs for a view-only login too, so the caller hears of the tap even when no account
  // opens. The session is read at the tap, not at the last render.
  const pick = ({ id }: AccountRef) => {
    onPicked?.();
    if (!getSession().viewOnly) openAccount(id);
  };
  return (
    <div className={cx("mb-1 rounded-lg bg-well p-1", size === "md" ? "text-sm" : "text-xs", className)}>
      {names && names.length > MAX_WITHOUT_SEARCH && (
        <SearchBox label={`Search ${names.length}...`} value={query} onChange={setQuery} className="mb-1" />
      )}
      {found?.length ? (
        <div className="max-h-[260px] overflow-y-auto overscroll-contain">
          <VirtualList items={found} itemKey={({ id }) => id} height={ROW_HEIGHT[size]}>
            {(account) => (
              <button
                type="button"
                title={`Edit ${account.username}`}
                onClick={() => pick(account)}
                className="flex min-h-10 w-full items-center gap-2 rounded-md px-2 text-left uppercase -outline-offset-2 hover:bg-hover lg:min-h-7"
              >
                <span
                  className={cx("size-1.5 shrink-0 rounded-full", account.isActive ? "bg-buy" : "bg-sell")}
                />
                <span className="truncate">{account.username}</span>
              </button>
            )}
          </VirtualList>
        </div>
      ) : (
        <p className="px-2 py-1.5 text-muted">
          {!found ? problem || "Loading..." : wanted ? "No match" : "None"}
        </p>
      )}
    </div>
  );
}
