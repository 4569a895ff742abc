import type { ReceivedAccount } from "@/core/accounts/chain";
import { type ListedAccount, readAccount } from "@/core/accounts/directory";
import type { AccountFields } from "@/core/api/records";
import { readTime } from "@/core/format/dates";
import { num, optionalNum, readReceivedId, text } from "@/core/read";
import { type ClientTerms, readClientTerms } from "./client-terms";

/** An account as the directory shows it. An amount is undefined when the response has none. */
export interface AccountRow extends ListedAccount, ReceivedAccount {
  isCloseOnly: boolean;
  createdAt: number | undefined;
  sharing: number | undefined;
  /** On a client: the sharing percentage of its broker. */
  brokerSharing: number;
  hasTransactionPassword: boolean;
  profitLoss: number | undefined;
  netProfitLoss: number | undefined;
  commission: number | undefined;
  netCommission: number | undefined;
  credit: number | undefined;
  balance: number | undefined;
  /** What "Deposit" and "Current" sort by: a row may carry them under shorter names. */
  creditOrder: number;
  balanceOrder: number;
  /** Read on demand: only the welcome message needs these thirty fields. */
  readTerms: () => ClientTerms;
}

/** An empty text is 0, not a missing amount. */
const readAmount = (value: unknown) => (value === "" ? 0 : optionalNum(value));

export function readAccountRow(row: AccountFields): AccountRow {
  // Not spread: on 10,000 rows, extending a copy takes several times as long as one literal.
  const { id, username, name, role, chain } = readAccount(row);
  return {
    id,
    username,
    name,
    role,
    chain,
    receivedId: readReceivedId(row.id),
    isActive: num(row.status) === 1,
    isCloseOnly: num(row.only_sq) === 1,
    createdAt: readTime(row.date_created),
    sharing: row.sharing === undefined ? undefined : num(row.sharing),
    brokerSharing: num(row.bb_sharing),
    // `useLoad` has already replaced the password by true or false.
    hasTransactionPassword: Boolean(row.tpassword),
    profitLoss: readAmount(row.profit_loss),
    netProfitLoss: readAmount(row.net_profit_loss),
    commission: readAmount(row.commission),
    netCommission: readAmount(row.net_commission),
    credit: readAmount(row.deposit_total),
    balance: readAmount(row.deposit_current),
    creditOrder: num(row.deposit_total ?? row.deposit),
    balanceOrder: num(row.deposit_current ?? row.current),
    readTerms: () => readClientTerms(row),
  };
}

export const NO_ACCOUNTS: readonly AccountRow[] = [];

export const idOf = ({ id }: AccountRow): string => id;

export const searchFields = ({ name, username, id }: AccountRow) => [name, username, id];

/** Newest first; accounts without a date come last. */
export const newestAccounts = (rows: readonly AccountRow[], count: number): AccountRow[] =>
  [...rows].sort((a, b) => (b.createdAt ?? 0) - (a.createdAt ?? 0)).slice(0, count);

export const percentText = (percent: number | undefined): string => `${text(percent ?? 0)}%`;

export const passwordMark = (account: AccountRow): string =>
  account.hasTransactionPassword ? "••••••" : "-";
