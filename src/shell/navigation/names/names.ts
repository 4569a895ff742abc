import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { LEVELS, type LevelKey } from "@/core/accounts/levels";
import type { ApiAnswer } from "@/core/api/client";
import { useLoad } from "@/core/api/useLoad";
import { deviceStore } from "@/core/platform/storage";
import { num, records, text } from "@/core/read";
import { onSessionEnd } from "@/core/session/session";

/** The level whose accounts a menu entry lists, if it is one of the account lists. */
export const levelOfList = (value: string): LevelKey | undefined =>
  LEVELS.find(({ word }) => value === `${word}List`)?.key;

export interface AccountName {
  id: string;
  username: string;
  name: string;
  isActive: boolean;
}

const collator = new Intl.Collator();

function readNames({ data }: ApiAnswer): AccountName[] {
  return records(data)
    .map((row) => ({
      id: text(row.id),
      username: text(row.username),
      name: text(row.name),
      isActive: num(row.status, 1) !== 0,
    }))
    .sort((a, b) => collator.compare(a.username, b.username));
}

/**
 * The accounts of a kind: at once what is known, and each time they are shown the fresh list. A `user_id` would ask for
 * those directly below one account.
 */
export const useAccountNames = (kind: LevelKey): readonly AccountName[] | undefined =>
  useLoad("load_users", { [kind]: "1", user_id: undefined }, { read: readNames }).data;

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
