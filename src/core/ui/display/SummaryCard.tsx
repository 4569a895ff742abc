/*
 * Shows figures in a card that follows the brand's `summary` style. The component reads the brand
 * style, `cardStyle` turns it into inline colours, and the text classes then depend on whether the
 * background is solid.
 */
import type { CSSProperties } from "react";
import { type BrandStyle, useBrandStyle } from "../brand-style";
import { cx } from "../cx";
import { TONE_TEXT } from "../tones";
import type { Figure } from "./figures";

function cardStyle({ summary, accent, onAccent, dark, card, line, tint }: BrandStyle): CSSProperties {
  switch (summary) {
    case "solid":
      return { background: accent, color: onAccent };
    case "tint":
      return { background: tint(0.08) };
    case "outline":
      // `borderLeft` has to come after `border`, whose shorthand would otherwise reset the thicker
      // left edge.
      return { background: card, border: `1px solid ${line}`, borderLeft: `4px solid ${accent}` };
    case "gold":
      return { background: dark ? "#0d0b06" : "#fffaf0", border: `1px solid ${tint(0.4)}` };
  }
}

/** The headline figures of a phone screen, two to a row. A long figure widens its cell or takes a row of its own. */
export function SummaryCard({ cells }: { cells: readonly Figure[] }) {
  const style = useBrandStyle();
  // On a solid card the tones are dropped and everything inside a value inherits `onAccent`, as a
  // profit or loss colour could be hard to read on the accent.
  const isSolid = style.summary === "solid";
  // Cells start at 40% of the row and grow: two fit, a third would need 120% and wraps.
  return (
    <dl className="flex flex-wrap gap-x-4 gap-y-3 rounded-2xl p-4" style={cardStyle(style)}>
      {cells.map(({ label, value, tone }) => (
        <div key={label} className="max-w-full flex-[1_1_40%]">
          <dt
            className={cx(
              "w-0 min-w-full truncate text-2xs font-medium tracking-wide uppercase",
              isSolid ? "text-white/95" : "text-muted",
            )}
          >
            {label}
          </dt>
          <dd
            className={cx(
              "truncate text-lg font-bold tabular-nums",
              isSolid ? "**:text-inherit!" : tone && TONE_TEXT[tone],
            )}
          >
            {value}
          </dd>
        </div>
      ))}
    </dl>
  );
}
