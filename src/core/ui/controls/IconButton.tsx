/*
 * Draws square icon buttons in two looks over one shared base. `IconButton` picks the look: the
 * quiet one adds fixed classes, the brand one reads shape and colours from the brand style, and
 * both end in `BareIconButton`, which sets size, tooltip and accessible name.
 */
import type { ComponentProps } from "react";
import { type BrandStyle, useBrandStyle } from "../brand-style";
import { cx } from "../cx";

interface IconButtonProps extends ComponentProps<"button"> {
  /** The accessible name, also shown as the tooltip. */
  label: string;
  /** `brand` takes the shape that the brand gives its icon buttons: for phone headers. */
  variant?: "quiet" | "brand";
}

export function IconButton({ variant = "quiet", className, ...rest }: IconButtonProps) {
  // The brand look is a component of its own so that quiet buttons don't subscribe to the brand
  // style and no hook is called conditionally.
  if (variant === "brand") return <BrandIconButton className={className} {...rest} />;
  return (
    <BareIconButton
      {...rest}
      className={cx("rounded-lg text-muted enabled:hover:bg-hover enabled:hover:text-ink", className)}
    />
  );
}

export const ICON_SHAPES: Record<BrandStyle["icon"], string> = {
  circle: "rounded-full",
  plain: "",
  square: "rounded-[10px]",
  smallSquare: "rounded-lg",
};

function BrandIconButton({ className, ...rest }: IconButtonProps) {
  const { icon, accentInk, tint } = useBrandStyle();
  return (
    <BareIconButton
      {...rest}
      className={cx(ICON_SHAPES[icon], className)}
      style={{ color: accentInk, background: icon === "plain" ? undefined : tint(0.12) }}
    />
  );
}

/**
 * The spread follows `type`, `title` and `aria-label`, so a caller can override them, for instance
 * with a submit type; `className` is taken out and merged instead.
 */
function BareIconButton({ label, className, ...rest }: IconButtonProps) {
  return (
    <button
      type="button"
      title={label}
      aria-label={label}
      {...rest}
      className={cx(
        "inline-grid size-10 shrink-0 place-items-center transition lg:size-8 [&_svg]:size-[1.15rem]",
        "enabled:active:scale-95 disabled:cursor-not-allowed disabled:opacity-50",
        className,
      )}
    />
  );
}
