import type { ReactNode } from "react";
import { PeriodInputs } from "@/core/period/PeriodInputs";
import { Button } from "@/core/ui/controls/Button";
import { Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { periodText } from "./parts";
import type { SettlementLoad } from "./useSettlement";

export const PeriodFields = ({ load }: { load: SettlementLoad }) => (
  <>
    <div className="grid grow grid-cols-[minmax(0,1fr)_auto_minmax(0,1fr)] items-center gap-1 max-sm:basis-64 max-sm:[&_input]:px-1.5 max-sm:[&_input]:text-dense sm:grow-0 sm:gap-2">
      <PeriodInputs labelsHidden separator="→" value={load.period} onChange={load.setPeriod} />
    </div>
    <Button variant="primary" className="max-sm:grow max-sm:px-3" onClick={() => load.show(load.period)}>
      Apply
    </Button>
  </>
);

/** The date inputs, the period of the figures on screen, and the export buttons as children. */
export const PeriodBar = ({ load, children }: { load: SettlementLoad; children?: ReactNode }) => (
  <Toolbar className="max-sm:[&_button:not([aria-busy])_svg]:hidden">
    <PeriodFields load={load} />
    {load.statement && (
      <p className="font-medium text-dense tabular-nums sm:ml-2">
        <span className="block font-semibold text-3xs text-muted tracking-wide">SETTLEMENT PERIOD</span>
        {periodText(load.statement.period)}
      </p>
    )}
    {children && <ToolbarEnd>{children}</ToolbarEnd>}
  </Toolbar>
);

export const summaryLine = ({ statement }: SettlementLoad, levelWord: string): string =>
  `${statement?.settlement.username ?? ""} ${levelWord} weekly settlement summary`;
