import { num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Instrument, SymbolTerms } from "../market/catalogue.ts";
import { book, type SymbolRule } from "./books.ts";
import { sellMarginFor } from "./sell-margins.ts";

const plain = (name: string) => name.trim().toLowerCase();

/** One rule for each symbol. Where several of the accounts set a term, the first one's holds. */
function mergedRules(broker: Broker, accounts: readonly Account[]): SymbolRule[] {
  const rules = book(broker, "symbol_rules");
  const merged = new Map<string, SymbolRule>();
  if (rules.size === 0) return [];
  for (const rule of accounts.toReversed().flatMap((one) => rules.of(one))) {
    const key = `${rule.type}/${plain(rule.symbol)}`;
    merged.set(key, { ...merged.get(key), ...rule });
  }
  return [...merged.values()];
}

/** The rules that an account's orders follow: its own terms, and for the others those of its uplines. */
export const rulesInForce = (broker: Broker, account: Account): SymbolRule[] =>
  mergedRules(broker, [account, ...broker.uplinesOf(account)]);

export const inheritedRules = (broker: Broker, account: Account): SymbolRule[] =>
  mergedRules(broker, broker.uplinesOf(account));

function ruledTerms(broker: Broker, account: Account, { record, segment }: Instrument): SymbolTerms {
  const inSegment = rulesInForce(broker, account).filter(({ type }) => type === segment.flag);
  if (inSegment.length === 0) return record;
  const names = [plain(record.symbol_display), plain(record.symbol)];
  const rule = inSegment.find(({ symbol }) => names.includes(plain(symbol)));
  // One allowed symbol makes its segment an allow list.
  const isShutOut = inSegment.some(({ allow }) => num(allow) === 1) && num(rule?.allow) !== 1;
  const lot_size = rule?.lot_size || record.lot_size;
  return { ...record, ...rule, lot_size, block: isShutOut ? 1 : num(rule?.block) };
}

export function termsFor(broker: Broker, account: Account, instrument: Instrument): SymbolTerms {
  const terms = ruledTerms(broker, account, instrument);
  if (!instrument.option || terms.margin_sell > 0) return terms;
  return { ...terms, margin_sell: sellMarginFor(broker, account, instrument) };
}
