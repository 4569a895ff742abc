/*
 * Tells the user how an order action ended. useOutcome holds the latest result and returns it with
 * the function that reports the next; a timer clears it after shownMs, and OutcomeMessage draws
 * whatever is held.
 */
import { useEffect, useRef, useState } from "react";
import { toast } from "@/core/toast";
import { cx } from "@/core/ui/cx";
import type { OrderActionResult } from "../trading/actions";

const SHOWN_MS = 2600;

/** The latest outcome, for a moment. One that arrives while the screen is out of sight becomes a toast, which waits. */
export function useOutcome(
  shownMs = SHOWN_MS,
): [OrderActionResult | undefined, (outcome: OrderActionResult) => void] {
  const [outcome, setOutcome] = useState<OrderActionResult>();
  // A result can arrive after the screen has gone. State set then would be seen by nobody, so
  // notify checks this and uses a toast.
  const isMounted = useRef(false);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  useEffect(() => {
    if (!outcome) return;
    // The third argument is what setTimeout passes to setOutcome, so the outcome becomes
    // undefined.
    const timer = setTimeout(setOutcome, shownMs, undefined);
    return () => clearTimeout(timer);
  }, [outcome, shownMs]);

  const notify = (next: OrderActionResult) => {
    if (!next.message) return;
    // A copy: the same refusal starts its time again.
    if (isMounted.current && document.visibilityState === "visible") setOutcome({ ...next });
    else toast[next.ok ? "success" : "error"](next.message);
  };
  return [outcome, notify];
}

/**
 * The status box stays mounted while empty, because screen readers announce changes within a live
 * region that is already there.
 */
export function OutcomeMessage({ outcome }: { outcome: OrderActionResult | undefined }) {
  return (
    <div role="status" className="pointer-events-none absolute inset-x-3 bottom-9 z-50 flex justify-center">
      {outcome && (
        <p
          className={cx(
            "rounded-lg px-4 py-2 text-center font-medium text-dense shadow-lg",
            outcome.ok ? "bg-brand text-on-brand" : "bg-sell text-white",
          )}
        >
          {outcome.message}
        </p>
      )}
    </div>
  );
}
