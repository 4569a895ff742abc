/*
 * Draws one option as a full-width button, ending in a round mark that shows whether it is chosen.
 * The caller owns the selection. Brand colours arrive as inline styles, while a tone colours the
 * icon tile through classes.
 */
import { Check } from "lucide-react";
import type { ReactNode } from "react";
import { useBrandStyle } from "../brand-style";
import { cx } from "../cx";
import { TONE_TINT, type Tone } from "../tones";

interface OptionRowProps {
  icon?: ReactNode;
  title: ReactNode;
  sub?: ReactNode;
  right?: ReactNode;
  selected: boolean;
  onClick: () => void;
  /**
   * With a tone, the tile's inline brand colours are left out, since they would override the
   * tone's classes.
   */
  tone?: Tone;
}

/** A selectable option with a line of explanation. */
export function OptionRow({ icon, title, sub, right, selected, onClick, tone }: OptionRowProps) {
  // The brand's `icon` is a shape name, renamed because the prop of that name holds the picture.
  // Just `circle` gives a round tile; the other shapes get 10px corners.
  const { icon: shape, accent, accentInk, onAccent, tint, card, line } = useBrandStyle();
  const ring = selected
    ? { background: accent, borderColor: accent, color: onAccent }
    : { borderColor: line };
  // The outline is an inset shadow, which takes no layout space, so going from 1px to 1.5px on
  // selection moves nothing.
  return (
    <button
      type="button"
      aria-pressed={selected}
      onClick={onClick}
      className="flex min-h-14 w-full items-center gap-3 rounded-xl px-3 py-2 text-left"
      style={
        selected
          ? { background: tint(0.07), boxShadow: `inset 0 0 0 1.5px ${accent}` }
          : { background: card, boxShadow: `inset 0 0 0 1px ${line}` }
      }
    >
      {icon && (
        <span
          className={cx(
            "grid size-10 shrink-0 place-items-center [&_svg]:size-5",
            shape === "circle" ? "rounded-full" : "rounded-[10px]",
            tone && TONE_TINT[tone],
          )}
          style={tone ? undefined : { color: accentInk, background: tint(0.12) }}
        >
          {icon}
        </span>
      )}
      <span className="min-w-0 flex-1">
        <span className="block truncate text-sm font-semibold text-ink">{title}</span>
        {sub && <span className="block text-xs text-muted">{sub}</span>}
      </span>
      {right}
      <span className="grid size-5 shrink-0 place-items-center rounded-full border-2" style={ring}>
        {selected && <Check className="size-3" strokeWidth={3.5} />}
      </span>
    </button>
  );
}
