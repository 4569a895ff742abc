export { type LedgerAdjustment, MAX_POSTING, postLedgerAdjustment } from "./books/posting";
