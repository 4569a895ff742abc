import { grouped } from "@/core/format/numbers";
import { text } from "@/core/read";

/** An amount in whatever form it is kept, such as "₹ 1,23,456.50": with Indian grouping and no decimals to spare. */
export function formatStripAmount(value: unknown): string {
  const amount = typeof value === "number" ? value : Number(text(value).replace(/[^\d.-]/g, ""));
  return Number.isFinite(amount) ? grouped(amount, 0, 3) : "0";
}
