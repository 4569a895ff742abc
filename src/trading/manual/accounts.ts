/*
 * Loads the accounts that a trade can be placed for, reads each raw row into a TradeAccount and
 * loads them again on a downline event.
 */
import { directoryTexts } from "@/core/accounts/directory";
import { levelOf } from "@/core/accounts/levels";
import type { AnswerOf } from "@/core/api/contract";
import type { AccountFields } from "@/core/api/records";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnDownlineEvent } from "@/core/channel/useReloadOnEvent";
import { firstOf, num, records, text } from "@/core/read";
import { UserRole } from "@/core/roles";
import type { AccountFunds } from "./AccountFigures";

/** An account that a manual trade can be placed for. */
export interface TradeAccount extends AccountFunds {
  id: string;
  label: string;
  roleWord: string;
  broker: string;
}

/**
 * The names are tried in order before the id: a row with the id 12 and no name reads "User #12". A
 * row without a type counts as a client.
 */
const readAccount = (row: AccountFields): TradeAccount => ({
  id: text(row.id),
  label: text(firstOf(row, "username", "name", "user_username")) || `User #${text(row.id)}`,
  roleWord: levelOf(num(firstOf(row, "user_type", "type"), UserRole.client))?.word ?? "User",
  broker: text(row.broker_username),
  credit: num(row.deposit_total),
  balance: num(row.deposit_current),
  profitLoss: num(row.profit_loss),
});

/**
 * Rows without an id are dropped, because MTrade takes an empty id to mean that no account is
 * chosen.
 */
const readAccounts = ({ data }: AnswerOf<"load_users">) =>
  records(data)
    .map(readAccount)
    .filter(({ id }) => id);

export function useTradeAccounts() {
  const load = useLoad("load_users", { list: "1" }, { read: readAccounts, texts: directoryTexts() });
  useReloadOnDownlineEvent(load.reload);
  return load;
}
