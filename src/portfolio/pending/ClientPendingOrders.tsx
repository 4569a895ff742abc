/*
 * Lists one account's pending orders for a chosen period, as a table on wide screens and as tabbed
 * cards on narrow ones. The default export settles whose orders are wanted and mounts OrdersOf
 * under that account's key. OrdersOf owns the load and the sorting and hands the same values to
 * whichever layout fits, so both draw from one book. A signal, or the window gaining focus, asks
 * again for the period on display.
 */
import { Hourglass } from "lucide-react";
import { useMemo, useState } from "react";
import { LEVEL } from "@/core/accounts/levels";
import { uplineColumns } from "@/core/accounts/upline-columns";
import { useWindowFocus } from "@/core/device/useWindowFocus";
import { presetOf } from "@/core/format/periods";
import { PeriodPhonePage } from "@/core/period/PeriodPhonePage";
import { PeriodToolbar } from "@/core/period/PeriodToolbar";
import { type PeriodLoad, usePeriodLoad } from "@/core/period/usePeriodLoad";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import { CardList } from "@/core/table/CardList";
import { useColumnChoice } from "@/core/table/ColumnChooser";
import { DeskList } from "@/core/table/DeskList";
import { type Sorting, useSorting } from "@/core/table/useSorting";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { ChipTabs } from "@/core/ui/controls/ChipTabs";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { MarketDataLoader } from "@/core/ui/states/MarketDataLoader";
import { PERIOD_TEXTS, usualPeriods } from "../periods";
import { idOf } from "../records";
import { CANCEL, PENDING_COLUMNS } from "./columns";
import { NO_ORDERS, type OrderBook, type OrderState, type PendingOrder, readOrderBook } from "./orders";
import { PendingCard } from "./PendingCard";

interface ClientPendingOrdersProps {
  /** The account whose orders are listed; by default one's own. */
  user_id?: string | number;
  /** The account's role. Above a client's, the orders are those of several clients. */
  type?: number;
}

/**
 * Built once at module level, so the array keeps its identity and the memo in Desk need not list
 * it as a dependency.
 */
const CLIENT_COLUMN = uplineColumns<PendingOrder>([LEVEL.user]);
/**
 * The full set, used for sorting only: the sort key stays resolvable even when its column is
 * hidden by choice or the client column is not shown.
 */
const NAMED_COLUMNS = [...CLIENT_COLUMN, ...PENDING_COLUMNS];

/** The pending orders of an account. Keyed by it, so one account's orders never show under another's name. */
export default function ClientPendingOrders({ user_id, type = UserRole.client }: ClientPendingOrdersProps) {
  const ownId = useSession(({ id }) => id);
  // With ?? instead of ||, an id of 0 counts as given; an omitted id falls back to the session's
  // own.
  const owner = user_id ?? ownId;
  return (
    <OrdersOf
      key={owner}
      owner={owner}
      isOwn={user_id === undefined}
      namesClients={type !== UserRole.client}
    />
  );
}

/**
 * What both layouts draw from. The book is present from the start, as NO_ORDERS stands in before
 * the first answer, while load.data stays undefined until then and so tells "not loaded" from
 * "empty".
 */
interface ViewProps {
  load: PeriodLoad<OrderBook>;
  book: OrderBook;
  sorting: Sorting<PendingOrder>;
  namesClients: boolean;
}

interface OrdersProps {
  owner: string | number;
  /**
   * True only when no user_id was passed; one's own id passed explicitly gives false. On phones it
   * decides whether the page gets its drawer.
   */
  isOwn: boolean;
  namesClients: boolean;
}

function OrdersOf({ owner, isOwn, namesClients }: OrdersProps) {
  const load = usePeriodLoad("load_pending", owner, { read: readOrderBook, texts: PERIOD_TEXTS });
  // Passes the current period back to show, so a refresh keeps the dates the user picked.
  const reload = () => load.show(load.period);
  useSignal("pending_changed", reload);
  useWindowFocus(reload);
  const { data: book = NO_ORDERS } = load;
  // Newest first to begin with. The key must match a column of NAMED_COLUMNS, here the one of the
  // creation time.
  const sorting = useSorting(book.orders, NAMED_COLUMNS, { key: "time", direction: "desc" });
  const view = { load, book, sorting, namesClients };
  // Phone and Desk are different components, so crossing the breakpoint unmounts one and mounts
  // the other: the chosen tab is lost, but the load and the sorting live here and survive.
  return useIsNarrow() ? <Phone {...view} isOwn={isOwn} /> : <Desk {...view} />;
}

