import type { ApiAnswer } from "@/core/api/contract";
import { type SubmitOptions, useSubmit } from "@/core/api/submit";
import { useCloseWhenSent } from "@/core/overlay/useCloseWhenSent";
import { closedText, reloadPositions } from "./actions";
import type { Criterion } from "./criteria";
import type { Position } from "./positions";

const FAILED = "Failed to execute square off operations";

type Batch = Pick<SubmitOptions, "what" | "where" | "password" | "sound"> & { done?: string };

/**
 * Squares off what was chosen in a sheet, one batch at a time. Mount it for one choice: its outcome closes the sheet only
 * while that still stands there.
 */
export function useSquareOffBatch(criterion: Criterion, onClose: () => void) {
  const [submit, isSending, refuse] = useSubmit("square-off-batch");
  const closeWhenSent = useCloseWhenSent(onClose, criterion);
  const squareOff = async (
    targets: readonly Position[],
    send: (tpassword: string) => Promise<ApiAnswer>,
    batch: Batch,
  ) => {
    const close = closeWhenSent();
    const { status } = await submit(send, {
      done: closedText(targets.length, criterion),
      refused: FAILED,
      network: FAILED,
      reload: reloadPositions,
      reloadIfRefused: true,
      ...batch,
    });
    if (status !== "cancelled") close();
  };
  const refuseNone = () => refuse("No positions found matching selected filter");
  return [squareOff, isSending, refuseNone] as const;
}
