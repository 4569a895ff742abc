/*
 * Lays out a page with a header and the caller's content, and keeps only whether the date sheet is
 * open. The period itself lives in `load`: the sheet reads it from there, and applied dates go
 * back through `load.show`.
 */
import { CalendarDays } from "lucide-react";
import { type ReactNode, useState } from "react";
import { IconButton } from "../ui/controls/IconButton";
import { DrawerHeader } from "../ui/page/DrawerHeader";
import { StyledPage } from "../ui/page/StyledPage";
import { DateRangePicker } from "./DateRangePicker";
import type { PeriodLoad } from "./usePeriodLoad";

interface PeriodPhonePageProps {
  title: string;
  /**
   * Typed with unknown because the page uses just `period` and `show`, whatever data is loaded.
   */
  load: PeriodLoad<unknown>;
  /** The title of the date sheet. */
  sheetTitle: string;
  applyLabel: string;
  showDrawer?: boolean;
  /** Receives the function that opens the date sheet. */
  children: (chooseDates: () => void) => ReactNode;
}

/** A phone page for a period, with a sheet to change the dates. */
export function PeriodPhonePage({
  title,
  load,
  sheetTitle,
  applyLabel,
  showDrawer,
  children,
}: PeriodPhonePageProps) {
  const [isChoosing, setChoosing] = useState(false);
  // Shared by the header button and the children, so both open the same sheet.
  const chooseDates = () => setChoosing(true);
  return (
    <StyledPage>
      <DrawerHeader
        title={title}
        showDrawer={showDrawer}
        right={
          <IconButton variant="brand" label="Filter dates" onClick={chooseDates}>
            <CalendarDays />
          </IconButton>
        }
      />
      {children(chooseDates)}
      <DateRangePicker
        open={isChoosing}
        onClose={() => setChoosing(false)}
        title={sheetTitle}
        applyLabel={applyLabel}
        {...load.period}
        onApply={(start, end) => {
          // The picker does not close itself on Apply, so the sheet is closed here as well.
          load.show({ start, end });
          setChoosing(false);
        }}
      />
    </StyledPage>
  );
}
