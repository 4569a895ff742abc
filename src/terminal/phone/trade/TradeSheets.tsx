/*
 * Draws whichever sheet or question lies over the Trade tab, and decides when it no longer fits
 * the data. The parent owns the `TradeSheet` value: an entry either navigates away, swaps the
 * sheet through `onChange`, or sends a trade through `act`. Closing or deleting a single row thus
 * takes two steps, from the row's menu to a question whose button sends it. Bulk entries send
 * straight from their menu.
 */
import {
  closePosition,
  closePositions,
  deletePendingOrder,
  deletePendingOrders,
  type OrderActionResult,
} from "@/chart";
import { formatMoney } from "@/core/format/numbers";
import type { Deal, PendingOrder, Position } from "@/portfolio";
import { waitingOrdersNote } from "@/trading";
import { type DealSort, dealText, lotsText, pendingTypeText } from "../../model/deals";
import { instrumentOf, type Listing } from "../../model/instruments";
import { useProfit } from "../../state/live";
import { useTerminal } from "../../state/terminal";
import type { Navigation } from "../navigation";
import { type SheetItem, TerminalActionSheet, TerminalAlert } from "../ui/overlays";
import { type Group, orderGroups, positionGroups } from "./bulk";
import { OrderTicketCard, PositionTicketCard } from "./cards";

/** What lies over the Trade tab. A bulk sheet may have been opened from one row. */
export type TradeSheet =
  | { name: "position" | "close"; position: Position }
  | { name: "order" | "delete"; order: PendingOrder }
  | { name: "positions"; position?: Position }
  | { name: "orders"; order?: PendingOrder };

/**
 * Compares by values, as a reload may bring new objects. A sheet without a row counts as
 * unchanged. With `inAnySize` a smaller or larger quantity still matches: after a partial close
 * from 100 to 50 the position's menu is outdated, but the closing question stays. A changed side
 * fails in both.
 */
const isUnchanged = <T extends Deal>(deal: T | undefined, deals: readonly T[], inAnySize = false): boolean =>
  !deal ||
  deals.some(({ id, side, qty }) => id === deal.id && side === deal.side && (inAnySize || qty === deal.qty));

/**
 * Whether the position or order of the sheet has gone or changed its size, so that the sheet asks about something else. The
 * question before a closing shows the new size.
 */
export const isOutdated = (
  sheet: TradeSheet,
  positions: readonly Position[],
  orders: readonly PendingOrder[],
): boolean =>
  ("position" in sheet && !isUnchanged(sheet.position, positions, sheet.name === "close")) ||
  ("order" in sheet && !isUnchanged(sheet.order, orders));

const SORTS: readonly DealSort[] = ["time", "symbol", "profit"];
const SELL = "text-sell";

/**
 * A component of its own because `useProfit` is a hook and could not be called inside one branch
 * of the switch below. Without a profit it draws nothing, and exactly 0 reads as "Profit".
 */
function ClosingResult({ position }: { position: Position }) {
  const profit = useProfit(position);
  return profit !== undefined && <p>{`${profit >= 0 ? "Profit" : "Loss"}: ${formatMoney(profit)}`}</p>;
}

interface TradeSheetsProps {
  sheet: TradeSheet;
  onChange: (sheet: TradeSheet | undefined) => void;
  onSort: (sort: DealSort) => void;
  open: Navigation;
}

