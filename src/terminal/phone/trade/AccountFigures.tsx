/*
 * Shows the account's money figures at the top of the Trade tab, with the floating result as its
 * title. Both components read the live account, which may still be undefined.
 */
import { signClass } from "@/core/ui/tones";
import { moneyText, Profit } from "../../parts";
import { useAccount } from "../../state/live";
import { useTerminal } from "../../state/terminal";
import { InfoRow } from "../ui/rows";

export function FloatingTitle() {
  // Read here and not in the tab, so that a change of the live account need not render the whole
  // tab for its title.
  const floating = useAccount()?.floating;
  return <span className={`tabular-nums ${signClass(floating)}`}>{moneyText(floating)} INR</span>;
}

export function AccountFigures() {
  // `positions` is an array even before loading, so `loaded.positions` decides between a dash and
  // a real count of 0.
  const { isStaff, clients, positions, loaded } = useTerminal();
  const account = useAccount();
  if (isStaff) {
    return (
      <>
        <InfoRow label="Booked P/L (week)">
          <Profit amount={account?.booked} />
        </InfoRow>
        <InfoRow label="Floating P/L">
          <Profit amount={account?.floating} />
        </InfoRow>
        <InfoRow label="My sharing">{moneyText(account?.sharing)}</InfoRow>
        <InfoRow label="Clients">{clients?.length ?? "-"}</InfoRow>
        <InfoRow label="Open positions">{loaded.positions ? positions.length : "-"}</InfoRow>
      </>
    );
  }
  // Credit takes a row only when it isn't 0. The margin level needs a margin above 0; without one,
  // a dash stands there.
  return (
    <>
      <InfoRow label="Balance">{moneyText(account?.balance)}</InfoRow>
      {account && account.credit !== 0 && <InfoRow label="Credit">{moneyText(account.credit)}</InfoRow>}
      <InfoRow label="Equity">{moneyText(account?.equity)}</InfoRow>
      <InfoRow label="Margin">{moneyText(account?.margin)}</InfoRow>
      <InfoRow label="Free Margin">{moneyText(account?.free)}</InfoRow>
      <InfoRow label="Margin Level (%)">
        {account && account.margin > 0 ? moneyText(account.level) : "-"}
      </InfoRow>
    </>
  );
}
