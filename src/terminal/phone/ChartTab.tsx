/*
 * Shows the phone's chart page: a header with tools, a row of timeframes and the candle chart of
 * the selected symbol. useChartChoices holds what the user has chosen, and its props feed both the
 * chart and the highlights and ticks of the controls, so the two agree. One sheet at a time can
 * lie over the page, either the symbol list or an entry of SHEETS. The items of a sheet are built
 * from the current choices at each render.
 */
import {
  ChartCandlestick,
  ChevronDown,
  Crosshair,
  type LucideIcon,
  PencilLine,
  SquareFunction,
} from "lucide-react";
import { useState } from "react";
import {
  CandleChart,
  CHART_TIMEFRAMES,
  type ChartPalette,
  type DrawingTool,
  INDICATOR_CATALOGUE,
  indicatorTitle,
} from "@/chart";
import { LazyBoundary } from "@/core/lazy";
import { useTerminal } from "../state/terminal";
import { CHART_TYPE_LABELS, type ChartChoices, useChartChoices } from "../state/useChartChoices";
import { SymbolSheet } from "./SymbolSheet";
import { HeaderIconButton } from "./ui/bars";
import { type SheetItem, TerminalActionSheet, ticked } from "./ui/overlays";

const CHART_DEFAULTS = {
  keys: { timeframe: "zr4ChartTf", type: "zr4ChartType", indicators: "zr4ChartInds2" },
  indicators: [],
  crosshair: false,
};

const DRAWING_TOOLS: readonly [DrawingTool, string][] = [
  ["trend", "Trend line"],
  ["ray", "Ray"],
  ["hline", "Horizontal line"],
  ["vline", "Vertical line"],
  ["fib", "Fibonacci"],
];

/**
 * Keyed by the sheet's title, which is also the label of its header button, so renaming a key
 * changes both texts. The satisfies check keeps the literal keys, from which the sheet state takes
 * its type.
 */
const SHEETS = {
  Indicators: ({ props, toggleIndicator }) =>
    INDICATOR_CATALOGUE.map((info) => ({
      label: ticked(props.inds.includes(info.id), indicatorTitle(info)),
      run: () => toggleIndicator(info.id),
    })),
  "Chart type": ({ props, setType }) =>
    (["candles", "bars", "line"] as const).map((type) => ({
      label: ticked(type === props.type, CHART_TYPE_LABELS[type]),
      run: () => setType(type),
    })),
  "Drawing tools": ({ props, toggleTool, clearTool }) => [
    ...DRAWING_TOOLS.map(([tool, label]) => ({
      label: ticked(tool === props.tool, label),
      run: () => toggleTool(tool),
    })),
    {
      label: "Delete all drawings",
      className: "text-sell",
      // The drawings are deleted through the chart's ref. As the chart loads lazily, the ref may
      // still be empty; then just the tool is cleared.
      run() {
        props.ref.current?.deleteObject("all");
        clearTool();
      },
    },
  ],
} satisfies Record<string, (chart: ChartChoices) => SheetItem[]>;

/**
 * Needs a selected symbol and shows a hint without one. isOneClick goes to the chart as a default
 * beside oneClickKey, not as the value in force.
 */
export function ChartTab({ palette, isOneClick }: { palette: ChartPalette; isOneClick: boolean }) {
  const terminal = useTerminal();
  const { selected } = terminal;
  const chart = useChartChoices(CHART_DEFAULTS);
  // Undefined while no sheet is open. "Symbol" is named apart because its list is a component of
  // its own and not an entry of SHEETS.
  const [sheet, setSheet] = useState<keyof typeof SHEETS | "Symbol">();
  const closeSheet = () => setSheet(undefined);
  // This return must stay below the hooks, which React needs in the same order on every render.
  // After it, selected is known to be set.
  if (!selected) return <p className="m-auto text-muted text-sm">Choose a symbol in Quotes</p>;

  const toolClass = (isOn: boolean) => (isOn ? "text-brand" : "text-muted");
  // The button's label is also the name of the sheet it opens. It lights up for one or more
  // indicators or for a chosen drawing tool; the chart type passes false and stays muted.
  const sheetButton = (name: keyof typeof SHEETS, icon: LucideIcon, isOn: boolean) => (
    <HeaderIconButton label={name} icon={icon} className={toolClass(isOn)} onClick={() => setSheet(name)} />
  );
  return (
    <>
      <header className="flex h-12 shrink-0 items-center border-line border-b bg-(--head) pr-1 pl-3.5">
        <button
          type="button"
          onClick={() => setSheet("Symbol")}
          className="mr-auto flex h-9 min-w-0 items-center gap-1 text-md"
        >
          <span className="truncate font-semibold">{selected.name}</span>
          <span className="shrink-0 text-muted">· {chart.timeframeLabel}</span>
          <ChevronDown className="size-4 shrink-0 text-muted" />
        </button>
        <HeaderIconButton
          label="Crosshair"
          icon={Crosshair}
          className={toolClass(chart.props.crosshair)}
          onClick={chart.toggleCrosshair}
        />
        {sheetButton("Indicators", SquareFunction, chart.props.inds.length > 0)}
        {sheetButton("Chart type", ChartCandlestick, false)}
        {sheetButton("Drawing tools", PencilLine, chart.props.tool !== undefined)}
      </header>
      <div className="flex shrink-0 border-line border-b p-1">
        {CHART_TIMEFRAMES.map(({ key, label }) => (
          <button
            key={key}
            type="button"
            aria-pressed={key === chart.props.tf}
            onClick={() => chart.setTimeframe(key)}
            className="h-8 flex-1 rounded-md font-medium text-muted text-xs aria-pressed:bg-brand aria-pressed:text-white"
          >
            {label}
          </button>
        ))}
      </div>
      <div className="min-h-0 flex-1">
        <LazyBoundary>
          <CandleChart
            {...chart.props}
            c={palette}
            d={terminal}
            symbol={selected}
            showObjects
            readOnly={terminal.readOnly}
            notify={terminal.showNotice}
            oneClickKey="zr4OneClickPanel2"
            oneClickDefault={isOneClick}
            compact
          />
        </LazyBoundary>
      </div>
      {sheet === "Symbol" && <SymbolSheet onChoose={terminal.select} onClose={closeSheet} />}
      {sheet && sheet !== "Symbol" && (
        <TerminalActionSheet title={sheet} items={SHEETS[sheet](chart)} onClose={closeSheet} />
      )}
    </>
  );
}
