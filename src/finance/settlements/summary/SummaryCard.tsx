/*
 * Shows one client's settlement inside a StatementCard, as a table on wide screens and as a grid
 * below the "sm" width. Both forms take their figures from summaryFigures and differ only in
 * labels and layout.
 */
import type { Column } from "@/core/table/columns";
import { useBelow } from "@/core/ui/breakpoints";
import { CardFields } from "@/core/ui/display/CardFields";
import { StatementCard, StatementTable, Toned, userColumn } from "../parts";
import type { WeeklySettlement } from "../settlement";
import { summaryFigures } from "./figures";

/**
 * The row is just the word for the name column. The amounts come from the columns, which ignore
 * the row.
 */
const ONE_ROW = ["USER"];

function SummaryTable({ settlement }: { settlement: WeeklySettlement }) {
  const amounts = summaryFigures(settlement, ["P&L", "BRK", "INT", "Total"]).map(
    ({ label, value, tone }): Column<string> => {
      // With a single row the total equals the cell, so one function serves both.
      const cell = () => <Toned value={value} tone={tone} />;
      return { key: label, title: label, align: "right", cell, total: cell };
    },
  );
  const name = userColumn((word: string) => <span className="font-semibold">{word}</span>);
  return <StatementTable columns={[name, ...amounts]} rows={ONE_ROW} rowKey={String} />;
}

function SummaryGrid({ settlement }: { settlement: WeeklySettlement }) {
  // The last figure is the net, and the slices below give it a block of its own.
  const figures = summaryFigures(settlement, ["P&L (M2M)", "Commission", "Interest", "Net Settlement"]);
  return (
    <div className="divide-y divide-line px-4 *:py-3">
      <CardFields perRow={2} fields={figures.slice(0, -1)} />
      <CardFields perRow={2} fields={figures.slice(-1)} />
    </div>
  );
}

/** One client's settlement: a table of one row, or a grid on phones. */
export function SummaryCard({ settlement }: { settlement: WeeklySettlement }) {
  const Figures = useBelow("sm") ? SummaryGrid : SummaryTable;
  return (
    <StatementCard username={settlement.username}>
      <Figures settlement={settlement} />
    </StatementCard>
  );
}
