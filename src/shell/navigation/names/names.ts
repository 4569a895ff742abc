import { useMemo } from "react";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { useAccounts } from "@/core/accounts/directory";
import { LEVELS, type LevelKey } from "@/core/accounts/levels";
import { compareText } from "@/core/format/text";
import { deviceStore } from "@/core/platform/storage";
import { onSessionEnd } from "@/core/session/session";

/** The level whose accounts a menu entry lists, if it is one of the account lists. */
export const levelOfList = (value: string): LevelKey | undefined =>
  LEVELS.find(({ word }) => value === `${word}List`)?.key;

/** The accounts of a level, sorted by user name; `names` is undefined until they have loaded. */
export function useAccountNames(kind: LevelKey) {
  const { data, problem } = useAccounts({ level: kind });
  const names = useMemo(() => data?.toSorted((a, b) => compareText(a.username, b.username)), [data]);
  return { names, problem };
}

const keyOf = (kind: LevelKey) => `menu_${kind}_names_open`;

/** The toggles of this session, shared by all menus. Earlier choices are in the device store. */
const chosen = createStore<Partial<Record<LevelKey, boolean>>>(() => ({}));
onSessionEnd(() => chosen.setState({}, true));

const isShown = (kind: LevelKey): boolean => chosen.getState()[kind] ?? deviceStore.get(keyOf(kind)) === "1";

/** Whether the menus show the names of a level, and a function that toggles it. */
export function useNamesShown(kind: LevelKey): [shown: boolean, toggle: () => void] {
  const toggle = () => {
    const shown = !isShown(kind);
    deviceStore.set(keyOf(kind), shown ? "1" : "0");
    chosen.setState({ [kind]: shown });
  };
  return [useStore(chosen, () => isShown(kind)), toggle];
}
