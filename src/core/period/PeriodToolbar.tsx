import { RefreshCw } from "lucide-react";
import type { ReactNode } from "react";
import { formatPeriod, type Period } from "../format/periods";
import { type ColumnChoice, ColumnChooser } from "../table/ColumnChooser";
import { Button } from "../ui/controls/Button";
import { PeriodInputs } from "./PeriodInputs";
import type { PeriodLoad } from "./usePeriodLoad";

interface PeriodToolbarProps {
  load: PeriodLoad<unknown>;
  /** By default an edited date waits for the button. */
  onPeriod?: (period: Period) => void;
  count: ReactNode;
  fetchLabel: string;
  columns: ColumnChoice<never>;
  columnsLabel: string;
}

/** The desktop toolbar of a list for a period. */
export function PeriodToolbar({
  load,
  onPeriod,
  count,
  fetchLabel,
  columns,
  columnsLabel,
}: PeriodToolbarProps) {
  const { period, other, isLoading } = load;
  return (
    <div className="flex shrink-0 flex-wrap items-center justify-end gap-2 border-line border-b bg-card px-4 py-2">
      {/* What comes and goes with the rows takes a second line here, so that the dates stay where they are. */}
      <p className="flex-1 basis-48 text-sm leading-4 font-medium">
        {load.data !== undefined && count}{" "}
        {other && <span className="inline-block text-muted text-xs">of {formatPeriod(other)}</span>}
      </p>
      <div data-tour="period" className="flex flex-wrap items-center gap-2">
        <PeriodInputs value={period} onChange={onPeriod ?? load.setPeriod} />
      </div>
      <Button
        variant="primary"
        icon={<RefreshCw className="size-4" />}
        busy={isLoading}
        onClick={() => load.show(period)}
      >
        {fetchLabel}
      </Button>
      <ColumnChooser choice={columns} label={columnsLabel} />
    </div>
  );
}
