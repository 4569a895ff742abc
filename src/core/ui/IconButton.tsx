import type { ComponentProps } from "react";
import { cx } from "./cx";

interface IconButtonProps extends ComponentProps<"button"> {
  /** The accessible name, also shown as the tooltip. */
  label: string;
  /** `brand` takes the shape that the brand gives its icon buttons. */
  look?: "quiet" | "brand";
}

export function IconButton({ label, look = "quiet", className, ...rest }: IconButtonProps) {
  return (
    <button
      type="button"
      title={label}
      aria-label={label}
      {...rest}
      className={cx(
        "inline-grid size-10 shrink-0 place-items-center transition lg:size-8 [&_svg]:size-[1.15rem]",
        "enabled:active:scale-95 disabled:cursor-not-allowed disabled:opacity-50",
        look === "brand"
          ? "brand-icon"
          : "rounded-lg text-muted enabled:hover:bg-hover enabled:hover:text-ink",
        className,
      )}
    />
  );
}
