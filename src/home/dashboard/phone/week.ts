import type { AnswerOf } from "@/core/api/contract";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { num, records, text } from "@/core/read";

export interface WeekFigures {
  /** What the clients booked this week, and the viewer's share of it. */
  booked: number;
  sharing: number;
  /** The open positions, and how many clients hold them. */
  positions: number;
  clients: number;
}

function readWeek(answer: AnswerOf<"profit_loss_net">): WeekFigures {
  const standing = records(answer.standing);
  return {
    booked: num(answer.booked),
    sharing: num(answer.sharing),
    positions: standing.length,
    clients: new Set(standing.map(({ user_id }) => text(user_id))).size,
  };
}

/** The footer shares this request, so the live sums cover the same positions as the count. */
export function useWeekFigures() {
  const load = useLoad("profit_loss_net", {}, { read: readWeek });
  useReloadOnEvent(load.reload);
  return load;
}
