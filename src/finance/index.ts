/*
 * Gives the rest of the program its way into the finance screens. Each view is passed to
 * `lazyView` as a dynamic import, so its code can be split off, while the posting action is
 * exported directly.
 */
import { lazyView } from "@/core/lazy";

export { type LedgerAdjustment, MAX_POSTING, postLedgerAdjustment } from "./books/actions";

export const LedgerEntryPanel = lazyView(() => import("./books/ledger/LedgerEntryPanel"));
export const CashBookPanel = lazyView(() => import("./books/cash/CashBookPanel"));
export const InterestPanel = lazyView(() => import("./books/interest/InterestPanel"));
export const SharingBrokerPanel = lazyView(() => import("./sharing/panel/SharingBrokerPanel"));
export const BillPdfPanel = lazyView(() => import("./bills/tab/BillPdfPanel"));
export const SettlementPanel = lazyView(() => import("./settlements/SettlementPanel"));
export const BillDownloadProgress = lazyView(() => import("./bills/clients/BatchProgress"));
