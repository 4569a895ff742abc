import { grouped } from "@/core/format/numbers";
import { text } from "@/core/read";

/** An amount in whatever form it is kept, such as "₹ 1,23,456.50"; not a number when there is none. */
export function readAmount(value: unknown): number {
  if (typeof value === "number") return value;
  const figures = text(value).replace(/[^\d.-]/g, "");
  return figures ? Number(figures) : Number.NaN;
}

/** With Indian grouping and no decimals to spare. */
export function formatStripAmount(value: unknown): string {
  const amount = readAmount(value);
  return Number.isFinite(amount) ? grouped(amount, 0, 3) : "0";
}
