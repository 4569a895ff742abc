/*
 * Reads the balance answer, checks a typed withdrawal and its payout details, and defines how a
 * draft is restored. Form values stay text; the amount becomes a number only inside its check. The
 * checks return the first error or undefined, so a caller goes on only when it gets undefined. A
 * restored draft passes the same amount check before it may open at a later step.
 */
import type { AnswerOf } from "@/core/api/contract";
import type { Problem } from "@/core/api/submit";
import { type ContactLink, contactLinks } from "@/core/contact-links";
import { numberProblem, readDecimal } from "@/core/format/decimal";
import { roundTo } from "@/core/format/numbers";
import { type Fields, num, record, text } from "@/core/read";
import { type AccountType, accountNumberError, ifscError, requiredError } from "../bank-details";

export interface UserBalance {
  balance: number;
  channels: ContactLink[];
}

/**
 * The string "null" becomes an empty one, so it is not passed on as a contact.
 */
const readContact = (value: unknown) => (value === "null" ? "" : text(value).trim());

export function readUserBalance(answer: AnswerOf<"load_user_balance">): UserBalance {
  return {
    // A sum of floating-point numbers can be a hair below the balance.
    balance: roundTo(num(answer.balance)),
    channels: contactLinks({
      whatsapp: readContact(answer.whatsapp),
      telegram: readContact(answer.telegram),
      phone: readContact(answer.cs),
    }),
  };
}

/** The form as typed. */
export interface Payout {
  amount: string;
  method: "upi" | "bank";
  upi: string;
  holder: string;
  accountNumber: string;
  ifsc: string;
  bankName: string;
  accountType: AccountType;
}

export const EMPTY_PAYOUT: Payout = {
  amount: "",
  method: "bank",
  upi: "",
  holder: "",
  accountNumber: "",
  ifsc: "",
  bankName: "",
  accountType: "Savings",
};

const MINIMUM = 100;

/** The first error, if any. `balance` is undefined until it has loaded. */
export function checkWithdrawalAmount(typed: string, balance: number | undefined): string | undefined {
  // Text that cannot be read counts as 0 and so falls below the minimum, where numberProblem's
  // message goes before the general one.
  const amount = readDecimal(typed) ?? 0;
  if (balance !== undefined && balance <= 0) return "Withdrawal is not allowed. Your balance is 0.";
  if (amount < MINIMUM) return numberProblem(typed) || `Minimum withdrawal amount is ${MINIMUM}`;
  // An unknown balance counts as 0, so nothing passes before it has loaded. With a balance of 500,
  // "500" passes and "501" does not.
  return amount > (balance ?? 0) ? "Insufficient balance" : undefined;
}

/** The first error in the details of the chosen method, if any. */
export function checkPayoutDetails(payout: Payout): Problem<keyof Payout> | undefined {
  const { upi, accountNumber, holder, ifsc, bankName } = payout;
  // The order decides which error is shown: a field's required check stands before its format
  // check, so its message wins when both fail. Fields of the other method are not looked at.
  const errors: [field: keyof Payout, error: string | undefined][] =
    payout.method === "upi"
      ? [
          ["upi", requiredError(upi, "Please enter your UPI ID")],
          ["upi", upi.includes("@") ? undefined : "Please enter a valid UPI ID (e.g., example@upi)"],
        ]
      : [
          ["accountNumber", requiredError(accountNumber, "Please enter account number")],
          ["accountNumber", accountNumberError(accountNumber)],
          ["holder", requiredError(holder, "Please enter account holder name")],
          ["ifsc", requiredError(ifsc, "Please enter IFSC code")],
          ["ifsc", ifscError(ifsc)],
          ["bankName", requiredError(bankName, "Please enter bank name")],
        ];
  // Swaps the pair, since Problem has the message first.
  for (const [field, error] of errors) if (error) return [error, field];
  return undefined;
}

interface Draft {
  step: number;
  payout: Payout;
}

const EMPTY: Draft = { step: 1, payout: EMPTY_PAYOUT };

/** For `useKeptDraft`. */
export const WITHDRAWAL = {
  name: "withdrawal_draft",
  empty: EMPTY,
  stored: (draft: Draft) => draft,
  // Rebuilds each field, so incomplete stored data still gives a full draft. The infinite balance
  // leaves only the readable minimum to check: a stored "50" at step 3 reopens at step 1, a stored
  // "500" at step 3.
  read({ step, payout }: Fields): Draft {
    const { amount, method, upi, holder, accountNumber, ifsc, bankName, accountType } = record(payout);
    return {
      // The later steps have no field for the amount.
      step: checkWithdrawalAmount(text(amount), Number.POSITIVE_INFINITY) ? 1 : num(step, 1),
      payout: {
        amount: text(amount),
        method: method === "upi" ? "upi" : "bank",
        upi: text(upi),
        holder: text(holder),
        accountNumber: text(accountNumber),
        ifsc: text(ifsc),
        bankName: text(bankName),
        accountType: accountType === "Current" ? "Current" : "Savings",
      },
    };
  },
  entryOf: ({ payout }: Draft) => payout,
};
