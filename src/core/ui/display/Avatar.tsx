import { cx } from "../cx";

/** The first letter of a name in the brand's tint. */
export function Avatar({ name, className }: { name: string; className?: string }) {
  return (
    <span
      aria-hidden="true"
      className={cx(
        "inline-grid size-9 shrink-0 place-items-center rounded-full bg-brand/10 text-sm font-semibold text-brand uppercase",
        className,
      )}
    >
      {[...name.trim()][0] ?? "U"}
    </span>
  );
}
