/*
 * Turns a finished trade report into the contents of the report's tabs. The sections get the same
 * report and mostly format its figures, passing pairs and series on to the charts. Balance, equity
 * and funds are not part of the report: the components that need them read them from the account
 * or the terminal, and show a dash or leave the gauge empty while funds are missing. The table at
 * the end ties each section to its tab.
 */
import { type ReactNode, useState } from "react";
import { fixed, formatMoney, formatSignedMoney } from "@/core/format/numbers";
import { SegmentedControl } from "@/core/ui/controls/SegmentedControl";
import { cx } from "@/core/ui/cx";
import { signClass } from "@/core/ui/tones";
import { holdTimeText, percentOfBalance, type TradeReport } from "../../model/report";
import { moneyText, Profit, TextScroller } from "../../parts";
import { useAccount } from "../../state/live";
import { useTerminal } from "../../state/terminal";
import { EmptyText } from "../ui/rows";
import { DonutChart, RangeGauge, ReportBarChart } from "./charts";

interface SectionProps {
  report: TradeReport;
}

const GREEN = "text-(--green)";
const SELL = "text-sell";
/**
 * Matched by position with the months of each year, so the order must stay January to December.
 */
const MONTHS = ["Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"];
/**
 * The values are also the names of the fields read from each day, so they cannot be renamed here
 * alone.
 */
const DAILY_MODES = [
  { value: "profit", label: "Money" },
  { value: "deals", label: "Deals" },
] as const;

interface FigureProps {
  label: string;
  /** The colour of the value. */
  className?: string;
  /** A dot in that colour before the label, as in a chart's legend. */
  dot?: boolean;
  children: ReactNode;
}

/**
 * One class colours both the dot and the value, which keeps the legend in step with its figure.
 * The label stays muted.
 */
const Figure = ({ label, className, dot, children }: FigureProps) => (
  <p className="grid content-start whitespace-nowrap">
    <span className="text-2xs text-muted">
      {dot && <span className={className}>● </span>}
      {label}
    </span>
    <span className={cx("font-semibold text-dense tabular-nums", className)}>{children}</span>
  </p>
);

/**
 * Aligns the second child to the right only if it is a paragraph, as Figure is. A RangeGauge is a
 * figure element and keeps its left alignment.
 */
const Pair = ({ children }: { children: ReactNode }) => (
  <div className="grid grid-cols-2 gap-4 *:even:[&:is(p)]:text-right">{children}</div>
);

const Commissions = ({ report }: SectionProps) => (
  <Figure label="Commissions" className={SELL}>
    {formatMoney(report.commission)}
  </Figure>
);

/**
 * Callers divide before they call, so with no deals the percentage can be NaN. The flag keeps that
 * off the screen and gives "0%" instead.
 */
const percentText = (percent: number, isDefined: boolean, decimals = 2): string =>
  isDefined ? `${fixed(percent, decimals)}%` : "0%";

/**
 * Measures the drawdown against the deposit. Without funds the text is a dash and the bar is
 * empty, so an unknown drawdown is not mistaken for one of 0%. The suffix is added in both cases.
 */
function DrawdownGauge({ drawdown, suffix = "" }: { drawdown: number; suffix?: string }) {
  const { funds } = useTerminal();
  const percent = funds && percentOfBalance(drawdown, funds.deposit);
  const text = percent === undefined ? "-" : `${fixed(percent)}%`;
  return <RangeGauge label="Max. Drawdown" value={percent ?? 0} max={100} text={text + suffix} />;
}

/**
 * Reads the account here and not in Summary, so that a change of balance or equity does not by
 * itself draw the gauges and the equity curve again.
 */
function BalanceAndEquity() {
  const account = useAccount();
  return (
    <Pair>
      <Figure label="Balance" className="text-brand" dot>
        {moneyText(account?.balance)}
      </Figure>
      <Figure label="Equity" className="text-(--purple)" dot>
        {moneyText(account?.equity)}
      </Figure>
    </Pair>
  );
}

/**
 * The ring compares gross profit with gross loss, while the text inside it is the net result. The
 * gauges have fixed scales, such as 21 trades per week or 1440 minutes, which is one day.
 */
