import type { ApiAnswer } from "@/core/api/client";
import { explain, type FailureTexts, SessionOver } from "@/core/api/request";
import { text } from "@/core/read";
import { playSound } from "@/core/sound/sound";
import { toast } from "@/core/toast";
import type { Side } from "@/core/valuation/positions";
import { UNSURE } from "./send-once";

/** Something that the user must correct, or that failed: seen and heard. What he must look into himself stays. */
export function tellError(message: string): void {
  toast.error(message, message === UNSURE ? { duration: Number.POSITIVE_INFINITY } : {});
  void playSound("error");
}

/** Tells why a trade failed; also that the backend had ended the session, which closes the view that asked. */
export function tellFailure(failure: unknown, texts: FailureTexts): void {
  const reason = failure instanceof SessionOver ? failure.message : explain(failure, texts);
  if (reason) tellError(reason);
}

/**
 * Tells what became of a trade, also when the view that asked for it has gone. Gives the message of an accepted one,
 * and undefined otherwise.
 */
export async function tellOutcome(
  trade: Promise<ApiAnswer>,
  { side, accepted, ...texts }: FailureTexts & { side: Side; accepted: string },
): Promise<string | undefined> {
  try {
    const message = text((await trade).message) || accepted;
    toast.success(message);
    void playSound(side);
    return message;
  } catch (failure) {
    tellFailure(failure, texts);
    return undefined;
  }
}
