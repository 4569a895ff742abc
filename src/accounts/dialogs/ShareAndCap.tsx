/*
 * Shows a share and its cap side by side in one line of small print, each as a label followed by
 * its number and a percent sign.
 */
import { text } from "@/core/read";

type Percentage = readonly [label: string, percent: number];

const Figure = ({ of: [label, percent] }: { of: Percentage }) => (
  <span>
    {label}: <strong className="font-semibold text-ink tabular-nums">{text(percent)}%</strong>
  </span>
);

export const ShareAndCap = ({ share, cap }: { share: Percentage; cap: Percentage }) => (
  <p className="flex justify-between gap-3 rounded-lg bg-well px-3 py-2 text-muted text-xs">
    <Figure of={share} />
    <Figure of={cap} />
  </p>
);
