import { formatMoney } from "../../format/numbers";

/** A minus for screen readers, before a figure whose loss shows by its colour alone. */
export const LossSign = ({ when }: { when: boolean }) =>
  when && (
    <span className="relative">
      <span className="sr-only">-</span>
    </span>
  );

/** A profit or loss without a visible sign. */
export const unsignedResult = (amount: number) => (
  <>
    <LossSign when={amount < 0} />
    {formatMoney(Math.abs(amount))}
  </>
);
