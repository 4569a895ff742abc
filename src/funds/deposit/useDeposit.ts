/*
 * Runs the deposit wizard over one kept draft, which holds both the user's entries and the step.
 * The rest is derived on each render from that draft and the loaded list of banks. confirmAmount
 * leads to step 2, chooseBank to step 3, and submitDeposit sends the draft once its amount, bank,
 * UTR and proof are there. The step handed to the views can be lower than the stored one, because
 * a closed bank leads back from step 3 to the choice of bank.
 */
import { useSubmit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { numberProblem, numberText, readDecimal } from "@/core/format/decimal";
import { formatTransfer } from "@/core/format/numbers";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { BANK_LOAD_TEXTS, type PaymentBank, readBanks } from "../banks/payment-bank";
import { CONNECTION_ERROR } from "../texts";
import { useKeptDraft } from "../wizard/useKeptDraft";
import { addDeposit } from "./actions";
import { DEPOSIT, type Draft, EMPTY } from "./draft";
import { DESKTOP_TEXTS, PHONE_TEXTS } from "./texts";

const MINIMUM = 500;

const SUBMITTED: Draft = { ...EMPTY, isSubmitted: true };

/** Nothing announces that a bank was closed while its payment details are on screen. */
const BANK_CHECK = 30_000;

/** The wizard's state and actions, shared by the phone and desktop views. */
export function useDeposit() {
  const isPhone = useIsNarrow();
  const { draft, setDraft, markSent, settle } = useKeptDraft(DEPOSIT);
  const { amount, bank, utr, proof } = draft;
  const isPayee = ({ id, status }: PaymentBank) => id === bank?.id && status !== "inactive";
  const banks = useLoad(
    "load_bank_account",
    {},
    {
      read: readBanks,
      texts: BANK_LOAD_TEXTS,
      // Repeats only while the chosen bank is still listed and not inactive; once it has gone,
      // step 3 has nothing left to watch.
      every: (loaded) => draft.step === 3 && loaded.banks.some(isPayee) && BANK_CHECK,
    },
  );
  const openBanks = banks.data?.banks.filter(({ status }) => status !== "inactive");
  const payee = openBanks?.find(isPayee);
  // No list yet does not count as closed, or a draft already in step 3 would fall back to step 2
  // before the first answer.
  const isBankClosed = bank !== undefined && openBanks !== undefined && !payee;
  const step = draft.step === 3 && isBankClosed ? 2 : draft.step;
  // Whoever confirms a payment has made it.
  useReloadOnEvent(() => step < 4 && banks.reload());
  const [submit, isSending, refuse] = useSubmit(`new-deposit:${bank?.id}`);
  const edit = (changes: Partial<Draft>) => setDraft((before) => ({ ...before, ...changes }));
  const value = readDecimal(amount) ?? 0;

  function confirmAmount() {
    // An unreadable amount has the value 0, so it fails here too and gets its own message from
    // numberProblem. 499.99 is refused, 500 passes.
    if (value < MINIMUM) refuse(numberProblem(amount) || `Minimum deposit amount is ${MINIMUM}`, "amount");
    else edit({ step: 2 });
  }

  async function chooseBank(chosen: NonNullable<Draft["bank"]>) {
    edit({ bank: chosen, isBankChecked: false, step: 3 });
    await banks.reload();
    // Compares the object itself: if another bank was picked during the reload, this late answer
    // must not mark that one as checked.
    setDraft((now) => (now.bank === chosen ? { ...now, isBankChecked: true } : now));
  }

  async function submitDeposit(isReadingProof: boolean) {
    const plainAmount = numberText(amount);
    if (!bank || !plainAmount) return;
    if (!utr.trim()) return refuse("Please enter the UTR number", "utr");
    if (isReadingProof) return refuse("Not sent: the screenshot is still being read. Please wait a moment.");
    if (!proof) return refuse("Please upload a payment screenshot");
    const send = () => {
      // Marked inside the callback, so a draft that one of the checks above refuses never counts
      // as sent.
      markSent();
      return addDeposit({ amount: plainAmount, utr, bankId: bank.id, proof });
    };
    const { status } = await submit(send, {
      what: `Deposit ${formatTransfer(value)} to ${bank.bank}, UTR ${utr}`,
      where: "your deposit requests",
      done: "Deposit submitted successfully!",
      refused: "Failed to submit deposit",
      network: CONNECTION_ERROR,
    });
    settle(status);
    // Only a draft that is the EMPTY object itself gives way to the success state; anything
    // entered meanwhile is kept.
    if (status === "done") setDraft((now) => (now === EMPTY ? SUBMITTED : now));
  }

  return {
    ...draft,
    step,
    value,
    banks,
    openBanks,
    payee,
    isBankClosed,
    isPhone,
    texts: isPhone ? PHONE_TEXTS : DESKTOP_TEXTS,
    isSending,
    isBusy: isSending || banks.isLoading,
    edit,
    // Going back from step 4 chooses the same bank again, so the list is reloaded and the bank
    // checked before its details are used.
    back: () => (step === 4 && bank ? void chooseBank(bank) : edit({ step: step - 1 })),
    reset: () => setDraft(EMPTY),
    confirmAmount,
    chooseBank,
    submitDeposit,
  };
}

export interface StepProps {
  deposit: ReturnType<typeof useDeposit>;
}
