import type { ComponentProps } from "react";
import { cx } from "@/core/ui/cx";

interface ToolButtonProps extends ComponentProps<"button"> {
  /** The tooltip and the accessible name. */
  title: string;
  isOn?: boolean;
}

/** A toolbar button that is highlighted while it is on or its dropdown is open. */
export function ToolButton({ title, isOn, className, ...button }: ToolButtonProps) {
  return (
    <button
      type="button"
      title={title}
      aria-label={title}
      {...button}
      className={cx(
        "flex h-9 min-w-8 shrink-0 items-center justify-center gap-1.5 rounded-md px-1.5 font-medium text-xs transition-colors lg:h-8 [&_svg]:size-[1.1rem]",
        "data-popup-open:bg-brand/12 data-popup-open:text-brand",
        isOn ? "bg-brand/12 text-brand" : "text-muted hover:bg-hover hover:text-ink",
        className,
      )}
    />
  );
}
