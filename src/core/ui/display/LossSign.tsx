import { type AmountRule, formatMagnitude } from "../../format/numbers";

/** Whether a loss shows by its colour alone. Costs, whose colour is always the same, need no sign. */
export const hidesLoss = ({ sign, tone }: AmountRule): boolean =>
  typeof tone === "function" && (sign === "plusOnly" || sign === "none");

/**
 * A minus for screen readers, before a figure whose loss shows by its colour alone. It is visible where the system's own
 * colours replace ours.
 */
export const LossSign = ({ when }: { when: boolean }) =>
  when && (
    <span className="relative">
      <span className="sr-only forced-colors:not-sr-only">-</span>
    </span>
  );

/** The same for a signed `LiveFigure`, which marks its own sign. */
export const LIVE_LOSS_SIGN =
  "data-[sign=minus]:before:[content:''_/_'-'] forced-colors:data-[sign=minus]:before:content-['-']";

/** A profit or loss without a visible sign. */
export const unsignedResult = (amount: number) => (
  <>
    <LossSign when={amount < 0} />
    {formatMagnitude(amount)}
  </>
);
