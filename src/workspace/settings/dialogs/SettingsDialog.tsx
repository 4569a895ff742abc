/*
 * Turns the name or segment of an opened setting into the dialog that edits it. A string is looked
 * up in DIALOGS, whose entries take the open account and a shared frame of close and reload
 * callbacks; a segment goes to the exchange terms dialog instead. Entries for plain values are
 * built from the descriptions in ./values, while several others rename account fields for their
 * dialog and write the saved result back through `apply`.
 */
import type { ReactNode } from "react";
import {
  AssignBrokerDialog,
  BrokerSharingDialog,
  type EditDialogProps,
  EditNumberDialog,
  EditValueDialog,
  LedgerDialog,
  SharingPercentDialog,
} from "@/accounts";
import type { Permissions } from "@/core/accounts/permissions";
import type { Segment } from "@/core/segments";
import { brokerOf } from "../../account/detail";
import type { OpenAccount } from "../../account/useAccount";
import { ExchangeSettingsDialog } from "../exchanges/ExchangeSettingsDialog";
import { EditPasswordsDialog } from "./EditPasswordsDialog";
import {
  accountLimitDialog,
  autoSquareOffDialog,
  depositLimitDialog,
  type NumberDialog,
  nameDialog,
  type ValueDialog,
} from "./values";

/**
 * An entry is called as a plain function while SettingsDialog renders, not mounted as a component.
 * It must not use hooks itself, or their order would change from one dialog name to the next.
 */
type Render = (open: OpenAccount, frame: EditDialogProps) => ReactNode;

/**
 * `describe` runs on each render, so the description follows the account as it stands then.
 */
const oneValue =
  (describe: ValueDialog): Render =>
  (open, frame) => <EditValueDialog {...frame} account={open.account} {...describe(open)} />;

const oneNumber =
  (describe: NumberDialog): Render =>
  (open, frame) => <EditNumberDialog {...frame} account={open.account} {...describe(open)} />;

/**
 * Without an upline the cap is the full 100. An upline with a sharing of 60 gives 60, and one
 * whose sharing is missing gives 0, not 100.
 */
const sharingCap = ({ upline }: OpenAccount): number => (upline ? (upline.sharing ?? 0) : 100);

/** No control opens `username`, `cashKhata` and `interest`. */
const DIALOGS = {
  name: oneValue(nameDialog("name", "Update Full Name", "Enter New Name")),
  username: oneValue(nameDialog("username", "Update Username", "Enter New Username")),
  autoSquareOff: oneNumber(autoSquareOffDialog),
  user_limit: oneNumber(accountLimitDialog("user_limit", "User")),
  super_limit: oneNumber(accountLimitDialog("super_limit", "Super")),
  master_limit: oneNumber(accountLimitDialog("master_limit", "Master")),
  broker_limit: oneNumber(accountLimitDialog("broker_limit", "Broker")),
  deposit_limit: oneNumber(depositLimitDialog("deposit_limit", "Deposit")),
  deposit_limit_total: oneNumber(depositLimitDialog("deposit_limit_total", "Total Deposit")),
  passwords: ({ account }, frame) => <EditPasswordsDialog {...frame} account={account} />,
  ledger: ({ account }, frame) => <LedgerDialog {...frame} book="ledger" account={account} />,
  cashKhata: ({ account }, frame) => <LedgerDialog {...frame} book="cash" account={account} />,
  interest: ({ account, upline }, frame) => (
    <LedgerDialog
      {...frame}
      book="interest"
      account={{ ...account, interestRate: account.deposit_interest_rate }}
      uplineRate={upline?.deposit_interest_rate}
    />
  ),
  sharing: (open, frame) => (
    <SharingPercentDialog
      {...frame}
      account={open.account}
      cap={sharingCap(open)}
      onSaved={(sharing) => open.apply({ sharing })}
    />
  ),
  // The broker's id, username and name are applied together, so the open account does not mix the
  // old broker with the new one.
  broker: ({ account, brokers, apply }, frame) => (
    <AssignBrokerDialog
      {...frame}
      account={{ ...account, brokerId: account.broker_id }}
      brokers={brokers}
      onSaved={({ id, username, name }) =>
        apply({ broker_id: id, broker_username: username, broker_name: name })
      }
    />
  ),
  // The cap comes from the upline's sharing, as for `sharing`, and not from the account's own.
  brokerSharing: (open, frame) => (
    <BrokerSharingDialog
      {...frame}
      account={{ ...open.account, brokerSharing: open.account.bb_sharing }}
      broker={brokerOf(open.account)}
      cap={sharingCap(open)}
      onSaved={(bb_sharing) => open.apply({ bb_sharing })}
    />
  ),
} satisfies Record<string, Render>;

/**
 * `satisfies` keeps the keys of the table literal, so a new entry extends this type by itself and
 * a misspelled name does not compile.
 */
export type DialogName = keyof typeof DIALOGS;

interface SettingsDialogProps {
  /** A segment stands for the dialog of its terms. */
  dialog: DialogName | Segment;
  open: OpenAccount;
  can: Permissions["can"];
  onClose: () => void;
}

export function SettingsDialog({ dialog, open, can, onClose }: SettingsDialogProps) {
  const frame = { onClose, reload: open.reload };
  // Dialog names are strings and segments are objects, so this test is enough to narrow the type
  // for the line below.
  if (typeof dialog === "string") return DIALOGS[dialog](open, frame);
  return <ExchangeSettingsDialog {...frame} segment={dialog} open={open} can={can} />;
}
