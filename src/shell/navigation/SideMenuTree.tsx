/*
 * Draws the account's menu as a column of buttons, built from the entries that sideTreeMenu
 * returns for the viewer. The first path segment decides which row is marked, and a press on a
 * leaf or child row runs through one select function, which opens a tab or emits a signal. The
 * tree holds the open group itself, so GroupRow only shows the state it is given and reports
 * presses back.
 */
import { ChevronDown, ChevronRight } from "lucide-react";
import { type ReactNode, useState } from "react";
import { useLocation } from "react-router";
import { GLOBAL_ALERT } from "@/core/destinations";
import { emit } from "@/core/signals";
import { cx } from "@/core/ui/cx";
import { isCurrent, type MenuEntry, sideTreeMenu } from "./menus";
import { AccountNames, AccountNamesToggle } from "./names/AccountNames";
import { levelOfList } from "./names/names";
import type { OpenTab } from "./tabs";
import { useViewer } from "./useViewer";

const ROW = "flex min-h-10 w-full items-center gap-3 px-4 text-left text-sm -outline-offset-2 lg:min-h-9";
/**
 * The inset shadow paints the 3px bar inside the row without taking space, so the label does not
 * shift when the row becomes marked.
 */
const MARKED = "bg-brand/10 font-semibold text-brand shadow-[inset_3px_0_var(--primary)]";
const rowClass = (isMarked: boolean) => cx(ROW, isMarked ? MARKED : "text-ink hover:bg-hover");

/** Every destination of the account; one group is open at a time. */
export function SideMenuTree({ openTab }: { openTab: OpenTab }) {
  // Label of the open group, undefined when all are closed. As one value it can name only one
  // group, so group labels must stay unique within a viewer's tree.
  const [openGroup, setOpenGroup] = useState<string>();
  // "/UserList/7" splits into "", "UserList" and "7", so index 1 is the screen; "/" gives "",
  // which isCurrent treats as home.
  const segment = useLocation().pathname.split("/")[1] ?? "";
  // The global alert is a signal rather than a screen, so it must be caught before openTab.
  const select = (value: string) =>
    value === GLOBAL_ALERT ? emit("open_admin_global_alert") : openTab(value);
  return (
    <nav
      aria-label="Menu"
      data-nav-lock="true"
      className="nav-fixed-size min-h-0 flex-1 overflow-y-auto overscroll-contain py-1"
    >
      {sideTreeMenu(useViewer()).map((entry) => {
        const { label, value, icon: Icon, children } = entry;
        if (children) {
          const isOpen = openGroup === label;
          return (
            <GroupRow
              key={label}
              entry={entry}
              isOpen={isOpen}
              onToggle={() => setOpenGroup(isOpen ? undefined : label)}
            >
              {children.map((child) => (
                <ChildRow key={child.value} entry={child} segment={segment} onSelect={select} />
              ))}
            </GroupRow>
          );
        }
        const isMarked = isCurrent(value, segment);
        return (
          <button
            key={value}
            type="button"
            aria-current={isMarked ? "page" : undefined}
            onClick={() => select(value)}
            className={rowClass(isMarked)}
          >
            {Icon && (
              <Icon aria-hidden="true" className={cx("size-4.5 shrink-0", !isMarked && "text-muted")} />
            )}
            {label}
          </button>
        );
      })}
    </nav>
  );
}

interface GroupRowProps {
  entry: MenuEntry;
  isOpen: boolean;
  onToggle: () => void;
  children: ReactNode;
}

/**
 * The children are mounted only while the group is open. The row itself is never marked as
 * current; an open group just keeps the hover background.
 */
function GroupRow({ entry: { label, icon: Icon }, isOpen, onToggle, children }: GroupRowProps) {
  const Arrow = isOpen ? ChevronDown : ChevronRight;
  return (
    <>
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={onToggle}
        className={cx(rowClass(false), isOpen && "bg-hover")}
      >
        {Icon && <Icon aria-hidden="true" className="size-4.5 shrink-0 text-muted" />}
        <span className="flex-1">{label}</span>
        <Arrow aria-hidden="true" className="size-4 text-muted" />
      </button>
      {isOpen && <div className="pb-1">{children}</div>}
    </>
  );
}

interface ChildRowProps {
  entry: MenuEntry;
  segment: string;
  onSelect: (value: string) => void;
}

function ChildRow({ entry: { label, value }, segment, onSelect }: ChildRowProps) {
  // Only values for which levelOfList returns a level get the toggle and the names. The toggle
  // lies over the row as a sibling of its button, so pressing it does not also select the entry.
  const kind = levelOfList(value);
  const isMarked = isCurrent(value, segment);
  return (
    <>
      <div className="relative flex">
        <button
          type="button"
          aria-current={isMarked ? "page" : undefined}
          onClick={() => onSelect(value)}
          className={cx(rowClass(isMarked), "pl-[2.875rem]", !isMarked && "text-muted")}
        >
          {label}
        </button>
        {kind && <AccountNamesToggle kind={kind} size={16} className="absolute inset-y-0 right-2 my-auto" />}
      </div>
      {kind && <AccountNames kind={kind} size="md" className="mr-3 ml-[2.875rem]" />}
    </>
  );
}
