import { request, requireRole } from "@/core/api/request";
import type { ReceivedId } from "@/core/read";
import { text } from "@/core/read";
import { ABOVE_SUPER, STAFF, UserRole } from "@/core/roles";
import type { Segment } from "@/core/segments";
import { getSession } from "@/core/session/session";
import type { SymbolParams } from "./rows";
import { asNumber, hasValue, isBlank, isOn, mapTerms, TERMS, type TermKey, type Terms } from "./terms";

/** Whose terms are edited, in which segment. */
export interface TermsTarget {
  accountId: string;
  segment: Segment;
}

export type SaveTerms = (
  target: TermsTarget,
  row: SymbolParams,
  changes: Partial<Terms>,
) => ReturnType<typeof request>;

/** The first of the edited, the loaded and the symbol's own value that is neither empty nor "N/A", else the default. */
export function termToSend(row: SymbolParams, key: TermKey, changes: Partial<Terms> = {}): number | string {
  const value = [changes[key], row.terms[key], row.listed[key]].find(hasValue) ?? TERMS[key].sent;
  if (key === "status") return text(value);
  return TERMS[key].kind === "switch" ? Number(isOn(value)) : asNumber(value);
}

/** A rule is always saved whole, so it also carries the terms that the editor does not show. */
const ruleFields = ({ accountId, segment }: TermsTarget, row: SymbolParams, changes: Partial<Terms>) => ({
  user_id: accountId,
  symbol: row.name,
  type: segment.flag,
  ...mapTerms((key) => termToSend(row, key, changes)),
});

export const saveRule: SaveTerms = async (target, row, changes) => {
  requireRole(target.accountId === getSession().id ? ABOVE_SUPER : STAFF);
  return request("edit_user_symbols", ruleFields(target, row, changes));
};

export const saveRuleInBulk: SaveTerms = async (target, row, changes) => {
  requireRole([UserRole.admin]);
  const fields = { ...ruleFields(target, row, changes), exchange: target.segment.flag };
  return request("edit_user_symbols", fields, { success: { strict: true } });
};

/** Unlike a rule, this request sends a limit that was never set as "N/A". */
export const saveSymbol: SaveTerms = async ({ accountId, segment }, row, changes) => {
  requireRole(ABOVE_SUPER);
  const { block, allow, brokerage, ...terms } = mapTerms((key) =>
    asNumber(isBlank(changes[key]) ? row.terms[key] : changes[key]),
  );
  return request("edit_symbols", {
    user_id: accountId,
    exchange: segment.exchangeLabel,
    symbol_id: row.id,
    symbol: row.name,
    ...terms,
    status: termToSend(row, "status", changes),
  });
};

export async function resetRule(accountId: string, ruleId: ReceivedId) {
  requireRole(STAFF);
  return request("reset_user_symbol", { user_id: accountId, symbol_id: ruleId });
}
