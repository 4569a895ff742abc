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
  const [drafts] = useState<ToolDrafts>(() => new Map());
  const open: OpenDialog = useCallback((kind, account) => setOpened({ kind, account }), []);

  const renderDialog = (shownRows: readonly AccountRow[]) => {
    if (!opened) return null;
    const { kind, account } = opened;
    // A late response must not close a dialog that was opened in the meantime.
    const onClose = () =>
      setOpened((now) => (now?.kind === kind && now.account.id === account.id ? undefined : now));
    const edit = { account, onClose, onSaved: reload, onUnknown: reload };
    if (kind === "sharing") return <SharingPercentDialog {...edit} />;
    if (kind === "ledger") return <LedgerDialog book="ledger" {...edit} />;
    return (
      <ClientToolDialog
        key={`${kind}:${account.id}`}
        kind={kind}
        client={account}
        candidates={shownRows}
        drafts={drafts}
        reload={reload}
        onClose={onClose}
      />
    );
  };
  return { open, renderDialog };
}
