// Not lazy: they are loaded with the screen that opens them, so that the first digits typed into one are never lost.
export { default as AssignBrokerDialog } from "./dialogs/AssignBrokerDialog";
export { editAccount, fieldEdit, type RiskField, requireBroker } from "./dialogs/actions";
export { default as BrokerSharingDialog } from "./dialogs/BrokerSharingDialog";
export { CurrentValue } from "./dialogs/CurrentValue";
export { default as EditNumberDialog } from "./dialogs/EditNumberDialog";
export { default as EditValueDialog } from "./dialogs/EditValueDialog";
export { default as LedgerDialog } from "./dialogs/LedgerDialog";
export { default as SharingPercentDialog } from "./dialogs/SharingPercentDialog";
export { type EditDialogProps, useDialogSubmit } from "./dialogs/useDialogSubmit";
