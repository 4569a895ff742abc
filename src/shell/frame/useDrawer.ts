import { useEffect, useLayoutEffect, useState } from "react";
import { closeDrawer, toggleDrawer, useEntryPoint } from "@/core/entry-points";
import { emit } from "@/core/signals";
import { useTheme } from "@/core/theme/ThemeProvider";
import { useIsNarrow } from "@/core/ui/breakpoints";

export interface DrawerState {
  isOpen: boolean;
  /** The drawer covers the page instead of sitting beside it. */
  isOver: boolean;
  setOpen: (open: boolean) => void;
}

/** Beside the page it starts open, unless the menus are in the top bar. Crossing the breakpoint resets it. */
export function useDrawer(): DrawerState {
  const isOver = useIsNarrow();
  const navStyle = useTheme()?.navStyle;
  const startsOpen = !isOver && navStyle !== "topbar";
  const [isOpen, setOpen] = useState(startsOpen);
  // biome-ignore lint/correctness/useExhaustiveDependencies: resets when the layout changes
  useLayoutEffect(() => setOpen(startsOpen), [isOver, startsOpen]);
  useEntryPoint(toggleDrawer, () => setOpen(!isOpen));
  useEntryPoint(closeDrawer, () => setOpen(false));
  useEffect(() => emit("drawer_state_changed", { isDrawerOpen: isOpen }), [isOpen]);
  return { isOpen, isOver, setOpen };
}
