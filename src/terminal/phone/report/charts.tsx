/*
 * Draws the report's three kinds of chart from plain numbers: a ring of two parts, bars around a
 * zero line, and a marker on a horizontal scale. Each scales its input to fixed drawing units or
 * percentages and lets the page set the final width. They hold no state, so the same props give
 * the same picture.
 */
import { clamp, formatMoney } from "@/core/format/numbers";
import { EmptyText } from "../ui/rows";

interface DonutChartProps {
  /** Clockwise from the top: a part in `firstClass`, then one in the sell colour. Without either the first fills the ring. */
  parts: [first: number, second: number];
  firstClass?: string;
  text: string;
  subText: string;
}

/**
 * A pathLength of 100 lets dash lengths be given as percentages. The radius plus half the stroke
 * is 64, which stays inside the 75 units from the centre to the edge.
 */
const RING = { cx: 75, cy: 75, r: 58, fill: "none", strokeWidth: 12, pathLength: 100 };
/** About as many characters as fit inside the ring. */
const ROOMY_TEXT = 10;

/**
 * The whole ring is drawn first and the first part over it, turned by -90 degrees because a
 * circle's outline starts at the right. Texts of more than ten characters shrink in proportion:
 * twenty give a font size of 8 in place of 16.
 */
export function DonutChart({ parts, firstClass = "stroke-(--green)", text, subText }: DonutChartProps) {
  // Losses may come as negative sums; only their size counts for the ring.
  const [first, second] = [Math.abs(parts[0]), Math.abs(parts[1])];
  // Parts of 300 and -100 give 75. A second part of 0 gives 100, which also avoids dividing 0 by 0
  // when both are empty.
  const share = second ? (first / (first + second)) * 100 : 100;
  return (
    <svg
      role="img"
      aria-label={`${subText}: ${text}`}
      viewBox="0 0 150 150"
      className="mx-auto w-full max-w-[150px]"
    >
      <circle {...RING} className={share < 100 ? "stroke-sell" : "stroke-line"} />
      <circle
        {...RING}
        strokeDasharray={`${share} 100`}
        transform="rotate(-90 75 75)"
        className={firstClass}
      />
      <text
        x="75"
        y="74"
        textAnchor="middle"
        fontSize={16 * Math.min(1, ROOMY_TEXT / text.length)}
        className="fill-ink font-bold"
      >
        {text}
      </text>
      <text x="75" y="92" textAnchor="middle" fontSize="10" className="fill-muted">
        {subText}
      </text>
    </svg>
  );
}

const HEIGHT = 150;
/**
 * Gains rise from this line and losses fall from it, each with 75 units of room.
 */
const ZERO = HEIGHT / 2;

interface ReportBarChartProps {
  label: string;
  values: readonly number[];
  /** The first and the last are written under the bars. */
  days: readonly { day: string }[];
}

export function ReportBarChart({ label, values, days }: ReportBarChartProps) {
  if (values.length === 0) return <EmptyText>No closed trades</EmptyText>;
  // Starts at 1, so that a period of zeros does not divide by zero. With a largest value of 100, a
  // gain of 50 rises 34.5 units: half of the 69 left after a margin of 6.
  const largest = values.reduce((most, value) => Math.max(most, Math.abs(value)), 1);
  // The bars get 280 of the 320 units; the rest is for the scale's texts at the right.
  const pitch = 280 / values.length;
  // Ten values have a pitch of 28 and bars of the full 18. From 141 values on the pitch is below
  // 2, so neighbouring bars overlap rather than vanish.
  const width = clamp(pitch - 2, 2, 18);
  // One path per colour: a period can have thousands of deals.
  const bars = (isGain: boolean) =>
    values
      .map((value, index) =>
        value >= 0 === isGain
          ? `M${index * pitch + 2} ${ZERO}v${(-value / largest) * (ZERO - 6)}h${width}V${ZERO}z`
          : "",
      )
      .join("");
  // Both ends of the scale carry the same amount, because gains and losses are drawn to one
  // measure.
  const scale = formatMoney(largest, 0);
  const texts = [
    { key: "top", x: 320, y: 10, text: scale, anchor: "end" },
    { key: "zero", x: 320, y: ZERO + 3, text: "0", anchor: "end" },
    { key: "bottom", x: 320, y: HEIGHT, text: `-${scale}`, anchor: "end" },
    { key: "first", x: 2, y: HEIGHT + 14, text: days[0]?.day, anchor: "start" },
    { key: "last", x: 220, y: HEIGHT + 14, text: days.at(-1)?.day, anchor: "start" },
  ] as const;
  return (
    <svg role="img" aria-label={label} viewBox={`0 0 320 ${HEIGHT + 16}`} className="w-full">
      <path d={`M0 ${ZERO}H284`} className="stroke-line" />
      <path d={bars(true)} opacity="0.85" className="fill-(--green)" />
      <path d={bars(false)} opacity="0.85" className="fill-sell" />
      {texts.map(({ key, x, y, text, anchor }) => (
        <text key={key} x={x} y={y} textAnchor={anchor} fontSize="8" className="fill-muted">
          {text}
        </text>
      ))}
    </svg>
  );
}

interface RangeGaugeProps {
  label: string;
  value: number;
  /** The scale starts at 0. */
  max: number;
  text: string;
}

export function RangeGauge({ label, value, max, text }: RangeGaugeProps) {
  // A value of 3 on a scale to 4 fills 75%. Values beyond the scale stop at its end, though the
  // text still shows them. The maximum must be above zero.
  const filled = `${clamp(value / max, 0, 1) * 100}%`;
  return (
    <figure className="min-w-0 tabular-nums">
      <figcaption className="text-dense">{label}</figcaption>
      {/* Shifted back by its own share, so that the marker stays inside at both ends. */}
      <p
        style={{ left: filled, translate: `-${filled}` }}
        className="relative my-1 w-fit rounded bg-(--orange)/20 px-1.5 font-semibold text-xs"
      >
        {text}
      </p>
      <div className="h-1.5 overflow-hidden rounded-full bg-line">
        <div style={{ width: filled }} className="h-full bg-(--orange)" />
      </div>
      <p className="mt-0.5 flex justify-between text-3xs text-muted">
        <span>0</span>
        <span>{max}</span>
      </p>
    </figure>
  );
}
