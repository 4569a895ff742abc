import type { AnswerOf } from "@/core/api/contract";
import { readDecimal } from "@/core/format/decimal";
import { num, optionalNum, text } from "@/core/read";

export interface RateInfo {
  rate: number | undefined;
  /** The lowest rate allowed; 0 when there is none. */
  min: number;
  /** The upline whose rate sets that minimum. */
  minFrom: string;
}

export const readRateInfo = (answer: AnswerOf<"edit_user">): RateInfo => ({
  rate: optionalNum(answer.rate),
  min: num(answer.min),
  minFrom: text(answer.min_from),
});

/** The typed rate, or why it cannot be saved. */
export function checkDollarRate(typed: string, info: RateInfo | undefined): number | string {
  const rate = readDecimal(typed);
  if (rate === undefined) return "Enter a dollar rate";
  if (info && info.min > 0 && rate < info.min)
    return `Can't be lower than ${info.min} (${info.minFrom}'s rate)`;
  return rate < 1 || rate > 99.999 ? "Enter a dollar rate from 1 to 99.999" : rate;
}
