import { lazyView } from "@/core/lazy";

export { editAccount, fieldEdit, type RiskField } from "./dialogs/actions";
export { CurrentValue } from "./dialogs/CurrentValue";
export { type EditDialogProps, useDialogSubmit } from "./dialogs/useDialogSubmit";

export const EditValueDialog = lazyView(() => import("./dialogs/EditValueDialog"));
export const EditNumberDialog = lazyView(() => import("./dialogs/EditNumberDialog"));
export const LedgerDialog = lazyView(() => import("./dialogs/LedgerDialog"));
export const SharingPercentDialog = lazyView(() => import("./dialogs/SharingPercentDialog"));
export const BrokerSharingDialog = lazyView(() => import("./dialogs/BrokerSharingDialog"));
export const AssignBrokerDialog = lazyView(() => import("./dialogs/AssignBrokerDialog"));
