/*
 * A controlled search input whose right end shows a spinner while busy, or else a clear button
 * once there is text. The text lives with the caller: typing and clearing both go out through
 * `onChange`.
 */
import { Search, X } from "lucide-react";
import { type ComponentProps, type RefObject, useRef } from "react";
import { cx } from "../cx";
import { Spinner } from "../states/Spinner";
import { bareInput, inputBox } from "./Field";

/**
 * `onChange` passes the text, not the event. `ref` is narrowed to a ref object because clearing
 * reads its `current`, which a callback ref lacks.
 */
interface SearchBoxProps extends Omit<ComponentProps<"input">, "value" | "onChange" | "ref"> {
  ref?: RefObject<HTMLInputElement | null>;
  value: string;
  onChange: (value: string) => void;
  /** The accessible name; also the default placeholder. */
  label?: string;
  /** Shows a spinner while a search is running. */
  busy?: boolean;
  clearLabel?: string;
}

export function SearchBox({
  ref,
  value,
  onChange,
  label = "Search",
  busy,
  clearLabel = "Clear search",
  className,
  ...input
}: SearchBoxProps) {
  const own = useRef<HTMLInputElement>(null);
  // The caller's ref replaces the own one, so both sides reach the same element.
  const field = ref ?? own;
  // Emptying the value removes the clear button itself, so the focus has to be moved to the input
  // or it would be lost.
  const clear = () => {
    onChange("");
    field.current?.focus();
  };
  return (
    <span className={cx(inputBox, className)}>
      <Search aria-hidden="true" className="size-4 shrink-0 text-muted" />
      <input
        ref={field}
        type="search"
        aria-label={label}
        placeholder={label}
        autoComplete="off"
        spellCheck={false}
        {...input}
        value={value}
        onChange={(event) => onChange(event.target.value)}
        className={bareInput}
      />
      {busy && <Spinner label="Searching" className="text-muted" />}
      {value && !busy && (
        <button
          type="button"
          aria-label={clearLabel}
          onClick={clear}
          className="-mr-3 grid h-full w-10 shrink-0 place-items-center text-muted hover:text-ink lg:w-9"
        >
          <X className="size-4" />
        </button>
      )}
    </span>
  );
}
