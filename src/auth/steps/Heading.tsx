/*
 * Draws what stands above the fields: an optional top row, the title with its subtitle, and the
 * progress through the three steps. The appearance chooses between bars and circles, or neither,
 * while the skin supplies the words. Everything is derived from `step`, so nothing here has to be
 * kept in line when the form moves on.
 */
import { Check } from "lucide-react";
import { cx } from "@/core/ui/cx";
import type { Appearance, StepSkin } from "./skin";
import type { Step } from "./useSteps";

interface HeadingProps {
  appearance: Appearance;
  skin: StepSkin<string>;
  step: Step;
}

/** Title, step text and progress indicator above the fields. */
export function Heading({ appearance, skin: { topRow, title, steps }, step }: HeadingProps) {
  // Steps count from 1 and the tuple from 0, so step 2 reads `steps[1]`. A title on the skin
  // itself wins over the step's own, but the subtitle still comes from the step.
  const view = steps[step - 1];
  return (
    <header className="grid gap-4">
      {topRow && (
        <p className="flex items-center justify-between gap-3 font-semibold text-muted text-xs">
          <span className="flex items-center gap-1.5 text-brand">
            <topRow.icon aria-hidden className="size-4" />
            {topRow.text}
          </span>
          {topRow.seal ?? (
            <span className="flex items-center gap-1.5 whitespace-nowrap">
              <span aria-hidden className="size-1.5 animate-pulse rounded-full bg-brand" />
              STEP {step} OF 3
            </span>
          )}
        </p>
      )}
      {appearance.indicator === "circles" && <Circles step={step} />}
      {(title ?? view?.title) && (
        <div className="grid gap-1">
          <h1 className="font-bold text-xl">{title ?? view?.title}</h1>
          <p className="text-muted text-sm">{view?.subtitle}</p>
        </div>
      )}
      {appearance.indicator === "bars" && <Bars step={step} />}
    </header>
  );
}

const STEPS: readonly Step[] = [1, 2, 3];
const circle = "grid size-7 shrink-0 place-items-center rounded-full font-semibold text-xs transition-colors";
const ahead = "bg-well text-muted";

/**
 * Each number but the first brings the line that leads to it. At step 2 the first shows a tick,
 * the line to 2 and the 2 itself are coloured, and the line to 3 and the 3 stay pale.
 */
function Bars({ step }: { step: Step }) {
  return (
    <ol aria-label={`Step ${step} of 3`} className="flex items-center gap-2">
      {STEPS.map((number) => (
        <li key={number} className={cx("flex items-center gap-2", number > 1 && "flex-1")}>
          {number > 1 && (
            <span
              className={cx(
                "h-0.5 flex-1 rounded transition-colors",
                number <= step ? "bg-brand" : "bg-well",
              )}
            />
          )}
          <span className={cx(circle, number <= step ? "bg-brand text-on-brand" : ahead)}>
            {number < step ? <Check aria-label="done" className="size-4" /> : number}
          </span>
        </li>
      ))}
    </ol>
  );
}

/**
 * The circles are hidden from screen readers because the words "Step 2 of 3" beside them say the
 * same.
 */
function Circles({ step }: { step: Step }) {
  // Unlike in the bars, finished steps have a colour of their own, apart from that of the current
  // one.
  const colour = (number: Step) =>
    number < step ? "bg-buy text-white" : number === step ? "bg-brand text-on-brand" : ahead;
  return (
    <div className="flex items-center gap-2 text-muted text-xs">
      {STEPS.map((number) => (
        <span key={number} aria-hidden className={cx(circle, colour(number))}>
          {number < step ? "✓" : number}
        </span>
      ))}
      <span className="ml-auto font-semibold">Step {step} of 3</span>
    </div>
  );
}
