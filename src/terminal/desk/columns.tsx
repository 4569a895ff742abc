/*
 * Defines the columns of two tables: one for open positions and pending orders together, and one
 * for past trades. A column joins a heading with functions that turn a row into cell content; in
 * the first table it has two of them, so that both kinds of row line up under one heading. Columns
 * common to both tables are written once as DealColumn values. Figures that follow live quotes are
 * small components, and the action cells hand closing and deleting to the terminal's act.
 */
import { Trash2, X } from "lucide-react";
import type { ReactNode } from "react";
import { closePosition, deletePendingOrder, type OrderActionResult, priceDigits, priceText } from "@/chart";
import type { QuoteTick } from "@/core/channel/quotes";
import { formatMoney } from "@/core/format/numbers";
import { keyedColumns } from "@/core/table/columns";
import { exitPrice } from "@/core/valuation/positions";
import {
  type Deal,
  isOpening,
  type PendingOrder,
  type Position,
  type Trade,
  type TradeColumns,
} from "@/portfolio";
import { lotsText, pendingTypeText, timeText } from "../model/deals";
import { OrderButton, Profit, SIDE_TEXT } from "../parts";
import { useLiveQuote, useProfit } from "../state/live";
import { useTerminal } from "../state/terminal";

export interface Heading {
  key: string;
  title: string;
  className: string;
  /**
   * A mark for the code that picks the columns; the definitions themselves filter nothing by it.
   */
  staffOnly?: boolean;
}

/**
 * A plain function of the row, so it uses no hooks itself; a cell that needs them returns a
 * component, as the live price and profit cells do.
 */
type Cell<Row> = (row: Row) => ReactNode;

const LEFT = "text-left";
const RIGHT = "text-right";
/** Stays in view while the table scrolls sideways, and is wide enough that a changing figure moves no other column. */
export const PROFIT_CELL = `${RIGHT} sticky min-w-19 bg-inherit shadow-[inset_1px_0_var(--border)]`;

const rateCell = (deal: Position | Trade) => priceText(deal.rate, priceDigits(deal, deal.rate));
/**
 * The color comes from the side even when other words are shown. As a cell it must get the row
 * alone, since a second argument would replace the side's name.
 */
const sideCell = ({ side }: Deal, words: string = side) => <span className={SIDE_TEXT[side]}>{words}</span>;
const dash = () => "–";
const nothing = () => null;

interface CurrentPriceProps {
  deal: Deal;
  /**
   * The deal's own price, from which the digits are worked out, so that the number of decimals
   * does not depend on the moving quote.
   */
  sample: number;
  select: (quote: QuoteTick) => number | undefined;
}

function CurrentPrice({ deal, sample, select }: CurrentPriceProps) {
  // A price of 0 counts as missing, like undefined, and shows the dash.
  const price = select(useLiveQuote(deal.symbolId));
  return price ? priceText(price, priceDigits(deal, sample)) : "–";
}

/**
 * A component of its own because useProfit is a hook, so a changing profit need not render the
 * whole row again.
 */
const PositionProfit = ({ position }: { position: Position }) => (
  <Profit amount={useProfit(position)} missing="–" />
);

interface RowActionProps {
  title: string;
  action: () => Promise<OrderActionResult>;
  children: ReactNode;
}

/**
 * The action goes to act uncalled, so the terminal decides when the request runs. Stopping the
 * double click keeps two quick presses from reaching a handler on an element around the button.
 */
function RowAction({ title, action, children }: RowActionProps) {
  const { act } = useTerminal();
  return (
    <OrderButton
      title={title}
      onPress={() => act(action)}
      onDoubleClick={(event) => event.stopPropagation()}
      className="grid size-5 place-items-center rounded text-muted hover:text-sell disabled:opacity-40 [&_svg]:size-3.5"
    >
      {children}
    </OrderButton>
  );
}

type DealColumn = Heading & { cell: Cell<Deal> };

