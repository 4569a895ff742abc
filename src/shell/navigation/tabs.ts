/** Opens "/" followed by the value, such as "PositionAll". */
export type OpenTab = (value: string) => void;

export interface TabBarProps {
  /** The first segment of the route, such as "PositionAll". */
  activeTab: string;
  openTab: OpenTab;
}