function Desk({ load, book, sorting, namesClients }: ViewProps) {
  const isViewOnly = useSession(({ viewOnly }) => viewOnly);
  const isAdmin = useSession(({ role }) => role === UserRole.admin);
  // Only PENDING_COLUMNS are offered for choice, so the client column cannot be hidden by it.
  const choice = useColumnChoice("pending_visibleColumns", PENDING_COLUMNS);
  const columns = useMemo(() => {
    // Compares by reference, which works only while the choice returns the CANCEL object itself.
    const chosen = choice.columns.filter((column) => !isViewOnly || column !== CANCEL);
    return namesClients ? [...CLIENT_COLUMN, ...chosen] : chosen;
  }, [choice.columns, isViewOnly, namesClients]);
  // The staff list shares this stored choice and adds a key that only admins are offered.
  const entries = choice.entries.filter(({ key }) => key !== "actionDelete" || isAdmin);
  // These figures are the backend's totals and can differ from the number of rows; the toolbar's
  // count is taken from the sorted rows instead.
  const { total, limit, stop, counts } = book;
  return (
    <DeskList
      label="Pending orders"
      figures={[
        { label: "Total Pending", value: total },
        { label: "Limit", value: limit },
        { label: "Stop Loss", value: stop },
        { label: "Executed", value: counts.done },
        { label: "Cancelled", value: counts.cancel },
      ]}
      toolbar={
        <PeriodToolbar
          load={load}
          onPeriod={load.show}
          count={`Displaying ${sorting.rows.length} matching matrix nodes`}
          fetchLabel="Fetch Pendings"
          columns={{ ...choice, entries }}
          columnsLabel="Columns Visibility"
        />
      }
      columns={columns}
      rows={book.orders}
      sorting={sorting}
      rowKey={idOf}
      load={load}
      loading={<MarketDataLoader title="PENDING ORDERS" subtitle="Syncing Pending Data..." />}
      empty={<EmptyState title="No active pending items match your structural parameters." />}
    />
  );
}

/**
 * In the order of the tabs. Each state is also a key of the book's counts, and "cancel" collects
 * every status other than 0 and 1, which is why a row of unknown status appears under "Rejected".
 */
const TABS: readonly { state: OrderState; label: string; empty: string }[] = [
  { state: "open", label: "Open", empty: "No open orders" },
  { state: "done", label: "Executed", empty: "No executed orders" },
  { state: "cancel", label: "Rejected", empty: "No rejected orders" },
];

/**
 * Filters the sorted orders by tab. The labels carry the backend's counts only once data is there
 * and load.other is not set: with 3 open orders "Open (3)" is shown, otherwise plain "Open".
 */
function Phone({ load, book, sorting, isOwn, namesClients }: ViewProps & { isOwn: boolean }) {
  const [tab, setTab] = useState<OrderState>("open");
  // Worked out on each render because the presets are relative to today. It only picks the hint of
  // an empty list: another date range is suggested when the period is not one of the usual ones.
  const isUsual = presetOf(load.period, usualPeriods());
  return (
    <PeriodPhonePage
      title="Pending"
      load={load}
      sheetTitle="Order dates"
      applyLabel="Show orders"
      showDrawer={isOwn}
    >
      {() => (
        <>
          <ChipTabs
            items={TABS.map(({ state, label }) => ({
              key: state,
              label: load.data && !load.other ? `${label} (${book.counts[state]})` : label,
              active: state === tab,
              // Switching tabs changes only the filter below and sends no request, since the book
              // holds the orders of all three states.
              onClick: () => setTab(state),
            }))}
          />
          <CardList
            rows={sorting.rows.filter((order) => order.state === tab)}
            rowKey={idOf}
            load={load}
            isOther={load.other !== undefined}
            height={150}
            loading={<MarketDataLoader compact title="PENDING ORDERS" subtitle="Loading pending orders..." />}
            empty={
              <EmptyState
                icon={<Hourglass />}
                title={TABS.find(({ state }) => state === tab)?.empty}
                sub={isUsual ? "Limit and stop orders show here" : "Try another date range"}
              />
            }
          >
            {(order) => <PendingCard order={order} namesClient={namesClients} />}
          </CardList>
        </>
      )}
    </PeriodPhonePage>
  );
}
