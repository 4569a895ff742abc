import { formatMagnitude } from "../../format/numbers";

/** A minus for screen readers, before a figure whose loss shows by its colour alone. */
export const LossSign = ({ when }: { when: boolean }) =>
  when && (
    <span className="relative">
      <span className="sr-only">-</span>
    </span>
  );

/** The same for a signed `LiveFigure`, which marks its own sign. */
export const LIVE_LOSS_SIGN = "data-[sign=minus]:before:[content:''_/_'-']";

/** A profit or loss without a visible sign. */
export const unsignedResult = (amount: number) => (
  <>
    <LossSign when={amount < 0} />
    {formatMagnitude(amount)}
  </>
);
