import { useCallback, useEffect, useMemo, useRef } from "react";
import { reloadOperations } from "@/core/api/cache";
import { useLoad } from "@/core/api/useLoad";
import { useSignal } from "@/core/signals";
import { type AccountDetail, type AccountRecords, readAccountRecords } from "./detail";

const TEXTS = { refused: "Failed to fetch user data.", network: "Failed to connect to market server" };

/** The account in the workspace, with the means to keep it up to date. */
export interface OpenAccount extends AccountRecords {
  /** Shows values that the backend has just saved. */
  apply: (changes: Partial<AccountDetail>) => void;
  reload: () => Promise<void>;
}

export interface AccountLoad {
  open: OpenAccount | undefined;
  isLoading: boolean;
  /** Why the latest load failed; empty when it did not. */
  problem: string;
  reload: () => Promise<void>;
}

/** Loads an account. A saved value is shown until a response arrives whose request left after it was saved. */
export function useAccount(id: string): AccountLoad {
  const { data, patch, problem, isFirst, isLoading, reload } = useLoad(
    "single_user",
    { user_id: id },
    { read: readAccountRecords, texts: TEXTS, when: id !== "" },
  );

  const hasEdits = useRef(false);
  // The account list underneath would go on showing the old values.
  useEffect(() => () => void (hasEdits.current && reloadOperations(["load_users"])), []);

  const apply = useCallback(
    (changes: Partial<AccountDetail>) => {
      hasEdits.current = true;
      patch((records) => records && { ...records, account: { ...records.account, ...changes } });
    },
    [patch],
  );

  // A trade moves the balance and the results.
  useSignal("positions_changed", reload);

  const open = useMemo(() => data && { ...data, apply, reload }, [data, apply, reload]);
  return { open, isLoading, problem: problem || (data || isFirst ? "" : TEXTS.refused), reload };
}
