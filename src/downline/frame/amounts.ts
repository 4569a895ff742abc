import { roundTo } from "@/core/format/numbers";
import { rateText } from "@/portfolio";

/** Without the floating-point noise of adding up fractions. */
export const sumOf = <Row>(rows: readonly Row[], amount: (row: Row) => number): number =>
  roundTo(
    rows.reduce((sum, row) => sum + amount(row), 0),
    8,
  );

/** A rate in a document: two decimals, or all that it has, as a forex rate does. */
export const plainRate = (rate: number): string => rateText(rate).replaceAll(",", "");
