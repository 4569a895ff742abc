import { formatTrimmed } from "@/core/format/numbers";
import { today } from "@/core/format/periods";
import type { Tone } from "@/core/ui/tones";

interface Day {
  day: string;
  net: number;
}

/** Today's result, by the device's date. */
export function todayLine(days: readonly Day[]): { text: string; tone: Tone } {
  const last = days.at(-1);
  const net = last?.day === today() ? last.net : 0;
  if (net === 0) return { text: "No trades today", tone: "neutral" };
  const amount = formatTrimmed(Math.abs(net));
  return net > 0 ? { text: `▲ +${amount} today`, tone: "buy" } : { text: `▼ ${amount} today`, tone: "sell" };
}

/** The running result of the last 30 days as points in a 120 by 56 box; none for fewer than two days. */
export function sparklinePoints(days: readonly Day[]): [x: number, y: number][] {
  let sum = 0;
  const sums = days.slice(-30).map(({ net }) => {
    sum += net;
    return sum;
  });
  if (sums.length < 2) return [];
  const low = Math.min(0, ...sums);
  const span = Math.max(0, ...sums) - low || 1;
  return sums.map((value, index) => [
    (index / (sums.length - 1)) * 118 + 1,
    54 - ((value - low) / span) * 48,
  ]);
}
