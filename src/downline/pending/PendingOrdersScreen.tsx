/*
 * Loads the orders below the viewer for a period and shows them as a desk or, in the phone layout,
 * as a page of cards. One load, one level choice and one list feed both layouts through `state`,
 * so filters and search work alike in them. The pending signal and the downline events repeat the
 * current load. Stored columns and the clearing of filters are used by the desk alone.
 */
import { hasLevelChoice } from "@/core/accounts/filter/model";
import { useReloadOnDownlineEvent } from "@/core/channel/useReloadOnEvent";
import { week } from "@/core/format/periods";
import { usePeriodLoad } from "@/core/period/usePeriodLoad";
import { UserRole } from "@/core/roles";
import { useSignal } from "@/core/signals";
import { ColumnChooser } from "@/core/table/ColumnChooser";
import { toast } from "@/core/toast";
import { useIsPhoneLayout } from "@/core/ui/breakpoints";
import type { Figure } from "@/core/ui/display/figures";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { Loading } from "@/core/ui/states/Loading";
import { NO_ORDERS, type OrderBook, PERIOD_TEXTS, readOrderBook } from "@/portfolio";
import { PeriodBar } from "../frame/PeriodBar";
import { PeriodPhone, type PeriodPhoneTexts } from "../frame/PeriodPhone";
import { StaffDesk } from "../frame/StaffDesk";
import type { DeskTexts } from "../frame/types";
import { BOOK_FILTER, useLevelChoice } from "../frame/useLevelChoice";
import { useStaffList, withoutFormer } from "../frame/useStaffList";
import { useStoredColumns } from "../frame/useStoredColumns";
import { useViewer } from "../frame/viewer";
import { showsClientIn } from "../shown-clients";
import { CompactOrderCard, PendingOrderCard } from "./cards";
import { STAFF_PENDING_COLUMNS, searchOrder } from "./columns";

const DESK: DeskTexts = {
  // The count is joined on without a space, so it has to bring its own separator.
  title: (count) => `PENDING ORDERS${count}`,
  badge: "⏳ Pending: ",
  label: "Pending orders",
  loading: <Loading text="Fetching pending orders..." />,
  empty: "No pending orders match your current parameters",
};

const PHONE: PeriodPhoneTexts = {
  title: "Pending Orders",
  heading: "Pending Orders",
  filterLabel: "Filter Orders",
  sheetTitle: "Filter Pending",
  loading: <Loading text="Loading pending orders..." />,
  empty: "No pending orders matching filters",
};

/**
 * A `total` of 0 gives way to the number of listed rows: 0 with 12 rows shows 12. The remaining
 * figures come from the book and do not follow the filters.
 */
const phoneFigures = ({ total, counts, limit, stop }: OrderBook, shown: number): Figure[] => [
  { label: "PENDING :", value: total || shown },
  { label: "EXECUTED :", value: counts.done, tone: "buy" },
  { label: "REJECTED :", value: counts.cancel, tone: "sell" },
  { label: "LIMIT / SL :", value: `Limit: ${limit} / SL: ${stop}` },
];

/** The limit and stop-loss orders below the viewer. */
export default function PendingOrdersScreen() {
  const { accountId, role } = useViewer();
  const isPhone = useIsPhoneLayout();
  // Reloading on notices is switched off, and the signal and the downline events below trigger the
  // reloads instead.
  const last = usePeriodLoad("load_pending", accountId, {
    read: readOrderBook,
    texts: PERIOD_TEXTS,
    reloadOnNotices: false,
  });
  const load = withoutFormer(last);
  useSignal("pending_changed", load.reload);
  const book = load.data ?? NO_ORDERS;
  // The test is made from the orders of the present render, so after each load it goes by the
  // clients then in the book.
  useReloadOnDownlineEvent(load.reload, showsClientIn(book.orders));
  const choice = useLevelChoice(role);
  const list = useStaffList(book.orders, {
    columns: STAFF_PENDING_COLUMNS,
    role,
    choices: choice.choices,
    search: searchOrder,
    sort: { key: "time", direction: "desc" },
  });
  const canDelete = role === UserRole.admin;
  const stored = useStoredColumns("pending_visibleColumns", STAFF_PENDING_COLUMNS, list.columns, {
    actionDelete: canDelete,
  });
  // The filter takes its rows from `last`, before `withoutFormer`, while the list and the figures
  // use the result of that step.
  const state = { load, list, filter: { ...choice, ...BOOK_FILTER, rows: (last.data ?? NO_ORDERS).orders } };

  // Every hook of this component runs above this return. One placed below it would be skipped on
  // phones, and React would fail when the layout switches.
  if (isPhone) {
    return (
      <PeriodPhone
        {...state}
        texts={PHONE}
        role={role}
        summary={
          <SummaryCards figures={phoneFigures(book, list.rows.length)} isKnown={load.data !== undefined} />
        }
        card={(order) => <PendingOrderCard order={order} />}
      />
    );
  }

  // Level choice, search text and period are three separate states, so each is reset by itself.
  // `week()` is called at the click and thus gives the range as of that moment. The desk offers
  // this while a query or a level choice is set; a changed period alone does not bring it up.
  const clear = () => {
    choice.clear();
    list.setQuery("");
    load.show(week());
    toast.success("Filters cleared and default range restored.");
  };
  // For an admin the second test holds for every key, so nothing is dropped. For other roles the
  // delete column disappears from the chooser, and they cannot switch it on there.
  const entries = stored.entries.filter(({ key }) => key !== "actionDelete" || canDelete);
  return (
    <StaffDesk
      {...state}
      texts={DESK}
      columns={stored.columns}
      onClear={list.query || hasLevelChoice(choice.choices) ? clear : undefined}
      card={(order) => <CompactOrderCard order={order} />}
    >
      <PeriodBar load={load}>
        <span className="max-sm:hidden">
          <ColumnChooser choice={{ ...stored, entries }} />
        </span>
      </PeriodBar>
    </StaffDesk>
  );
}
