/*
 * Defines the table of a client's trades, the delete action and the rule for who gets it. The
 * columns start from the shared `TRADE_COLUMNS` and override widths and some cells. Both column
 * sets are built once, when the module loads, and the screen picks one of them with `mayDelete`.
 */
import { grouped } from "@/core/format/numbers";
import { text } from "@/core/read";
import { ABOVE_SUPER, isOneOf } from "@/core/roles";
import type { Session } from "@/core/session/session";
import { type Column, type KeylessColumn, keyedColumns } from "@/core/table/columns";
import { LossSign } from "@/core/ui/display/LossSign";
import { TONE_TEXT, toneOf } from "@/core/ui/tones";
import {
  dealLabel,
  inSideColour,
  isOpening,
  ofClient,
  TRADE_COLUMNS,
  type Trade,
  type TradeColumns,
} from "@/portfolio";
import { deleteTrade } from "../../actions";
import { actionColumn, type RowAction } from "../../RowAction";

/**
 * A view-only session is refused whatever its role.
 */
export const mayDelete = ({ role, viewOnly }: Session): boolean => !viewOnly && isOneOf(role, ABOVE_SUPER);

/**
 * `changeOf` words the confirmation and asks for a password there, which `send` then receives as
 * its second argument. `reload` names the operation whose data is out of date after a deletion.
 */
export const DELETE_TRADE: RowAction<Trade> = {
  name: "delete",
  label: "DELETE",
  busyLabel: "DELETING...",
  changeOf: (trade) => ({
    what: `Delete the trade ${dealLabel(trade)}${ofClient(trade)}`,
    where: `the trades${ofClient(trade)}`,
    password: { title: "Confirm Delete Trade" },
  }),
  send: ({ id }, tpassword) => deleteTrade(id, tpassword),
  done: "Trade deleted successfully.",
  refused: "Failed to delete trade.",
  network: "Network connection error encountered.",
  reload: ["load_trade"],
};

/** A whole number without its sign, which the colour conveys. */
export const rowAmount = (amount: number): string => grouped(Math.abs(amount));

/** The client's own columns, narrower and with whole amounts. */
const TABLE: TradeColumns<KeylessColumn<Trade>> = {
  symbol: { ...TRADE_COLUMNS.symbol, width: 120 },
  qty: { ...inSideColour(TRADE_COLUMNS.qty), width: 56 },
  open: {
    ...TRADE_COLUMNS.open,
    width: 64,
    // An opening trade shows dashes whatever its `openRate` holds.
    cell: (trade) => (isOpening(trade) ? "--" : text(trade.openRate)),
  },
  rate: {
    ...TRADE_COLUMNS.rate,
    width: 64,
    // Rates keep up to eight decimals, because whole numbers as in the amount columns would lose
    // the price.
    cell: ({ rate }) => <span className="text-brand">{grouped(Math.abs(rate), 0, 8)}</span>,
  },
  balance: { ...TRADE_COLUMNS.balance, width: 64, cell: ({ balance }) => rowAmount(balance) },
  volume: { ...TRADE_COLUMNS.volume, width: 64, cell: ({ volume }) => rowAmount(volume) },
  type: { ...TRADE_COLUMNS.type, width: 50 },
  comm: {
    ...TRADE_COLUMNS.comm,
    width: 52,
    // Keeps the sell colour whatever the sign, which `rowAmount` leaves out.
    cell: ({ commission }) => <span className="text-sell">{rowAmount(commission)}</span>,
  },
  pl: {
    ...TRADE_COLUMNS.pl,
    width: 64,
    // `LossSign` restores the minus that `rowAmount` drops, so a loss is not told by its colour
    // alone.
    cell: ({ pnl }) => (
      <span className={TONE_TEXT[toneOf(pnl)]}>
        <LossSign when={pnl < 0} />
        {rowAmount(pnl)}
      </span>
    ),
  },
  other: { ...TRADE_COLUMNS.other, width: 56 },
  date: { ...TRADE_COLUMNS.date, width: 65 },
  time: { ...TRADE_COLUMNS.time, width: 56 },
};

export const COLUMNS: readonly Column<Trade>[] = keyedColumns(TABLE);

export const COLUMNS_WITH_DELETE = [...COLUMNS, actionColumn("action", "Action", DELETE_TRADE)];
