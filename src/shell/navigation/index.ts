export { BottomNav } from "./BottomNav";
export { SavedAccounts } from "./SavedAccounts";
export { type OpenTab, SidePanel } from "./SidePanel";
export { TopNavBar } from "./TopNavBar";
