import { num, text } from "@/core/read";
import { contractOf, type SymbolParams } from "../rows";
import { TERMS, type Term, type TermField, type TermKey, type Terms, termProblem } from "../terms";

/** The unsaved changes by row key. They are stored apart from the loaded rows, so a reload keeps them. A row in here is marked. */
export type Edits = ReadonlyMap<string, Partial<Terms>>;

export const NO_EDITS: Edits = new Map();

export function currentTerm(edits: Edits, row: SymbolParams, key: TermKey): Term {
  const term = edits.get(row.key)?.[key] ?? row.terms[key];
  return TERMS[key].kind === "switch" ? num(term, TERMS[key].sent) : term;
}

/** Compared as text: 100 equals "100", but not "100.0". */
const differs = (row: SymbolParams, changes: Partial<Terms>): boolean =>
  (Object.keys(changes) as TermKey[]).some(
    (key) => text(changes[key]) !== text(currentTerm(NO_EDITS, row, key)),
  );

/** Applies a change to each of `rows`. A row that is back at its loaded values loses its mark, unless `keepMarks`. */
export function withChanges(
  edits: Edits,
  rows: readonly SymbolParams[],
  changeFor: (row: SymbolParams) => Partial<Terms>,
  { keepMarks = false } = {},
): Edits {
  const next = new Map(edits);
  for (const row of rows) {
    const changes = { ...edits.get(row.key), ...changeFor(row) };
    if (differs(row, changes) || (keepMarks && edits.has(row.key))) next.set(row.key, changes);
    else next.delete(row.key);
  }
  return next;
}

export function withoutRows(edits: Edits, rows: readonly SymbolParams[]): Edits {
  const next = new Map(edits);
  for (const { key } of rows) next.delete(key);
  return next;
}

/** Why the edits cannot be saved, by the first cell at fault; undefined when they can. */
export function editProblem(edits: Edits, rows: readonly SymbolParams[], fields: readonly TermField[]) {
  for (const row of rows)
    for (const field of fields) {
      const problem = termProblem(field.key, edits.get(row.key)?.[field.key], true);
      if (problem) return `${field.label} of ${contractOf(row)}: ${problem}`;
    }
  return undefined;
}

export interface MultiplierMode {
  value: string;
  label: string;
  key: TermKey;
  /** Sets the term to the figure itself, under this name, instead of to that many lots. */
  sets?: string;
}

export function applyMultiplier(
  edits: Edits,
  rows: readonly SymbolParams[],
  { key, sets }: MultiplierMode,
  multiplier: number,
): Edits {
  // Fifteen digits drop the noise of binary fractions: 0.1 × 3 is 0.3.
  const inLots = (row: SymbolParams) =>
    Number(((num(currentTerm(edits, row, "lot_size")) || 1) * multiplier).toPrecision(15));
  return withChanges(edits, rows, (row) => ({ [key]: sets ? multiplier : inLots(row) }), { keepMarks: true });
}
