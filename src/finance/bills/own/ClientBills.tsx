/*
 * Shows a client their own weekly bills, with totals, a search and a PDF for each bill. The top
 * component loads the data, takes the first account and holds the search, then passes all three to
 * a desktop or a mobile view. Because that state sits above both views, a change of screen width
 * keeps the loaded bills and the query. The desktop view and its empty states are defined here
 * too.
 */
import { ReceiptText } from "lucide-react";
import { useMemo } from "react";
import type { BillAnswer } from "@/core/api/records";
import { useAction } from "@/core/api/useAction";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { DataTable } from "@/core/table/DataTable";
import { ListSearch } from "@/core/table/ListSearch";
import { useSearch } from "@/core/table/useSearch";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { ComesWithData, Page, Toolbar } from "@/core/ui/page/Page";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { MarketDataLoader } from "@/core/ui/states/MarketDataLoader";
import { shownOf } from "../amounts";
import { billKey, billSearchFields, readBillBook, type WeeklyBill } from "../bills";
import { openServerBillPdf } from "../clients/server-bill";
import { BILL_LEVEL, loadTexts } from "../levels";
import { DownloadIconButton } from "../panel/buttons";
import { accountColumn, actionColumn, clientCharges, PROFIT_COLUMN, weekColumn } from "../panel/columns";
import { ClientBillsMobile } from "./ClientBillsMobile";
import { type OwnBillsProps, totalsOf } from "./own-bills";

/**
 * Defined outside the component, so that the function stays the same one from render to render.
 */
const read = (answer: BillAnswer) => readBillBook(answer, BILL_LEVEL.user);
/**
 * One shared empty list stands in while there is no account. A new [] in each render would look
 * like changed data to anything that compares by reference.
 */
const NONE: readonly WeeklyBill[] = [];

/** The client's own weekly bills. */
export default function ClientBills() {
  const load = useLoad("user_bill", {}, { read, texts: loadTexts(BILL_LEVEL.user) });
  useReloadOnEvent(load.reload);
  // Undefined until data has arrived, and also when the answer holds no account; the views tell
  // the two apart through the load.
  const account = load.data?.accounts[0];
  const search = useSearch(account?.bills ?? NONE, billSearchFields);
  const View = useIsNarrow() ? ClientBillsMobile : ClientBillsDesktop;
  return <View load={load} account={account} search={search} />;
}

/**
 * A component of its own because it calls a hook, which the cell callback in columnsOf may not do.
 * Each row thereby has its own busy state, and opening one bill leaves the other buttons alone.
 */
function OpenButton({ bill }: { bill: WeeklyBill }) {
  const [open, busy] = useAction(() => openServerBillPdf(bill, "Something went wrong!"));
  return <DownloadIconButton bill={bill} busy={busy} onClick={() => open()} />;
}

/**
 * The interest setting is passed on to clientCharges, which supplies the columns between the
 * profit and the button.
 */
const columnsOf = (hasInterest: boolean) => [
  weekColumn({ marksCurrent: false }),
  accountColumn(BILL_LEVEL.user, "USER"),
  PROFIT_COLUMN,
  ...clientCharges(hasInterest),
  actionColumn((bill) => <OpenButton bill={bill} />),
];

function ClientBillsDesktop({ load, account, search }: OwnBillsProps) {
  const hasInterest = Boolean(account?.interestFlag);
  // The flag is the sole input, so the columns keep their identity while the user types a search
  // or the bills reload.
  const columns = useMemo(() => columnsOf(hasInterest), [hasInterest]);
  const bills = account?.bills ?? NONE;
  // Also true during the first load, so the cards and the search hold their place before any bill
  // is known. If that load ends without bills, both disappear.
  const hasBills = bills.length > 0 || load.isFirst;
  // Stays undefined without an account, which leaves the count and the line under the heading
  // empty.
  const names = account && `${account.name} (${account.username})`;
  // The cards add up all the account's bills while the table shows the rows that match the search,
  // so typing a query changes the "shown" count but not the totals.
  return (
    <Page
      title="My Billing"
      icon={<ReceiptText />}
      count={names}
      actions={load.isFirst && <span className="text-muted text-xs">Loading...</span>}
    >
      {hasBills && (
        <SummaryCards figures={totalsOf(bills, { label: "Total Commission" })} isKnown={!load.isFirst} />
      )}
      <Toolbar>
        <div className="mr-auto min-w-0">
          <h2 className="font-semibold text-sm">Weekly Bills</h2>
          <p className="truncate text-muted text-xs">{names}</p>
        </div>
        {hasBills && (
          <ComesWithData isWaiting={load.isFirst}>
            <ListSearch list={search} placeholder="Search week / ID..." />
            <span className="text-muted text-xs tabular-nums">
              {shownOf(search.rows.length, bills.length)} bills
            </span>
          </ComesWithData>
        )}
      </Toolbar>
      <DataTable
        label="Weekly Bills"
        className="flex-1 [&_:is(td,th):first-child]:pl-5"
        columns={columns}
        rows={search.rows}
        rowKey={billKey}
        rowHeight={56}
        load={load}
        loading={<MarketDataLoader title="BILLING REPORT" subtitle="Loading bills..." />}
        empty={<NoBills account={account} search={search} />}
      />
    </Page>
  );
}

/**
 * The order of the checks matters: a missing account comes first, as neither the query nor an
 * empty history means anything without one.
 */
function NoBills({ account, search: { query, setQuery } }: Omit<OwnBillsProps, "load">) {
  const icon = <ReceiptText />;
  if (!account)
    return (
      <EmptyState
        icon={icon}
        title="No User Data"
        sub="Could not load billing information for the current user"
      />
    );
  // With no query the list is empty because there are no bills. Past this point a query is set, so
  // the message quotes it and the button empties it to bring the rows back.
  if (!query)
    return (
      <EmptyState icon={icon} title="No Billing Records" sub="No billing history available for this user" />
    );
  return (
    <EmptyState
      icon={icon}
      title="No Matching Bills"
      sub={`No bills match "${query}"`}
      action={
        <Button variant="quiet" onClick={() => setQuery("")}>
          Clear search
        </Button>
      }
    />
  );
}
