import { grouped } from "@/core/format/numbers";
import { readAmount } from "@/core/read";

/** Indian grouping, without trailing zeros; "0" when the value holds no amount. */
export const formatStripAmount = (value: unknown): string => grouped(readAmount(value) ?? 0, 0, 3);
