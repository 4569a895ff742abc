/*
 * Shows the engine's readout as text over the chart: title, bar prices, the last values of the
 * indicators, and a notice while candles load. Both components subscribe to the readout store with
 * narrow selectors, so the engine can publish with every paint while React renders only when a
 * selected value differs.
 */
import { useStore } from "zustand";
import type { ChartEngine } from "./engine/engine";
import { indicatorTitle } from "./indicators/catalogue";
import { indicatorLastValues } from "./indicators/compute";
import { priceText } from "./prices";

/** Keeps the words readable over a trade line or its label. */
const BACKING = "-mx-1 bg-(--chart-panel)/90 px-1";

interface LegendProps {
  engine: ChartEngine;
  /** The symbol and the timeframe. */
  title: string;
  description: string;
  digits: number;
  compact: boolean;
}

export function Legend({ engine, title, description, digits, compact }: LegendProps) {
  // The engine replaces this array only when it recomputes the indicators, so its identity is
  // enough to decide on a render.
  const indicators = useStore(engine.readout, (readout) => readout.indicators);
  // Returns finished text and not an array, because strings compare by value: a pointer moving
  // within one bar gives the same text and causes no render.
  const prices = useStore(engine.readout, ({ bar, isPointing }) => {
    // Empty text covers two cases: no candle exists yet, or the compact legend has no mouse or pen
    // over the chart. Touch does not count as pointing.
    if (!bar || (compact && !isPointing)) return "";
    const [open, high, low, close] = [bar.open, bar.high, bar.low, bar.close].map((price) =>
      priceText(price, digits),
    );
    return `O ${open}  H ${high}  L ${low}  C ${close}`;
  });
  return (
    <div className="@container whitespace-pre-wrap text-2xs tabular-nums leading-[17px] [text-shadow:0_0_3px_var(--chart-panel),0_0_3px_var(--chart-panel)]">
      <p className="flex flex-wrap gap-x-2">
        <b className={`font-bold ${BACKING}`}>{title}:</b>
        {description && <span className={`text-(--chart-sub) ${BACKING}`}>{description}</span>}
        {/* Takes no width, or keeps a line of its own, so the one-click buttons never move under the pointer. */}
        <span className="w-0 whitespace-pre @max-lg:basis-full @max-lg:pointer-fine:min-h-[17px] @max-2xs:text-4xs">
          {prices && <span className={BACKING}>{prices}</span>}
        </span>
      </p>
      {indicators.map((indicator) => (
        <p key={indicator.info.id}>
          <span className={BACKING}>
            {indicatorTitle(indicator.info)}{" "}
            <span className="text-(--chart-brand)">{indicatorLastValues(indicator, digits)}</span>
          </span>
        </p>
      ))}
    </div>
  );
}

export function LoadingText({ engine, title }: Pick<LegendProps, "engine" | "title">) {
  if (!useStore(engine.readout, ({ isLoading }) => isLoading)) return null;
  return (
    <p
      role="status"
      className="pointer-events-none absolute inset-0 grid place-items-center text-(--chart-sub) text-xs"
    >
      Loading {title}…
    </p>
  );
}
