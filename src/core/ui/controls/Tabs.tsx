/*
 * Draws a row of tabs above one content panel, with the selection held by the caller. Choosing or
 * focusing a tab reports its value through `onChange`, and the row and panel follow only once the
 * caller passes that value back. The row is built first, so that `renderBar` can wrap it in a bar
 * while it stays inside the root that links it to the panel.
 */
import { Tabs as Base } from "@base-ui/react/tabs";
import type { ReactNode } from "react";
import { centreInRow } from "../centre-in-row";
import { cx } from "../cx";

interface TabItem<T extends string = string> {
  /**
   * Must be unique within `items`, being both the React key and what the selection is matched
   * against.
   */
  value: T;
  label: ReactNode;
  /** A count beside the label. */
  count?: number;
}

interface TabsProps<T extends string> {
  /** The accessible name of the row of tabs. */
  label: string;
  value: T;
  onChange: (value: T) => void;
  items: readonly TabItem<T>[];
  className?: string;
  /** Places the row of tabs in a bar of the caller's, which then draws the bottom border. */
  renderBar?: (row: ReactNode) => ReactNode;
  /** The content of the selected tab. */
  children: ReactNode;
}

export function Tabs<T extends string>({
  label,
  value,
  onChange,
  items,
  className,
  renderBar,
  children,
}: TabsProps<T>) {
  // The ref moves with the selection, so React calls `centreInRow` with the element of each newly
  // selected tab.
  const row = (
    <Base.List
      aria-label={label}
      activateOnFocus
      className={cx(
        "relative flex shrink-0 overflow-x-auto [scrollbar-width:none] pointer-fine:[scrollbar-width:thin]",
        !renderBar && "border-b border-line",
      )}
    >
      {items.map((item) => (
        <Base.Tab
          key={item.value}
          ref={item.value === value ? centreInRow : undefined}
          value={item.value}
          className={cx(
            "flex h-10 shrink-0 items-center gap-1.5 border-b-2 border-transparent px-3 text-sm font-medium whitespace-nowrap text-muted",
            "-outline-offset-2 hover:text-ink data-active:border-brand data-active:text-brand",
          )}
        >
          {item.label}
          {item.count !== undefined && (
            <span className="rounded-full bg-well px-1.5 text-xs tabular-nums">{item.count}</span>
          )}
        </Base.Tab>
      ))}
    </Base.List>
  );
  // The key on the panel remounts the content at each switch of tabs, so no local state carries
  // over.
  return (
    <Base.Root value={value} onValueChange={onChange} className={cx("flex min-h-0 flex-col", className)}>
      {renderBar ? renderBar(row) : row}
      <Base.Panel key={value} value={value} className="min-h-0 flex-1 outline-none">
        {children}
      </Base.Panel>
    </Base.Root>
  );
}
