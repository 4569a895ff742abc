import { createContext, useMemo } from "react";
import type { AnswerOf } from "@/core/api/contract";
import type { PatchableLoad } from "@/core/api/useLoad";
import { records } from "@/core/read";
import { type AccountRow, readAccountRow } from "./account-row";
import type { StatusFlag, StatusForm } from "./actions";

/** Switch positions that the backend has confirmed since the accounts were loaded, by `switchKey`. */
type Confirmed = Readonly<Record<string, boolean>>;

const NONE: Confirmed = {};

const switchKey = ({ id }: AccountRow, flag: StatusFlag): string => `${flag}:${id}`;

/**
 * A list of accounts. A press changes `confirmed` only: the rows keep their loaded positions, so that an account stays
 * in its tab until the next load, and nothing is filtered or sorted again.
 */
export interface SwitchedAccounts {
  rows: readonly AccountRow[];
  confirmed: Confirmed;
}

export const readAccounts = ({ data }: AnswerOf<"load_users">): SwitchedAccounts => ({
  rows: records(data).map(readAccountRow),
  confirmed: NONE,
});

/** What the switches of one list share. */
export interface Switches {
  isOn: (account: AccountRow, flag: StatusFlag) => boolean;
  confirm: (account: AccountRow, flag: StatusFlag, isOn: boolean) => void;
  form: StatusForm;
  reload: () => unknown;
}

export const SwitchesContext = createContext<Switches | undefined>(undefined);

export function useSwitches<Accounts extends SwitchedAccounts>(
  { data, patch, reload }: PatchableLoad<Accounts>,
  form: StatusForm,
): Switches {
  const confirmed = data?.confirmed ?? NONE;
  return useMemo(
    () => ({
      isOn: (account, flag) =>
        confirmed[switchKey(account, flag)] ?? (flag === "STATUS" ? account.isActive : account.isCloseOnly),
      confirm: (account, flag, isOn) =>
        patch((accounts) => ({
          ...accounts,
          confirmed: { ...accounts.confirmed, [switchKey(account, flag)]: isOn },
        })),
      form,
      reload,
    }),
    [confirmed, patch, form, reload],
  );
}

/** The rows with their switches as shown on screen, for exports. */
export const withConfirmedFlags = (rows: readonly AccountRow[], { isOn }: Switches): AccountRow[] =>
  rows.map((row) => ({ ...row, isActive: isOn(row, "STATUS"), isCloseOnly: isOn(row, "ONLY_SQ") }));
