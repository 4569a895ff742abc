const DECIMAL = /^-?(\d+\.?\d*|\.\d+)$/;
/** Indian or western grouping. "12,50" and "0,500" are not: their comma is meant as a decimal point. */
const GROUPED = /^-?[1-9]\d{0,2}(,\d{2,3})*,\d{3}(\.\d*)?$/;

/** A thousand, or a decimal comma where prices have three decimals or more. */
const AMBIGUOUS = /^-?\d{1,3},\d{3}$/;

/**
 * Reads what the user typed or pasted. Undefined unless the whole text is one decimal number: "", ".", "1.2.3", "1e3".
 * For a price, `decimals` are those of its symbol.
 */
export function readDecimal(typed: string, decimals = 0): number | undefined {
  const trimmed = typed.trim();
  if (!DECIMAL.test(trimmed) && !GROUPED.test(trimmed)) return undefined;
  if (decimals >= 3 && AMBIGUOUS.test(trimmed)) return undefined;
  const value = Number(trimmed.replaceAll(",", ""));
  return Number.isFinite(value) ? value : undefined;
}

/** Reads a whole number; "12.50" is none. */
export function readWhole(typed: string): number | undefined {
  const value = readDecimal(typed);
  return Number.isSafeInteger(value) ? value : undefined;
}

/**
 * A number of 0 or more for a request that carries it as text: as typed, but without grouping. "" for an empty field,
 * undefined for any other text.
 */
export function numberText(typed: string): string | undefined {
  const isNumber = (readDecimal(typed) ?? -1) >= 0;
  return isNumber || typed.trim() === "" ? typed.trim().replaceAll(",", "") : undefined;
}

/** Digits of any script, and what may join them: "5 000" and "1e3" are one figure each. */
const FIGURES = /[.,]*\p{N}[\p{N}.,]*([\se]+[\p{N}.,]+)*/giu;

/** For a field that also takes words, "10%" or "15:20". Undefined when a figure in the text is no number. */
export function textWithFigures(typed: string): string | undefined {
  const figures = typed.match(FIGURES) ?? [];
  return figures.every((figure) => readDecimal(figure) !== undefined)
    ? typed.trim().replaceAll(",", "")
    : undefined;
}

export const NOT_A_NUMBER = "Not a number. Write decimals with a point: 0.5";

/** Why a number field cannot take its text; "" when it can, and as long as no digit has been typed. */
export function numberProblem(typed: string, whole = false, decimals = 0): string {
  const value = whole ? readWhole(typed) : readDecimal(typed, decimals);
  if (value !== undefined || /^[-.\s]*$/.test(typed)) return "";
  return whole ? "Whole numbers only" : NOT_A_NUMBER;
}
