/*
 * Lets the user pick a period and load it, with room for further controls at the end. Edits go to
 * the load's own period, and the fetch button then asks for exactly that period.
 */
import { RefreshCw } from "lucide-react";
import type { ReactNode } from "react";
import { formatPeriod } from "@/core/format/periods";
import { PeriodInputs } from "@/core/period/PeriodInputs";
import type { PeriodLoad } from "@/core/period/usePeriodLoad";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { Toolbar } from "@/core/ui/page/Page";

interface PeriodBarProps {
  load: PeriodLoad<unknown>;
  fetchLabel?: string;
  onReset?: () => void;
  /** Shown at the right. */
  children: ReactNode;
}

/**
 * Without onReset the fetch button spans both columns of the phone grid; with it, the two buttons
 * share the row.
 */
export function PeriodBar({ load, fetchLabel = "Fetch Data", onReset, children }: PeriodBarProps) {
  // When `other` is set, its period is spelled out, so the user can tell the dates shown from
  // those in the inputs.
  const { period, other, isLoading } = load;
  return (
    <Toolbar className="max-sm:grid max-sm:grid-cols-2 max-sm:[&>label]:flex-col max-sm:[&>label]:items-stretch max-sm:[&>label]:gap-1 max-sm:[&_input]:px-2">
      <PeriodInputs value={period} onChange={load.setPeriod} />
      <Button
        variant="primary"
        className={onReset ? undefined : "col-span-2"}
        // It takes a press at any time, since the list also loads by itself.
        icon={<RefreshCw className={cx("size-4", isLoading && "animate-spin")} />}
        onClick={() => load.show(period)}
      >
        {fetchLabel}
      </Button>
      {onReset && <Button onClick={onReset}>Reset</Button>}
      {other && <span className="col-span-2 text-muted text-xs">Showing {formatPeriod(other)}</span>}
      <div className="col-span-2 flex flex-wrap items-center gap-2 sm:ml-auto">{children}</div>
    </Toolbar>
  );
}
