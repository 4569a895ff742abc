/*
 * The dropdowns of the chart's toolbar, for the chart type, the drawing tools and the indicators.
 * What is chosen lives with the parent: the menus mark what their props say and report a choice
 * through a callback. Only the indicator popover has state of its own, whether it is open and
 * which group it lists. The first two build their rows with choiceItems; the indicator list has
 * its own buttons, which leave the popover open, so several can be switched in one go.
 */
import {
  AlignJustify,
  ChartCandlestick,
  ChartLine,
  ChartNoAxesColumn,
  Check,
  Eye,
  EyeOff,
  type LucideIcon,
  Minus,
  MoveUpRight,
  PencilLine,
  SeparatorVertical,
  Slash,
  SquareFunction,
  Trash2,
} from "lucide-react";
import { useState } from "react";
import { DropdownMenu, MenuItem, MenuSeparator } from "@/core/overlay/DropdownMenu";
import { Popover } from "@/core/overlay/Popover";
import { cx } from "@/core/ui/cx";
import type { DrawingTool } from "../engine/objects";
import type { ChartType } from "../engine/viewport";
import { INDICATOR_GROUPS, type IndicatorGroup, indicatorsOf } from "../indicators/catalogue";
import { ToolButton } from "./ToolButton";

/**
 * One row of a choice menu. The type parameter ties the keys to the engine's own union, so a key
 * that the engine does not know fails to compile.
 */
interface Choice<T> {
  key: T;
  label: string;
  Icon: LucideIcon;
}

/**
 * In menu order. A type without an entry here would have no row, and TypeMenu would show the
 * candles icon for it.
 */
const CHART_TYPES: readonly Choice<ChartType>[] = [
  { key: "candles", label: "Candles", Icon: ChartCandlestick },
  { key: "bars", label: "Bars", Icon: ChartNoAxesColumn },
  { key: "line", label: "Line", Icon: ChartLine },
];

const TOOLS: readonly Choice<DrawingTool>[] = [
  { key: "trend", label: "Trend line", Icon: Slash },
  { key: "ray", label: "Ray", Icon: MoveUpRight },
  { key: "hline", label: "Horizontal line", Icon: Minus },
  { key: "vline", label: "Vertical line", Icon: SeparatorVertical },
  { key: "fib", label: "Fibonacci", Icon: AlignJustify },
];

/** Rows as dense as those of the indicator list. */
const MENU = "mt-0.5 *:[[role=menuitem]]:text-xs lg:*:[[role=menuitem]]:min-h-[30px]";

/**
 * One element used by all the rows that need it, which works because React elements are immutable.
 */
const checkMark = <Check aria-hidden="true" className="ml-auto size-4 shrink-0 text-brand" />;

/**
 * Builds a menu row for each choice and marks the current one. A press on the current row is
 * reported like any other, so the caller decides what it means: TypeMenu passes the same type on,
 * ToolMenu turns it into undefined.
 */
function choiceItems<T extends string>(
  choices: readonly Choice<T>[],
  current: T | undefined,
  onChoose: (key: T) => void,
) {
  return choices.map(({ key, label, Icon }) => (
    <MenuItem
      key={key}
      icon={<Icon className={key === current ? "text-brand" : "text-muted"} />}
      onSelect={() => onChoose(key)}
    >
      <span className={cx(key === current && "text-brand")}>{label}</span>
      {key === current && checkMark}
    </MenuItem>
  ));
}

export function TypeMenu({ type, onChange }: { type: ChartType; onChange: (type: ChartType) => void }) {
  // The trigger wears the icon of the current type.
  const Icon = CHART_TYPES.find(({ key }) => key === type)?.Icon ?? ChartCandlestick;
  return (
    <DropdownMenu
      align="end"
      className={cx(MENU, "w-[170px] min-w-0!")}
      trigger={
        <ToolButton title="Chart type">
          <Icon />
        </ToolButton>
      }
    >
      {choiceItems(CHART_TYPES, type, onChange)}
    </DropdownMenu>
  );
}

