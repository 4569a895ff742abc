/*
 * Shows a side panel of account entries and the layout that sets such a panel beside a list.
 * Neither part keeps state: the caller decides whether there is a panel, and `onClose` only
 * reports the click on the close button. `ListWithPanel` accepts any node as its panel, so passing
 * false leaves the list the full width.
 */
import { X } from "lucide-react";
import type { ReactNode } from "react";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";

interface RecentCreationsProps {
  /**
   * Texts arrive ready to show and in display order, with no sorting or limit applied here. `id`
   * serves as the React key and so must be unique within the list.
   */
  entries: readonly { id: string; name: string; detail: string; age: string }[];
  onClose: () => void;
  /**
   * Carries the width, which the panel does not set itself.
   */
  className: string;
}

/** The side panel with the latest accounts. */
export function RecentCreations({ entries, onClose, className }: RecentCreationsProps) {
  return (
    <aside
      aria-label="Recent Creations"
      className={cx("flex shrink-0 flex-col border-line border-l bg-card", className)}
    >
      <header className="flex h-9 shrink-0 items-center justify-between border-line border-b pr-1 pl-4">
        <h2 className="font-semibold text-2xs text-muted uppercase tracking-wide">Recent Creations</h2>
        <IconButton label="Close" onClick={onClose}>
          <X />
        </IconButton>
      </header>
      <ul className="overflow-y-auto">
        {entries.map(({ id, name, detail, age }) => (
          <li key={id} className="border-line border-b px-4 py-2.5">
            <p title={name} className="truncate font-semibold text-dense uppercase">
              {name}
            </p>
            <p className="flex justify-between gap-2 text-muted text-xs">
              {detail}
              <span className="whitespace-nowrap">{age}</span>
            </p>
          </li>
        ))}
      </ul>
    </aside>
  );
}

/** From 640 px the table fills the remaining height, with the panel beside it; below that, cards scroll with the page. */
export const ListWithPanel = ({ panel, children }: { panel: ReactNode; children: ReactNode }) => (
  <div className="flex shrink-0 sm:min-h-56 sm:flex-1">
    <div className="flex min-w-0 flex-1 flex-col">{children}</div>
    {panel}
  </div>
);
