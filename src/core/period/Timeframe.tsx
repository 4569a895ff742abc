/*
 * Renders a period choice with no state of its own: `period` comes from the parent, and both a
 * preset button and the date inputs hand a new one to the same `onChange`. Which button looks
 * pressed is worked out from `period` on each render.
 */
import { type Period, type Preset, presetOf } from "../format/periods";
import { Button } from "../ui/controls/Button";
import { PeriodInputs } from "./PeriodInputs";

interface TimeframeProps {
  title: string;
  presets: readonly Preset[];
  /** A heading between the presets and the two dates. */
  datesTitle?: string;
  period: Period;
  onChange: (period: Period) => void;
}

const HEADING = "font-semibold text-muted text-sm";

/** The period of a phone's filter sheet: preset buttons over the two dates. */
export function Timeframe({ title, presets, datesTitle, period, onChange }: TimeframeProps) {
  // The buttons compare with `===`, so this must be one of the objects in `presets`; an equal copy
  // would leave every button secondary and unpressed.
  const chosen = presetOf(period, presets);
  return (
    <fieldset className="mb-3 grid min-w-0 gap-2">
      <legend className={`mb-2 ${HEADING}`}>{title}</legend>
      <div className="flex gap-2">
        {presets.map((preset) => (
          <Button
            key={preset.label}
            variant={preset === chosen ? "primary" : "secondary"}
            aria-pressed={preset === chosen}
            onClick={() => onChange(preset.period)}
            className="flex-1 px-2!"
          >
            {preset.label}
          </Button>
        ))}
      </div>
      {datesTitle && <p className={`mt-2 ${HEADING}`}>{datesTitle}</p>}
      <div className="grid grid-cols-2 gap-2 [&_input]:px-2 [&_label]:flex-col [&_label]:items-stretch [&_label]:gap-1">
        <PeriodInputs value={period} onChange={onChange} labels={["Start Date", "End Date"]} />
      </div>
    </fieldset>
  );
}