interface ToolMenuProps {
  /**
   * Undefined while no tool is picked; the toolbar button is then not highlighted.
   */
  tool: DrawingTool | undefined;
  onTool: (tool: DrawingTool | undefined) => void;
  areShown: boolean;
  onToggleShown: () => void;
  /**
   * Only shown in the label of the delete row, which stays enabled at 0.
   */
  count: number;
  onDeleteAll: () => void;
}

/**
 * Choosing the tool in use puts it down: with "ray" current, a press on Ray calls
 * onTool(undefined) and one on Fibonacci calls onTool("fib"). The row that shows or hides the
 * drawings keeps the menu open, so its label and icon change in view.
 */
export function ToolMenu({ tool, onTool, areShown, onToggleShown, count, onDeleteAll }: ToolMenuProps) {
  // The icon stands for what a press will do, not for the present state, in step with the label
  // beside it.
  const ShownIcon = areShown ? EyeOff : Eye;
  return (
    <DropdownMenu
      align="end"
      className={cx(MENU, "min-w-[210px]!")}
      trigger={
        <ToolButton title="Drawing tools" isOn={tool !== undefined}>
          <PencilLine />
        </ToolButton>
      }
    >
      {choiceItems(TOOLS, tool, (chosen) => onTool(chosen === tool ? undefined : chosen))}
      <MenuSeparator />
      <MenuItem keepsOpen icon={<ShownIcon className="text-muted" />} onSelect={onToggleShown}>
        {areShown ? "Hide drawings" : "Show drawings"}
      </MenuItem>
      <MenuItem icon={<Trash2 />} tone="danger" onSelect={onDeleteAll}>
        Delete all drawings ({count})
      </MenuItem>
    </DropdownMenu>
  );
}

const ROW =
  "flex min-h-10 w-full shrink-0 items-center gap-1.5 px-3 text-left text-xs -outline-offset-2 hover:bg-hover lg:min-h-[30px]";

export function IndicatorMenu({
  ids,
  onChange,
}: {
  /**
   * In the order of switching on: with ["a", "b"], a press on c reports ["a", "b", "c"] and a
   * press on a reports ["b"]. The parent gets a new array each time, and this one is left as it
   * is.
   */
  ids: readonly string[];
  onChange: (ids: string[]) => void;
}) {
  const [isOpen, setOpen] = useState(false);
  // Held outside the popover's content, so the group is still selected when the popover is opened
  // again.
  const [group, setGroup] = useState<IndicatorGroup>("All");
  const trigger = (
    <ToolButton title="Indicators" isOn={ids.length > 0}>
      <SquareFunction />
      <span className="@max-2xl:hidden">Indicators{ids.length > 0 && ` (${ids.length})`}</span>
    </ToolButton>
  );
  return (
    <Popover
      open={isOpen}
      onChange={setOpen}
      trigger={trigger}
      align="end"
      label="Indicators"
      className="mt-0.5 w-[290px]"
    >
      <div className="no-scrollbar flex shrink-0 justify-between overflow-x-auto border-line border-b px-2">
        {INDICATOR_GROUPS.map((name) => (
          <button
            key={name}
            type="button"
            aria-pressed={name === group}
            onClick={() => setGroup(name)}
            className={cx(
              "h-9 whitespace-nowrap px-1 text-2xs -outline-offset-2",
              name === group ? "font-bold text-brand" : "text-muted hover:text-ink",
            )}
          >
            {name}
          </button>
        ))}
      </div>
      <div className="max-h-[320px] overflow-y-auto py-1">
        {indicatorsOf(group).map(({ id, name, params }) => {
          const isOn = ids.includes(id);
          return (
            <button
              key={id}
              type="button"
              aria-pressed={isOn}
              onClick={() => onChange(isOn ? ids.filter((other) => other !== id) : [...ids, id])}
              className={cx(ROW, isOn && "text-brand")}
            >
              <span>
                {name} {params && <span className="text-muted">({params})</span>}
              </span>
              {isOn && checkMark}
            </button>
          );
        })}
      </div>
      {ids.length > 0 && (
        <button
          type="button"
          onClick={() => onChange([])}
          className={cx(ROW, "border-line border-t py-2 text-sell")}
        >
          <Trash2 aria-hidden="true" className="size-4" />
          Remove all
        </button>
      )}
    </Popover>
  );
}