export function TradeSheets({ sheet, onChange, onSort, open }: TradeSheetsProps) {
  const { market, positions, openOrders, tally, readOnly, mayTrade, act } = useTerminal();
  const onClose = () => onChange(undefined);

  // Turns groups into menu entries. `Row` is generic so that positions and orders share it, each
  // with its own `send`.
  const bulkItems = <Row,>(
    groups: Group<Row>[],
    rows: readonly Row[],
    send: (rows: Row[]) => Promise<OrderActionResult>,
  ) =>
    groups.map(([label, isMember]) => ({
      label,
      className: SELL,
      // The filter runs when `act` calls the function, not when the menu is built, so the profit
      // groups are decided at that moment. The rows are those of the last render.
      run: () => act(() => send(rows.filter(isMember))),
    }));
  // Entries shared by both row menus. `bulk` carries the row along, which adds the groups for its
  // symbol to the bulk sheet.
  const commonItems = (instrument: Listing, bulk: TradeSheet): SheetItem[] => [
    { label: "Trade", run: () => open.trade(instrument) },
    { label: "Depth Of Market", run: () => open.depth(instrument) },
    { label: "Chart", run: () => open.chart(instrument) },
    { label: "Bulk Operations…", run: () => onChange(bulk) },
  ];

  switch (sheet.name) {
    case "position": {
      const { position } = sheet;
      const instrument = instrumentOf(position, market);
      const items = [
        {
          label: "Close position",
          className: SELL,
          // Sends nothing yet: if trading is allowed, the menu gives way to the closing question.
          run: () => mayTrade() && onChange({ name: "close", position }),
        },
        { label: "Modify position", run: () => open.trade(instrument) },
        ...commonItems(instrument, { name: "positions", position }),
      ];
      return (
        <TerminalActionSheet
          card={<PositionTicketCard position={position} />}
          items={items}
          onClose={onClose}
        />
      );
    }
    case "order": {
      const { order } = sheet;
      const items = [
        { label: "Delete", className: SELL, run: () => mayTrade() && onChange({ name: "delete", order }) },
        { label: "Modify", run: () => open.modify(order) },
        ...commonItems(instrumentOf(order, market), { name: "orders", order }),
      ];
      return <TerminalActionSheet card={<OrderTicketCard order={order} />} items={items} onClose={onClose} />;
    }
    case "close": {
      // Looks the position up again by id, because this sheet outlives a change of size. Opened at
      // 100 and reduced to 50, it shows 50 and passes the same object to `closePosition`. The
      // sheet's own copy serves if the id is gone.
      const position = positions.find(({ id }) => id === sheet.position.id) ?? sheet.position;
      const ok = {
        label: "Close",
        className: "text-(--orange)",
        run: () => act(() => closePosition(position)),
      };
      return (
        <TerminalAlert title={`Close position #${position.id}`} ok={ok} onClose={onClose}>
          {position.symbol}, {dealText(position)}
          <ClosingResult position={position} />
          <div className="mt-2">{waitingOrdersNote([position])}</div>
        </TerminalAlert>
      );
    }
    case "delete": {
      // Needs no fresh lookup: a changed quantity or side makes this sheet outdated, and the
      // parent drops it.
      const { order } = sheet;
      const ok = { label: "Delete", className: SELL, run: () => act(() => deletePendingOrder(order)) };
      return (
        <TerminalAlert title={`Order: #${order.id} ${order.symbol},`} ok={ok} onClose={onClose}>
          {pendingTypeText(order)} {lotsText(order)} / 0 at {order.price}
        </TerminalAlert>
      );
    }
    case "positions": {
      const { position } = sheet;
      // A position without a tally entry counts as 0 and so falls into neither profit group. There
      // are five groups, or seven when a row opened the sheet.
      const groups = positionGroups(({ id }) => tally.entry(id)?.pf ?? 0, position);
      const subtitle = position
        ? `#${position.id} ${dealText(position)} ${position.symbol} ${position.rate}`
        : `${positions.length} open position(s)`;
      const items = [
        ...bulkItems(groups, positions, closePositions),
        ...SORTS.map((sort) => ({ label: `Sort by ${sort}`, run: () => onSort(sort) })),
      ];
      return (
        <TerminalActionSheet
          title="Bulk Operations"
          subtitle={subtitle}
          card={!readOnly && waitingOrdersNote(positions)}
          items={items}
          onClose={onClose}
        />
      );
    }
    case "orders": {
      const { order } = sheet;
      const subtitle = order
        ? `#${order.id} ${pendingTypeText(order)} ${lotsText(order)} ${order.symbol} at ${order.price}`
        : `${openOrders.length} pending order(s)`;
      // Unlike the positions sheet, this one offers no sorting; `onSort` concerns positions alone.
      const items = bulkItems(orderGroups(order), openOrders, deletePendingOrders);
      return (
        <TerminalActionSheet title="Bulk Operations" subtitle={subtitle} items={items} onClose={onClose} />
      );
    }
  }
}
