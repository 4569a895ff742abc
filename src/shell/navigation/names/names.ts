import { useMemo } from "react";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { type ListedAccount, useAccounts } from "@/core/accounts/directory";
import { LEVELS, type LevelKey } from "@/core/accounts/levels";
import { deviceStore } from "@/core/platform/storage";
import { onSessionEnd } from "@/core/session/session";

/** The level whose accounts a menu entry lists, if it is one of the account lists. */
export const levelOfList = (value: string): LevelKey | undefined =>
  LEVELS.find(({ word }) => value === `${word}List`)?.key;

const collator = new Intl.Collator();

/** The accounts of a level, sorted by user name; undefined until they have loaded. */
export function useAccountNames(kind: LevelKey): readonly ListedAccount[] | undefined {
  const { data } = useAccounts({ level: kind });
  return useMemo(() => data?.toSorted((a, b) => collator.compare(a.username, b.username)), [data]);
}

const keyOf = (kind: LevelKey) => `menu_${kind}_names_open`;

/** What has been chosen since the login; the device's store knows the rest. */
const chosen = createStore<Partial<Record<LevelKey, boolean>>>(() => ({}));
onSessionEnd(() => chosen.setState({}, true));

const isShown = (kind: LevelKey): boolean => chosen.getState()[kind] ?? deviceStore.get(keyOf(kind)) === "1";

/** Whether the names of a kind are shown, in every menu alike, and how to turn that round. */
export function useNamesShown(kind: LevelKey): [shown: boolean, flip: () => void] {
  const flip = () => {
    const shown = !isShown(kind);
    deviceStore.set(keyOf(kind), shown ? "1" : "0");
    chosen.setState({ [kind]: shown });
  };
  return [useStore(chosen, () => isShown(kind)), flip];
}
