/*
 * Holds the ledger state that must outlive a change between the phone and the desktop layout, and
 * renders the one that fits the window. Crossing the breakpoint swaps the view but keeps the
 * account and the switches.
 */
import { useState } from "react";
import { directoryTexts, useAccounts } from "@/core/accounts/directory";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { type BookAccount, ledgerRole, useOwnAccount } from "../account";
import { LedgerDesktop } from "./LedgerDesktop";
import { LedgerM } from "./LedgerM";

export default function Ledger() {
  const own = useOwnAccount(ledgerRole, "My account");
  const accounts = useAccounts({ when: !own.isClient, texts: directoryTexts() });
  // Undefined means that nothing has been chosen yet; the views then receive `own`.
  const [selected, setSelected] = useState<BookAccount>();
  const [isMergeWallet, setIsMergeWallet] = useState(false);
  const [isAllEntry, setIsAllEntry] = useState(false);
  const shared = {
    own,
    accounts: accounts.data,
    isLoadingAccounts: accounts.isFirst,
    selected: selected ?? own,
    onSelect: setSelected,
    isMergeWallet,
    setIsMergeWallet,
  };
  return useIsNarrow() ? (
    <LedgerM {...shared} />
  ) : (
    <LedgerDesktop {...shared} isAllEntry={isAllEntry} setIsAllEntry={setIsAllEntry} />
  );
}
