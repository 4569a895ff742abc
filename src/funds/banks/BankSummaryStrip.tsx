/*
 * Lays out the totals that came with the loaded bank accounts as four summary cards, with no
 * calculation of its own beyond formatting and the tone of the net balance.
 */
import { ArrowDownLeft, ArrowUpRight, Landmark, Scale } from "lucide-react";
import { formatTransfer } from "@/core/format/numbers";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { toneOf } from "@/core/ui/tones";
import type { BankSummary } from "./payment-bank";

export function BankSummaryStrip({ summary }: { summary: BankSummary }) {
  const { accounts, active, inactive, deposits, withdrawals, netBalance } = summary;
  // The three counts are shown as given: 5, 3 and 2 read "5 3A 2I". Nothing here derives one from
  // the others.
  const counts = (
    <>
      {accounts} <span className="ml-1 text-xs text-buy">{active}A</span>{" "}
      <span className="text-xs text-sell">{inactive}I</span>
    </>
  );
  return (
    <SummaryCards
      figures={[
        { label: "Accounts", value: counts, icon: <Landmark /> },
        { label: "Deposits", value: formatTransfer(deposits), tone: "buy", icon: <ArrowDownLeft /> },
        { label: "Withdrawals", value: formatTransfer(withdrawals), tone: "sell", icon: <ArrowUpRight /> },
        {
          label: "Net Balance",
          value: formatTransfer(netBalance),
          tone: toneOf(netBalance),
          icon: <Scale />,
        },
      ]}
    />
  );
}
