import { grouped } from "@/core/format/numbers";
import { text } from "@/core/read";

/** Parses an amount in any stored form, such as "₹ 1,23,456.50"; NaN when there is none. */
export function readAmount(value: unknown): number {
  if (typeof value === "number") return value;
  const figures = text(value).replace(/[^\d.-]/g, "");
  return figures ? Number(figures) : Number.NaN;
}

/** Indian grouping, without trailing zeros. */
export function formatStripAmount(value: unknown): string {
  const amount = readAmount(value);
  return Number.isFinite(amount) ? grouped(amount, 0, 3) : "0";
}