function Summary({ report }: SectionProps) {
  const { grossProfit, grossLoss, tradesPerWeek, holdMinutes } = report;
  // For ratios whose text is the plain number. A ratio above the maximum fills the bar but is
  // still written in full.
  const gauge = (label: string, value: number, max: number) => (
    <RangeGauge label={label} value={value} max={max} text={fixed(value)} />
  );
  return (
    <>
      <div className="grid grid-cols-[auto_1fr_auto] items-center gap-1">
        <div className="grid gap-2 self-start">
          <Figure label="Gross Profit" className={GREEN} dot>
            {formatSignedMoney(grossProfit)}
          </Figure>
          <Figure label="Dividends">0.00</Figure>
        </div>
        <DonutChart parts={[grossProfit, grossLoss]} text={formatSignedMoney(report.net)} subText="Total" />
        <div className="grid gap-2 self-start text-right">
          <Figure label="Gross Loss" className={SELL} dot>
            {formatMoney(grossLoss)}
          </Figure>
          <Figure label="Swaps">0.00</Figure>
          <Commissions report={report} />
        </div>
      </div>
      {gauge("Sharpe Ratio", report.sharpeRatio, 5)}
      {gauge("Profit Factor", report.profitFactor, 4)}
      {gauge("Recovery Factor", report.recoveryFactor, 7)}
      <DrawdownGauge drawdown={report.drawdown} />
      <Pair>
        <RangeGauge label="Trades per Week" value={tradesPerWeek} max={21} text={fixed(tradesPerWeek, 1)} />
        <RangeGauge
          label="Average Hold Time"
          value={holdMinutes}
          max={1440}
          text={holdTimeText(holdMinutes)}
        />
      </Pair>
      <BalanceAndEquity />
      <ReportBarChart label="Equity curve" values={report.curve} days={report.days} />
    </>
  );
}

/** The twelve months do not fit a phone, so the table opens on the latest one that has a figure. */
function showLatestMonth(scroller: HTMLElement | null): void {
  // Cells come in document order, so the last one with content is the latest only if the years are
  // listed in ascending order. A month without a result has an empty cell and is passed over.
  const latest = [...(scroller?.querySelectorAll<HTMLElement>("td[data-month]:not(:empty)") ?? [])].at(-1);
  // Puts the left edge of the cell in the middle of the view: at 400 in a view of 300 it scrolls
  // to 250. For a cell near the start the result is negative, and the browser stays at 0. Nothing
  // happens when React passes null on unmount, or when no month has a figure.
  if (scroller && latest) scroller.scrollLeft = latest.offsetLeft - scroller.clientWidth / 2;
}

/**
 * The background keeps the months from showing through the year as they scroll under it.
 */
const YEAR_CELL = "sticky left-0 bg-surface text-left";

/**
 * Months with a sum of 0 must stay without any content, not even a dash, since showLatestMonth
 * looks for cells that are not empty. That function is defined outside the component, so it stays
 * the same ref between renders and does not undo the user's scrolling. The first column names the
 * year and the last holds its result.
 */
const MonthTable = ({ report: { years, net } }: SectionProps) => (
  <div className="min-w-0">
    <TextScroller ref={showLatestMonth} className="overflow-x-auto">
      <table className="w-full text-right text-2xs [&_:is(td,th)]:px-1.5 [&_:is(td,th)]:py-1">
        <thead className="border-line border-b text-muted">
          <tr className="*:font-medium">
            <th className={YEAR_CELL}>Year</th>
            {MONTHS.map((month) => (
              <th key={month}>{month}</th>
            ))}
            <th>Year</th>
          </tr>
        </thead>
        <tbody>
          {years.map(({ year, months, profit }) => (
            <tr key={year}>
              <td className={YEAR_CELL}>{year}</td>
              {months.map((sum, index) => (
                <td key={MONTHS[index]} data-month className={signClass(sum)}>
                  {sum !== 0 && formatMoney(sum, 0)}
                </td>
              ))}
              <td className={cx("font-bold", signClass(profit))}>{formatMoney(profit, 0)}</td>
            </tr>
          ))}
        </tbody>
      </table>
    </TextScroller>
    <p className="mt-1 text-right font-bold text-dense">
      Total: <Profit amount={net} />
    </p>
  </div>
);

