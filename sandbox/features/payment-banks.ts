/*
 * Keeps the bank accounts that belong to masters, lists them with their approved deposits and
 * withdrawals, and lets an account add one or switch it on and off. Rows store the bank details
 * only; totals and upline names are worked out at each reading from the request tables and the
 * accounts, so they cannot fall out of step. Both changes ask for the transaction password before
 * they write. The start hook creates one example account per master while the table is empty.
 */
import type { BankFields } from "../../src/core/api/records.ts";
import { num, text } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import { uplineNames } from "../accounts/profile.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import { APPROVED, banksFor, banksOf, type PaymentBank, requestsOf, sumOf } from "../finance/wallet.ts";
import { requireTransactionPassword } from "../security/transaction-password.ts";
import { Refused, success } from "../server/answers.ts";
import { bankAccount, requiredText } from "../server/validation.ts";

/**
 * The owner is taken out of the row and sent as master_id. If that account is not found, the
 * upline names are left out and master_username is undefined, but the totals are still worked out.
 */
function describeBank(broker: Broker, { owner, ...bank }: PaymentBank): BankFields {
  const master = broker.account(owner);
  // Goes through the whole request table and passes on only the rows that name this bank, of which
  // sumOf is asked for the approved ones.
  const total = (table: "deposits" | "withdrawals") =>
    sumOf(
      [...requestsOf(broker, table).values()].filter(({ bank_id }) => bank_id === bank.id),
      APPROVED,
    );
  return {
    ...bank,
    ...(master && uplineNames(broker, master)),
    master_id: owner,
    master_username: master?.username,
    total_deposit: total("deposits"),
    total_withdrawal: total("withdrawals"),
  };
}

export default {
  start(broker) {
    const banks = banksOf(broker);
    // Accounts that were added or switched off earlier must survive a restart, so a table with any
    // row is left alone.
    if (banks.size > 0) return;
    const masters = [...broker.accounts.values()].filter(({ type }) => type === UserRole.master);
    masters.forEach(({ id: owner, name, username }, index) => {
      // The key and the id must be equal, because updates look a bank up by its id. The first
      // master gets id 1 and number 500100200001, the second id 2 and 500100200002.
      banks.set(index + 1, {
        id: index + 1,
        owner,
        status: 1,
        type: "Current",
        bank: "Example Bank",
        account_name: name,
        account_number: String(500_100_200_001 + index),
        account_ifsc: "EXMP0001234",
        upi_id: `${username}@example`,
        qr_name: name,
        qr_code: "",
      });
    });
  },

  operations: {
    load_bank_account({ caller, record }, broker) {
      const data = banksFor(broker, broker.target(caller, record.user_id)).map((bank) =>
        describeBank(broker, bank),
      );
      // Adding up status counts the active accounts, because it is 1 or 0: three banks with 1, 0
      // and 1 give 2 active and 3 - 2 = 1 inactive.
      const total = (field: keyof BankFields) => data.reduce((sum, bank) => sum + num(bank[field]), 0);
      return success("", {
        data,
        summary: {
          total_bank_accounts: data.length,
          active_accounts: total("status"),
          inactive_accounts: data.length - total("status"),
          total_deposits: total("total_deposit"),
          total_withdrawals: total("total_withdrawal"),
          total_net_balance: total("total_deposit") - total("total_withdrawal"),
        },
      });
    },
  },

  changes: {
    create_bank_account({ caller, record }, broker) {
      const master = broker.target(caller, record.user_id);
      if (master.type !== UserRole.master) throw new Refused("A bank account belongs to a master.");
      requireTransactionPassword(broker, caller, record.tpassword);
      const account = bankAccount(record.accountNumber, record.ifscCode);
      // Number and IFSC must both match, so the same number under another IFSC is a different
      // account. The comparison covers the banks that banksFor gives for this master.
      const isSame = (bank: PaymentBank) =>
        bank.account_number === account.account_number && bank.account_ifsc === account.account_ifsc;
      if (banksFor(broker, master).some(isSame)) throw new Refused("This bank account is already linked.");
      // Banks are switched off here, not removed, so the row count plus one is a free id. Removing
      // rows would break this, and a new bank could then overwrite an existing one.
      const id = banksOf(broker).size + 1;
      // The required texts are read while the row is being built, so a missing bank name or holder
      // refuses the request before anything is stored.
      banksOf(broker).set(id, {
        ...account,
        id,
        owner: master.id,
        status: 1,
        type: text(record.accountType),
        bank: requiredText(record, "bankName", "Please enter the bank's name."),
        account_name: requiredText(record, "accountName", "Please enter the account holder."),
        upi_id: text(record.upiId).trim(),
        qr_name: text(record.qrName).trim(),
        qr_code: "",
      });
      return success("The bank account is added.");
    },

    update_bank_account({ caller, record }, broker) {
      const bank = banksOf(broker).get(num(record.bank_id));
      // An unknown id and a bank out of the caller's reach get the same refusal, so the answer
      // does not tell which ids exist.
      if (!bank || !broker.mayActOn(caller, bank.owner))
        throw new Refused("You may not change this bank account.");
      requireTransactionPassword(broker, caller, record.tpassword);
      // The request does not say which state is wanted: each call flips it, and sending the same
      // request twice restores the old state.
      bank.status = bank.status === 1 ? 0 : 1;
      return success("The bank account is updated.");
    },
  },
} satisfies Feature;
