import type { AnswerOf } from "@/core/api/contract";
import { type Load, useLoad } from "@/core/api/useLoad";
import { num } from "@/core/read";
import type { Funds } from "@/core/valuation/funds";
import { readSidedPositions, type ValuedPosition } from "@/core/valuation/positions";

/** An account's money as the backend has it booked; an upline's covers everybody below. */
export interface Balance extends Funds {
  /** The viewer's own share of what is booked. */
  sharing: number;
  interest: number;
  positions: readonly ValuedPosition[];
}

function readBalance(answer: AnswerOf<"profit_loss_net">): Balance {
  // Here the account decides whether dollars are converted, not each position.
  const convertsDollars = answer.isDollar === 0;
  return {
    booked: num(answer.booked),
    credit: num(answer.credit),
    sharing: num(answer.sharing),
    interest: num(answer.weekly_interest),
    deposit: num(answer.deposit_current),
    margin: num(answer.margin),
    positions: readSidedPositions(answer.standing, convertsDollars),
  };
}

/** One load shared by all views. A refusal is toasted; a lost connection leaves the last figures. */
export const useBalance = (): Load<Balance> =>
  useLoad("profit_loss_net", {}, { read: readBalance, texts: { network: "" } });
