export const BalanceStrip = () => null;
export const StatusFooter = () => null;
