import { grouped } from "@/core/format/numbers";
import { text } from "@/core/read";
import { ABOVE_SUPER, isOneOf } from "@/core/roles";
import type { Session } from "@/core/session/session";
import type { Column } from "@/core/table/columns";
import { LossSign } from "@/core/ui/display/LossSign";
import { TONE_TEXT, toneOf } from "@/core/ui/tones";
import { dealLabel, isOpening, ofClient, TRADE_COLUMNS, type Trade } from "@/portfolio";
import { deleteTrade } from "../../actions";
import { actionColumn, type RowAction } from "../../RowAction";

export const mayDelete = ({ role, viewOnly }: Session): boolean => !viewOnly && isOneOf(role, ABOVE_SUPER);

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

/** Where this book differs from the shared trade columns. */
const DIFFERENCES: Record<string, Partial<Column<Trade>>> = {
  symbol: { width: 120 },
  qty: { width: 56 },
  open: { width: 64, cell: (trade) => (isOpening(trade) ? "--" : text(trade.openRate)) },
  rate: {
    width: 64,
    cell: ({ rate }) => <span className="text-brand">{grouped(Math.abs(rate), 0, 8)}</span>,
  },
  balance: { width: 64, cell: ({ balance }) => rowAmount(balance) },
  volume: { width: 64, cell: ({ volume }) => rowAmount(volume) },
  type: { width: 50 },
  comm: { width: 52, cell: ({ commission }) => <span className="text-sell">{rowAmount(commission)}</span> },
  pl: {
    width: 64,
    cell: ({ pnl }) => (
      <span className={TONE_TEXT[toneOf(pnl)]}>
        <LossSign when={pnl < 0} />
        {rowAmount(pnl)}
      </span>
    ),
  },
  other: { width: 56 },
  date: { width: 65 },
  time: { width: 56 },
};

export const COLUMNS = TRADE_COLUMNS.map((column) => ({ ...column, ...DIFFERENCES[column.key] }));

export const COLUMNS_WITH_DELETE = [...COLUMNS, actionColumn("action", "Action", DELETE_TRADE)];
