import type { ComponentProps } from "react";

interface TabButtonProps extends ComponentProps<"button"> {
  value: string;
  isActive: boolean;
}

/** A tab of the bottom navigation; guided tours find it by its value. */
export const TabButton = ({ value, isActive, ...button }: TabButtonProps) => (
  <button type="button" data-tour={`tab-${value}`} aria-current={isActive ? "page" : undefined} {...button} />
);
