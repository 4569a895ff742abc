/*
 * Draws the menus that topBarMenu returns for the viewer as buttons and dropdowns in a scrolling
 * row. Choices of screens end in the open function of TopNavMenu, which navigates, while the
 * global alert emits a signal instead. The first path segment is passed down to mark the active
 * entries. The number of entries sets a data attribute on the row, and the class names of the
 * buttons below react to it by hiding icons and cutting padding.
 */
import { ChevronDown, ChevronUp } from "lucide-react";
import { type ComponentProps, useRef, useState } from "react";
import { useLocation, useNavigate } from "react-router";
import { GLOBAL_ALERT } from "@/core/destinations";
import { Popover } from "@/core/overlay/Popover";
import { emit } from "@/core/signals";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { isCurrent, type MenuEntry, topBarMenu } from "./menus";
import { AccountNames, AccountNamesToggle } from "./names/AccountNames";
import { levelOfList } from "./names/names";
import { ScrollingNav } from "./ScrollingNav";
import { useViewer } from "./useViewer";

/** A menu is highlighted on its own screens and on the one that carries its name. */
const isMarked = ({ label, value, children = [] }: MenuEntry, segment: string): boolean =>
  [label, value, ...children.map((child) => child.value)].some((one) => isCurrent(one, segment));

/** The account's menus in one row, which scrolls sideways where it does not fit. */
export function TopNavMenu() {
  const navigate = useNavigate();
  // For "/Ledger/x" this is "Ledger"; for "/" it is "", which isCurrent reads as home.
  const segment = useLocation().pathname.split("/")[1] ?? "";
  // Choosing the screen that is already current replaces the history entry, so repeated presses do
  // not pile up steps for the Back button.
  const open = (value: string) => navigate(`/${value}`, { replace: isCurrent(value, segment) });
  // More than eight entries make the row crowded: nine set data-crowded, eight leave it out. The
  // "|| undefined" at that attribute is needed because React would write false as the text
  // "false", and the in-data-crowded classes match on the attribute's presence.
  const entries = topBarMenu(useViewer());
  return (
    <ScrollingNav
      aria-label="Top Navigation Bar"
      data-crowded={entries.length > 8 || undefined}
      className="h-full min-w-0 flex-1 items-center gap-0.5 pl-1"
    >
      {entries.map((entry) => {
        // Handled before the rest because the alert has no screen: it is neither navigated to nor
        // marked as active.
        if (entry.value === GLOBAL_ALERT) {
          return (
            <TopNavButton
              key={entry.value}
              entry={entry}
              title="Send an alert to the accounts under you"
              onClick={() => emit("open_admin_global_alert")}
            />
          );
        }
        // Two menus can be active at once. AdminWisePosition stands in both the Admin and the
        // Position menu, so its screen highlights both for a viewer who has them.
        const isActive = isMarked(entry, segment);
        // topBarMenu strips the children from a menu of one entry, so such a menu arrives here as
        // a plain button.
        return entry.children ? (
          <TopNavDropdown
            key={entry.label}
            entry={entry}
            segment={segment}
            isActive={isActive}
            onSelect={open}
          />
        ) : (
          <TopNavButton
            key={entry.label}
            entry={entry}
            isActive={isActive}
            onClick={() => open(entry.value)}
          />
        );
      })}
    </ScrollingNav>
  );
}

const ITEM_CLASS = "flex h-8 shrink-0 items-center gap-1.5 font-medium text-dense whitespace-nowrap";
/** Staff have many menus: their icons show where there is room for all of them. */
const ICON = "size-4 max-[1720px]:in-data-crowded:hidden";
/** The owner's fourteen menus fit a laptop screen only with less padding. */
const TIGHT = "max-2xl:in-data-crowded:pl-1.5";

interface TopNavButtonProps extends ComponentProps<"button"> {
  entry: MenuEntry;
  isActive?: boolean;
}

/**
 * The remaining props are spread before className, so a caller can replace the title, the handlers
 * or data-tour, but a className passed in would be overwritten.
 */
