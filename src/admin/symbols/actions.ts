import type { ApiAnswer, RequestOf } from "@/core/api/contract";
import { request, requireRole } from "@/core/api/request";
import type { ReceivedId } from "@/core/read";
import { ABOVE_SUPER, STAFF, UserRole } from "@/core/roles";
import type { Segment } from "@/core/segments";
import { getSession } from "@/core/session/session";
import { contractOf, readSymbolRules, type SymbolParams, termToSend, underRules } from "./rows";
import { asNumber, isBlank, mapTerms, type Terms } from "./terms";

/** Whose terms are edited, in which segment. */
export interface TermsTarget {
  accountId: string;
  username: string;
  segment: Segment;
}

/** A rule goes by the symbol's name, whatever the contract. */
export const lockOf = ({ accountId, segment }: TermsTarget, { name }: SymbolParams): string =>
  `symbol-terms:${accountId}:${segment.flag}:${name}`;

/** "GOLD, 05-Aug-26 (MCX-FUTURE) of meera". */
export const nameOf = ({ username, segment }: TermsTarget, row: SymbolParams): string =>
  `${contractOf(row)} (${segment.exchangeLabel}) of ${username}`;

/** Reads the account's rules again, since a rule is always saved whole. The result gives a row its terms as they are now. */
export const readTermsNow = async ({ accountId, segment }: TermsTarget) =>
  underRules(segment, readSymbolRules(await request("user_symbols", { user_id: accountId })).rules);

export type SaveTerms = (
  target: TermsTarget,
  row: SymbolParams,
  changes: Partial<Terms>,
) => Promise<ApiAnswer>;

/** A rule is always saved whole, so it also carries the terms that the editor does not show. */
function ruleFields(
  { accountId, segment }: TermsTarget,
  row: SymbolParams,
  changes: Partial<Terms>,
): RequestOf<"edit_user_symbols"> {
  const rule: RequestOf<"edit_user_symbols"> = { user_id: accountId, symbol: row.name, type: segment.flag };
  return { ...rule, ...mapTerms((key) => termToSend(row, key, changes)) };
}

export const saveRule: SaveTerms = async (target, row, changes) => {
  requireRole(target.accountId === getSession().id ? ABOVE_SUPER : STAFF);
  return request("edit_user_symbols", ruleFields(target, row, changes));
};

export const saveRuleInBulk: SaveTerms = async (target, row, changes) => {
  requireRole([UserRole.admin]);
  const rule = ruleFields(target, row, changes);
  rule.exchange = target.segment.flag;
  return request("edit_user_symbols", rule, { success: { strict: true } });
};

/** Unlike a rule, this request sends a limit that was never set as "N/A". */
export const saveSymbol: SaveTerms = async ({ accountId, segment }, row, changes) => {
  requireRole(ABOVE_SUPER);
  const { block, allow, brokerage, ...terms } = mapTerms((key) =>
    asNumber(isBlank(changes[key]) ? row.terms[key] : changes[key]),
  );
  const symbol: RequestOf<"edit_symbols"> = {
    user_id: accountId,
    exchange: segment.exchangeLabel,
    symbol_id: row.id,
    symbol: row.name,
    status: termToSend(row, "status", changes),
  };
  return request("edit_symbols", { ...terms, ...symbol });
};

export async function resetRule(accountId: string, ruleId: ReceivedId) {
  requireRole(STAFF);
  return request("reset_user_symbol", { user_id: accountId, symbol_id: ruleId });
}
