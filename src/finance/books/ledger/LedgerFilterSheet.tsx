/*
 * Offers quick filters and a custom date range in a bottom sheet. Choosing an option only marks it
 * here; the parent learns of it when Apply is pressed and then decides whether to narrow the
 * loaded entries or to load again. Edited dates go to the parent at once, because the period lives
 * there.
 */
import { useState } from "react";
import { formatDay, type Period, pastSevenDays } from "@/core/format/periods";
import { BottomSheet } from "@/core/overlay/BottomSheet";
import { DayField } from "@/core/period/DateRangePicker";
import { Button } from "@/core/ui/controls/Button";
import { OptionRow } from "@/core/ui/controls/OptionRow";
import { cx } from "@/core/ui/cx";
import type { QuickFilter } from "./ledger";

export type FilterOption = QuickFilter | "custom";

interface LedgerFilterSheetProps {
  open: boolean;
  onClose: () => void;
  period: Period;
  onPeriod: (period: Period) => void;
  onApply: (option: FilterOption) => void;
}

export function LedgerFilterSheet({ open, onClose, period, onPeriod, onApply }: LedgerFilterSheetProps) {
  const [option, setOption] = useState<FilterOption>("all");
  // These days serve the labels only. Apply sends the option's name, and the filter works out its
  // own limits.
  const { start, end } = pastSevenDays();
  const options: [QuickFilter, string][] = [
    ["all", "All Statement Entries"],
    ["today", `Today (${formatDay(end)})`],
    ["week", `Past 7 Days (${formatDay(start, "DD MMM")} - ${formatDay(end, "DD MMM")})`],
  ];
  // Changes one day and leaves the other as it is. The custom range must be marked as well:
  // otherwise Apply would send the earlier choice, say "today", and the edited dates would not be
  // loaded.
  const editPeriod = (change: Partial<Period>) => {
    onPeriod({ ...period, ...change });
    setOption("custom");
  };
  return (
    <BottomSheet
      open={open}
      onClose={onClose}
      title="Filter Ledger Statement"
      subtitle="Select date range to filter ledger entries"
      footer={
        <Button size="large" variant="primary" onClick={() => onApply(option)}>
          Apply Filter
        </Button>
      }
    >
      <div className="grid grid-cols-1 gap-2">
        {options.map(([value, title]) => (
          <OptionRow key={value} title={title} selected={value === option} onClick={() => setOption(value)} />
        ))}
        <div
          className={cx(
            "grid gap-3 rounded-xl border p-3 min-[360px]:grid-cols-2",
            option === "custom" ? "border-brand" : "border-line",
          )}
        >
          <h3 className="col-span-full font-semibold text-sm">Custom Date Range</h3>
          <DayField label="Start Date" value={period.start} onChange={(day) => editPeriod({ start: day })} />
          <DayField label="End Date" value={period.end} onChange={(day) => editPeriod({ end: day })} />
        </div>
      </div>
    </BottomSheet>
  );
}
