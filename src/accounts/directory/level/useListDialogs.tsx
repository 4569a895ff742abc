import { useCallback, useState } from "react";
import { Dialog } from "@/core/overlay/Dialog";
import type { AccountRow } from "../accountRow";

export type DialogKind = "sharing" | "ledger" | "clear" | "copy" | "settle" | "brokerage" | "reopen";

export type OpenDialog = (kind: DialogKind, account: AccountRow) => void;

/** The dialogs belong to the screen and not to a row, so a reload or a scroll never closes one. */
export function useListDialogs(_reload: () => unknown) {
  const [opened, setOpened] = useState<{ kind: DialogKind; account: AccountRow }>();
  const open: OpenDialog = useCallback((kind, account) => setOpened({ kind, account }), []);
  const renderDialog = (_shownRows: readonly AccountRow[]) =>
    opened && (
      <Dialog open onClose={() => setOpened(undefined)} title={opened.account.username}>
        <p className="text-muted text-sm">This tool comes later.</p>
      </Dialog>
    );
  return { open, renderDialog };
}
