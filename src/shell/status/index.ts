export { BalanceStrip } from "./BalanceStrip";
export { StatusFooter } from "./StatusFooter";
