import { cx } from "../ui/cx";

/** The strike and the side at the end of an option's name. */
const STRIKE = /^(.+?)(\s?\d+(?:\.\d+)?\s?(?:CE|PE))$/i;

interface SymbolNameProps {
  name: string;
  /** The tip that shows under the pointer; by default the whole name. */
  title?: string;
  className?: string;
}

/** A name that is cut where it finds no room, but for an option's strike and side: they tell it from its neighbours. */
export function SymbolName({ name, title = name, className }: SymbolNameProps) {
  const [, start = name, strike = ""] = STRIKE.exec(name) ?? [];
  return (
    <span title={title} className={cx("flex whitespace-pre", className)}>
      <span className="truncate">{start}</span>
      {strike && <span className="shrink-0">{strike}</span>}
    </span>
  );
}
