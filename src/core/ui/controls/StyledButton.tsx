/*
 * Narrows `Button` to one size and three looks, translated into its variants through a small
 * table.
 */
import type { ReactNode } from "react";
import { Button } from "./Button";

interface StyledButtonProps {
  children: ReactNode;
  onClick?: () => void;
  disabled?: boolean;
  busy?: boolean;
  variant?: "solid" | "danger" | "outline";
  type?: "button" | "submit";
}

const VARIANTS = { solid: "primary", danger: "danger", outline: "secondary" } as const;

/** The tall button of phone screens. */
export function StyledButton({ variant = "solid", ...rest }: StyledButtonProps) {
  // `size` and `variant` follow the spread, so nothing in `rest` can replace them.
  return <Button {...rest} size="large" variant={VARIANTS[variant]} />;
}
