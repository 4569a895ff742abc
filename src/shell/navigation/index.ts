export { BottomNav, type BottomNavProps } from "./BottomNav";
export { SavedAccounts } from "./SavedAccounts";
export { type OpenTab, SidePanel, type SidePanelProps } from "./SidePanel";
export { TopNavBar } from "./TopNavBar";
