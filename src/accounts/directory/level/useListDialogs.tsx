/*
 * Keeps which dialog is open and for which account, and draws it. Rows call `open`, and the screen
 * calls `renderDialog` with the rows it shows now. There is one state for all kinds, so opening a
 * dialog replaces the one before.
 */
import { useCallback, useState } from "react";
import LedgerDialog from "../../dialogs/LedgerDialog";
import SharingPercentDialog from "../../dialogs/SharingPercentDialog";
import { ClientToolDialog, type ToolDrafts } from "../../dialogs/tools/ClientToolDialog";
import type { ToolKind } from "../../dialogs/tools/tools";
import type { AccountRow } from "../account-row";

export type DialogKind = "sharing" | "ledger" | ToolKind;

export type OpenDialog = (kind: DialogKind, account: AccountRow) => void;

/** The dialogs belong to the screen and not to a row, so a reload or a scroll never closes one. */
export function useListDialogs(reload: () => unknown) {
  const [opened, setOpened] = useState<{ kind: DialogKind; account: AccountRow }>();
  // Created once and kept while the screen is mounted, so drafts can outlive the dialog that wrote
  // them.
  const [drafts] = useState<ToolDrafts>(() => new Map());
  const open: OpenDialog = useCallback((kind, account) => setOpened({ kind, account }), []);

  const renderDialog = (shownRows: readonly AccountRow[]) => {
    if (!opened) return null;
    const { kind } = opened;
    // The current row is preferred, so a reload updates the open dialog. If the row has left the
    // list, the account from the press is used.
    const account = shownRows.find(({ id }) => id === opened.account.id) ?? opened.account;
    const dialog = { onClose: () => setOpened(undefined), reload };
    if (kind === "sharing") return <SharingPercentDialog {...dialog} account={account} />;
    if (kind === "ledger") return <LedgerDialog {...dialog} book="ledger" account={account} />;
    return (
      <ClientToolDialog {...dialog} kind={kind} client={account} candidates={shownRows} drafts={drafts} />
    );
  };
  return { open, renderDialog };
}
