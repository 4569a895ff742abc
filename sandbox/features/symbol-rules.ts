import type { RuleTermName } from "../../src/core/api/records.ts";
import { type Fields, num, text } from "../../src/core/read.ts";
import { ABOVE_SUPER, STAFF } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { hasRole } from "../accounts/levels.ts";
import { requirePermission } from "../accounts/permissions.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import type { SymbolTerms } from "../market/catalogue.ts";
import { segmentFlags } from "../market/flags.ts";
import { marketOf } from "../market/market-of.ts";
import { segments } from "../market/segments.ts";
import { Refused, success } from "../server/answers.ts";
import { book, enter, type SymbolRule } from "../trading/books.ts";
import { listRules, mergeRules, rulesFor } from "../trading/symbol-terms.ts";

type Terms = Fields<RuleTermName>;

/** A numeric form field; "N/A" and empty mean 0. */
function amount(record: Terms, name: RuleTermName): number {
  const typed = text(record[name]).trim();
  const value = typed === "" || typed.toUpperCase() === "N/A" ? 0 : num(typed, -1);
  if (value < 0) throw new Refused("Please enter numbers of 0 or more.");
  return value;
}

const isOn = (value: unknown) => (num(value) === 1 ? 1 : 0);

const sentTerms = (record: Terms): SymbolTerms => ({
  lot_size: amount(record, "lot_size"),
  min_qty: amount(record, "min_qty"),
  qty_per_order: amount(record, "qty_per_order"),
  total_quantity: amount(record, "total_quantity"),
  margin: amount(record, "margin"),
  margin_buy: amount(record, "margin_buy"),
  margin_sell: amount(record, "margin_sell"),
  brokerage: amount(record, "brokerage"),
  status: num(record.status, 1) === 1 ? 1 : 0,
  only_sq: isOn(record.only_sq),
  only_sq_day: amount(record, "only_sq_day"),
  block: isOn(record.block),
  allow: isOn(record.allow),
});

/** Owners and admins may edit their own terms, which their downline inherits; other staff only their downline's. */
function requireEditor(broker: Broker, caller: Account, account: Account): void {
  const isOwn = account.id === caller.id;
  if (!hasRole(caller, STAFF) || (isOwn && !hasRole(caller, ABOVE_SUPER)))
    throw new Refused("You may not change these terms.");
  requirePermission(broker, caller, "edit_symbol_qty");
}

/** What terms are for: a name with all its expiries, or one contract. */
type Subject = Pick<SymbolRule, "type" | "symbol" | "contract">;

function save(
  broker: Broker,
  caller: Account,
  account: Account,
  subject: Subject,
  record: Terms & Fields<"exchange">,
) {
  requireEditor(broker, caller, account);
  const { type, symbol, contract } = subject;
  const rules = book(broker, "symbol_rules");
  const isSameName = (rule: SymbolRule) => rule.type === type && rule.symbol === symbol;
  const own = rules.of(account).filter(isSameName);
  const known = own.find((rule) => rule.contract === contract);
  // What the editor starts from: one's own terms are shown as they are in force, those of others as the symbol lists them.
  const listed = marketOf(broker).instruments.find(
    ({ segment, record }) =>
      segment.flag === type && (contract ? record.symbol === contract : record.symbol_display === symbol),
  );
  const shown: Partial<SymbolTerms> = {
    ...listed?.record,
    ...mergeRules(rulesFor(broker, account, caller).filter(isSameName), contract),
  };
  // `edit_symbols` carries no block, allow or brokerage: those stay.
  const sent = Object.entries(sentTerms({ ...shown, ...record }));
  // What the rule has once changed stays its own, also with the listed value.
  const changed = sent.filter(
    ([name, value]) => (known && name in known) || value !== shown[name as keyof SymbolTerms],
  );
  const rule = { ...Object.fromEntries(changed), ...subject, user_id: account.id };
  if (known) rules.set(known.id, { id: known.id, ...rule });
  else enter(broker, "symbol_rules", rule);
  // Terms for all expiries replace those of single ones.
  if (!contract) for (const { id } of own.filter((rule) => rule.contract)) rules.delete(id);
  // Only bulk edits name an `exchange`. A notice for each of their rows would keep every open list reloading.
  if (record.exchange === undefined) broker.reloadFor(account);
  return success("The symbol's terms are saved.");
}

export default {
  operations: {
    user_symbols({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      return success("", {
        usersymbol: listRules(rulesFor(broker, account, caller)).map((rule) => ({
          ...rule,
          // Without an id it cannot be reset: it is an upline's.
          id: rule.user_id === account.id ? rule.id : undefined,
        })),
        status: segmentFlags(account),
      });
    },
  },

  changes: {
    edit_user_symbols({ caller, record }, broker) {
      const type = segments.find(({ flag }) => flag === record.type)?.flag;
      const symbol = text(record.symbol).trim();
      if (!type || !symbol) throw new Refused("Please choose a symbol.");
      return save(broker, caller, broker.target(caller, record.user_id), { type, symbol }, record);
    },

    edit_symbols({ caller, record }, broker) {
      const instrument = marketOf(broker).find(record.symbol_id);
      if (!instrument) throw new Refused("This symbol is not listed.");
      const { symbol_display, symbol, expiry_date } = instrument.record;
      const subject = { type: instrument.segment.flag, symbol: symbol_display };
      return save(broker, caller, caller, expiry_date ? { ...subject, contract: symbol } : subject, record);
    },

    reset_user_symbol({ caller, record }, broker) {
      const rules = book(broker, "symbol_rules");
      const rule = rules.get(num(record.symbol_id));
      if (!rule) throw new Refused("This symbol has no terms of its own.");
      const account = broker.target(caller, rule.user_id);
      requireEditor(broker, caller, account);
      rules.delete(rule.id);
      broker.reloadFor(account);
      return success("The symbol trades on its own terms again.");
    },
  },
} satisfies Feature;
