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

/**
 * Beside the page it starts open, unless the menus are in the top bar, and stays as it was left while the window is narrow
 * for a time. Over the page it starts closed.
 */
export function useDrawer(): DrawerState {
  const isOver = useIsNarrow();
  const startsOpen = useTheme()?.navStyle !== "topbar";
  const [isOpenBeside, setOpenBeside] = useState(startsOpen);
  const [isOpenOver, setOpenOver] = useState(false);
  const [isOpen, setOpen] = isOver ? [isOpenOver, setOpenOver] : [isOpenBeside, setOpenBeside];
  useLayoutEffect(() => setOpenBeside(startsOpen), [startsOpen]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the other layout is the trigger
  useLayoutEffect(() => setOpenOver(false), [isOver]);
  useEntryPoint(toggleDrawer, () => setOpen(!isOpen));
  useEntryPoint(closeDrawer, () => setOpen(false));
  useEffect(() => emit("drawer_state_changed", { isDrawerOpen: isOpen }), [isOpen]);
  return { isOpen, isOver, setOpen };
}
