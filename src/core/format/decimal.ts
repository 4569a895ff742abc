const DECIMAL = /^-?(\d+\.?\d*|\.\d+)$/;
/** Indian or western grouping. "12,50" is not: its comma may be meant as a decimal point. */
const GROUPED = /^-?\d{1,3}(,\d{2,3})*,\d{3}(\.\d*)?$/;

/** Reads what the user typed or pasted. Undefined unless the whole text is one decimal number: "", ".", "1.2.3", "1e3". */
export function readDecimal(typed: string): number | undefined {
  const trimmed = typed.trim();
  if (!DECIMAL.test(trimmed) && !GROUPED.test(trimmed)) return undefined;
  const value = Number(trimmed.replaceAll(",", ""));
  return Number.isFinite(value) ? value : undefined;
}
