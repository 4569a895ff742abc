/*
 * Draws how an account's sharing is split, as a bar of coloured segments with the exact
 * percentages listed below it. `barSegments` works out widths, labels and colours from the
 * division, and the list reads the same division directly.
 */
import { cx } from "@/core/ui/cx";
import { Card } from "@/core/ui/display/Card";
import { barSegments, type Division, sharingCaption } from "./division";

const Fact = ({ label, percent }: { label: string; percent: number }) => (
  <span>
    {label}: <strong className="font-semibold text-ink">{percent}%</strong>
  </span>
);

/**
 * Widths are relative to the owner's sharing, not to 100: with a sharing of 40, a broker's 10%
 * fills 25% of the bar and the 30% left fills 75%. The rest has no colour, so its label is muted.
 */
export function ShareBar({ division }: { division: Division }) {
  const { owner, total, givenBelow, free } = division;
  return (
    <Card>
      <div className="flex h-8 overflow-hidden rounded-lg bg-well text-center font-semibold text-xs leading-8">
        {barSegments(division).map(({ key, width, label, title, color }) => (
          <span
            key={key}
            title={title}
            style={{ width: `${width}%`, background: color }}
            className={cx(
              "@container",
              color ? "text-shadow-black/70 text-shadow-sm text-white" : "text-muted",
            )}
          >
            {/* A cut percentage would read as another one; the list below has it. */}
            <span className="block truncate @max-[2.25rem]:text-4xs @max-[1.5rem]:invisible">{label}</span>
          </span>
        ))}
      </div>
      <p className="mt-3 flex flex-wrap gap-x-5 gap-y-1 text-muted text-xs">
        <Fact label={sharingCaption(owner.role)} percent={owner.sharing} />
        <Fact label="Sharing brokers" percent={total} />
        {givenBelow > 0 && <Fact label="Given below (max)" percent={givenBelow} />}
        <Fact label="Free to give" percent={free} />
      </p>
    </Card>
  );
}
