/*
 * A strip on the chart with a sell button, a volume field and a buy button. The volume is a text
 * owned by the parent: typing and the step buttons both report through onLots, and the new text
 * comes back in trading.lots. An order names only its side and "market", so the volume is left to
 * ChartTrading.
 */
import { Minus, Plus } from "lucide-react";
import { numberProblem, readDecimal } from "@/core/format/decimal";
import { fixed } from "@/core/format/numbers";
import { segmentOf } from "@/core/segments";
import { DecimalInput } from "@/core/ui/fields/DecimalInput";
import type { Side } from "@/core/valuation/positions";
import { MarketPrice } from "../live-prices";
import type { ChartTrading } from "./useChartTrading";

/**
 * The lots after one press on + or −: whole lots for shares, hundredths for the rest, never below one step. A text that
 * is no number stays as it is.
 */
export function steppedLots(lots: string, direction: 1 | -1, type: string): string {
  if (numberProblem(lots)) return lots;
  // A segment that is not entered by quantity, or is unknown, takes the small step.
  const step = segmentOf(type)?.entry === "qty" ? 1 : 0.01;
  // From "0.05", + gives 0.060000000000000005, which fixed turns into "0.06". From "0.01", − would
  // give 0, and the maximum holds it at "0.01". A text that reads as no value counts as 0, so +
  // leads to one step.
  return fixed(Math.max(step, (readDecimal(lots) ?? 0) + direction * step), step < 1 ? 2 : 0);
}

interface OneClickPanelProps {
  trading: ChartTrading;
  onLots: (lots: string) => void;
  symbolId: string;
  type: string;
  digits: number;
}

/** Market orders without a confirmation. */
export function OneClickPanel({ trading, onLots, symbolId, type, digits }: OneClickPanelProps) {
  // While an order is under way both order buttons are disabled, so a second press cannot send
  // another. The volume can still be changed.
  const { lots, isOrdering } = trading;
  const orderButton = (side: Side, colors: string) => (
    <button
      type="button"
      disabled={isOrdering}
      onClick={() => trading.order(side, "market")}
      className={`flex w-[88px] flex-col items-center justify-center leading-tight enabled:hover:brightness-110 disabled:grayscale ${colors}`}
    >
      <span className="font-semibold text-3xs">{side.toUpperCase()}</span>{" "}
      <MarketPrice symbolId={symbolId} side={side} digits={digits} className="font-bold text-dense" />
    </button>
  );
  // The step starts from the text as it stands in the field, so a half-typed number is left to
  // steppedLots to accept or return unchanged.
  const stepButton = (label: string, direction: 1 | -1, Icon: typeof Plus) => (
    <button
      type="button"
      aria-label={label}
      onClick={() => onLots(steppedLots(lots, direction, type))}
      className="grid w-6 shrink-0 place-items-center text-(--chart-sub) hover:bg-(--chart-hover)"
    >
      <Icon className="size-3" />
    </button>
  );
  return (
    <fieldset
      aria-label="One Click Trading"
      className="pointer-events-auto mt-1 flex h-[44px] w-fit min-w-0 max-w-full overflow-hidden rounded-md shadow-md *:-outline-offset-2"
    >
      {orderButton("sell", "bg-(--chart-down) text-(--chart-on-down)")}
      <div className="flex w-[92px] shrink-0 border-(--chart-line) border-y bg-(--chart-panel)">
        {stepButton("Less volume", -1, Minus)}
        <DecimalInput label="Volume" value={lots} onChange={onLots} className="font-semibold text-dense" />
        {stepButton("More volume", 1, Plus)}
      </div>
      {orderButton("buy", "bg-(--chart-up) text-(--chart-on-up)")}
    </fieldset>
  );
}
