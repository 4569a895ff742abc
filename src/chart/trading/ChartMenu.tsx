/*
 * The menu opened on a point of the chart. From the price and the quote held in the opening it
 * works out which pending orders and which exit fit there, and offers them beside market orders
 * and the view's switches. A row closes the menu and then calls ChartTrading or one of the
 * parent's callbacks. The menu also closes when focus leaves it, so it takes the focus as it
 * appears.
 */
import { type KeyboardEvent, type ReactNode, useEffect, useRef } from "react";
import type { QuoteTick } from "@/core/channel/quotes";
import { fixed } from "@/core/format/numbers";
import { BAND, useLayer } from "@/core/overlay/layers";
import type { Side } from "@/core/valuation/positions";
import type { ChartPalette } from "../engine/palette";
import type { Point } from "../engine/scales";
import { MarketPrice } from "../live-prices";
import { pendingChoices, ROLE_NAMES, roleColor, roleOfPrice } from "./book";
import type { ChartTrading } from "./useChartTrading";

/**
 * Where and at what price the menu was opened. It is a snapshot: x and y place the menu, while
 * price and quote decide its rows for as long as it is open.
 */
export interface MenuOpening extends Point {
  price: number;
  /** The quote at the opening. Rows that followed the market could turn a buy into a sell under the pointer. */
  quote: QuoteTick;
}

interface ChartMenuProps {
  opening: MenuOpening;
  trading: ChartTrading;
  palette: ChartPalette;
  symbolId: string;
  digits: number;
  isOneClick: boolean;
  onToggleOneClick: () => void;
  onAutoScale: () => void;
  onScrollToNow: () => void;
  onClose: () => void;
}

const WORDS = { buy: "Buy", sell: "Sell", limit: "Limit", stop: "Stop" };

/**
 * Moves the focus with the up and down arrows, round from end to end, and leaves other keys alone.
 */
function moveFocus(event: KeyboardEvent<HTMLElement>): void {
  if (event.key !== "ArrowDown" && event.key !== "ArrowUp") return;
  // Keeps the arrow from scrolling the menu as well.
  event.preventDefault();
  const rows = [...event.currentTarget.querySelectorAll<HTMLElement>("button:enabled")];
  // This is -1 while the focus is still on the menu itself, as right after opening.
  const current = rows.indexOf(event.target as HTMLElement);
  // With 5 rows, down goes from -1 to 0 and from 4 to 0; up goes from 3 to 2, while from 0 or -1
  // it gives -1, which at() reads as the last row.
  rows.at(event.key === "ArrowDown" ? (current + 1) % rows.length : Math.max(current, 0) - 1)?.focus();
}

/** The chart's context menu: orders at the price under the pointer, and the view's switches. */
export function ChartMenu({
  opening,
  trading,
  palette,
  symbolId,
  digits,
  isOneClick,
  onClose,
  ...on
}: ChartMenuProps) {
  const menu = useRef<HTMLDivElement>(null);
  useLayer(true, onClose, { priority: BAND.menu });
  // The menu's own box takes the focus, so that arrow keys reach moveFocus and a later loss of
  // focus closes the menu. Without preventScroll the browser might scroll to it.
  useEffect(() => menu.current?.focus({ preventScroll: true }), []);

  const { x, y, price, quote } = opening;
  const at = `at ${fixed(price, digits)}`;
  // May be empty; the separator above these rows is then left out too.
  const pending = pendingChoices(price, quote);
  // The exit that a price here could set, judged by the open book. Without one, the row and its
  // separator are missing.
  const role = roleOfPrice(trading.book, price, quote);
  const colorOf = (side: Side) => (side === "buy" ? palette.up : palette.down);
  const separator = <hr className="my-1 border-(--chart-line)" />;

  /** The rows with a colour are the ones that trade. */
  const row = (
    label: string,
    act: () => void,
    { color, note }: { color?: string; note?: ReactNode } = {},
  ) => (
    <button
      key={label}
      type="button"
      role="menuitem"
      onClick={() => {
        // Closing comes first, so anything that the action opens follows the menu's own closing.
        onClose();
        act();
      }}
      style={{ color }}
      className="flex min-h-[30px] w-full items-center justify-between gap-3 px-3 text-left font-medium outline-none hover:bg-(--chart-hover) focus-visible:bg-(--chart-hover)"
    >
      {label} <span className="font-normal text-(--chart-sub)">{note}</span>
    </button>
  );

  return (
    <div
      ref={menu}
      role="menu"
      aria-label="Chart"
      tabIndex={-1}
      onKeyDown={moveFocus}
      onBlur={({ currentTarget, relatedTarget }) => currentTarget.contains(relatedTarget) || onClose()}
      style={{ left: `clamp(4px, ${x}px, 100% - 260px)`, top: `clamp(4px, ${y}px, 100% - 340px)` }}
      className="absolute z-40 max-h-[calc(100%-8px)] w-[256px] overflow-y-auto rounded-lg border border-(--chart-line) bg-(--chart-panel) py-1 text-xs tabular-nums shadow-xl outline-none"
    >
      <p className="px-3 py-1.5 text-(--chart-sub) text-2xs">Trade {at}</p>
      {(["buy", "sell"] as const).map((side) =>
        row(`${WORDS[side]} ${trading.lots} at market`, () => trading.order(side, "market"), {
          color: colorOf(side),
          note: <MarketPrice symbolId={symbolId} side={side} digits={digits} />,
        }),
      )}
      {pending.length > 0 && separator}
      {pending.map(({ side, kind }) =>
        row(`${WORDS[side]} ${WORDS[kind]} ${trading.lots} ${at}`, () => trading.order(side, kind, price), {
          color: colorOf(side),
        }),
      )}
      {role && separator}
      {role &&
        row(`Set ${ROLE_NAMES[role]} ${at}`, () => trading.setExit(role, price), {
          color: roleColor(role, palette),
        })}
      {separator}
      {row("One Click Trading", on.onToggleOneClick, { note: isOneClick ? "on" : "off" })}
      {row("Auto scale", on.onAutoScale, { note: "dbl-click axis" })}
      {row("Scroll to the last bar", on.onScrollToNow)}
    </div>
  );
}
