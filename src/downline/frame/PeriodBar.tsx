import { RefreshCw } from "lucide-react";
import type { ReactNode } from "react";
import { formatPeriod } from "@/core/format/periods";
import { PeriodInputs } from "@/core/period/PeriodInputs";
import type { PeriodLoad } from "@/core/period/usePeriodLoad";
import { Button } from "@/core/ui/controls/Button";
import { Toolbar, ToolbarEnd } from "@/core/ui/page/Page";

interface PeriodBarProps {
  load: PeriodLoad<unknown>;
  fetchLabel?: string;
  onReset?: () => void;
  /** Shown at the right. */
  children: ReactNode;
}

export function PeriodBar({ load, fetchLabel = "Fetch Data", onReset, children }: PeriodBarProps) {
  const { period, other, isLoading } = load;
  return (
    <Toolbar>
      <PeriodInputs value={period} onChange={load.setPeriod} />
      <Button
        variant="primary"
        icon={<RefreshCw className="size-4" />}
        busy={isLoading}
        onClick={() => load.show(period)}
      >
        {fetchLabel}
      </Button>
      {onReset && <Button onClick={onReset}>Reset</Button>}
      {other && !isLoading && <span className="text-muted text-xs">Showing {formatPeriod(other)}</span>}
      <ToolbarEnd>{children}</ToolbarEnd>
    </Toolbar>
  );
}
