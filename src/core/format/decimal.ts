const DECIMAL = /^-?(\d+\.?\d*|\.\d+)$/;
/** Indian or western grouping. "12,50" and "0,500" are not: their comma is meant as a decimal point. */
const GROUPED = /^-?[1-9]\d{0,2}(,\d{2,3})*,\d{3}(\.\d*)?$/;

/** Reads what the user typed or pasted. Undefined unless the whole text is one decimal number: "", ".", "1.2.3", "1e3". */
export function readDecimal(typed: string): number | undefined {
  const trimmed = typed.trim();
  if (!DECIMAL.test(trimmed) && !GROUPED.test(trimmed)) return undefined;
  const value = Number(trimmed.replaceAll(",", ""));
  return Number.isFinite(value) ? value : undefined;
}

/** Why a number field cannot take its text; "" when it can, and as long as no digit has been typed. */
export function numberProblem(typed: string, whole = false): string {
  const value = readDecimal(typed);
  if (value === undefined && /^[-.\s]*$/.test(typed)) return "";
  if (whole) return Number.isInteger(value) ? "" : "Whole numbers only";
  return value === undefined ? "Not a number. Write decimals with a point: 0.5" : "";
}
