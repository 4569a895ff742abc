/*
 * Shows the same forty entries as a desktop list and as a phone page. Both get one load object
 * from useShownLoad, so dates picked in either appear in both, though the rows stay the same
 * whatever the dates. The column choice goes to the toolbar, which offers it, and to the desktop
 * list, which draws the chosen columns.
 */
import { useState } from "react";
import { formatMoney } from "@/core/format/numbers";
import { week } from "@/core/format/periods";
import { PeriodPhonePage } from "@/core/period/PeriodPhonePage";
import { PeriodToolbar } from "@/core/period/PeriodToolbar";
import { CardList } from "@/core/table/CardList";
import { useColumnChoice } from "@/core/table/ColumnChooser";
import type { Column } from "@/core/table/columns";
import { asMoney } from "@/core/table/columns";
import { DeskList } from "@/core/table/DeskList";
import { Card } from "@/core/ui/display/Card";
import { RowCard } from "@/core/ui/display/RowCard";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { toneOf } from "@/core/ui/tones";

/**
 * One line of the made-up ledger; a negative amount is money going out.
 */
interface Entry {
  id: number;
  /**
   * Already formatted text, day first, so sorting it as a string would not follow the calendar
   * across months.
   */
  day: string;
  text: string;
  amount: number;
}

/**
 * Every third entry from the first is a positive deposit, the others negative settlements. Index 0
 * gives 1250.5 on 01-11-2026 and index 1 gives -1560.5 on 02-11-2026. The day wraps after 28, so
 * index 28 falls on 01-11-2026 again.
 */
const ENTRIES: readonly Entry[] = Array.from({ length: 40 }, (_, index) => ({
  id: index + 1,
  day: `${String((index % 28) + 1).padStart(2, "0")}-11-2026`,
  text: index % 3 ? "Settlement" : "Deposit",
  amount: (index % 3 ? -1 : 1) * (1250.5 + index * 310),
}));

/**
 * value returns the raw number and format turns it into money, which keeps the figure itself
 * available as a number.
 */
const COLUMNS: readonly Column<Entry>[] = [
  { key: "day", title: "Date", width: 120, value: ({ day }) => day },
  { key: "text", title: "Text", value: ({ text }) => text },
  { key: "amount", title: "Amount", align: "right", value: ({ amount }) => amount, format: asMoney },
];

/**
 * Comes to -87,546: the 26 settlements outweigh the 14 deposits. The tone of the figure below
 * follows its sign.
 */
const total = ENTRIES.reduce((sum, { amount }) => sum + amount, 0);
const FIGURES = [
  { label: "Entries", value: ENTRIES.length },
  { label: "Total", value: formatMoney(total), tone: toneOf(total) },
];
/**
 * Days repeat, so the id is the key. Defined outside the component, it stays the same function
 * across renders.
 */
const keyOf = ({ id }: Entry) => id;

/**
 * A load at rest: data present, nothing in progress, and no failure, with its text empty to match.
 */
const ARRIVED = {
  data: ENTRIES,
  asked: {},
  receivedAt: 1,
  isFirst: false,
  isLoading: false,
  isOther: false,
  failure: null,
  problem: "",
  // Does nothing but still returns a promise, so callers can await it.
  reload: async () => {},
};

/** A fake finished load; the dates can be changed, but nothing is requested. */
function useShownLoad() {
  const [period, setPeriod] = useState(week);
  // The chosen period is also reported as the loaded one, so the two can't differ, and show
  // applies new dates at once.
  return { ...ARRIVED, period, setPeriod, show: setPeriod, loaded: period, other: undefined };
}

export default function ListScreens() {
  const load = useShownLoad();
  const choice = useColumnChoice("kit_listColumns", COLUMNS);
  return (
    <div className="grid gap-6">
      <Card title="On wide windows" flush>
        <div className="h-96">
          <DeskList
            label="Entries"
            figures={FIGURES}
            toolbar={
              <PeriodToolbar
                load={load}
                count={`${ENTRIES.length} entries`}
                fetchLabel="Show"
                columns={choice}
                columnsLabel="Columns"
              />
            }
            columns={choice.columns}
            rows={ENTRIES}
            rowKey={keyOf}
            load={load}
          />
        </div>
      </Card>
      <div className="h-[480px] w-full max-w-[360px] overflow-hidden rounded-3xl border border-line">
        <PeriodPhonePage title="Entries" load={load} sheetTitle="Dates" applyLabel="Show">
          {() => (
            <CardList
              rows={ENTRIES}
              rowKey={keyOf}
              load={load}
              loading={null}
              empty={<EmptyState title="No entries" />}
              height={72}
            >
              {({ day, text, amount }) => (
                <RowCard>
                  <div className="flex justify-between text-sm font-semibold">
                    {text} <span className="tabular-nums">{formatMoney(amount)}</span>
                  </div>
                  <p className="text-xs text-muted">{day}</p>
                </RowCard>
              )}
            </CardList>
          )}
        </PeriodPhonePage>
      </div>
    </div>
  );
}
