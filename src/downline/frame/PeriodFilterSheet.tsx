/*
 * Combines level filters with a choice of dates in one sheet. The dates are held as a draft here
 * and reach the loader on apply, whereas the level filter is passed straight through.
 */
import { useState } from "react";
import { LevelFilterSheet } from "@/core/accounts/filter/LevelFilterSheet";
import type { LevelFilter } from "@/core/accounts/filter/model";
import { levelsBelow } from "@/core/accounts/levels";
import { lastDays, type Period, week } from "@/core/format/periods";
import { Timeframe } from "@/core/period/Timeframe";
import type { PeriodLoad } from "@/core/period/usePeriodLoad";
import type { UserRole } from "@/core/roles";
import { SheetFooter } from "./controls";
import type { SheetState } from "./StaffPhone";

interface PeriodFilterSheetProps extends SheetState {
  title: string;
  role: UserRole | undefined;
  load: PeriodLoad<unknown>;
  filter: LevelFilter;
  onClear: (() => void) | undefined;
}

/**
 * A function, so that "Today" is worked out at each render and does not go stale in a page left
 * open overnight.
 */
const presets = () => [
  { label: "Today", period: lastDays(0) },
  { label: "This Week", period: week() },
];

/** Level choices take effect at once; the dates only with "Apply & Close". */
export function PeriodFilterSheet({ role, load, onClear, ...sheet }: PeriodFilterSheetProps) {
  // Undefined means untouched: the sheet then follows load.period, even when that changes
  // elsewhere.
  const [edited, setEdited] = useState<Period>();
  const period = edited ?? load.period;
  // Applying without an edit loads the current period again. Dropping the draft afterwards lets
  // the sheet follow the loader once more.
  const apply = () => {
    load.show(period);
    setEdited(undefined);
    sheet.onClose();
  };
  return (
    <LevelFilterSheet
      {...sheet}
      subtitle="Select timeframe & account"
      firstTab={levelsBelow(role)[0]?.key}
      noMatch="available"
      footer={<SheetFooter clearLabel="Clear Roles" onClear={onClear} onApply={apply} />}
    >
      <Timeframe title="Timeframe" presets={presets()} period={period} onChange={setEdited} />
    </LevelFilterSheet>
  );
}
