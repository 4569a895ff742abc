/*
 * Holds the chosen account and the level filters of a positions-by-level screen, derives the
 * request from them and turns the response into a searchable list. The derived `fields` tie it
 * together: a new account or filter changes them, and a response has to match them before its rows
 * are listed. Opening, filtering and resetting all go through `show`, which sets account and
 * filters in one step. The positions signal and the downline events repeat the same request.
 */
import { useMemo, useState } from "react";
import type { AccountRef } from "@/core/accounts/chain";
import { usePickList } from "@/core/accounts/directory";
import { filterByLevels, hasLevelChoice, type LevelFilter } from "@/core/accounts/filter/model";
import type { RequestOf } from "@/core/api/contract";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnDownlineEvent } from "@/core/channel/useReloadOnEvent";
import type { Fields } from "@/core/read";
import { useSession } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import { useList } from "@/core/table/useList";
import { masterPl } from "@/core/valuation/tally";
import { useLiveValuation } from "@/core/valuation/useLiveValuation";
import { NO_POSITIONS, type Position } from "@/portfolio";
import { heldBy, permitted, showsClientIn } from "../../shown-clients";
import { useChosenAccount, useFirstEntry } from "../useChosenAccount";
import { levelPositionColumns } from "./columns";
import type { LevelScreen } from "./descriptors";
import {
  afterPick,
  isReset,
  type LevelFilters,
  lowerIds,
  NO_FILTERS,
  requestField,
  withoutIds,
} from "./filters";
import { readLevelBook } from "./level-book";

const symbolTexts = ({ symbol, token, aliases }: Position) => [symbol, token, aliases];

/**
 * Looks at the names in `one` alone, so an extra name in `other` goes unnoticed. A missing `other`
 * matches where every value in `one` is undefined.
 */
const areSame = (one: Fields, other: Fields | undefined) =>
  Object.entries(one).every(([name, value]) => other?.[name] === value);

/** The state and the two loads of a positions-by-level screen. */
export function useLevelPositions(screen: LevelScreen) {
  const ownId = useSession(({ id }) => id);
  const isViewOnly = useSession(({ viewOnly }) => viewOnly);
  const directory = usePickList(screen.level.key, { user_id: ownId, standing: "1" });
  const chosen = useChosenAccount();
  const { account } = chosen;
  const [filters, setFilters] = useState(NO_FILTERS);

  const fieldsOf = (
    target: AccountRef | undefined,
    chosenFilters: LevelFilters,
  ): RequestOf<"load_position"> => ({
    user_id: target?.id,
    ...lowerIds(screen, chosenFilters),
  });
  const fields = fieldsOf(account, filters);
  // The previous response of the same account keeps the filter bar and its sheet in place while a pick loads.
  const keep = screen.lower.map(requestField);
  const load = permitted(
    useLoad("load_position", fields, { read: readLevelBook, when: Boolean(account?.id), keep }),
  );
  // Rows kept from an earlier request stop here: unless the fields match, `book` is undefined and
  // the list is empty, while `filter` below goes on reading `load.data`.
  const book = areSame(fields, load.asked) ? load.data : undefined;
  const { positions } = book ?? NO_POSITIONS;
  const columns = useMemo(() => levelPositionColumns(screen, isViewOnly), [screen, isViewOnly]);
  const narrowed = useMemo(() => filterByLevels(positions, filters.shown), [positions, filters.shown]);
  // Takes the rows that the level filters leave, before the text search, so typing a symbol does
  // not change which positions are valued.
  useLiveValuation(masterPl, narrowed);
  const client = screen.lower.length === 0 ? account : undefined;
  const named = useMemo(() => (client ? narrowed.map(heldBy(client)) : narrowed), [narrowed, client]);
  const list = useList(named, columns, { search: symbolTexts });

  function show(target: AccountRef | undefined, next: LevelFilters) {
    if (!target) return;
    chosen.choose(target);
    setFilters(next);
    if (isReset(screen, next.sent)) list.setQuery("");
    // Equal fields would not start a load by themselves. Opening account 7 again with unchanged
    // filters therefore reloads here, while opening account 8 changes `user_id` and leaves the
    // loading to `useLoad`.
    if (areSame(fieldsOf(target, next), fields)) void load.reload();
  }
  const open = (target = account) => show(target, withoutIds(screen, filters));
  useFirstEntry(directory, account, open);
  useSignal("positions_changed", load.reload);
  // The comparison with true turns the undefined of a directory without data into false.
  const isListed = (id: string) => directory.data?.some((entry) => entry.id === id) === true;
  useReloadOnDownlineEvent(
    () => {
      void load.reload();
      void directory.reload();
    },
    (id) => isListed(id) || showsClientIn(positions)(id),
  );

  const filter: LevelFilter = {
    rows: (load.data ?? NO_POSITIONS).positions,
    levels: screen.lower,
    choices: filters.shown,
    // `numericIds` is spread in last, so the value of the latest response replaces the one that
    // `afterPick` returns.
    onChange: (sent, key) =>
      show(account, { ...afterPick(screen, filters, sent, key), numericIds: load.data?.numericIds }),
  };
  return {
    ...chosen,
    directory,
    load: { ...load, isFirst: load.isFirst || (!book && load.isLoading) },
    /** Only ever the response to the chosen account and filters. */
    book,
    list,
    filter,
    isFiltered: hasLevelChoice(filters.shown) || list.query.trim() !== "",
    /** Loads all positions of an account, by default of the chosen one. */
    open,
    reset() {
      // Cleared here as well, because `show` returns before it touches the query when no account
      // is chosen.
      list.setQuery("");
      show(account, NO_FILTERS);
    },
  };
}

export type LevelPositions = ReturnType<typeof useLevelPositions>;
