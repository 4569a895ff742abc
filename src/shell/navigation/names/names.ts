import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import type { ApiAnswer } from "@/core/api/client";
import { useLoad } from "@/core/api/useLoad";
import { deviceStore } from "@/core/platform/storage";
import { num, records, text } from "@/core/read";
import { onSessionEnd } from "@/core/session/session";

/** The account lists in the menus whose names can be shown, and the level that each of them holds. */
const ACCOUNT_LIST_KINDS = {
  AdminList: "admin",
  SuperList: "super",
  MasterList: "master",
  BrokerList: "broker",
  UserList: "user",
} as const;
export type AccountKind = (typeof ACCOUNT_LIST_KINDS)[keyof typeof ACCOUNT_LIST_KINDS];

export const kindOfList = (value: string): AccountKind | undefined =>
  (ACCOUNT_LIST_KINDS as Record<string, AccountKind>)[value];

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
export const useAccountNames = (kind: AccountKind): readonly AccountName[] | undefined =>
  useLoad("load_users", { [kind]: "1", user_id: undefined }, { read: readNames }).data;

const keyOf = (kind: AccountKind) => `menu_${kind}_names_open`;

/** What has been chosen since the login; the device's store knows the rest. */
const chosen = createStore<Partial<Record<AccountKind, boolean>>>(() => ({}));
onSessionEnd(() => chosen.setState({}, true));

const isShown = (kind: AccountKind): boolean =>
  chosen.getState()[kind] ?? deviceStore.get(keyOf(kind)) === "1";

/** Whether the names of a kind are shown, in every menu alike, and how to turn that round. */
export function useNamesShown(kind: AccountKind): [shown: boolean, flip: () => void] {
  const flip = () => {
    const shown = !isShown(kind);
    deviceStore.set(keyOf(kind), shown ? "1" : "0");
    chosen.setState({ [kind]: shown });
  };
  return [useStore(chosen, () => isShown(kind)), flip];
}
