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

/** Calls `listener` with the first entry after every successful load of a directory that has one. */
export function useFirstEntry(directory: Load<AccountRef[]>, listener: (first: AccountRef) => void): void {
  const first = directory.isLoading || directory.failure ? undefined : directory.data?.[0];
  const notify = useEffectEvent(listener);
  useLayoutEffect(() => {
    if (first) notify(first);
  }, [first]);
}
