/*
 * Turns a fund entry into the texts, tones and route that a card shows. KINDS and STATUSES hold
 * the wording, and a ledger entry overrides the route and the status text.
 */
import { formatTransfer } from "@/core/format/numbers";
import type { Tone } from "@/core/ui/tones";
import type { FundActivityEntry } from "../summary";

const KINDS = {
  deposit: { word: "Deposit", sign: "+", tone: "buy", route: "/DepositList" },
  withdrawal: { word: "Withdrawal", sign: "-", tone: "sell", route: "/WithdrawalList" },
  other: { word: "", sign: "", tone: "neutral", route: "/WithdrawalList" },
} as const;

const STATUSES: Record<FundActivityEntry["status"], { word: string; tone: Tone }> = {
  verified: { word: "Verified", tone: "buy" },
  pending: { word: "Pending", tone: "warning" },
  rejected: { word: "Rejected", tone: "sell" },
};

/**
 * Up to 16 characters stay whole. A reference of 20 keeps its first 8 and last 6 around three
 * dots, 17 in all.
 */
const shorten = (reference: string): string =>
  reference.length > 16 ? `${reference.slice(0, 8)}...${reference.slice(-6)}` : reference;

/** What the card of a deposit, withdrawal or ledger entry shows. */
export function describeFunds({ kind, type, amount, status, reference, ledger }: FundActivityEntry) {
  // The sign comes from the kind, not the amount: a withdrawal of 500 and one of -500 both show
  // "-". The empty word of "other" lets the entry's own type through.
  const { word, sign, tone, route } = KINDS[kind];
  return {
    tone,
    route: ledger ? "/Ledger" : route,
    amount: sign + formatTransfer(Math.abs(amount)),
    reference: shorten(reference) || "N/A",
    kind: (ledger?.isCash ? "Cash " : "") + (word || type || "Other"),
    status: ledger
      ? ledger.remarks.replace(/^fund (deposited|withdrawn) /i, "") || "Done"
      : STATUSES[status].word,
    statusTone: STATUSES[status].tone,
  };
}
