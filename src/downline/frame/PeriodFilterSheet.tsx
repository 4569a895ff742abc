import { useState } from "react";
import { LevelFilterSheet } from "@/core/accounts/filter/LevelFilterSheet";
import type { LevelFilter } from "@/core/accounts/filter/model";
import { levelsBelow } from "@/core/accounts/levels";
import { lastDays, type Period, presetOf, week } from "@/core/format/periods";
import { PeriodInputs } from "@/core/period/PeriodInputs";
import type { PeriodLoad } from "@/core/period/usePeriodLoad";
import type { UserRole } from "@/core/roles";
import { Button } from "@/core/ui/controls/Button";
import type { SheetState } from "./StaffPhone";

interface PeriodFilterSheetProps extends SheetState {
  title: string;
  role: UserRole | undefined;
  load: PeriodLoad<unknown>;
  filter: LevelFilter;
  onClear: (() => void) | undefined;
}

/** Level choices take effect at once; the dates only with "Apply & Close". */
export function PeriodFilterSheet({ role, load, onClear, ...sheet }: PeriodFilterSheetProps) {
  const [period, setPeriod] = useState(load.period);
  const apply = () => {
    load.show(period);
    sheet.onClose();
  };
  return (
    <LevelFilterSheet
      {...sheet}
      subtitle="Select timeframe & account"
      firstTab={levelsBelow(role)[0]?.key}
      noMatch="available"
      footer={
        <>
          {onClear && (
            <Button size="large" onClick={onClear}>
              Clear Roles
            </Button>
          )}
          <Button size="large" variant="primary" onClick={apply}>
            Apply &amp; Close
          </Button>
        </>
      }
    >
      <Timeframe period={period} onChange={setPeriod} />
    </LevelFilterSheet>
  );
}

function Timeframe({ period, onChange }: { period: Period; onChange: (period: Period) => void }) {
  const presets = [
    { label: "Today", period: lastDays(0) },
    { label: "This Week", period: week() },
  ];
  const chosen = presetOf(period, presets);
  return (
    <fieldset className="mb-3 grid min-w-0 grid-cols-2 gap-2 [&_input]:px-2 [&_label]:flex-col [&_label]:items-stretch [&_label]:gap-1">
      <legend className="mb-2 font-semibold text-muted text-sm">Timeframe</legend>
      {presets.map((preset) => (
        <Button
          key={preset.label}
          variant={preset === chosen ? "primary" : "secondary"}
          aria-pressed={preset === chosen}
          onClick={() => onChange(preset.period)}
        >
          {preset.label}
        </Button>
      ))}
      <PeriodInputs value={period} onChange={onChange} labels={["Start Date", "End Date"]} />
    </fieldset>
  );
}
