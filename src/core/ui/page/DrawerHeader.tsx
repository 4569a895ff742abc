/*
 * Lays out the phone header row: an optional menu button, the title, the caller's content and a
 * help button at the end.
 */
import { Menu } from "lucide-react";
import type { ReactNode } from "react";
import { toggleDrawer, useIsProvided } from "../../entry-points";
import { HelpButton } from "../controls/HelpButton";
import { IconButton } from "../controls/IconButton";
import { PageTitle, PHONE_HEADER_ROW } from "./PageTitle";

interface DrawerHeaderProps {
  title: ReactNode;
  right?: ReactNode;
  /**
   * True is not enough to show the button: a drawer must be provided as well.
   */
  showDrawer?: boolean;
}

/** The header of a top-level phone screen, with the menu button. */
export function DrawerHeader({ title, right, showDrawer = true }: DrawerHeaderProps) {
  // Asked on every render, outside the condition below, because hooks must run in the same order
  // each time. Without a provided `toggleDrawer` the button would have nothing to open.
  const hasDrawer = useIsProvided(toggleDrawer);
  return (
    <header className={PHONE_HEADER_ROW}>
      {showDrawer && hasDrawer && (
        <IconButton variant="brand" label="Menu" data-tour="menu" onClick={() => toggleDrawer()}>
          <Menu />
        </IconButton>
      )}
      <PageTitle className="flex-1">{title}</PageTitle>
      {right}
      <HelpButton size={18} className="-mr-2" />
    </header>
  );
}
