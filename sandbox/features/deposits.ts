import { type Fields, num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import { uplineNames } from "../accounts/profile.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import { requireTransactionPassword } from "../security/transaction-password.ts";
import { Refused, success } from "../server/answers.ts";
import { timestamp, withinDays } from "../server/days.ts";
import { requiredText } from "../server/validation.ts";
import { toCents } from "../trading/money.ts";

/** A master's bank account that its clients pay into. */
interface PaymentBank extends Fields {
  id: number;
  /** The Master. */
  owner: number;
  bank: string;
  account_number: string;
  upi_id: string;
  status: 0 | 1;
}

type PaymentStatus = 0 | 1 | 2;
const PENDING = 0;
const APPROVED = 1;
const REJECTED = 2;

interface Deposit extends Fields {
  id: number;
  user_id: number;
  bank_id: number;
  amount: number;
  date_created: string;
  status: PaymentStatus;
}

const MAX_IMAGE_BYTES = 5_242_880;
const MIN_AMOUNT = 500;

const banksOf = (broker: Broker) => broker.table<PaymentBank>("payment_banks");
const depositsOf = (broker: Broker) => broker.table<Deposit>("deposits");

const approvedSum = (deposits: Deposit[]) =>
  deposits.reduce((total, { amount, status }) => total + (status === APPROVED ? amount : 0), 0);

/** Clients and brokers see their master's banks; higher levels see those in their own tree. */
function banksFor(account: Account, broker: Broker): PaymentBank[] {
  return [...banksOf(broker).values()].filter(
    ({ owner }) => owner === account.master_id || broker.mayActOn(account, owner),
  );
}

function describeBank({ owner, ...bank }: PaymentBank, broker: Broker): Fields {
  const master = broker.account(owner);
  const paid = [...depositsOf(broker).values()].filter(({ bank_id }) => bank_id === bank.id);
  return {
    ...bank,
    ...(master && uplineNames(master, broker)),
    master_id: owner,
    master_username: master?.username,
    total_deposit: approvedSum(paid),
    total_withdrawal: 0,
  };
}

function describeDeposit(deposit: Deposit, broker: Broker): Fields {
  const account = broker.account(deposit.user_id);
  const { bank, account_number, upi_id } = banksOf(broker).get(deposit.bank_id) ?? {};
  return {
    ...deposit,
    ...(account && uplineNames(account, broker)),
    ...{ username: account?.username, payment_id: deposit.id, bank, account_number, upi_id },
  };
}

/** The payment proof as a data URL. Anything but an image is refused. */
async function pictureOf(file: unknown): Promise<string> {
  if (!(file instanceof File) || !/^image\/[\w.+-]+$/.test(file.type))
    throw new Refused("Please upload a picture of the payment.");
  if (file.size > MAX_IMAGE_BYTES) throw new Refused("The picture may have at most 5 MB.");
  return `data:${file.type};base64,${Buffer.from(await file.arrayBuffer()).toString("base64")}`;
}

export default {
  start(broker) {
    const banks = banksOf(broker);
    if (banks.size > 0) return;
    const masters = [...broker.accounts.values()].filter(({ type }) => type === 3);
    masters.forEach(({ id: owner, name, username }, index) => {
      banks.set(index + 1, {
        ...{ id: index + 1, owner, status: 1, type: "Current", bank: "Example Bank" },
        ...{ account_name: name, account_number: String(500_100_200_001 + index) },
        ...{ account_ifsc: "EXMP0001234", upi_id: `${username}@example`, qr_name: name, qr_code: "" },
      });
    });
  },

  operations: {
    load_bank_account({ caller, record }, broker) {
      const banks = banksFor(broker.target(caller, record.user_id), broker);
      const data = banks.map((bank) => describeBank(bank, broker));
      const active = banks.filter(({ status }) => status === 1).length;
      const deposits = data.reduce((total, bank) => total + num(bank.total_deposit), 0);
      return success("", {
        data,
        summary: {
          total_bank_accounts: banks.length,
          active_accounts: active,
          inactive_accounts: banks.length - active,
          total_deposits: deposits,
          total_withdrawals: 0,
          total_net_balance: deposits,
        },
      });
    },

    load_deposit({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      const inPeriod = withinDays(record.start, record.end);
      const deposits = [...depositsOf(broker).values()].filter(
        ({ user_id, date_created }) => broker.mayActOn(account, user_id) && inPeriod(date_created),
      );
      return success("", {
        deposit: deposits.reverse().map((deposit) => describeDeposit(deposit, broker)),
        netdeposit: approvedSum(deposits),
      });
    },
  },

  changes: {
    async add_deposit({ caller, record }, broker) {
      const amount = num(record.amount);
      if (!(amount >= MIN_AMOUNT)) throw new Refused(`The least deposit is ${MIN_AMOUNT}.`);
      const utr = requiredText(record, "utr", "Please enter the reference number of the payment.");
      const bank = banksFor(caller, broker).find(({ id }) => id === num(record.bank_id));
      if (bank?.status !== 1) throw new Refused("This bank takes no payments at the moment.");
      const base64 = await pictureOf(record.image);
      const deposits = depositsOf(broker);
      const id = deposits.size + 1;
      deposits.set(id, {
        ...{ id, user_id: caller.id, bank_id: bank.id, amount, utr, base64, msg: "", status: PENDING },
        ...{ date_created: timestamp(), success_date: "", reject_date: "" },
      });
      broker.reloadFor(caller);
      return success("Your deposit is waiting for its approval.");
    },

    update_deposit_status({ caller, record }, broker) {
      const deposit = depositsOf(broker).get(num(record.payment_id));
      const account = broker.account(deposit?.user_id);
      if (!deposit || !account || ![1, 2, 3].includes(caller.type) || !broker.isBelow(account, caller))
        throw new Refused("You may not decide on this deposit.");
      requireTransactionPassword(broker, caller, record.tpassword);
      if (deposit.status !== PENDING) throw new Refused("This deposit is decided already.");
      const approved = num(record.status) === APPROVED;
      deposit.status = approved ? APPROVED : REJECTED;
      deposit[approved ? "success_date" : "reject_date"] = timestamp();
      if (approved) {
        const details = { remarks: "Wallet deposit", comment: `UTR ${deposit.utr}` };
        broker.journal.post(account, "wallet", toCents(deposit.amount), details);
      }
      broker.reloadFor(account);
      return success(approved ? "The deposit is approved." : "The deposit is rejected.");
    },
  },
} satisfies Feature;
