/*
 * Loads the clients of a period and shows them as a searchable, sortable list under a set of
 * totals. The loaded rows are sorted, then searched, then numbered, and the result goes to the
 * list as table rows or, on narrow screens, as cards. The totals take the loaded rows before the
 * search, so typing a name changes the list and the user count but not the summary cards. The
 * period belongs to `load`, which the date controls edit directly; the sort order is held here and
 * shared by the menu, the arrow button and the list.
 */
import { Users } from "lucide-react";
import { useMemo, useState } from "react";
import { formatAmount, formatSignedMoney } from "@/core/format/numbers";
import { formatPeriod, weekFromMonday } from "@/core/format/periods";
import { usePeriodLoad } from "@/core/period/usePeriodLoad";
import { useSession } from "@/core/session/session";
import { type Sort, sortRows } from "@/core/table/columns";
import { ListSearch } from "@/core/table/ListSearch";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { useSearch } from "@/core/table/useSearch";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { Select } from "@/core/ui/fields/Select";
import { Page, Toolbar } from "@/core/ui/page/Page";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { MarketDataLoader } from "@/core/ui/states/MarketDataLoader";
import { Spinner } from "@/core/ui/states/Spinner";
import { signTone } from "@/core/ui/tones";
import { DateInputs, DateSheet } from "./dates";
import { COLUMNS, type PlacedRow, SORTS, UserReportCard } from "./rows";
import { readUserReport, reportTotals, type UserReportRow } from "./user-report";

/**
 * Typed `never`, it can stand in for a list of any row type, and it is the same array on every
 * render.
 */
const NO_ROWS: readonly never[] = [];
/**
 * The search looks at the username alone, not at the id shown on the card.
 */
const searchFields = ({ username }: UserReportRow) => [username];
/**
 * A row without an id is keyed by its place, so its key changes when sorting or searching moves
 * it. The word in front keeps place 3 apart from an id "3".
 */
const rowKey = ({ id, place }: PlacedRow) => id || `place ${place}`;

/** The clients' deposits, results and commission over a period. */
export default function UserReport() {
  const isNarrow = useIsNarrow();
  const id = useSession((session) => session.id);
  // `weekFromMonday` is handed over as a function, not called here. The Reset buttons in the date
  // controls call it again, so they return to the same kind of period.
  const load = usePeriodLoad("load_user_report", id, {
    read: readUserReport,
    texts: { refused: "Failed to load user report" },
    initial: weekFromMonday,
    reloadOnNotices: false,
  });
  // During any load the list gets no rows and is told that this is a first load, so a reload does
  // not leave the old period's rows in it. `Totals` still gets `data` as it stands.
  const { data, loaded, isLoading } = load;
  const [sort, setSort] = useState<Sort>({ key: "username", direction: "asc" });
  // Sorting comes before searching, so typing in the search box reuses the sorted list. Before the
  // first answer `data` is undefined and an empty list is sorted.
  const sorted = useMemo(() => sortRows<UserReportRow>(data ?? NO_ROWS, SORTS, sort), [data, sort]);
  const search = useSearch(sorted, searchFields);
  // Numbered last, so that places run from 1 without gaps: a client who is seventh in the full
  // list shows as 1 when found alone. The rows are copied, which leaves the loaded ones unchanged.
  const rows = useMemo(() => search.rows.map((row, index) => ({ ...row, place: index + 1 })), [search.rows]);
  // Keeps the direction: going from name to P&L while descending stays descending. The arrow
  // button changes the direction and keeps the key.
  const sortBy = (key: string) => setSort({ ...sort, key });

  return (
    <Page
      title="User Report"
      subtitle={loaded && formatPeriod(loaded)}
      count={data && !isNarrow ? `${rows.length} users` : undefined}
      actions={isNarrow ? <DateSheet load={load} /> : isLoading && <Spinner label="Loading" />}
    >
      <Totals rows={data} commissionLabel={isNarrow ? "Commission" : "Total Commission"} />
      <Toolbar>
        {!isNarrow && <DateInputs load={load} />}
        <div className="flex min-w-0 flex-1 basis-96 flex-wrap gap-2 max-sm:*:first:basis-full xl:justify-end">
          <ListSearch list={search} placeholder={isNarrow ? "Search username..." : "Search user..."} />
          <Select
            label="Sort by"
            labelHidden
            className="w-44 max-sm:flex-1"
            value={sort.key}
            onChange={sortBy}
            options={SORTS.map(({ key, title }) => ({
              value: key,
              label: isNarrow ? title : `Sort by ${title}`,
            }))}
          />
          <Button
            aria-label={sort.direction === "asc" ? "Sort descending" : "Sort ascending"}
            className="w-10 px-0!"
            onClick={() => setSort({ ...sort, direction: sort.direction === "asc" ? "desc" : "asc" })}
          >
            {sort.direction === "asc" ? "↑" : "↓"}
          </Button>
        </div>
      </Toolbar>
      <ResponsiveList
        label="User Report"
        list={{ ...search, rows: isLoading ? NO_ROWS : rows, columns: COLUMNS, sort, sortBy }}
        rowKey={rowKey}
        load={{ ...load, isFirst: load.isFirst || isLoading }}
        cardsBelow="lg"
        card={(row) => <UserReportCard row={row} />}
        cardHeight={140}
        loading={
          <MarketDataLoader
            compact={isNarrow}
            title="USER REPORT"
            subtitle={isNarrow ? "Loading user report..." : "Loading users..."}
          />
        }
        empty={
          <EmptyState
            icon={<Users />}
            title="No users found"
            sub={!isNarrow && "Try adjusting the date range or search term"}
          />
        }
      />
    </Page>
  );
}

/**
 * `rows` is undefined until there is data. The sums are then zeros over an empty list, and
 * `isKnown` tells the cards not to take them as real figures.
 */
function Totals({ rows, commissionLabel }: { rows?: readonly UserReportRow[]; commissionLabel: string }) {
  const totals = useMemo(() => reportTotals(rows ?? NO_ROWS), [rows]);
  return (
    <SummaryCards
      isKnown={rows !== undefined}
      figures={[
        { label: "Total Users", value: totals.users },
        {
          label: "Total P&L",
          value: formatSignedMoney(totals.profit),
          tone: signTone(totals.profit),
        },
        { label: "Total Deposit", value: formatAmount(totals.deposit) },
        { label: commissionLabel, value: formatAmount(totals.commission) },
        { label: "Active Users", value: totals.active, tone: "buy" },
        { label: "Profitable", value: totals.profitable, tone: "buy" },
      ]}
    />
  );
}
