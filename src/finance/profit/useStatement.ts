/*
 * Turns the session's account and the uplines picked in the filters into a request, reads the
 * answer into entries and hands them on with the filter state. Setting a choice through setChoices
 * changes both the request and, where the screen narrows rows, the entries kept from the answer.
 */
import { useCallback, useMemo, useState } from "react";
import { filterByLevels, hasLevelChoice, type LevelChoices } from "@/core/accounts/filter/model";
import { levelOf } from "@/core/accounts/levels";
import type { ProfitAnswer } from "@/core/api/records";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnDownlineEvent } from "@/core/channel/useReloadOnEvent";
import { useSession } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import type { ChosenIds, PlDescriptor } from "./descriptors";
import { type PlEntry, readEntries } from "./entries";

const NO_ENTRIES: readonly PlEntry[] = [];

/** Loads a level's accounts for the chosen uplines. */
export function useStatement(screen: PlDescriptor) {
  const id = useSession((session) => session.id);
  const role = useSession((session) => session.role);
  const [choices, setChoices] = useState<LevelChoices>({});
  const chosen: ChosenIds = {
    admin: choices.admin?.id,
    super: choices.super?.id,
    master: choices.master?.id,
    broker: choices.broker?.id,
  };
  const read = useCallback(
    (answer: ProfitAnswer) => readEntries(answer[screen.list], screen.fields),
    [screen],
  );
  const load = useLoad(`${screen.level.key}_pl`, screen.request(chosen, { id, level: levelOf(role)?.key }), {
    read,
    texts: screen.loadTexts,
  });
  useSignal("positions_changed", load.reload);
  // While nothing is loaded the optional chain gives undefined, which the comparison turns into
  // false.
  useReloadOnDownlineEvent(load.reload, (id) => load.data?.some(({ account }) => account.id === id) === true);

  // The filters keep offering the uplines of the last unfiltered load.
  const [unfiltered, setUnfiltered] = useState(NO_ENTRIES);
  // Sets state during render, so the identity check is what ends the cycle: the next pass finds
  // both equal.
  if (load.data && load.data !== unfiltered && !hasLevelChoice(choices)) setUnfiltered(load.data);

  const loaded = load.data ?? NO_ENTRIES;
  // Keeps the array's identity between renders, since useLiveBook starts its effect anew for a new
  // entries array.
  const entries = useMemo(
    () => (screen.narrowsRows ? filterByLevels(loaded, choices) : loaded),
    [screen, loaded, choices],
  );
  return { load, entries, unfiltered, choices, setChoices };
}

export type Statement = ReturnType<typeof useStatement>;
