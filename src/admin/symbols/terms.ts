import type { RuleTermName } from "@/core/api/records";
import { NOT_A_NUMBER, readDecimal, textWithFigures } from "@/core/format/decimal";
import { type Fields, num, optionalNum, text } from "@/core/read";

/** One trading term of a symbol. Numbers may arrive as text and are kept as they came; null is a term left blank. */
export type Term = number | string | null;

/** Shown for a limit that nobody has set. */
export const NO_LIMIT = "N/A";

export interface Choice {
  value: "0" | "1";
  label: string;
}

interface TermRules {
  /** A quantity is always a number; an amount may be any text that the backend understands. */
  kind: "quantity" | "amount" | "switch";
  /** Shown when neither the account's rule nor the symbol has the term. */
  shown: Term;
  /** Sent when there is no value to send. */
  sent: number;
}

export const TERMS = {
  min_qty: { kind: "quantity", shown: 1, sent: 1 },
  qty_per_order: { kind: "quantity", shown: NO_LIMIT, sent: 0 },
  total_quantity: { kind: "quantity", shown: NO_LIMIT, sent: 0 },
  lot_size: { kind: "quantity", shown: 1, sent: 1 },
  margin: { kind: "amount", shown: "0", sent: 0 },
  margin_buy: { kind: "amount", shown: "0", sent: 0 },
  margin_sell: { kind: "amount", shown: "0", sent: 0 },
  block: { kind: "switch", shown: 0, sent: 0 },
  allow: { kind: "switch", shown: 0, sent: 0 },
  brokerage: { kind: "amount", shown: 0, sent: 0 },
  status: { kind: "switch", shown: "1", sent: 1 },
  only_sq: { kind: "switch", shown: "0", sent: 0 },
  only_sq_day: { kind: "quantity", shown: "0", sent: 0 },
} satisfies Record<RuleTermName, TermRules>;

export type TermKey = RuleTermName;
export type Terms = Record<TermKey, Term>;

const TERM_KEYS = Object.keys(TERMS) as TermKey[];

/** A term as one of the editors presents it. */
export interface TermField {
  key: TermKey;
  label: string;
  placeholder?: string;
  choices?: readonly Choice[];
}

export const offOn = (off: string, on: string): Choice[] => [
  { value: "0", label: off },
  { value: "1", label: on },
];

export const STATUS_FIELD: TermField = {
  key: "status",
  label: "Status",
  choices: offOn("Inactive", "Active").reverse(),
};

export function mapTerms<T>(read: (key: TermKey) => T): Record<TermKey, T> {
  const result = {} as Record<TermKey, T>;
  for (const key of TERM_KEYS) result[key] = read(key);
  return result;
}

function readTerm(value: unknown): Term | undefined {
  if (value === undefined || typeof value === "string" || typeof value === "number") return value;
  return typeof value === "boolean" ? Number(value) : null;
}

/** The terms of a rule or a symbol record; those that it does not carry are undefined. */
export const readTerms = (row: Fields<TermKey>): Partial<Terms> => mapTerms((key) => readTerm(row[key]));

export const isOn = (term: Term | undefined): boolean => num(term) === 1;

export const isBlank = (term: Term | undefined): boolean => text(term).trim() === "";

export const hasValue = (term: Term | undefined): boolean => !isBlank(term) && term !== NO_LIMIT;

/** A number where the term reads as one, else its text. */
export function asNumber(term: Term | undefined): number | string {
  const plain = textWithFigures(text(term)) ?? text(term);
  return optionalNum(plain) ?? plain;
}

/**
 * Why a typed term cannot be sent; "" when it can. Words are left to the backend to judge, in a quantity only unless
 * `strict`, but a mistyped number such as "0,5" never leaves the form.
 */
export function termProblem(key: TermKey, term: Term | undefined, strict: boolean): string {
  const typed = text(term);
  if (TERMS[key].kind === "switch" || !hasValue(typed)) return "";
  if (textWithFigures(typed) === undefined) return NOT_A_NUMBER;
  const isNumber = (readDecimal(typed) ?? -1) >= 0;
  return strict && TERMS[key].kind === "quantity" && !isNumber ? "Enter a number of 0 or more" : "";
}

/** The change of one term. Block and allow exclude each other, so switching one on switches the other off. */
export function changeOf(key: TermKey, value: Term): Partial<Terms> {
  if (key === "block" && isOn(value)) return { block: value, allow: 0 };
  if (key === "allow" && isOn(value)) return { allow: value, block: 0 };
  return { [key]: value };
}
