import { num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Instrument, SymbolTerms } from "../market/catalogue.ts";
import { book, type SymbolRule } from "./books.ts";
import { sellMarginFor } from "./sell-margins.ts";

const plain = (name: string) => name.trim().toLowerCase();

/** The rules that an account's terms follow, its uplines' before its own, which win. An upline is shown only its own. */
export function rulesFor(broker: Broker, account: Account, viewer = account): SymbolRule[] {
  const above = viewer === account ? broker.uplinesOf(account) : [];
  return [account, ...above].toReversed().flatMap((one) => book(broker, "symbol_rules").of(one));
}

/** What the rules for one name say about one of its contracts; without `contract`, about those without a rule of their own. */
export const mergeRules = (rules: readonly SymbolRule[], contract?: string): SymbolRule =>
  Object.assign({}, ...rules.filter((rule) => !rule.contract || rule.contract === contract));

/** One rule for each name, after those for single contracts of it: the first one that fits a contract holds. */
export function listRules(rules: readonly SymbolRule[]): SymbolRule[] {
  const byName = new Map<string, SymbolRule[]>();
  for (const rule of rules) {
    const key = `${rule.type}/${plain(rule.symbol)}`;
    const known = byName.get(key);
    if (known) known.push(rule);
    else byName.set(key, [rule]);
  }
  return [...byName.values()].flatMap((ofName) => {
    // Undefined is sorted to the end.
    const contracts = [...new Set(ofName.map(({ contract }) => contract))].sort();
    return contracts.map((contract) => {
      const rule = mergeRules(ofName, contract);
      return { ...rule, symbol: contract ?? rule.symbol };
    });
  });
}

function ruledTerms(broker: Broker, account: Account, { record, segment }: Instrument): SymbolTerms {
  const inSegment = listRules(rulesFor(broker, account)).filter(({ type }) => type === segment.flag);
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
