/*
 * Lays out the toolbar above a settlement and words its subtitle, both from the same load. The
 * period text waits for a statement, and a falsy child, such as a button left out by a condition,
 * leaves no end section.
 */
import type { ReactNode } from "react";
import { Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { PeriodFields } from "../PeriodFields";
import { periodText } from "./parts";
import type { SettlementLoad } from "./useSettlement";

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

/**
 * Before a statement arrives the name is empty and the rest of the line still stands.
 */
export const summaryLine = ({ statement }: SettlementLoad, levelWord: string): string =>
  `${statement?.settlement.username ?? ""} ${levelWord} weekly settlement summary`;
