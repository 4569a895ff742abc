import { PeriodInputs } from "@/core/period/PeriodInputs";
import type { PeriodLoad } from "@/core/period/usePeriodLoad";
import { Button } from "@/core/ui/controls/Button";

/** The two dates of a statement and its "Apply" button, for a wrapping row. */
export const PeriodFields = ({ load }: { load: PeriodLoad<unknown> }) => (
  <>
    <div className="grid grow grid-cols-[minmax(0,1fr)_auto_minmax(0,1fr)] items-center gap-1 max-sm:basis-64 max-sm:[&_input]:px-1.5 max-sm:[&_input]:text-dense sm:grow-0 sm:gap-2">
      <PeriodInputs labelsHidden separator="→" value={load.period} onChange={load.setPeriod} />
    </div>
    <Button variant="primary" className="max-sm:grow max-sm:px-3" onClick={() => load.show(load.period)}>
      Apply
    </Button>
  </>
);
