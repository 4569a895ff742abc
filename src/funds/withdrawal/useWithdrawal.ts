import { useSubmit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { readDecimal } from "@/core/format/decimal";
import { formatTransfer } from "@/core/format/numbers";
import { digitsOnly, IN_CAPITALS } from "../bank-details";
import { CONNECTION_ERROR } from "../texts";
import { useKeptDraft } from "../wizard/useKeptDraft";
import { addWithdrawal } from "./actions";
import {
  checkPayoutDetails,
  checkWithdrawalAmount,
  type Payout,
  readUserBalance,
  WITHDRAWAL,
} from "./payout";

/** Only the backend's own message is toasted. */
const LOAD_TEXTS = { network: "" };

/** The state and actions of the screen, shared by the phone page and the desktop wizard. */
export function useWithdrawal() {
  const load = useLoad("load_user_balance", {}, { read: readUserBalance, texts: LOAD_TEXTS });
  useReloadOnEvent(load.reload);
  const { draft, setDraft, markSent, settle } = useKeptDraft(WITHDRAWAL);
  const { step, payout } = draft;
  const [submit, isSending, refuse] = useSubmit("new-withdrawal");
  const balance = load.data?.balance;
  const setStep = (step: number) => setDraft((before) => ({ ...before, step }));
  const edit = (changes: Partial<Payout>) =>
    setDraft((before) => ({ ...before, payout: { ...before.payout, ...changes } }));

  const field = (
    name: Exclude<keyof Payout, "method" | "accountType">,
    clean = (typed: string) => typed,
  ) => ({
    name,
    autoComplete: "off",
    value: payout[name],
    onChange: (typed: string) => edit({ [name]: clean(typed) }),
  });

  /** Whether the amount can be had; says so if not. */
  function checkAmount(): boolean {
    const error = checkWithdrawalAmount(payout.amount, balance);
    if (!error) return true;
    refuse(error, "amount");
    // Money may have come in since the balance was loaded.
    load.reload();
    return false;
  }

  const confirmAmount = () => {
    if (checkAmount()) setStep(2);
  };

  const submitWithAmount = () => {
    if (checkAmount()) void submitWithdrawal();
  };

  /** Whether the amount can still be had is for the backend to say: the desktop's last step has no field for it. */
  async function submitWithdrawal() {
    const problem = checkPayoutDetails(payout);
    if (problem) return refuse(...problem);
    const destination = payout.method === "upi" ? payout.upi : `account ${payout.accountNumber}`;
    const send = () => {
      markSent();
      return addWithdrawal(payout);
    };
    const { status } = await submit(send, {
      what: `Request a withdrawal of ${formatTransfer(readDecimal(payout.amount) ?? 0)} to ${destination}`,
      where: "your withdrawal requests",
      done: () => "Withdrawal request submitted successfully!",
      refused: "Failed to submit withdrawal request",
      network: CONNECTION_ERROR,
      reload: ["load_user_balance"],
      reloadIfRefused: true,
    });
    settle(status);
  }

  return {
    load,
    balance,
    hasNoBalance: balance !== undefined && balance <= 0,
    step,
    setStep,
    payout,
    edit,
    /** The props of each input, apart from its texts. */
    fields: {
      amount: field("amount"),
      upi: { ...field("upi"), autoCapitalize: "off", spellCheck: false },
      holder: field("holder"),
      accountNumber: { ...field("accountNumber", digitsOnly), inputMode: "numeric" as const },
      ifsc: { ...field("ifsc"), className: IN_CAPITALS },
      bankName: field("bankName"),
      accountType: {
        value: payout.accountType,
        onChange: (accountType: Payout["accountType"]) => edit({ accountType }),
      },
    },
    isSending,
    confirmAmount,
    submitWithAmount,
    submitWithdrawal,
  };
}

export interface WithdrawalProps {
  withdrawal: ReturnType<typeof useWithdrawal>;
}
