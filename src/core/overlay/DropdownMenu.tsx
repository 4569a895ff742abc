/*
 * Builds menus that open from a button supplied by the caller, and the rows to put in them. The
 * menu keeps its own open state and passes it through `useOverlay`, whose result drives the
 * library's root. For long lists a light variant renders just the button and swaps in the real
 * menu, already open, on the first click. Rows report back through `onSelect` and hold no state
 * themselves.
 */
import { Menu } from "@base-ui/react/menu";
import { Check } from "lucide-react";
import { type ComponentProps, cloneElement, type ReactElement, type ReactNode, useState } from "react";
import { cx } from "../ui/cx";
import { BAND, LayerContext, layerStyle } from "./layers";
import { popoverClass } from "./OverlayFrame";
import { NO_FINAL_FOCUS, PanelFocus } from "./PanelFocus";
import { useOverlay } from "./useOverlay";

interface DropdownMenuProps {
  /** The button that opens it. */
  trigger: ReactElement<ComponentProps<"button">>;
  /** `MenuItem`, `MenuLabel` and `MenuSeparator`. */
  children: ReactNode;
  align?: "start" | "end";
  className?: string;
  /**
   * Read on mounting only, as the initial state; it also moves the focus to the trigger.
   */
  startsOpen?: boolean;
}

/** A `DropdownMenu` for every row of a long list: until its first click, only the button is mounted. */
export function RowMenu(props: DropdownMenuProps) {
  // Never set back, so the menu stays mounted after closing and later clicks go to `Menu.Trigger`.
  const [isUsed, setUsed] = useState(false);
  if (isUsed) return <DropdownMenu {...props} startsOpen />;
  // Announces a menu before one is mounted. This `onClick` takes precedence over one that the
  // trigger brings along, until the swap.
  return cloneElement(props.trigger, { "aria-haspopup": "menu", onClick: () => setUsed(true) });
}

export function DropdownMenu(props: DropdownMenuProps) {
  const { trigger, children, align = "start", className, startsOpen = false } = props;
  const [open, setOpen] = useState(startsOpen);
  const { layer, root } = useOverlay({
    open,
    onOpen: () => setOpen(true),
    onClose: () => setOpen(false),
    priority: BAND.menu,
  });
  // `first={false}` leaves focusing the items to the library, yet `PanelFocus` still records what
  // had the focus before and returns it there on closing. `NO_FINAL_FOCUS` turns off the library's
  // own return, so the two do not compete.
  return (
    <LayerContext value={layer}>
      <Menu.Root open={root.open} onOpenChange={root.onOpenChange}>
        {/* In a row it takes the place of the button that was pressed. */}
        <Menu.Trigger autoFocus={startsOpen} render={trigger} />
        <Menu.Portal>
          <Menu.Positioner sideOffset={4} align={align} collisionPadding={8} style={layerStyle(layer)}>
            <Menu.Popup
              {...NO_FINAL_FOCUS}
              className={cx(popoverClass, "min-w-44 overflow-y-auto py-1", className)}
            >
              {children}
              <PanelFocus open={open} first={false} />
            </Menu.Popup>
          </Menu.Positioner>
        </Menu.Portal>
      </Menu.Root>
    </LayerContext>
  );
}

interface MenuItemProps {
  children: ReactNode;
  onSelect: () => void;
  icon?: ReactNode;
  tone?: "danger" | "buy";
  disabled?: boolean;
  /** Makes it a checkbox item, which keeps the menu open. */
  checked?: boolean;
  /**
   * Has an effect only on an item without `checked`.
   */
  keepsOpen?: boolean;
}

export function MenuItem({ children, onSelect, icon, tone, disabled, checked, keepsOpen }: MenuItemProps) {
  const classes = cx(
    "flex min-h-10 cursor-pointer items-center gap-2.5 px-3 text-sm outline-none select-none lg:min-h-8",
    "data-highlighted:bg-hover data-disabled:cursor-not-allowed data-disabled:opacity-50 [&_svg]:size-4 [&_svg]:shrink-0",
    tone === "danger" ? "text-sell" : tone === "buy" ? "text-buy" : "text-ink",
  );
  // Only undefined makes a plain item: `checked={false}` is still a checkbox item, shown without
  // its tick. A checkbox item does not render `icon`, since the tick stands in that place.
  if (checked === undefined) {
    return (
      <Menu.Item disabled={disabled} closeOnClick={!keepsOpen} onClick={onSelect} className={classes}>
        {icon}
        {children}
      </Menu.Item>
    );
  }
  // The tick is made invisible rather than left out, so the label does not shift when the item is
  // toggled. The new state is not kept here: the caller changes `checked` in `onSelect`.
  return (
    <Menu.CheckboxItem checked={checked} disabled={disabled} onCheckedChange={onSelect} className={classes}>
      <Check aria-hidden="true" className={cx("text-brand", !checked && "invisible")} />
      {children}
    </Menu.CheckboxItem>
  );
}

export function MenuLabel({ children }: { children: ReactNode }) {
  return <div className="px-3 pt-2 pb-1 text-xs font-medium text-muted">{children}</div>;
}

export function MenuSeparator() {
  return <Menu.Separator className="my-1 h-px bg-line" />;
}
