/*
 * Shows results in two forms: a line for one day or group, and a summary card with the net, wins,
 * losses and brokerage. Both only format figures that are already summed. The card's look follows
 * the brand style, either filled with the accent colour or outlined with an accent edge.
 */
import { formatMoney, formatSignedMoney, roundTo } from "@/core/format/numbers";
import { counted } from "@/core/format/text";
import { useBrandStyle } from "@/core/ui/brand-style";
import { cx } from "@/core/ui/cx";
import { signTone, TONE_TEXT } from "@/core/ui/tones";
import { signOf } from "./days";
import type { DailyPlSummary } from "./views";

interface ResultLineProps {
  label: string;
  /**
   * Just the fields the line shows, so a single day's record fits as well as a group.
   */
  result: { net: number; trades: number; brokerage: number };
  /** How many days it sums; left out for a single day. */
  days?: number;
}

export function ResultLine({ label, result: { net, trades, brokerage }, days }: ResultLineProps) {
  // Compared with undefined, so a count of 0 would still be printed.
  const span = days === undefined ? "" : ` · ${counted(days, "day")}`;
  return (
    <div className="flex items-center justify-between gap-3">
      <div>
        <p className="font-semibold text-sm">{label}</p>
        <p className="text-muted text-xs">{`${trades} trades${span} · Brokerage ${formatMoney(brokerage, 0)}`}</p>
      </div>
      <p className={cx("shrink-0 font-semibold text-sm tabular-nums", TONE_TEXT[signTone(net)])}>
        {formatSignedMoney(net)}
      </p>
    </div>
  );
}

/** `isKnown` false shows "--": before a load has succeeded, a 0 would look like a real result. */
export function ResultSummary({ summary, isKnown }: { summary: DailyPlSummary; isKnown: boolean }) {
  const { accent, onAccent, card, line, summary: summaryStyle } = useBrandStyle();
  // The headline joins the sign of the rounded net to the digits of its absolute value. A net of
  // -0.4 therefore gets a plus, not a minus before a zero.
  const { title, net, unit, wins, losses, brokerage } = summary;
  // On the solid card the net keeps the `onAccent` colour; gain and loss tones are used only on
  // the outlined one.
  const isSolid = summaryStyle === "solid";
  const caption = cx("text-xs", isSolid ? "text-white/78" : "text-muted");
  const figures = [
    [`Win ${unit}`, wins],
    [`Loss ${unit}`, losses],
    ["Brokerage", formatMoney(brokerage, 0)],
  ];
  const outline = { background: card, border: `1px solid ${line}`, borderLeft: `4px solid ${accent}` };
  return (
    <section
      aria-label="Summary"
      className="rounded-2xl p-4"
      style={isSolid ? { background: accent, color: onAccent } : outline}
    >
      <p className={caption}>Net P&L · {title}</p>
      <p className={cx("font-bold text-3xl tabular-nums", !isSolid && TONE_TEXT[signTone(net)])}>
        {isKnown ? signOf(roundTo(net, 0)) + formatMoney(Math.abs(net), 0) : "--"}
      </p>
      <dl className="mt-3 grid grid-cols-[1fr_1fr_1fr] gap-3">
        {figures.map(([label, value]) => (
          <div key={label}>
            <dt className={caption}>{label}</dt>
            <dd className="font-semibold text-base tabular-nums">{isKnown ? value : "--"}</dd>
          </div>
        ))}
      </dl>
    </section>
  );
}
