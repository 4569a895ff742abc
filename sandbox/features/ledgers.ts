/*
 * Lists the money entries of accounts and books manual changes to them. Both sides meet in the
 * broker's journal: a change is posted there under a kind, as cents with a sign, and the
 * statements pick entries by kind and period. Amounts in requests are converted to cents before
 * they are posted. Balances can also be recalculated from the journal, for all of the caller's
 * clients at once.
 */
import type { InterestFields } from "../../src/core/api/records.ts";
import { num, text } from "../../src/core/read.ts";
import { ABOVE_SUPER, UserRole } from "../../src/core/roles.ts";
import { requireCreditWithinLimits } from "../accounts/deposit-limits.ts";
import { hasRole } from "../accounts/levels.ts";
import { requirePermission } from "../accounts/permissions.ts";
import type { Feature } from "../feature.ts";
import type { Details } from "../finance/journal.ts";
import { entryRows, type LedgerRow, type ListedKind, settlementRows, summaryOf } from "../finance/ledger.ts";
import { entriesIn, settledClients } from "../finance/results.ts";
import { requireTransactionPassword } from "../security/transaction-password.ts";
import { Refused, success } from "../server/answers.ts";
import { newestFirst, withinDays } from "../server/days.ts";
import { clientsOf } from "../trading/clients.ts";
import { fromCents, toCents } from "../trading/money.ts";

const MAX_AMOUNT = 100_000_000;

/**
 * The request's type decides both the kind and the direction, so the amount itself is always sent
 * as a positive number. A remove_balance of 250 becomes a credit entry of -25,000 cents.
 */
const postings = new Map<string, { kind: ListedKind; sign: 1 | -1; remarks: string }>([
  ["add_balance", { kind: "credit", sign: 1, remarks: "Credit added" }],
  ["remove_balance", { kind: "credit", sign: -1, remarks: "Credit removed" }],
  ["add_khata_balance", { kind: "cash", sign: 1, remarks: "Cash received" }],
  ["remove_khata_balance", { kind: "cash", sign: -1, remarks: "Cash paid" }],
  ["add_interest_balance", { kind: "interestDeposit", sign: 1, remarks: "Cash deposit" }],
  ["remove_interest_balance", { kind: "interestDeposit", sign: -1, remarks: "Cash deposit withdrawn" }],
]);

export default {
  operations: {
    /** A client always gets his deposits and withdrawals. With them and `all`, his `net_balance` is his balance. */
    load_ledger({ caller, record }, broker) {
      const isEverybody = record.user_id === "all";
      const accounts = isEverybody ? settledClients(broker, caller) : [broker.target(caller, record.user_id)];
      const isCashBook = num(record.khatabook) === 1;
      // Cash has a book of its own, and its entries do not appear in the ordinary ledger.
      const kinds: ListedKind[] = isCashBook ? ["cash"] : ["credit", "adjustment", "interestDeposit"];
      // Others than clients see wallet entries only on request. The request's wallet flag adds
      // them to the cash book as well.
      if (num(record.wallet) || (caller.type === UserRole.client && !isCashBook)) kinds.push("wallet");
      const inPeriod = withinDays(record.start, record.end);
      // The period is applied before the summary is made, so the summary covers the same rows as
      // the list. When several accounts are mixed, the username goes into a copy of the row, and
      // the row itself is not changed.
      const rows = accounts.flatMap((account) =>
        [...entryRows(broker, account, kinds), ...settlementRows(broker, account, num(record.all) === 1)]
          .filter(({ date_created }) => inPeriod(date_created))
          .map(
            (row): LedgerRow =>
              isEverybody ? { ...row, remarks: `${account.username}: ${row.remarks}` } : row,
          ),
      );
      return success("", { data: newestFirst(rows), summary: summaryOf(rows) });
    },

    /** An upline's statement lists the postings of all its clients. */
    load_interest({ caller, record }, broker) {
      const entries = settledClients(broker, broker.target(caller, record.user_id))
        .flatMap((client) => entriesIn(broker, client, withinDays(record.start, record.end)))
        .filter(({ kind }) => kind === "interest");
      // Each amount is turned into cents before it is added, so 0.1 and 0.2 make exactly 0.3. An
      // entry without the field adds nothing.
      const sum = (field: keyof InterestFields) =>
        fromCents(entries.reduce((cents, { calculation }) => cents + toCents(num(calculation?.[field])), 0));
      return success("", {
        interest: newestFirst(entries).map(
          ({ id, date_created, calculation }): InterestFields => ({ id, date_created, ...calculation }),
        ),
        summary: {
          total_interest: sum("interest_amount"),
          total_deposit_interest: sum("deposit_interest_amt"),
        },
      });
    },
  },

  changes: {
    edit_user_ledger({ caller, record }, broker) {
      const posting = postings.get(text(record.type));
      if (!posting) throw new Refused("There is no such ledger entry.");
      const { kind, sign, remarks } = posting;
      requirePermission(broker, caller, "edit_balance");
      const account = broker.target(caller, record.user_id);
      // A caller may book cash on his own account, but neither credit nor an interest deposit.
      if (account === caller && kind !== "cash")
        throw new Refused("Only your upline can change your balance.");
      const cents = toCents(num(record.amount));
      // Written as a negated test so that NaN is refused too. A negative amount must not pass,
      // since it would turn a removal into an addition.
      if (!(cents > 0)) throw new Refused("Please enter a valid amount.");
      if (num(record.amount) > MAX_AMOUNT) throw new Refused("Amount cannot be higher than 10 Crore.");

      if (kind === "credit" && sign > 0) requireCreditWithinLimits(broker, account, cents);

      const details: Details = {
        remarks: `${remarks} by ${caller.username}`,
        comment: text(record.comment).trim(),
      };
      if (kind === "interestDeposit") {
        const interest_rate = num(record.interest_rate);
        if (interest_rate < 0 || interest_rate > 99) throw new Refused("The interest rate is at most 99%.");
        // The whole deposit may be withdrawn: of 100, an amount of 100 passes and 100.01 is
        // refused.
        if (sign < 0 && cents > toCents(num(account.deposit_interest)))
          throw new Refused("The amount is higher than the cash deposit.");
        // Set after both checks, so a refusal leaves the old rate in place. A withdrawal writes
        // the rate as well, so its request has to carry the rate that is to apply from then on.
        account.deposit_interest_rate = interest_rate;
        details.interest_rate = interest_rate;
      }
      broker.journal.post(account, kind, sign * cents, details);
      broker.reloadFor(account);
      return success("");
    },

    update_ledger({ caller, record }, broker) {
      if (!hasRole(caller, ABOVE_SUPER)) throw new Refused("Only the owner and admins update the ledgers.");
      requireTransactionPassword(broker, caller, record.tpassword);
      const clients = clientsOf(broker, caller);
      for (const client of clients) broker.journal.recalculate(client);
      return success(`The balances of ${clients.length} clients were recalculated from their ledgers.`);
    },
  },
} satisfies Feature;
