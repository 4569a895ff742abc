import { useState } from "react";
import { directoryTexts, useAccounts } from "@/core/accounts/directory";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Page } from "@/core/ui/page/Page";
import { type BookAccount, bookRole, useOwnAccount } from "../account";
import { BookAccountPicker } from "../BookAccountPicker";
import { InterestView } from "./InterestView";

export default function Interest() {
  const own = useOwnAccount(bookRole);
  const accounts = useAccounts({ when: !own.isClient, texts: directoryTexts() });
  const [chosen, setChosen] = useState<BookAccount>();
  const header = useIsNarrow()
    ? { title: "Interest" }
    : { title: "Interest Dashboard", subtitle: "Track interest earnings and deposits" };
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
    <Page {...header}>
      <InterestView account={own.isClient ? own : chosen} picker={picker} />
    </Page>
  );
}
