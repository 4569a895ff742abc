import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Instrument, SymbolTerms } from "../market/catalogue.ts";
import type { Table } from "../server/table.ts";
import type { Fill, Side } from "./netting.ts";

/** The symbol fields copied into a record, so that it stays readable after the contract expires. */
export interface Contract {
  symbol_id: number;
  symbol: string;
  symbol_name: string;
  /** The segment. */
  type: string;
  expiry_date: string;
  digit: number;
  lot_size: number;
}

interface Entry {
  id: number;
  /** The client. */
  user_id: number;
  /** "YYYY-MM-DD HH:mm:ss" in exchange time, like all dates here. */
  date_created: string;
}

export interface Position extends Entry, Contract, Fill {
  /** The rounding remainder, in cents, of the parts closed so far. */
  carry: number;
}

export interface PendingOrder extends Entry, Contract {
  buy_sell: Side;
  /** 0 limit, 1 stop loss. */
  limit_sl: 0 | 1;
  qty: number;
  price: number;
  /** 0 waiting, 1 executed, 2 cancelled or rejected. */
  status: 0 | 1 | 2;
  msg: string;
  date_cancel: string;
  time_buy: string;
}

export interface Trade extends Entry {
  symbol_id: number;
  symbol: string;
  symbol_name: string;
  symbol_type: string;
  expiry_date: string;
  digit: number;
  lot_size: number;
  buy_sell: Side;
  qty: number;
  rate: number;
  /** The average entry rate of what the trade reduced or closed; 0 when it opened. */
  standing_rate: number;
  standing_id: number;
  type: "NEW" | "ADDED" | "REDUCED" | "CLOSED";
  profit_loss: number;
  brokerage_user_amt: number;
  /** The balance after the trade. */
  new_deposit: number;
  /** Turnover in the account's currency. */
  amount: number;
  other: string;
  /** How long the closed units were held. */
  trade_duration_minutes?: number;
}

/** One line of an account's order log: an order and its outcome. */
interface OrderLog extends Entry {
  symbol: string;
  buy_sell: Side;
  qty: number;
  rate: number;
  msg: string;
  /** Refused when it was placed or changed, so that no other book has it. */
  refused?: boolean;
}

/** Terms that are set for one account and symbol. It holds only those that it changes. */
export interface SymbolRule extends Partial<SymbolTerms> {
  id: number;
  user_id: number;
  /** The display name, whose expiries all follow the rule. */
  symbol: string;
  /** The own symbol of the one contract that the rule is for, if it is not for all. */
  contract?: string;
  /** The segment's flag, such as "nse" or "options". */
  type: string;
}

interface Books {
  symbol_rules: SymbolRule;
  positions: Position;
  pending_orders: PendingOrder;
  trades: Trade;
  order_logs: OrderLog;
}

export const book = <Name extends keyof Books>(broker: Broker, name: Name): Table<number, Books[Name]> =>
  broker.table<Books[Name]>(name);

/** Adds a record under a new id. */
export function enter<Name extends keyof Books>(
  broker: Broker,
  name: Name,
  entry: Omit<Books[Name], "id">,
): Books[Name] {
  const id = broker.nextId(name);
  const entered = { id, ...entry } as Books[Name];
  book(broker, name).set(id, entered);
  return entered;
}

export const contractOf = ({ record }: Instrument): Contract => ({
  symbol_id: record.symbol_id,
  symbol: record.symbol_display,
  symbol_name: record.symbol,
  type: record.type,
  expiry_date: record.expiry_date,
  digit: record.digit,
  lot_size: record.lot_size,
});

export const heldBy = (broker: Broker, account: Account): Position[] => book(broker, "positions").of(account);

export const heldIn = (broker: Broker, account: Account, symbolId: number): Position | undefined =>
  heldBy(broker, account).find(({ symbol_id }) => symbol_id === symbolId);
