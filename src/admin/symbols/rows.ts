import type { AnswerOf } from "@/core/api/contract";
import type { SymbolFields, SymbolRuleFields } from "@/core/api/records";
import { readTime } from "@/core/format/dates";
import type { ReceivedId } from "@/core/read";
import { flag, isRecord, num, readReceivedId, record, records, text } from "@/core/read";
import { SEGMENTS, type Segment } from "@/core/segments";
import { expiryText } from "./list/formats";
import { asNumber, hasValue, isOn, mapTerms, readTerms, TERMS, type TermKey, type Terms } from "./terms";

/** One account's override of one symbol's terms. */
export interface UserSymbolRule {
  id: ReceivedId;
  symbol: string;
  /** Undefined when the rule names none: it then applies to that name in every segment. */
  segment: Segment | undefined;
  terms: Partial<Terms>;
}

/** A symbol with the terms that apply to one account. */
export interface SymbolParams {
  key: string;
  id: ReceivedId;
  name: string;
  symbol: string;
  expiry: number | undefined;
  /** How many contracts a change of the row holds for: a rule covers all of that name. */
  contracts: number;
  terms: Terms;
  /** The symbol's own terms, without any rule. */
  listed: Partial<Terms>;
  /** The account's own, which can be reset. */
  rule: UserSymbolRule | undefined;
  mark: "allow" | "block" | undefined;
  /** The prices at the time when the symbol lists were loaded. */
  bid: number;
  ask: number;
  ltp: number;
}

const plain = (name: string): string => name.trim().toLowerCase();

const SEGMENT_BY_WORD = new Map(
  SEGMENTS.flatMap((segment) =>
    [segment.flag, segment.type, segment.sheetType, segment.exchangeLabel].map((word) => [word, segment]),
  ),
);

const readRule = (row: SymbolRuleFields): UserSymbolRule => ({
  id: readReceivedId(row.id),
  symbol: text(row.symbol),
  segment: SEGMENT_BY_WORD.get(text(row.type)) ?? SEGMENT_BY_WORD.get(text(row.exchange)),
  terms: readTerms(row),
});

export const readEnabledSegments = ({ status }: AnswerOf<"watchlist" | "user_symbols">): Segment[] =>
  SEGMENTS.filter((segment) => flag(record(status)[segment.flag]));

export function readSymbolRules(answer: AnswerOf<"user_symbols">): {
  segments: Segment[];
  rules: UserSymbolRule[];
} {
  const list = answer.usersymbol ?? answer.user_symbol;
  return {
    segments: readEnabledSegments(answer),
    rules: records(isRecord(list) ? Object.values(list) : list).map(readRule),
  };
}

/** Returns a lookup of the first rule that has one of a symbol's names. */
function indexRules(rules: readonly UserSymbolRule[], { flag }: Segment) {
  const places = new Map<string, number>();
  rules.forEach(({ symbol, segment }, place) => {
    const name = plain(symbol);
    if (name && (!segment || segment.flag === flag) && !places.has(name)) places.set(name, place);
  });
  return (...names: string[]) =>
    rules[Math.min(...names.map((name) => places.get(plain(name)) ?? rules.length))];
}

/** Gives a symbol the terms that these rules say, the nearest rule first. */
export function underRules(segment: Segment, rules: readonly UserSymbolRule[]) {
  const findRule = indexRules(rules, segment);
  return <Row extends Pick<SymbolParams, "name" | "symbol" | "listed">>(row: Row) => {
    const rule = findRule(row.name, row.symbol);
    const terms: Terms = mapTerms((key) => {
      // A term that is carried as null still overrides.
      const carried = rule?.terms[key] === undefined ? row.listed[key] : rule.terms[key];
      return carried === undefined ? TERMS[key].shown : carried;
    });
    return { ...row, rule, terms };
  };
}

/** The rows of a segment. One allowed symbol makes the segment an allow list, which blocks all others. */
export function mergeSymbolParams(
  segment: Segment,
  symbols: readonly SymbolFields[],
  rules: readonly UserSymbolRule[],
): SymbolParams[] {
  const withTerms = underRules(segment, rules);
  const contracts = new Map<string, number>();
  const rows = symbols.map((row, index): SymbolParams => {
    const name = text(row.symbol_display) || text(row.symbol) || text(row.name) || "Unknown Asset";
    contracts.set(name, (contracts.get(name) ?? 0) + 1);
    return withTerms({
      key: text(row.id) || `${segment.exchangeLabel}-${index}-${text(row.symbol)}`,
      id: readReceivedId(row.id) || readReceivedId(row.symbol_id),
      name,
      symbol: text(row.symbol) || name,
      expiry: readTime(row.expiry_date),
      contracts: 1,
      listed: readTerms(row),
      mark: undefined,
      bid: num(row.bid),
      ask: num(row.ask),
      ltp: num(row.ltp),
    });
  });
  const isAllowList = rows.some(({ terms }) => isOn(terms.allow));
  for (const row of rows) {
    row.contracts = contracts.get(row.name) ?? 1;
    if (isOn(row.terms.allow)) row.mark = "allow";
    else if (isAllowList || isOn(row.terms.block)) row.mark = "block";
  }
  return rows;
}

/** The first of the edited, the loaded and the symbol's own value that is neither empty nor "N/A", else the default. */
export function termToSend(row: SymbolParams, key: TermKey, changes: Partial<Terms> = {}): number | string {
  const value = [changes[key], row.terms[key], row.listed[key]].find(hasValue) ?? TERMS[key].sent;
  if (key === "status") return text(value);
  return TERMS[key].kind === "switch" ? Number(isOn(value)) : asNumber(value);
}

/** A rule whose lot size is blank or 0 leaves the symbol's own in force. */
export function withLotSize(row: SymbolParams): SymbolParams {
  const lot_size = [row.terms.lot_size, row.listed.lot_size].find((size) => num(size) > 0);
  return lot_size === undefined ? row : { ...row, terms: { ...row.terms, lot_size } };
}

/** One row for each rule that the rows can have, since it holds for every contract of that name. */
export function ruledRows(rows: readonly SymbolParams[]): SymbolParams[] {
  const names = new Set<string>();
  return rows.filter(({ name }) => !names.has(name) && names.add(name)).map(withLotSize);
}

/** One row for each contract, where each is changed by itself. */
export const contractRows = (rows: readonly SymbolParams[]): SymbolParams[] =>
  rows.map((row) => ({ ...withLotSize(row), contracts: 1 }));

/** What a change of the row holds for: "05-Aug-26", or "all expiries"; "" for a symbol that never expires. */
export function coveredExpiries({ expiry, contracts }: SymbolParams): string {
  if (contracts > 1) return "all expiries";
  return expiry === undefined ? "" : expiryText(expiry);
}

/** "GOLD, all expiries". */
export const contractOf = (row: SymbolParams): string =>
  [row.name, coveredExpiries(row)].filter(Boolean).join(", ");

export const keyOfRow = ({ key }: SymbolParams): string => key;
