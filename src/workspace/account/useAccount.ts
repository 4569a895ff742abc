import { useCallback, useEffect, useMemo, useRef } from "react";
import { reloadOperations } from "@/core/api/cache";
import { Refusal, request } from "@/core/api/request";
import { useLoad } from "@/core/api/useLoad";
import { concernsAccount, useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { useSignal } from "@/core/signals";
import { type AccountDetail, type AccountRecords, readAccountRecords } from "./detail";

const TEXTS = { refused: "Failed to fetch user data.", network: "Failed to connect to market server" };

/** The account in the workspace, with the means to keep it up to date. */
export interface OpenAccount extends AccountRecords {
  /** Shows values that the backend has just saved. */
  apply: (changes: Partial<AccountDetail>) => void;
  /** The account as the backend holds it now, for a change that depends on it. It is shown too. */
  readAgain: () => Promise<AccountRecords>;
  /** Loads what a change may have touched. */
  reload: () => Promise<void>;
}

export interface AccountLoad {
  open: OpenAccount | undefined;
  isLoading: boolean;
  /** Why the latest load failed; empty when it did not. */
  problem: string;
  reload: () => Promise<void>;
}

const reloadList = () => reloadOperations(["load_users"]);

/**
 * Reloads the account after a change. The list underneath follows when the workspace closes, or at once where it has
 * closed before the answer.
 */
function useReloadAfterChange(reload: () => Promise<void>): () => Promise<void> {
  const isOpen = useRef(true);
  const isChanged = useRef(false);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
      if (isChanged.current) void reloadList();
    };
  }, []);
  return useCallback(() => {
    isChanged.current = true;
    return isOpen.current ? reload() : reloadList();
  }, [reload]);
}

/** Loads an account. A saved value is shown until a response arrives whose request left after it was saved. */
export function useAccount(id: string): AccountLoad {
  const { data, patch, problem, isFirst, isLoading, reload } = useLoad(
    "single_user",
    { user_id: id },
    { read: readAccountRecords, texts: TEXTS, when: id !== "" },
  );
  const reloadAfterChange = useReloadAfterChange(reload);
  const apply = useCallback(
    (changes: Partial<AccountDetail>) =>
      void patch((records) => records && { ...records, account: { ...records.account, ...changes } }),
    [patch],
  );
  const readAgain = useCallback(async () => {
    const now = readAccountRecords(await request("single_user", { user_id: id }));
    if (!now) throw new Refusal({ message: TEXTS.refused });
    patch(() => now);
    return now;
  }, [id, patch]);

  useReloadOnEvent(reload, { concerns: concernsAccount(id) });
  // A trade moves the balance and the results.
  useSignal("positions_changed", reloadAfterChange);

  const open = useMemo(
    () => data && { ...data, apply, readAgain, reload: reloadAfterChange },
    [data, apply, readAgain, reloadAfterChange],
  );
  return { open, isLoading, problem: problem || (data || isFirst ? "" : TEXTS.refused), reload };
}
