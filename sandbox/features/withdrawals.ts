/*
 * Takes withdrawal requests from accounts and settles them by approval, refusal or cancellation.
 * Filing a request posts nothing to the journal here; the money leaves the balance on approval.
 * The amount is checked at both moments, against the withdrawable sum when filing and against the
 * payable sum when approving. Requests hold plain amounts while payable sums and postings are in
 * cents, so amounts are converted before they meet.
 */
import type { FundFields } from "../../src/core/api/records.ts";
import { num, text } from "../../src/core/read.ts";
import { ABOVE_BROKER } from "../../src/core/roles.ts";
import { hasRole } from "../accounts/levels.ts";
import type { Feature, Received } from "../feature.ts";
import {
  APPROVED,
  banksFor,
  closeRequest,
  fileRequest,
  listRequests,
  payable,
  readDecision,
  requestsOf,
  sumOf,
  withdrawable,
} from "../finance/wallet.ts";
import { requireTransactionPassword } from "../security/transaction-password.ts";
import { Refused, success } from "../server/answers.ts";
import { bankAccount, requiredText } from "../server/validation.ts";
import { toCents } from "../trading/money.ts";

const MIN_AMOUNT = 100;

/**
 * Any type other than "upi" takes the bank branch, so the stored request has either a UPI ID or
 * bank details, not both.
 */
function destinationOf(record: Received<"add_withdrawal">): FundFields {
  if (record.withdrawal_type === "upi") {
    if (!text(record.upi).includes("@")) throw new Refused("Please enter a valid UPI ID.");
    return { upi_id: text(record.upi).trim() };
  }
  return {
    ...bankAccount(record.acc_number, record.ifsc),
    account_name: requiredText(record, "acc_name", "Please enter the account holder."),
    bank: requiredText(record, "bank_name", "Please enter the bank's name."),
  };
}

export default {
  operations: {
    load_withdrawal(call, broker) {
      const withdrawals = listRequests(broker, "withdrawals", call);
      return success("", {
        withdrawal: withdrawals.map(
          (withdrawal): FundFields => ({ ...withdrawal, withdrawal_id: withdrawal.id }),
        ),
        netwithdrawal: sumOf(withdrawals, APPROVED),
      });
    },
  },

  changes: {
    add_withdrawal({ caller, record }, broker) {
      const amount = num(record.amount);
      if (num(caller.demo) === 1) throw new Refused("A demo account cannot withdraw.");
      // This also turns away zero and negative amounts; exactly 100 passes.
      if (amount < MIN_AMOUNT) throw new Refused(`The minimum withdrawal is ${MIN_AMOUNT}.`);
      if (amount > withdrawable(broker, caller))
        throw new Refused("This is more than the withdrawable balance.");
      fileRequest(broker, "withdrawals", caller, amount, destinationOf(record));
      return success("Your withdrawal is waiting for approval.");
    },

    update_withdrawal_status({ caller, record }, broker) {
      // An unknown id leaves both constants undefined and ends in the same refusal as a request
      // the caller has no right to.
      const withdrawal = requestsOf(broker, "withdrawals").get(num(record.withdrawal_id));
      const account = broker.account(withdrawal?.user_id);
      // On an account's own request, any status but approval counts as a cancellation and needs no
      // transaction password. Approval needs the right to decide, tested next.
      const isCancel = account === caller && num(record.status) !== APPROVED;
      const mayDecide = account && hasRole(caller, ABOVE_BROKER) && broker.isBelow(account, caller);
      if (!withdrawal || !account || !(isCancel || mayDecide))
        throw new Refused("You may not decide on this withdrawal.");
      if (!isCancel) requireTransactionPassword(broker, caller, record.tpassword);
      const approved = readDecision(withdrawal, record.status);
      if (approved) {
        // The account may have traded since it asked.
        if (toCents(withdrawal.amount) > payable(broker, account))
          throw new Refused("The free money of the account does not cover this withdrawal.");
        // The journal counts in the account's favour, so paying out 250.00 posts -25000 cents.
        broker.journal.post(account, "wallet", -toCents(withdrawal.amount), {
          remarks: "Wallet withdrawal",
          comment: `Request #${withdrawal.id}`,
        });
        // Records the account's first bank with status 1, or undefined if it has none.
        withdrawal.bank_id = banksFor(broker, account).find(({ status }) => status === 1)?.id;
      }
      closeRequest(withdrawal, approved, approved ? "Paid out" : isCancel ? "Cancelled" : "Declined");
      broker.reloadFor(account);
      return success(approved ? "The withdrawal is approved." : "The withdrawal is rejected.");
    },
  },
} satisfies Feature;
