/** Opens "/" followed by the value, such as "PositionAll". */
export type OpenTab = (value: string) => void;

export interface SidePanelProps {
  /** Whether the drawer that holds the panel is open; it stays mounted while closed. */
  open: boolean;
  openTab: OpenTab;
}

export interface BottomNavProps {
  /** The first segment of the route, such as "PositionAll". */
  activeTab: string;
  openTab: OpenTab;
}

export const SidePanel = (_: SidePanelProps) => null;
export const TopNavBar = () => null;
export const BottomNav = (_: BottomNavProps) => null;
