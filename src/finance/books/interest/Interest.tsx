/*
 * Shows interest records as a page: a client gets its own account, and other users choose one from
 * a picker.
 */
import { useState } from "react";
import { directoryTexts, useAccounts } from "@/core/accounts/directory";
import { Page } from "@/core/ui/page/Page";
import { type BookAccount, bookRole, useOwnAccount } from "../account";
import { BookAccountPicker } from "../BookAccountPicker";
import { InterestView } from "./InterestView";

export default function Interest() {
  const own = useOwnAccount(bookRole);
  // The directory is needed only for the picker, so a client does not request it.
  const accounts = useAccounts({ when: !own.isClient, texts: directoryTexts() });
  // Undefined until a choice is made, which InterestView accepts and answers by loading no
  // interest.
  const [chosen, setChosen] = useState<BookAccount>();
  const picker = !own.isClient && (
    <BookAccountPicker
      accounts={accounts.data}
      roleOf={bookRole}
      value={chosen?.id ?? ""}
      busy={accounts.isFirst}
      placeholder="-- Select User --"
      searchLabel="Search user..."
      emptyText="No users found"
      onChange={setChosen}
    />
  );
  return (
    <InterestView
      Frame={Page}
      account={own.isClient ? own : chosen}
      picker={picker}
      accountsLoad={accounts}
    />
  );
}
