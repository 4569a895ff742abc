import { type AccountRef, type HierarchyChain, readChain } from "@/core/accounts/chain";
import type { BillAnswer, WeekFields } from "@/core/api/records";
import { roundTo } from "@/core/format/numbers";
import { firstOf, num, record, records, text } from "@/core/read";
import { withKeys } from "@/core/table/keyed";
import { readSharingBrokers, type SharingBroker } from "../sharing/sharing-broker";
import type { BillLevel } from "./levels";
import { currentWeekTest } from "./weeks";

export interface BillOwner extends AccountRef {
  /** The `id` of its row in the response. */
  rowId: string;
  chain: HierarchyChain;
}

/** One week of one account. Amounts are from the clients' side: positive when they gained. */
export interface WeeklyBill {
  /** Unique within the response, which `id` need not be. */
  key: string;
  id: string;
  owner: BillOwner;
  weekRange: string;
  /** Whether its week was running when the bills were loaded. */
  isCurrent: boolean;
  /** Sent back unchanged to request the backend's document. */
  start: string;
  end: string;
  profitLoss: number;
  commission: number;
  interest: number;
  sharingPercent: number;
  sharingAmount: number;
  commissionReturn: number;
  interestReturn: number;
  /** The figure in parentheses after the interest return. The overview has a field of its own for it. */
  interestNet: number;
  overviewInterest: number;
  /** Above 0 it is payable to the account. */
  net: number;
  sharingBrokers: readonly SharingBroker[];
}

export interface BillAccount extends BillOwner {
  key: string;
  /** The account's `nse_cash`: whether it is charged interest. */
  interestFlag: number;
  bills: readonly WeeklyBill[];
  hasCurrentBill: boolean;
}

export interface BillBook {
  accounts: readonly BillAccount[];
  total: number;
  showsInterest: boolean;
}

/** How the bills of a response are shown and printed. */
export interface BillForm {
  level: BillLevel;
  showsInterest: boolean;
}

export const NO_BILLS: BillBook = { accounts: [], total: 0, showsInterest: false };

/** Rounded here, so that signs, colours and totals follow the printed figure. */
const money = (value: unknown): number => roundTo(num(value));

type WeekTest = (weekRange: string) => boolean;

function readBill(row: WeekFields, owner: BillOwner, isCurrentWeek: WeekTest): Omit<WeeklyBill, "key"> {
  const weekRange = text(firstOf(row, "weekRange", "week_range", "date"));
  return {
    id: text(row.id),
    owner,
    weekRange,
    isCurrent: isCurrentWeek(weekRange),
    start: text(firstOf(row, "start", "start_date", "startDate", "from_date")),
    end: text(firstOf(row, "end", "end_date", "endDate", "to_date")),
    profitLoss: money(row.profit_loss),
    commission: money(row.commission),
    interest: money(row.interest),
    sharingPercent: num(row.sharing),
    sharingAmount: money(row.sharing_amount),
    commissionReturn: money(row.commission_return),
    interestReturn: money(row.interest_amount),
    interestNet: money(row.interest_amount_net),
    overviewInterest: money(row.interest_amount_amt),
    net: money(row.net_profit_loss),
    sharingBrokers: readSharingBrokers(row.sharing_brokers),
  };
}

/** A client is charged interest; an upline also gets a part of it back. */
const hasInterest = (bill: WeeklyBill, { key }: BillLevel): boolean =>
  key === "user"
    ? bill.interest !== 0
    : [bill.interestReturn, bill.interestNet, bill.overviewInterest].some((amount) => amount !== 0);

export function readBillBook(answer: BillAnswer, level: BillLevel): BillBook {
  const data = record(answer.data);
  const isCurrentWeek = currentWeekTest();
  const rows = withKeys(records(data[level.listField]), (row) => text(row[level.idField]));
  const accounts = rows.map(({ key, ...row }): BillAccount => {
    const id = text(row[level.idField]);
    const username = text(row[`${level.key}_username`]);
    const name = text(row[`${level.key}_name`]);
    const chain = readChain(row);
    const owner = { id, rowId: text(row.id), username, name, chain };
    const bills = withKeys(
      records(row.weekly_bills).map((bill) => readBill(bill, owner, isCurrentWeek)),
      (bill) => `${key}/${bill.id}/${bill.weekRange}`,
    );
    const hasCurrentBill = bills.some(({ isCurrent }) => isCurrent);
    return { ...owner, key, interestFlag: num(row.nse_cash), bills, hasCurrentBill };
  });
  return {
    accounts,
    total: num(data[level.countField]),
    // The bills of supers go by the flag that comes with them.
    showsInterest:
      level.key === "super"
        ? data.nse_cash === 1
        : accounts.some(({ bills }) => bills.some((bill) => hasInterest(bill, level))),
  };
}

/** Each account's first bill of a matching week. Accounts without one are left out. */
export const billsOfWeek = (accounts: readonly BillAccount[], matches: WeekTest): WeeklyBill[] =>
  accounts.flatMap(({ bills }) => bills.find(({ weekRange }) => matches(weekRange)) ?? []);

/** On screen a broker's missing name falls back to its master's. Documents have no fallback. */
export function namesOnScreen({ name, username, chain }: BillOwner, level: BillLevel) {
  const fallback = level.key === "broker" ? chain.master : { name: "", username: "" };
  return { name: name || fallback.name, username: username || fallback.username };
}

export const billSearchFields = ({ weekRange, id }: WeeklyBill) => [weekRange, id];

export const billKey = ({ key }: WeeklyBill) => key;

export const accountKey = ({ key }: BillAccount) => key;
