/*
 * Draws the small parts that the desk is put together from: a clock, a menu row, the frame of a
 * side panel, number fields with − and + buttons, and a styled order button. The number fields
 * keep no text of their own: the caller passes the value in and gets the next text through
 * `onChange`, whether it was typed or stepped. The field for lots and the disabled one both draw
 * themselves through `DeskStepper`.
 */
import { Minus, Plus, X } from "lucide-react";
import type { ReactNode } from "react";
import { ToolButton } from "@/chart";
import { formatTime } from "@/core/format/dates";
import { MenuItem } from "@/core/overlay/DropdownMenu";
import { cx } from "@/core/ui/cx";
import { DecimalInput } from "@/core/ui/fields/DecimalInput";
import type { Listing } from "../model/instruments";
import { hasWholeLots, stepped } from "../model/orders";
import { OrderButton, type OrderButtonProps } from "../parts";
import { useSampled } from "../state/live";

export const Clock = ({ pattern }: { pattern: string }) => (
  <span className="tabular-nums">{useSampled(() => formatTime(Date.now(), pattern))}</span>
);

interface DeskMenuItemProps {
  label: string;
  /** At the right: a shortcut or a state. */
  note?: string;
  isOn?: boolean;
  /** Without it the item is disabled. */
  onSelect?: () => void;
}

export const DeskMenuItem = ({ label, note, isOn, onSelect }: DeskMenuItemProps) => (
  <MenuItem disabled={!onSelect} onSelect={() => onSelect?.()}>
    <span className={cx("flex-1 text-dense", isOn && "font-semibold text-brand")}>{label}</span>
    {note && <span className="pl-4 text-muted text-xs">{note}</span>}
  </MenuItem>
);

export function SidePanel({
  title,
  onClose,
  children,
}: {
  title: string;
  onClose: () => void;
  children: ReactNode;
}) {
  return (
    <section aria-label={title} className="flex w-[250px] shrink-0 flex-col border-line border-r">
      <header className="flex min-h-9 shrink-0 items-center border-line border-b bg-(--head) pr-0.5 pl-3">
        <h2 className="min-w-0 flex-1 py-0.5 font-semibold">{title}</h2>
        <ToolButton title="Close panel" onClick={onClose}>
          <X />
        </ToolButton>
      </header>
      {children}
    </section>
  );
}

const FIELD = "flex h-8 overflow-hidden rounded-md border border-line";

interface StepperProps {
  label: string;
  value: string;
  onChange: (value: string) => void;
  step: number;
  /**
   * Used for the input and for the text that a button writes: with 2, a press on More takes "1.00"
   * by a step of 0.01 to "1.01".
   */
  decimals: number;
  placeholder?: string;
}

export function DeskStepper({ label, value, onChange, step, decimals, placeholder }: StepperProps) {
  // Each press works on the current text. `stepped` stops at 0, so Less leaves "0.00" as it is,
  // and a text that is no number is handed back unchanged.
  const button = (word: string, change: number, icon: ReactNode) => (
    <button
      type="button"
      aria-label={`${word} ${label}`}
      onClick={() => onChange(stepped(value, change, decimals))}
      className="grid w-8 shrink-0 place-items-center bg-(--head) text-muted -outline-offset-2 enabled:hover:text-ink [&_svg]:size-3.5"
    >
      {icon}
    </button>
  );
  return (
    <div className={FIELD}>
      {button("Less", -step, <Minus />)}
      <DecimalInput
        label={label}
        value={value}
        onChange={onChange}
        decimals={decimals}
        placeholder={placeholder}
        className="text-dense"
      />
      {button("More", step, <Plus />)}
    </div>
  );
}

/**
 * A disabled fieldset also disables the form controls inside it, which is why a step of 0 and an
 * `onChange` that does nothing are enough here.
 */
export const UnsupportedStepper = ({ label }: { label: string }) => (
  <fieldset
    disabled
    title="Not supported by the server yet"
    className="min-w-0 opacity-50 **:cursor-not-allowed"
  >
    <DeskStepper label={label} value="" placeholder="–" onChange={() => {}} step={0} decimals={0} />
  </fieldset>
);

interface LotsStepperProps {
  instrument: Listing;
  entry: { lots: string; setLots: (lots: string) => void };
}

export function LotsStepper({ instrument, entry }: LotsStepperProps) {
  // The decimals must fit the step: with 0 decimals, a step of 0.01 would be rounded away and the
  // buttons would do nothing.
  const steps = hasWholeLots(instrument) ? { step: 1, decimals: 0 } : { step: 0.01, decimals: 2 };
  return <DeskStepper label="volume" value={entry.lots} onChange={entry.setLots} {...steps} />;
}

/**
 * The caller's classes are merged with the ones here instead of replacing them; the other props go
 * to `OrderButton` as they are.
 */
export const ActionButton = ({ className, ...button }: OrderButtonProps) => (
  <OrderButton
    {...button}
    className={cx(
      "h-8 w-full rounded-md font-semibold enabled:hover:brightness-110 disabled:cursor-not-allowed disabled:opacity-50",
      className,
    )}
  />
);
