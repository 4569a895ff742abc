import { requireAllDone, runBatch } from "@/core/api/batch";
import type { ApiAnswer } from "@/core/api/contract";
import { emit } from "@/core/signals";
import { toast } from "@/core/toast";
import type { Criterion, Position } from "@/portfolio";
import { levelWord, squareOffPosition } from "../actions";

/** Closes the positions one by one and toasts how many closed. Rejects, with the count, when any stayed open. */
export async function squareOffBatch(
  positions: readonly Position[],
  criterion: Criterion,
  tpassword: string,
): Promise<ApiAnswer> {
  const close = ({ id }: Position) => squareOffPosition(id, tpassword, levelWord("master"));
  const result = await runBatch(positions, close, { tpassword });
  const closed = result.done.length;
  if (closed > 0) toast.success(`Squared off ${closed} ${criterion} position(s) successfully`);
  // Also after a refusal: it may mean that the position was closed elsewhere.
  emit("positions_changed");
  return requireAllDone(result, (done, total) => `${total - done} of ${total} position(s) not squared off`);
}
