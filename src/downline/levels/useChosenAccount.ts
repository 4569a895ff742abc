import { useEffectEvent, useLayoutEffect, useState } from "react";
import type { AccountRef } from "@/core/accounts/chain";
import type { DirectoryTab } from "@/core/accounts/DirectoryFrame";
import type { Load } from "@/core/api/useLoad";

/** The chosen account of a two-pane screen. Choosing one also brings its records to the front on phones. */
export function useChosenAccount() {
  const [account, setAccount] = useState<AccountRef>();
  const [tab, setTab] = useState<DirectoryTab>("directory");
  const choose = (next: AccountRef) => {
    setAccount(next);
    setTab("details");
  };
  return { account, choose, tab, setTab };
}

/** Opens the directory's first entry. Once an account is chosen, it stays: nobody else's rows come under the pointer. */
export function useFirstEntry(
  directory: Load<AccountRef[]>,
  account: AccountRef | undefined,
  open: (first: AccountRef) => void,
): void {
  const first = directory.isLoading || directory.failure ? undefined : directory.data?.[0];
  const offer = useEffectEvent((entry: AccountRef) => account || open(entry));
  useLayoutEffect(() => {
    if (first) offer(first);
  }, [first]);
}
