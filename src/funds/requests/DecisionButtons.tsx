/*
 * Offers approval and rejection of one fund request and sends the verdict with the transaction
 * password. Whatever differs between deposits and withdrawals, from the titles to the call itself,
 * comes in through the rules. Both buttons share one submission, so both are busy while either
 * verdict is on its way.
 */
import { useSubmit } from "@/core/api/submit";
import { formatTransfer } from "@/core/format/numbers";
import { Button } from "@/core/ui/controls/Button";
import { CONNECTION_ERROR } from "../texts";
import type { Verdict } from "./actions";
import { type FundRequest, lockOf, requesterName } from "./fund-request";
import type { DecisionRules, OnDecided } from "./kind";

/**
 * The verdict is also the key into the rules' titles and a word in the prompts, so it has to read
 * well as a verb.
 */
const VERDICTS = [
  { verdict: "approve", label: "Approve", past: "approved", variant: "buy" },
  { verdict: "reject", label: "Reject", past: "rejected", variant: "sell" },
] as const;

interface DecisionButtonsProps {
  request: FundRequest;
  rules: DecisionRules;
  onDecided: OnDecided;
}

export function DecisionButtons({ request, rules, onDecided }: DecisionButtonsProps) {
  const [submit, isSending] = useSubmit(lockOf(rules.noun, request));

  async function decide(verdict: Verdict, label: string, past: string) {
    // The password reaches the callback from the prompt described below. The noun also names the
    // list to reload: "deposit" gives load_deposit.
    const { status } = await submit((tpassword) => rules.send(request, verdict, tpassword), {
      what: `${label} ${rules.noun} #${request.id} of ${formatTransfer(request.amount)} by ${requesterName(request)}`,
      where: `the ${rules.noun} requests`,
      password: {
        title: rules.promptTitles[verdict],
        subtitle: `Please enter your Transaction Password to ${verdict} ${rules.noun} #${request.id}`,
      },
      done: () => `${rules.name(request)} ${past} successfully!`,
      refused: `Failed to ${verdict} ${rules.noun}`,
      network: CONNECTION_ERROR,
      reload: [`load_${rules.noun}`],
      // Somebody else may have decided already.
      reloadIfRefused: true,
    });
    // A refused or failed decision leaves the row as it is.
    if (status === "done") onDecided(request, verdict);
  }

  return VERDICTS.map(({ verdict, label, past, variant }) => (
    <Button
      key={verdict}
      size="small"
      variant={variant}
      title={rules.buttonTitles[verdict]}
      busy={isSending}
      onClick={() => decide(verdict, label, past)}
    >
      {/* The spinner replaces the label, so the column does not widen. */}
      <span className={isSending ? "sr-only" : undefined}>{label}</span>
    </Button>
  ));
}
