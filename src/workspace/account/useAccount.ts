import { useEffect, useMemo, useRef, useState } from "react";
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

interface Edit {
  serial: number;
  changes: Partial<AccountDetail>;
}

/** Loads an account and lays saved edits over it, until a load that started after them has succeeded. */
export function useAccount(id: string): AccountLoad {
  const load = useLoad(
    "single_user",
    { user_id: id },
    { read: readAccountRecords, texts: TEXTS, when: id !== "" },
  );
  const { data, failure, isLoading } = load;
  const [edits, setEdits] = useState<readonly Edit[]>([]);
  const [reloadedAfter, setReloadedAfter] = useState(0);
  const lastEdit = useRef(0);

  useEffect(() => {
    if (!failure) setEdits((all) => all.filter(({ serial }) => serial > reloadedAfter));
  }, [failure, reloadedAfter]);

  // The account list underneath would go on showing the old values.
  useEffect(() => () => void (lastEdit.current > 0 && reloadOperations(["load_users"])), []);

  const actions = useMemo(
    () => ({
      apply(changes: Partial<AccountDetail>) {
        const serial = ++lastEdit.current;
        setEdits((all) => [...all, { serial, changes }]);
      },
      async reload() {
        const serial = lastEdit.current;
        await load.reload();
        setReloadedAfter(serial);
      },
    }),
    [load.reload],
  );

  // A trade moves the balance and the results.
  useSignal("positions_changed", actions.reload);

  const open = useMemo(() => {
    if (!data) return undefined;
    const account: AccountDetail = Object.assign({}, data.account, ...edits.map(({ changes }) => changes));
    return { ...data, ...actions, account };
  }, [data, edits, actions]);

  const problem = load.problem || (data || load.isFirst ? "" : TEXTS.refused);
  return { open, isLoading, problem, reload: actions.reload };
}
