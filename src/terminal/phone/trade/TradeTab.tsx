/*
 * Lays out the Trade tab: the account figures, then the open positions and the pending orders in
 * one scroller, with a sheet over them when a row or section asks for it. The terminal state
 * supplies the lists; this component holds only the chosen sort and the open sheet. Taps and
 * swipes set the sheet, `TradeSheets` acts on it and reports back through `onChange` and `onSort`,
 * and each render checks that it still fits the lists.
 */
import { CircleCheckBig, CircleUserRound, Ellipsis, Pencil, Plus, Trash2 } from "lucide-react";
import { useMemo, useState } from "react";
import { useIsTrading } from "@/chart";
import { useOwnPlace } from "@/core/table/useOwnPlace";
import { VirtualList } from "@/core/table/VirtualList";
import { idOf, type Position } from "@/portfolio";
import { bySymbol, byTime, type DealSort } from "../../model/deals";
import { instrumentOf } from "../../model/instruments";
import { useTerminal } from "../../state/terminal";
import { DEAL_ROW_HEIGHT } from "../deal-parts";
import type { Navigation } from "../navigation";
import { HeaderIconButton, SCROLLER, SectionBar, TerminalHeader } from "../ui/bars";
import { EmptyText } from "../ui/rows";
import { GREY_ACTION, SwipeRow } from "../ui/SwipeRow";
import { AccountFigures, FloatingTitle } from "./AccountFigures";
import { OrderLine, PositionLine } from "./cards";
import { isOutdated, type TradeSheet, TradeSheets } from "./TradeSheets";

/**
 * The four constants hold an action's looks; each row spreads them and adds its own `run`.
 */
const MORE = { label: "More", icon: Ellipsis, className: GREY_ACTION };
const MODIFY = { label: "Modify", icon: Pencil, className: "bg-(--purple-fill)" };
/**
 * Must stay the last action of a position row, as a full swipe runs the last one. That opens the
 * closing question and sends nothing by itself. `DELETE` has the same place in the order rows.
 */
const CLOSE = { label: "Close", icon: CircleCheckBig, className: "bg-(--orange)" };
const DELETE = { label: "Delete", icon: Trash2, className: "bg-(--orange)" };

/** Sorted anew for each answer and each `choice`: the order stays while the profits change. */
function useSortedPositions(choice: { sort: DealSort }): Position[] {
  const { positions, tally } = useTerminal();
  // `choice` is an object, so picking the same sort again makes a new one and sorts anew with the
  // current profits.
  return useMemo(() => {
    const profitOf = ({ id }: Position) => tally.entry(id)?.pf ?? 0;
    const compare: Record<DealSort, (a: Position, b: Position) => number> = {
      // The arguments are swapped to reverse the order of `byTime`.
      time: (a, b) => byTime(b, a),
      symbol: bySymbol,
      // Highest profit first: 5, 0, -5. A position without a tally entry sorts as 0.
      profit: (a, b) => profitOf(b) - profitOf(a),
    };
    // `sort` works in place, so it gets a copy; the array of the terminal state is shared with
    // other components.
    return [...positions].sort(compare[choice.sort]);
  }, [positions, tally, choice]);
}

export function TradeTab({ open }: { open: Navigation }) {
  const { market, openOrders, mayTrade, emptyText, loads, loaded } = useTerminal();
  const [choice, choose] = useState<{ sort: DealSort }>({ sort: "time" });
  // Undefined means that nothing is open. `sheet.name` is also the key of `TradeSheets`, so going
  // from a menu to its question mounts a new one, while a change within the same name keeps it.
  const [sheet, setSheet] = useState<TradeSheet>();
  const positions = useSortedPositions(choice);
  // The orders block stands below the positions in the same scroller, so their number affects
  // where it begins.
  const orders = useOwnPlace<HTMLDivElement>(positions.length);
  const isWorking = useIsTrading();
  // Setting state while rendering makes React discard this result and render again at once, so an
  // outdated sheet doesn't reach the screen. It can't loop, because the sheet is undefined in the
  // next pass. An effect would show the old sheet first.
  if (sheet && isOutdated(sheet, positions, openOrders)) setSheet(undefined);
  return (
    <>
      <TerminalHeader
        title={<FloatingTitle />}
        left={<HeaderIconButton label="Account" icon={CircleUserRound} onClick={open.account} />}
        right={
          <HeaderIconButton
            label="New order"
            icon={Plus}
            onClick={() => mayTrade() && open.trade(market[0])}
          />
        }
      />
      <div className={SCROLLER}>
        <div className="px-3.5 py-2">
          <AccountFigures />
        </div>
        <SectionBar
          title="Positions"
          disabled={!loaded.positions}
          onMore={() => setSheet({ name: "positions" })}
        />
        <VirtualList items={positions} itemKey={idOf} height={DEAL_ROW_HEIGHT} load={loads.positions}>
          {(position) => (
            <SwipeRow
              onTap={() => setSheet({ name: "position", position })}
              actions={[
                { ...MORE, run: () => setSheet({ name: "position", position }) },
                { ...MODIFY, run: () => open.trade(instrumentOf(position, market)) },
                { ...CLOSE, run: () => mayTrade() && setSheet({ name: "close", position }) },
              ]}
            >
              <PositionLine position={position} />
            </SwipeRow>
          )}
        </VirtualList>
        {positions.length === 0 && <EmptyText>{emptyText("positions", "No open positions")}</EmptyText>}
        <div ref={orders}>
          <SectionBar title="Orders" disabled={!loaded.orders} onMore={() => setSheet({ name: "orders" })} />
          <VirtualList items={openOrders} itemKey={idOf} height={DEAL_ROW_HEIGHT} load={loads.orders}>
            {(order) => (
              <SwipeRow
                onTap={() => setSheet({ name: "order", order })}
                actions={[
                  { ...MORE, run: () => setSheet({ name: "order", order }) },
                  { ...MODIFY, run: () => open.modify(order) },
                  { ...DELETE, run: () => mayTrade() && setSheet({ name: "delete", order }) },
                ]}
              >
                <OrderLine order={order} />
              </SwipeRow>
            )}
          </VirtualList>
          {openOrders.length === 0 && <EmptyText>{emptyText("orders", "No pending orders")}</EmptyText>}
        </div>
        {isWorking && (
          <p role="status" className="sticky bottom-0 bg-page py-2 text-center text-muted text-sm">
            Working…
          </p>
        )}
      </div>
      {sheet && (
        <TradeSheets
          key={sheet.name}
          sheet={sheet}
          onChange={setSheet}
          onSort={(sort) => choose({ sort })}
          open={open}
        />
      )}
    </>
  );
}
