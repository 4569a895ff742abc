/*
 * Renders one amount as text, with wording and colour both taken from the same rule.
 */
import { type AmountRule, amountTone, formatAmount, readsZero } from "../../format/numbers";
import { cx } from "../cx";
import { TONE_TEXT } from "../tones";
import { hidesLoss, LossSign } from "./LossSign";

interface AmountTextProps {
  amount: number;
  rule: AmountRule;
  className?: string;
}

/** An amount with the sign and in the colour of its rule. */
export function AmountText({ amount, rule, className }: AmountTextProps) {
  const tone = amountTone(amount, rule);
  const text = formatAmount(amount, rule);
  // The zero test reads the formatted text, not the amount, so a loss that displays as zero gets
  // no minus.
  return (
    <span className={cx(className, TONE_TEXT[tone])}>
      <LossSign when={hidesLoss(rule) && tone === "sell" && !readsZero(text)} />
      {text}
    </span>
  );
}
