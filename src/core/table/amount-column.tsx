import type { ReactNode } from "react";
import { type AmountFormat, type AmountRule, formatAmount } from "../format/numbers";
import { AmountText } from "../ui/display/AmountText";
import type { Column } from "./columns";

interface AmountColumn<Row> extends Partial<Column<Row>> {
  title: string;
  amount: (row: Row) => number | undefined;
  /** How the amounts are written. One with a `tone` also colours them. */
  rule?: AmountFormat | AmountRule;
  /** The look of a coloured amount. */
  className?: string;
  /** Shown for a row without the amount. */
  missing?: ReactNode;
  /** The amount in the totals row. */
  sum?: number;
}

/** A list's column of amounts. Documents have their own, in `documents/columns.ts`. */
export function amountColumn<Row>({
  title,
  amount,
  rule = {},
  className,
  missing = <span className="text-muted">--</span>,
  sum,
  ...column
}: AmountColumn<Row>): Column<Row> {
  const write = (value: number) =>
    "tone" in rule ? (
      <AmountText amount={value} rule={rule} className={className} />
    ) : (
      formatAmount(value, rule)
    );
  return {
    key: title,
    title,
    width: 64,
    align: "right",
    cell(row) {
      const value = amount(row);
      return value === undefined ? missing : write(value);
    },
    total: sum === undefined ? undefined : () => write(sum),
    ...column,
  };
}
