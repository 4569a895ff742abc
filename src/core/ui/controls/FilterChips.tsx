/*
 * Renders one removable pill per filter, then a button that clears them all. The list lives with
 * the caller: the buttons only call back, and a pill goes away when the next `chips` leaves it
 * out.
 */
import { X } from "lucide-react";

interface FilterChip {
  /**
   * Also the React key and part of the remove button's accessible name, so labels must be unique
   * within a row.
   */
  label: string;
  onRemove: () => void;
}

interface FilterChipsProps {
  chips: readonly FilterChip[];
  clearLabel?: string;
  /**
   * The clear button is drawn even when `chips` is empty.
   */
  onClear: () => void;
}

/** The active filters of a phone list, each with a remove button, and one button that clears them all. */
export function FilterChips({ chips, clearLabel = "Clear All", onClear }: FilterChipsProps) {
  return (
    <div className="no-scrollbar flex shrink-0 items-center gap-1.5 overflow-x-auto text-xs font-semibold whitespace-nowrap">
      {chips.map(({ label, onRemove }) => (
        <span key={label} className="flex h-8 items-center rounded-full bg-brand/10 pl-3 text-brand">
          {label}
          <button
            type="button"
            aria-label={`Remove ${label}`}
            onClick={onRemove}
            className="grid size-8 place-items-center rounded-full -outline-offset-2"
          >
            <X className="size-3.5" />
          </button>
        </span>
      ))}
      <button
        type="button"
        onClick={onClear}
        className="h-8 rounded-full bg-sell/10 px-3 text-sell -outline-offset-2"
      >
        {clearLabel}
      </button>
    </div>
  );
}
