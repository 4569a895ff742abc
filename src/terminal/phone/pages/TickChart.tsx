/*
 * Draws the latest bid and ask prices as two lines, from samples gathered while the component is
 * mounted. Each changed quote is added during render, and the oldest samples drop out at the
 * limit. The lines are scaled to the lowest and highest price among the samples.
 */
import { useState } from "react";
import { priceText } from "@/chart";
import type { QuoteTick } from "@/core/channel/quotes";

/**
 * Counts the newest sample too: slice(1 - 120) keeps the last 119, and the new one makes 120.
 */
const MOST_SAMPLES = 120;

type Sample = [bid: number, ask: number];

/** The latest bids and asks. Key it by the symbol. */
export function TickChart({ quote: { Bid, Ask }, digits }: { quote: QuoteTick; digits: number }) {
  // Samples live only in this component, so a remount starts with an empty chart.
  const [samples, setSamples] = useState<readonly Sample[]>([]);
  // The state is set during render, which ends only because of the comparison with this last
  // sample: on the next pass the quote equals it and nothing is added. A quote whose bid or ask is
  // missing or 0 is skipped.
  const last = samples.at(-1);
  if (Bid && Ask && (Bid !== last?.[0] || Ask !== last[1]))
    setSamples([...samples.slice(1 - MOST_SAMPLES), [Bid, Ask]]);
  // One sample makes no line, and x would divide by 0.
  if (samples.length < 2) return null;

  const low = Math.min(...samples.flat());
  const high = Math.max(...samples.flat());
  // The lines end at 270 of the 320 units, which leaves the right edge to the price labels.
  const x = (index: number) => (index / (samples.length - 1)) * 270;
  // SVG counts y downwards, so the highest price lies at 5 and the lowest at 115. With a low of 10
  // and a high of 20, a price of 15 lies at 115 - 0.5 * 110 = 60. When all prices are equal, the
  // divisor 1 avoids 0 / 0.
  const y = (price: number) => 115 - ((price - low) / (high - low || 1)) * 110;
  // side is the index in a Sample: 0 for the bid, 1 for the ask.
  const line = (side: 0 | 1) => samples.map((sample, index) => `${x(index)},${y(sample[side])}`).join(" ");
  return (
    <svg role="img" aria-label="Tick chart" viewBox="0 0 320 120" className="mx-auto w-full max-w-lg">
      <g fill="none" strokeWidth="1.25" strokeLinejoin="round">
        <polyline points={line(1)} className="stroke-buy" />
        <polyline points={line(0)} className="stroke-sell" />
      </g>
      <g fontSize="9" textAnchor="end" className="fill-muted">
        <text x="320" y="10">
          {priceText(high, digits)}
        </text>
        <text x="320" y="117">
          {priceText(low, digits)}
        </text>
      </g>
    </svg>
  );
}
