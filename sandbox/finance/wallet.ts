/** Payment banks, and the deposit and withdrawal requests that staff decide on. */
import type { BankFields, FundFields } from "../../src/core/api/records.ts";
import { type Fields, num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import { uplineNames } from "../accounts/profile.ts";
import type { Broker } from "../broker.ts";
import type { Call } from "../feature.ts";
import { Refused } from "../server/answers.ts";
import { timestamp, withinDays } from "../server/days.ts";
import { liveTotal, usedMargin } from "../trading/figures.ts";
import { fromCents, toCents } from "../trading/money.ts";

/** A master's bank account that its clients pay into. */
export interface PaymentBank extends BankFields {
  id: number;
  /** The master. */
  owner: number;
  bank: string;
  account_number: string;
  upi_id: string;
  status: 0 | 1;
}

const PENDING = 0;
export const APPROVED = 1;
export const REJECTED = 2;

export interface FundRequest extends FundFields {
  id: number;
  user_id: number;
  /** The bank that was paid into, or that an approved withdrawal was paid from. */
  bank_id?: number;
  amount: number;
  date_created: string;
  status: typeof PENDING | typeof APPROVED | typeof REJECTED;
}

type RequestTable = "deposits" | "withdrawals";

export const banksOf = (broker: Broker) => broker.table<PaymentBank>("payment_banks");
export const requestsOf = (broker: Broker, table: RequestTable) => broker.table<FundRequest>(table);

/** Clients and brokers see their master's active banks; higher levels see all in their own tree. */
export const banksFor = (broker: Broker, account: Account): PaymentBank[] =>
  [...banksOf(broker).values()].filter(
    ({ owner, status }) => (owner === account.master_id && status === 1) || broker.mayActOn(account, owner),
  );

export const sumOf = (requests: readonly FundRequest[], wanted: FundRequest["status"]): number =>
  fromCents(
    requests.reduce((total, { amount, status }) => total + (status === wanted ? toCents(amount) : 0), 0),
  );

const pendingWithdrawals = (broker: Broker, account: Account): number =>
  sumOf(requestsOf(broker, "withdrawals").of(account), PENDING);

/** The balance less the margin and the losses of open positions, in cents. Open gains cannot be paid out. */
export const payable = (broker: Broker, account: Account): number =>
  toCents(account.balance) + Math.min(0, liveTotal(broker, account)) - usedMargin(broker, account);

/** What can still be asked for. */
export const withdrawable = (broker: Broker, account: Account): number =>
  fromCents(Math.max(0, payable(broker, account) - toCents(pendingWithdrawals(broker, account))));

export function fileRequest(
  broker: Broker,
  table: RequestTable,
  account: Account,
  amount: number,
  details: FundFields & Pick<FundRequest, "bank_id">,
): void {
  const requests = requestsOf(broker, table);
  const id = requests.size + 1;
  requests.set(id, {
    ...details,
    id,
    user_id: account.id,
    amount,
    status: PENDING,
    msg: "",
    date_created: timestamp(),
    success_date: "",
    reject_date: "",
  });
  broker.reloadFor(account);
}

/** The requests of the account's tree in the requested period, newest first, with the names of their accounts. */
export function listRequests(
  broker: Broker,
  table: RequestTable,
  { caller, record }: Call<Fields<"user_id" | "start" | "end">>,
): FundRequest[] {
  const account = broker.target(caller, record.user_id);
  const inPeriod = withinDays(record.start, record.end);
  return [...requestsOf(broker, table).values()].reverse().flatMap((request): FundRequest[] => {
    const requester = broker.account(request.user_id);
    if (!requester || !broker.mayActOn(account, requester.id) || !inPeriod(request.date_created)) return [];
    return [{ ...request, ...uplineNames(broker, requester), username: requester.username }];
  });
}

/** Whether the decision approves the request. Refuses a second decision and an unknown status. */
export function readDecision(request: FundRequest, status: unknown): boolean {
  if (request.status !== PENDING) throw new Refused("This request has already been decided.");
  if (num(status) !== APPROVED && num(status) !== REJECTED) throw new Refused("Unknown status.");
  return num(status) === APPROVED;
}

export function closeRequest(request: FundRequest, approved: boolean, msg: string): void {
  request.status = approved ? APPROVED : REJECTED;
  request.msg = msg;
  request[approved ? "success_date" : "reject_date"] = timestamp();
}
