/*
 * Renders the quantity input of an order and the pair of buttons that switch it between units and
 * lots. Neither component holds state: both read the draft from the ticket and pass each change to
 * `edit` as a patch from `withQuantity`, which also clears the last refusal. Typing is the one
 * change that marks the quantity as typed, so a step or a mode switch brings up no limit warning.
 * While `isModify` is set, the input, the step buttons and the mode buttons are all disabled.
 */
import { Minus, Plus, TriangleAlert } from "lucide-react";
import type { KeyboardEvent } from "react";
import { roundTo } from "@/core/format/numbers";
import { cx } from "@/core/ui/cx";
import { bareInput, Field, inputBox } from "@/core/ui/fields/Field";
import { withQuantity } from "./draft";
import { amountOf, type EntryMode, inMode, quantityWarning, steppedQuantity } from "./quantity";
import type { Ticket } from "./useTicket";

/** The quantity in the other entry mode, so that lots are not mistaken for units. */
function counterpart({ symbol, draft: { quantity }, contract: { lotSize } }: Ticket): string {
  // At a lot size of 1 both counts are the same number, so there is nothing to tell apart. At 75,
  // 150 units give "= 2 Lots" and 2 lots give "= 150 Qty". A text that yields no amount gives an
  // empty hint.
  const amount = lotSize === 1 || !symbol.type ? undefined : amountOf(quantity, lotSize);
  if (!amount) return "";
  return quantity.mode === "lot" ? `= ${amount.units} Qty` : `= ${roundTo(amount.lots, 4)} Lots`;
}

interface QuantityFieldProps {
  ticket: Ticket;
  label: string;
  placeholder: string;
  /** Shows the − and + buttons. */
  hasSteps?: boolean;
  badge?: string;
}

export function QuantityField({ ticket, label, placeholder, hasSteps, badge }: QuantityFieldProps) {
  const { draft, edit, isModify, firstField, contract } = ticket;
  const { quantity, isTyped, refusal } = draft;
  const { lotSize, limits } = contract;
  // The refusal of the last submit goes before the live warning, and the next edit of the quantity
  // clears it.
  const problem = refusal || (isTyped ? quantityWarning(quantity, lotSize, limits) : "");
  const stepQuantity = (direction: 1 | -1) =>
    edit(withQuantity(steppedQuantity(quantity, direction, lotSize)));
  // Without `preventDefault` the arrow keys would also move the caret to an end of the text. All
  // other keys pass through, and so do the arrows in a field without steps.
  const onKeyDown = (event: KeyboardEvent) => {
    if (!hasSteps || isModify || (event.key !== "ArrowUp" && event.key !== "ArrowDown")) return;
    event.preventDefault();
    stepQuantity(event.key === "ArrowUp" ? 1 : -1);
  };
  // The buttons are left out of the tab order because the arrow keys do the same from the input.
  const step = (direction: 1 | -1) => (
    <button
      type="button"
      tabIndex={-1}
      aria-label={direction === 1 ? "Increase" : "Decrease"}
      disabled={isModify}
      onClick={() => stepQuantity(direction)}
      className="grid h-full w-8 shrink-0 place-items-center text-muted enabled:hover:bg-hover enabled:hover:text-ink disabled:opacity-40"
    >
      {direction === 1 ? <Plus className="size-4" /> : <Minus className="size-4" />}
    </button>
  );
  return (
    <Field
      label={label}
      error={
        problem && (
          <span className="flex gap-1">
            <TriangleAlert aria-hidden="true" className="mt-0.5 size-3 shrink-0" />
            {problem}
          </span>
        )
      }
      hint={counterpart(ticket)}
    >
      {(control) => (
        <span data-tour="order-qty" className={cx(inputBox, "overflow-hidden", hasSteps && "px-0")}>
          {hasSteps && step(-1)}
          <input
            {...control}
            ref={isModify ? undefined : firstField}
            name="quantity"
            autoComplete="off"
            inputMode={quantity.mode === "lot" ? "decimal" : "numeric"}
            placeholder={placeholder}
            disabled={isModify}
            value={quantity.text}
            onChange={({ target }) => edit(withQuantity({ mode: quantity.mode, text: target.value }, true))}
            onKeyDown={onKeyDown}
            className={cx(bareInput, "font-semibold tabular-nums", hasSteps && "text-center")}
          />
          {hasSteps && step(1)}
          {badge && <span className="text-xs font-semibold text-muted">{badge}</span>}
        </span>
      )}
    </Field>
  );
}

interface EntryModeToggleProps {
  ticket: Ticket;
  labels: Record<EntryMode, string>;
  /** Classes of the selected mode. */
  fill: string;
  className?: string;
}

export function EntryModeToggle({ ticket, labels, fill, className }: EntryModeToggleProps) {
  const { draft, edit, isModify, contract } = ticket;
  const { quantity } = draft;
  // Pressing the selected mode must change nothing. Without the check, `inMode` would empty a text
  // that is no amount yet, such as "0.", and drop the typed mark.
  const switchTo = (mode: EntryMode) => {
    if (mode !== quantity.mode) edit(withQuantity(inMode(quantity, mode, contract.lotSize)));
  };
  return (
    <fieldset aria-label="Count in" className={cx("flex shrink-0 rounded-lg bg-well p-0.5", className)}>
      {(["qty", "lot"] as const).map((mode) => (
        <button
          key={mode}
          type="button"
          aria-pressed={quantity.mode === mode}
          disabled={isModify}
          onClick={() => switchTo(mode)}
          className={cx(
            "rounded-md px-2 text-xs font-semibold disabled:cursor-not-allowed",
            quantity.mode === mode ? fill : "text-muted enabled:hover:text-ink",
          )}
        >
          {labels[mode]}
        </button>
      ))}
    </fieldset>
  );
}
