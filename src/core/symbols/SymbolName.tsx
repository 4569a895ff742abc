import { cx } from "../ui/cx";

/** The strike and the side at the end of an option's name. */
const STRIKE = /^(.+?)(\s?\d+(?:\.\d+)?\s?(?:CE|PE))$/i;

/** A name without its strike, and the strike with its side: "" when it is no option's. */
export function nameParts(name: string): [start: string, strike: string] {
  const [, start = name, strike = ""] = STRIKE.exec(name) ?? [];
  return [start, strike];
}

interface SymbolNameProps {
  name: string;
  /** The tip that shows under the pointer; by default the whole name. */
  title?: string;
  className?: string;
}

/** A name that is cut where it finds no room, but for an option's strike and side: they tell it from its neighbours. */
export function SymbolName({ name, title = name, className }: SymbolNameProps) {
  const [start, strike] = nameParts(name);
  return (
    <span title={title} className={cx("flex whitespace-pre", className)}>
      <span className="truncate">{start}</span>
      {strike && <span className="shrink-0">{strike}</span>}
    </span>
  );
}
