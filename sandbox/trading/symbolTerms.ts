import { num } from "../../src/core/read.ts";
import type { Broker } from "../broker.ts";
import type { Instrument } from "../market/catalogue.ts";
import type { Account } from "../types.ts";

/** What an account may do with a symbol. Quantities are in units; 0 means that there is no limit. */
export interface SymbolTerms {
  lot_size: number;
  min_qty: number;
  qty_per_order: number;
  total_quantity: number;
  /** Money that one lot blocks when it is above 0; else the account's own multiple counts. */
  margin: number;
  margin_buy: number;
  margin_sell: number;
  /** The symbol's own rate; 0 leaves the account's. */
  brokerage: number;
  status: number;
  only_sq: number;
  block: number;
  allow: number;
}

/** Terms that an upline has set for an account and one symbol, which it names as the lists show it. */
export interface SymbolRule extends SymbolTerms {
  id: number;
  user_id: number;
  symbol: string;
  /** The segment's switch, such as "nse" or "options". */
  type: string;
  only_sq_day: number;
}

export const symbolRules = (broker: Broker) => broker.table<SymbolRule>("symbol_rules");

const plain = (name: string) => name.trim().toLowerCase();

/** The rules that hold for an account: its own first, then those that its uplines keep for themselves. */
function rulesFor(broker: Broker, account: Account): SymbolRule[] {
  const rules = [...symbolRules(broker).values()];
  if (rules.length === 0) return [];
  return [account, ...broker.uplinesOf(account)].flatMap(({ id }) =>
    rules.filter(({ user_id }) => user_id === id),
  );
}

export function termsFor(broker: Broker, account: Account, { record, segment }: Instrument): SymbolTerms {
  const inSegment = rulesFor(broker, account).filter(({ type }) => type === segment.flag);
  const names = [plain(record.symbol_display), plain(record.symbol)];
  const rule = inSegment.find(({ symbol }) => names.includes(plain(symbol)));
  // One allowed symbol makes its segment an allow list.
  const isShutOut = inSegment.some(({ allow }) => num(allow) === 1) && num(rule?.allow) !== 1;
  const lot_size = rule?.lot_size || record.lot_size;
  return { ...record, ...rule, lot_size, block: isShutOut ? 1 : num(rule?.block) };
}
