import type { ComponentProps, ReactNode } from "react";
import { cx } from "../cx";
import { Spinner } from "../states/Spinner";

export type ButtonVariant = "primary" | "secondary" | "quiet" | "danger" | "buy" | "sell";
type ButtonSize = "small" | "medium" | "large";

const VARIANTS: Record<ButtonVariant, string> = {
  primary: "bg-brand text-on-brand hover:brightness-110",
  secondary: "border border-line bg-surface text-ink hover:border-muted/50 dark:bg-well",
  quiet: "text-brand hover:bg-hover",
  danger: "bg-sell text-white hover:brightness-110",
  buy: "bg-buy text-white hover:brightness-110",
  sell: "bg-sell text-white hover:brightness-110",
};

/** On narrow windows every size is tall enough for a thumb. */
const SIZES: Record<ButtonSize, string> = {
  small: "h-10 rounded-md px-3 text-sm lg:h-8 lg:px-2.5 lg:text-xs",
  medium: "h-10 rounded-lg px-4 text-sm lg:h-9",
  large: "h-12 rounded-xl px-5 text-base lg:h-11 lg:text-sm",
};

interface ButtonStyle {
  variant?: ButtonVariant;
  size?: ButtonSize;
  /** As wide as its container. */
  wide?: boolean;
}

/** The classes of a button, for a link that looks like one. */
export function buttonClass({ variant = "secondary", size = "medium", wide }: ButtonStyle = {}): string {
  return cx(
    "inline-flex shrink-0 items-center justify-center gap-2 whitespace-nowrap font-semibold transition select-none",
    "enabled:active:scale-[0.98] disabled:cursor-not-allowed aria-disabled:cursor-not-allowed",
    VARIANTS[variant],
    SIZES[size],
    wide && "w-full",
  );
}

interface ButtonProps extends ComponentProps<"button">, ButtonStyle {
  icon?: ReactNode;
  /**
   * Shows a spinner in place of the icon. The button does nothing then, but keeps the focus. A submit button still submits,
   * or Enter in its form would do nothing without a word: `submit` says that another change is still on its way.
   */
  busy?: boolean;
}

export function Button({
  variant,
  size,
  wide,
  icon,
  busy = false,
  disabled,
  className,
  children,
  onClick,
  ...rest
}: ButtonProps) {
  return (
    <button
      type="button"
      {...rest}
      disabled={disabled}
      onClick={busy && rest.type !== "submit" ? undefined : onClick}
      aria-disabled={busy || undefined}
      aria-busy={busy || undefined}
      className={cx(buttonClass({ variant, size, wide }), disabled && !busy && "opacity-50", className)}
    >
      {busy ? <Spinner /> : icon}
      {children}
    </button>
  );
}