const SYMBOL: DealColumn = { key: "symbol", title: "Symbol", className: LEFT, cell: ({ symbol }) => symbol };
const TICKET: DealColumn = { key: "ticket", title: "Ticket", className: LEFT, cell: ({ id }) => id };
const TIME: DealColumn = { key: "time", title: "Time", className: LEFT, cell: timeText };
const CLIENT: DealColumn = {
  key: "client",
  title: "Client",
  className: `${LEFT} max-w-32 truncate text-muted`,
  staffOnly: true,
  cell: ({ client }) => client.username,
};

/** The Trade table lists positions and pending orders under the same headings. */
export const POSITION_AND_ORDER_COLUMNS: readonly (Heading & {
  position: Cell<Position>;
  order: Cell<PendingOrder>;
})[] = [
  ...[SYMBOL, CLIENT, TICKET, TIME].map(({ cell, ...heading }) => ({
    ...heading,
    position: cell,
    order: cell,
  })),
  {
    key: "type",
    title: "Type",
    className: LEFT,
    position: sideCell,
    order: (order) => sideCell(order, pendingTypeText(order)),
  },
  {
    key: "volume",
    title: "Volume",
    className: RIGHT,
    position: lotsText,
    // The part after the slash is fixed text and is not read from the order.
    order: (order) => `${lotsText(order)} / 0.00`,
  },
  {
    key: "price",
    title: "Price",
    className: RIGHT,
    position: rateCell,
    order: (order) => priceText(order.price, priceDigits(order, order.price)),
  },
  { key: "stopLoss", title: "S / L", className: RIGHT, position: dash, order: dash },
  { key: "takeProfit", title: "T / P", className: RIGHT, position: dash, order: dash },
  {
    key: "current",
    title: "Price",
    className: RIGHT,
    position: (deal) => (
      <CurrentPrice deal={deal} sample={deal.rate} select={(quote) => exitPrice(deal.side, quote)} />
    ),
    // An order that waits to open shows the side of the quote it would open at: with Bid 100 and
    // Ask 101, a buy shows 101 and a sell 100.
    order: (deal) => (
      <CurrentPrice
        deal={deal}
        sample={deal.price}
        select={({ Bid, Ask }) => (deal.side === "buy" ? Ask : Bid)}
      />
    ),
  },
  { key: "swap", title: "Swap", className: RIGHT, position: dash, order: nothing },
  {
    key: "profit",
    title: "Profit",
    className: `${PROFIT_CELL} right-7`,
    // This column sticks at right-7 to leave room for the action column at right-0. The history
    // table has no action column, so its profit sticks at right-0.
    position: (position) => <PositionProfit position={position} />,
    order: () => "placed",
  },
  { key: "comment", title: "Comment", className: LEFT, position: ({ comment }) => comment, order: nothing },
  {
    key: "action",
    title: "",
    className: "sticky right-0 w-0 bg-inherit",
    position: (position) => (
      <RowAction title="Close position" action={() => closePosition(position)}>
        <X />
      </RowAction>
    ),
    order: (order) => (
      <RowAction title="Delete order" action={() => deletePendingOrder(order)}>
        <Trash2 />
      </RowAction>
    ),
  },
];

/**
 * The names in the second type argument are trade columns without an entry here. The property name
 * stands in for the key that the entry type leaves out. Commission changes sign on the way to the
 * screen: a commission of 20 goes to formatMoney as -20.
 */
const HISTORY: TradeColumns<
  Omit<Heading, "key"> & { cell: Cell<Trade> },
  "open" | "balance" | "volume" | "other" | "date"
> = {
  time: TIME,
  ticket: TICKET,
  symbol: SYMBOL,
  client: CLIENT,
  side: { title: "Type", className: LEFT, cell: sideCell },
  type: { title: "Direction", className: LEFT, cell: (trade) => (isOpening(trade) ? "in" : "out") },
  qty: { title: "Volume", className: RIGHT, cell: lotsText },
  rate: { title: "Price", className: RIGHT, cell: rateCell },
  comm: { title: "Commission", className: RIGHT, cell: ({ commission }) => formatMoney(-commission) },
  swap: { title: "Swap", className: RIGHT, cell: dash },
  pl: { title: "Profit", className: `${PROFIT_CELL} right-0`, cell: ({ pnl }) => <Profit amount={pnl} /> },
};

export const HISTORY_COLUMNS = keyedColumns(HISTORY);
