export { AccountSummaryStrip } from "./AccountSummaryStrip";
export { BalanceStrip } from "./BalanceStrip";
export { NoticeMarquee } from "./notice/NoticeMarquee";
export { StatusFooter } from "./StatusFooter";
