import type { ComponentProps } from "react";
import { cx } from "@/core/ui/cx";

/** Entries in one line that scrolls sideways where it is too long; the fading end shows that there is more. */
export function ScrollingNav({ className, ...nav }: ComponentProps<"nav">) {
  return (
    <nav
      data-nav-lock="true"
      // A mouse wheel only scrolls vertically, so translate it.
      onWheel={({ currentTarget, deltaY }) => currentTarget.scrollBy(deltaY, 0)}
      {...nav}
      className={cx(
        "nav-fixed-size no-scrollbar mask-r-from-[calc(100%-1.25rem)] flex overflow-x-auto pr-5",
        className,
      )}
    />
  );
}
