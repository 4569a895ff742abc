/*
 * Frames content in a bordered section, with a header only when there is a title or actions. Other
 * section attributes pass through to the element.
 */
import type { ComponentProps, ReactNode } from "react";
import { cx } from "../cx";

/**
 * The native `title` is a plain string for a tooltip; omitting it lets the heading take any node.
 */
interface CardProps extends Omit<ComponentProps<"section">, "title"> {
  title?: ReactNode;
  actions?: ReactNode;
  /** No padding: for a table or list that reaches the edges. */
  flush?: boolean;
}

export function Card({ title, actions, flush, className, children, ...rest }: CardProps) {
  return (
    <section
      {...rest}
      className={cx("min-w-0 overflow-hidden rounded-xl border border-line bg-card text-ink", className)}
    >
      {(title || actions) && (
        <header className="flex min-h-12 items-center justify-between gap-3 border-b border-line px-4 py-1.5">
          <h2 className="truncate text-sm font-semibold">{title}</h2>
          {actions && <div className="flex shrink-0 items-center gap-1">{actions}</div>}
        </header>
      )}
      {flush ? children : <div className="p-4">{children}</div>}
    </section>
  );
}
