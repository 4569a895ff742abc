import { createContext, useEffect, useEffectEvent, useMemo, useRef, useState } from "react";
import { createStore, type StoreApi } from "zustand/vanilla";
import { request, requireRole } from "@/core/api/request";
import type { Load } from "@/core/api/useLoad";
import type { ReceivedId } from "@/core/read";
import { STAFF } from "@/core/roles";
import type { AccountRow } from "./account-row";

export type StatusFlag = "STATUS" | "ONLY_SQ";

/**
 * The backend relies on both forms of `update_status`: the client list sends the new position as 1 or 0, every other
 * list the previous position as true or false.
 */
export type StatusForm = "previous" | "next";

export function updateStatus(userId: ReceivedId, flag: StatusFlag, wasOn: boolean, form: StatusForm) {
  requireRole(STAFF);
  const status = form === "previous" ? wasOn : Number(!wasOn);
  return request("update_status", { status_name: flag, status, user_id: userId });
}

/** Switch positions that the backend has confirmed since the list was loaded, by `switchKey`. */
type Confirmed = Readonly<Record<string, { isOn: boolean }>>;

export const switchKey = (account: AccountRow, flag: StatusFlag): string => `${flag}:${account.id}`;

export const isSwitchOn = (confirmed: Confirmed, account: AccountRow, flag: StatusFlag): boolean =>
  confirmed[switchKey(account, flag)]?.isOn ?? (flag === "STATUS" ? account.isActive : account.isCloseOnly);

/** Shared by the switches of one list. It is kept outside the rows, which unmount when they scroll out of view. */
export interface Switches {
  confirmed: StoreApi<Confirmed>;
  form: StatusForm;
  reload: () => unknown;
}

export const SwitchesContext = createContext<Switches | undefined>(undefined);

export function useSwitches(
  { isLoading, failure, reload }: Pick<Load<unknown>, "isLoading" | "failure" | "reload">,
  form: StatusForm,
): Switches {
  const [confirmed] = useState(() => createStore<Confirmed>(() => ({})));
  const atLoadStart = useRef<Confirmed>({});
  // A response replaces only what was confirmed before its request left: it may not know of later changes.
  const onLoadChange = useEffectEvent((hasStarted: boolean) => {
    if (hasStarted) atLoadStart.current = confirmed.getState();
    if (hasStarted || failure) return;
    const later = Object.entries(confirmed.getState()).filter(
      ([key, entry]) => atLoadStart.current[key] !== entry,
    );
    confirmed.setState(Object.fromEntries(later), true);
  });
  useEffect(() => onLoadChange(isLoading), [isLoading]);
  return useMemo(() => ({ confirmed, form, reload }), [confirmed, form, reload]);
}

/** The rows with their switches as shown on screen, for exports. */
export function withConfirmedFlags(rows: readonly AccountRow[], { confirmed }: Switches): AccountRow[] {
  const positions = confirmed.getState();
  return rows.map((row) => ({
    ...row,
    isActive: isSwitchOn(positions, row, "STATUS"),
    isCloseOnly: isSwitchOn(positions, row, "ONLY_SQ"),
  }));
}
