/*
 * Adapts the general phone layout to lists that load by period, by supplying the period sheet as
 * its filter sheet. The same adjusted filter and clear action go to both, so the chips and the
 * sheet agree.
 */
import type { ReactNode } from "react";
import { hasLevelChoice } from "@/core/accounts/filter/model";
import type { PeriodLoad } from "@/core/period/usePeriodLoad";
import type { UserRole } from "@/core/roles";
import type { Deal } from "@/portfolio";
import { PeriodFilterSheet } from "./PeriodFilterSheet";
import { StaffPhone } from "./StaffPhone";
import type { PhoneTexts, StaffListProps } from "./types";

export interface PeriodPhoneTexts extends PhoneTexts {
  title: string;
  sheetTitle: string;
}

/**
 * onClear is left out for callers because it is derived below from the level choices.
 */
interface PeriodPhoneProps<Row> extends Omit<StaffListProps<Row>, "onClear"> {
  texts: PeriodPhoneTexts;
  role: UserRole | undefined;
  load: PeriodLoad<unknown>;
  summary: ReactNode;
}

/** The phone layout of a list for a period. Here a level choice keeps the lower ones, and clearing keeps the search. */
export function PeriodPhone<Row extends Deal>({ role, ...props }: PeriodPhoneProps<Row>) {
  const { texts, load } = props;
  const filter = { ...props.filter, keepLower: true };
  // Undefined while no level is chosen. StaffPhone reads its presence as "a filter is active", so
  // an ever-present function would keep the button highlighted and the chips visible.
  const onClear = hasLevelChoice(filter.choices) ? filter.clear : undefined;
  return (
    <StaffPhone
      {...props}
      title={texts.title}
      filter={filter}
      onClear={onClear}
      filterSheet={(sheet) => (
        <PeriodFilterSheet
          {...sheet}
          title={texts.sheetTitle}
          role={role}
          load={load}
          filter={filter}
          onClear={onClear}
        />
      )}
    />
  );
}