function ProfitAndLoss({ report }: SectionProps) {
  // Lives only as long as the section is mounted, so coming back to this tab starts with money
  // again.
  const [mode, setMode] = useState<"profit" | "deals">("profit");
  // The chosen mode picks one number per day for the bars. For the ring's text, 30 profitable
  // trades of 40 deals give "75.0%".
  const { days, deals, profitTrades, lossTrades } = report;
  return (
    <>
      <div className="flex flex-wrap items-start justify-between gap-3">
        <div className="grid grid-cols-[repeat(3,auto)] gap-x-3 gap-y-2">
          <Figure label="Profit" className={GREEN} dot>
            {formatMoney(report.grossProfit)}
          </Figure>
          <Figure label="Dividends">0.00</Figure>
          <Figure label="Swaps">0.00</Figure>
          <Figure label="Loss" className={SELL} dot>
            {formatMoney(report.grossLoss)}
          </Figure>
          <Commissions report={report} />
        </div>
        <SegmentedControl label="Daily figures" options={DAILY_MODES} value={mode} onChange={setMode} />
      </div>
      <ReportBarChart label="Daily figures" values={days.map((day) => day[mode])} days={days} />
      <MonthTable report={report} />
      <DonutChart
        parts={[profitTrades, lossTrades]}
        text={percentText((profitTrades / deals) * 100, deals > 0, 1)}
        subText="Profit trades"
      />
    </>
  );
}

/**
 * The first part of the ring is the long deals, but the text inside is the share of the short
 * ones. Both percentages depend on the total number of deals, so a side without deals still shows
 * its share as long as the other has some.
 */
const LongAndShort = ({ report: { long, short, deals } }: SectionProps) => (
  <>
    <Pair>
      <Figure label="Long" className="text-brand" dot>
        {long.deals} ({percentText(long.share, deals > 0)})
      </Figure>
      <Figure label="Short" className={SELL} dot>
        {short.deals} ({percentText(short.share, deals > 0)})
      </Figure>
    </Pair>
    <DonutChart
      parts={[long.deals, short.deals]}
      firstClass="stroke-brand"
      text={percentText(short.share, deals > 0)}
      subText="Short Trades"
    />
    <Pair>
      <Figure label="Long profit">
        <Profit amount={long.profit} />
      </Figure>
      <Figure label="Short profit">
        <Profit amount={short.profit} />
      </Figure>
    </Pair>
  </>
);

/**
 * Keeps the order in which the report lists the symbols. Each may occur once, as its name is the
 * React key.
 */
function Symbols({ report: { symbols } }: SectionProps) {
  if (symbols.length === 0) return <EmptyText>No closed trades</EmptyText>;
  return (
    <ul className="-my-2 divide-y divide-line">
      {symbols.map(({ symbol, deals, lots, profit }) => (
        <li key={symbol} className="flex items-center justify-between gap-3 py-2 text-sm">
          <span className="grid font-bold">
            {symbol}
            <span className="font-normal text-muted text-xs">
              {deals} deals · {fixed(lots)} lots
            </span>
          </span>
          <Profit amount={profit} className="font-medium" />
        </li>
      ))}
    </ul>
  );
}

function Risks({ report }: SectionProps) {
  const { funds } = useTerminal();
  const { drawdown, profitTrades, lossTrades } = report;
  // Missing funds also give 0 here, so the text checks them again: a dash if they are missing,
  // "0%" if the load really is 0.
  const load = funds ? percentOfBalance(funds.margin, funds.deposit) : 0;
  return (
    <>
      <DrawdownGauge drawdown={drawdown} suffix={` (${formatMoney(drawdown)})`} />
      <RangeGauge
        label="Max. Deposit Load"
        value={load}
        max={100}
        text={funds ? percentText(load, load !== 0) : "-"}
      />
      <DonutChart
        parts={[profitTrades, lossTrades]}
        text={`${profitTrades}/${lossTrades}`}
        subText="Profit / Loss trades"
      />
      <Pair>
        <Figure label="Best trade" className={GREEN}>
          {formatMoney(report.best)}
        </Figure>
        <Figure label="Worst trade" className={SELL}>
          {formatMoney(report.worst)}
        </Figure>
        <Figure label="Average profit">{formatMoney(report.averageProfit)}</Figure>
        <Figure label="Average loss">{formatMoney(report.averageLoss)}</Figure>
      </Pair>
    </>
  );
}

/**
 * The keys are both the captions and the order of the tabs. TerminalReport derives its tab type
 * from them and opens on "Summary", so that key must stay. A new section needs only an entry here,
 * provided that the report is the one prop it requires.
 */
export const REPORT_SECTIONS = {
  Summary,
  "Profit & Loss": ProfitAndLoss,
  "Long & Short": LongAndShort,
  Symbols,
  Risks,
};
