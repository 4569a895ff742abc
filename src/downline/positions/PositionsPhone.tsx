/*
 * Lays out the list of open positions for phones on top of the shared staff phone frame. The
 * screen passes in the load, the list, the filter and the computed quantities; this layout adds
 * the total as title, the summary, the batch button, the cards and the filter sheet. The amounts
 * in the title and on the cards read from the same tally, while the counts come from the shown
 * rows. The filter sheet wraps the handlers it is given, so that choosing or clearing also closes
 * it.
 */
import { LevelFilterSheet } from "@/core/accounts/filter/LevelFilterSheet";
import type { LevelFilter } from "@/core/accounts/filter/model";
import { LEVEL, levelsBelow } from "@/core/accounts/levels";
import { text } from "@/core/read";
import type { UserRole } from "@/core/roles";
import { Button } from "@/core/ui/controls/Button";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { MarketDataLoader } from "@/core/ui/states/MarketDataLoader";
import type { Tally } from "@/core/valuation/tally";
import type { Position } from "@/portfolio";
import { type SheetState, StaffPhone, SummaryLine } from "../frame/StaffPhone";
import type { PhoneTexts, StaffListProps } from "../frame/types";
import { BatchSquareOff } from "./BatchSquareOff";
import { PositionCard } from "./cards";
import { phoneFigures, TotalPnl } from "./figures";
import type { Quantities } from "./quantities";

const TEXTS: PhoneTexts = {
  heading: "All Positions",
  filterLabel: "Filter Positions",
  loading: <MarketDataLoader compact title="POSITIONS" subtitle="Loading positions..." />,
  empty: "No open positions matching filters",
};

const CHIP_LEVELS = [LEVEL.master, LEVEL.broker, LEVEL.user];

/**
 * The "card" property is left out of what the caller passes, because this layout supplies its own.
 */
interface PositionsPhoneProps extends Omit<StaffListProps<Position>, "card"> {
  role: UserRole | undefined;
  tally: Tally;
  booked: number;
  quantities: Quantities;
}

export function PositionsPhone({ role, tally, booked, quantities, ...state }: PositionsPhoneProps) {
  // These are read here as well, but the whole state is still spread into StaffPhone below.
  const { load, list, filter, onClear } = state;
  const { buy, sell } = quantities;
  // Missing data is not the same as an empty list. Without data the title is "--" and the line of
  // counts is hidden; an answer with no positions counts as known and shows 0.
  const isKnown = load.data !== undefined;
  return (
    <StaffPhone
      {...state}
      texts={TEXTS}
      title={isKnown ? <TotalPnl tally={tally} /> : "--"}
      summary={
        <>
          {/* Lakhs fit in one row, so that a live amount does not move the list when it grows by a digit. */}
          <div className="shrink-0 [&>dl>div]:basis-0 [&>dl>div+div]:px-2 [&_dd]:text-dense">
            <SummaryCards figures={phoneFigures(tally, booked, quantities)} isKnown={isKnown} />
          </div>
          {isKnown && (
            <SummaryLine>
              <span>
                Positions: <b className="text-ink">{list.rows.length}</b>
              </span>
              <span>
                Buy: <b className="text-buy">{`${buy.count} (${text(buy.qty)})`}</b> | Sell:{" "}
                <b className="text-sell">{`${sell.count} (${text(sell.qty)})`}</b>
              </span>
            </SummaryLine>
          )}
        </>
      }
      chipLevels={CHIP_LEVELS}
      listAction={<BatchSquareOff positions={list.rows} tally={tally} />}
      card={(position) => <PositionCard position={position} tally={tally} />}
      filterSheet={(sheet) => <FilterSheet {...sheet} role={role} filter={filter} onClear={onClear} />}
    />
  );
}

interface FilterSheetProps extends SheetState {
  role: UserRole | undefined;
  filter: LevelFilter;
  onClear: (() => void) | undefined;
}

/** Every choice loads, so the sheet closes with it. */
function FilterSheet({ role, filter, onClear, ...sheet }: FilterSheetProps) {
  // The sheet opens on the master tab when that level is below the viewer's role, otherwise on the
  // first level below it. With no level below, firstTab is undefined.
  const below = levelsBelow(role);
  // Wraps the handler of the filter: the choice is passed on first, then the sheet closes. The
  // spread of the filter must come before this handler in the props, or the original one would
  // win.
  const onChange: LevelFilter["onChange"] = (choices, changed) => {
    filter.onChange(choices, changed);
    sheet.onClose();
  };
  // The button for this is drawn only when onClear exists; the optional call satisfies the type,
  // which allows it to be undefined.
  const clear = () => {
    onClear?.();
    sheet.onClose();
  };
  return (
    <LevelFilterSheet
      {...sheet}
      filter={{ ...filter, onChange }}
      title="Filter Positions"
      subtitle="Select account to filter positions"
      firstTab={below.includes(LEVEL.master) ? "master" : below[0]?.key}
      footer={
        <>
          {onClear && (
            <Button size="large" onClick={clear}>
              Clear Filter
            </Button>
          )}
          <Button size="large" variant="primary" onClick={sheet.onClose}>
            Done
          </Button>
        </>
      }
    />
  );
}