function TopNavButton({ entry: { label, icon: Icon }, isActive = false, ...button }: TopNavButtonProps) {
  return (
    <button
      type="button"
      data-tour={`nav-${label}`}
      aria-current={isActive ? "page" : undefined}
      {...button}
      className={cx(
        ITEM_CLASS,
        TIGHT,
        "rounded-lg px-2.5 -outline-offset-2 max-2xl:in-data-crowded:pr-1.5",
        isActive ? "bg-brand text-on-brand" : "text-muted hover:bg-hover hover:text-ink",
      )}
    >
      {Icon && <Icon aria-hidden="true" className={ICON} />}
      {label}
    </button>
  );
}

interface TopNavDropdownProps {
  entry: MenuEntry;
  segment: string;
  isActive: boolean;
  onSelect: (value: string) => void;
}

/** Its name leads to the menu's main screen, its arrow opens the menu. */
function TopNavDropdown({ entry, segment, isActive, onSelect }: TopNavDropdownProps) {
  const { label, value, icon: Icon, children = [] } = entry;
  const [isOpen, setOpen] = useState(false);
  // The list is anchored to the whole control, so it lines up with name and arrow together rather
  // than with the narrow arrow button that triggers it.
  const control = useRef<HTMLDivElement>(null);
  const Arrow = isOpen ? ChevronUp : ChevronDown;
  // Shared by the name button and the entries of the list, so choosing a screen either way also
  // closes an open list.
  const select = (chosen: string) => {
    setOpen(false);
    onSelect(chosen);
  };
  return (
    <div
      ref={control}
      className={cx(
        ITEM_CLASS,
        "gap-0! rounded-lg border",
        isActive ? "border-brand/50 bg-brand/10 text-brand" : "border-transparent text-muted",
        !isActive && (isOpen ? "bg-hover text-ink" : "hover:bg-hover hover:text-ink"),
      )}
    >
      <button
        type="button"
        data-tour={`nav-${label}`}
        title={`Open ${label}`}
        onClick={() => select(value)}
        className={cx("flex h-full items-center gap-1.5 rounded-l-lg pl-2.5 -outline-offset-2", TIGHT)}
      >
        {Icon && <Icon aria-hidden="true" className={ICON} />}
        {label}
      </button>
      <Popover
        open={isOpen}
        onChange={setOpen}
        anchor={control}
        label={label}
        data-top-nav-dropdown="true"
        className="min-w-[200px] p-1"
        trigger={
          <button
            type="button"
            title={`Toggle ${label} list`}
            aria-label={`Toggle ${label} list`}
            className="grid h-full w-6 place-items-center rounded-r-lg -outline-offset-2 max-2xl:in-data-crowded:w-5"
          >
            <Arrow className="size-3.5" />
          </button>
        }
      >
        {children.map((child) => (
          <DropdownEntry
            key={child.value}
            entry={child}
            isActive={isCurrent(child.value, segment)}
            onSelect={select}
            onPicked={() => setOpen(false)}
          />
        ))}
      </Popover>
    </div>
  );
}

/**
 * onSelect closes the list and navigates to the entry's value; onPicked only closes it, for a
 * choice made among the account names under the entry.
 */
interface DropdownEntryProps {
  entry: MenuEntry;
  isActive: boolean;
  onSelect: (value: string) => void;
  onPicked: () => void;
}

function DropdownEntry({ entry: { label, value, isNew }, isActive, onSelect, onPicked }: DropdownEntryProps) {
  // Only a value with a level gets a toggle and names. The toggle sits beside the entry's button,
  // not in it, so expanding the names does not navigate.
  const kind = levelOfList(value);
  return (
    <>
      <div className="flex shrink-0 items-center">
        <button
          type="button"
          aria-current={isActive ? "page" : undefined}
          onClick={() => onSelect(value)}
          className={cx(
            "flex h-8 flex-1 items-center justify-between gap-3 rounded-md px-2.5 text-left text-dense -outline-offset-2 hover:bg-hover",
            isActive ? "font-bold text-brand" : "text-ink",
          )}
        >
          {label}
          {isNew && <Badge tone="brand">New</Badge>}
        </button>
        {kind && <AccountNamesToggle kind={kind} />}
      </div>
      {kind && <AccountNames kind={kind} onPicked={onPicked} className="mx-1" />}
    </>
  );
}
