import { cx } from "../ui/cx";

/** The strike and the side at the end of an option's name. */
const STRIKE = /^(.+?)(\d+(?:\.\d+)?\s?(?:CE|PE))$/i;

/** Splits a name into its start and the option's strike with side ("" for other symbols). */
export function nameParts(name: string): [start: string, strike: string] {
  const [, start = name, strike = ""] = STRIKE.exec(name) ?? [];
  return [start, strike];
}

interface SymbolNameProps {
  name: string;
  /** The tooltip; by default the whole name. */
  title?: string;
  className?: string;
}

/** A symbol name that is truncated when it does not fit, except for an option's strike and side. */
export function SymbolName({ name, title = name, className }: SymbolNameProps) {
  const [start, strike] = nameParts(name);
  return (
    <span title={title} className={cx("flex whitespace-pre", className)}>
      <span className="overflow-hidden text-ellipsis">{start}</span>
      {strike && <span className="shrink-0">{strike}</span>}
    </span>
  );
}
