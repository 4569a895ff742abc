import { digitsOf, formatMoney, grouped } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import { text } from "@/core/read";
import type { Column } from "@/core/table/columns";
import { CardFields } from "@/core/ui/display/CardFields";
import { isOpening, quantityColumn, StackedTime } from "@/portfolio";
import { CardLines } from "../../frame/cards";
import { Pnl } from "../../trades/columns";
import { tabColumns } from "../columns";
import { CardFoot, CardHead } from "../parts";
import { type HistoryTrade, tradeTime } from "./history";

const money = (amount: number | undefined) => (amount === undefined ? "--" : formatMoney(amount));

function price({ digits }: HistoryTrade, rate: number | undefined): string {
  const decimals = digitsOf(digits, 2);
  return rate === undefined ? "--" : grouped(rate, decimals, decimals);
}

/** Shared by the table and the cards. */
const CELLS = {
  openRate: (trade) => (isOpening(trade) || !trade.openRate ? "--" : price(trade, trade.openRate)),
  rate: (trade) => price(trade, trade.given.rate),
  balance: ({ given }) => money(given.balance),
  volume: ({ given }) => money(given.volume),
  type: (trade) => <span className={isOpening(trade) ? "text-buy" : "text-sell"}>{trade.type || "--"}</span>,
  commission: ({ given }) => <span className="text-sell">{money(given.commission)}</span>,
  pnl: ({ pnl }) => <Pnl amount={pnl} />,
  remark: ({ remark }) => <span title={remark}>{remark || "--"}</span>,
  date: ({ createdAt }) => dateText(createdAt, "DD-MM-YYYY") || "--",
  time: (trade) => <StackedTime time={tradeTime(trade) || "--"} />,
} satisfies Record<string, Column<HistoryTrade>["cell"]>;

const column = (
  key: keyof typeof CELLS,
  title: string,
  width: number,
  joins?: number,
): Column<HistoryTrade> => ({
  key,
  title,
  width,
  joins,
  align: "right",
  cell: CELLS[key],
});

export const tradeTabColumns = (role: number): Column<HistoryTrade>[] =>
  tabColumns(role, [
    { ...quantityColumn("B/S-Qty"), width: 60 },
    column("openRate", "Open Rate", 72),
    column("rate", "Rate", 72, 3),
    column("balance", "Balance", 80),
    column("volume", "Volume", 80, 2),
    column("type", "Type", 56),
    column("commission", "Comm", 56, 6),
    column("pnl", "P&L", 76),
    { ...column("remark", "Other", 56, 4), truncate: true },
    column("date", "Date", 80),
    column("time", "Time", 64, 1),
  ]);

export const TradeHistoryCard = ({ trade, accountRole }: { trade: HistoryTrade; accountRole: number }) => (
  <CardLines>
    <CardHead deal={trade} accountRole={accountRole} />
    <div className="*:*:last:min-w-0 *:*:last:pr-0">
      <CardFields
        fields={[
          { label: "Qty", value: text(trade.qty) },
          { label: "Rate", value: CELLS.rate(trade) },
          { label: "Open Rate", value: CELLS.openRate(trade) },
          { label: "Volume", value: CELLS.volume(trade) },
          { label: "Commission", value: CELLS.commission(trade) },
          { label: "Type", value: CELLS.type(trade) },
        ]}
      />
    </div>
    <CardFoot
      fields={[
        { label: "P&L", value: CELLS.pnl(trade) },
        { label: "Date / Time", value: dateText(trade.createdAt, "DD-MM-YY HH:mm:ss") || "--" },
      ]}
    />
  </CardLines>
);
