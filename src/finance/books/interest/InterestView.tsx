/*
 * Loads one account's interest postings for a period and shows them as totals, a list and exports.
 * The period load drives the screen: readInterest turns the answer into a statement, whose entries
 * fill the list and whose totals fill the cards. The exports get that same statement with the
 * account's name and the loaded period added. The caller supplies the frame and, where the account
 * can be chosen, a picker along with the load behind it.
 */
import type { ComponentType, ReactNode } from "react";
import type { Load } from "@/core/api/useLoad";
import { ExportButton, ExportButtons } from "@/core/documents/ExportButtons";
import { formatPeriod } from "@/core/format/periods";
import { usePeriodLoad } from "@/core/period/usePeriodLoad";
import { keyOf } from "@/core/table/keyed";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { useList } from "@/core/table/useList";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { Badge } from "@/core/ui/display/Badge";
import { Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { Loading } from "@/core/ui/states/Loading";
import { PeriodFields } from "../../PeriodFields";
import type { TabPageProps } from "../../TabPage";
import type { BookAccount } from "../account";
import { BookFrame } from "../BookFrame";
import { exportInterestExcel, exportInterestPdf } from "./documents";
import { chargeText, type InterestEntry, monthToDate, NO_INTEREST, readInterest, thisWeek } from "./interest";
import { Earned, INTEREST_COLUMNS, InterestCard } from "./rows";

const TEXTS = {
  refused: "Failed to load interest data",
  network: "Network error: Could not fetch interest data",
};

/**
 * Defined outside the component, so the list receives the same function on every render.
 */
const renderCard = (entry: InterestEntry) => <InterestCard entry={entry} />;

interface InterestViewProps {
  account: Pick<BookAccount, "id" | "name"> | undefined;
  Frame: ComponentType<TabPageProps>;
  picker?: ReactNode;
  /** The load of the picker's list, whose progress or failure shows until an account is chosen. */
  accountsLoad?: Load<unknown>;
}

/** An account's interest postings for a period, as a screen or as a workspace tab. */
export function InterestView({ account, Frame, picker, accountsLoad }: InterestViewProps) {
  const isNarrow = useIsNarrow();
  // Without an account id `when` is false and nothing is requested. The view opens on the current
  // week, while the Reset button goes to the month to date.
  const load = usePeriodLoad("load_interest", account?.id, {
    read: readInterest,
    texts: TEXTS,
    when: Boolean(account?.id),
    initial: thisWeek,
    dateFields: ["start", "end"],
    loadOnEdit: true,
    reloadOnNotices: false,
  });
  // The shared constant stands in until data arrives, so `entries` is the same empty array on each
  // render. Tests for real data therefore use `load.data` and not `statement`.
  const statement = load.data ?? NO_INTEREST;
  const { entries } = statement;
  const list = useList(entries, INTEREST_COLUMNS);
  // Falsy without an account, a loaded period or at least one entry, and the export buttons are
  // hidden then. Otherwise it is complete enough for both documents, and its period is the one
  // that was loaded.
  const exported = account &&
    load.loaded &&
    entries.length > 0 && { ...statement, name: account.name, period: load.loaded };

  const heading = (
    <span className="flex flex-wrap items-center gap-x-2 uppercase">
      {account ? `${account.name} - Interest Records` : "Interest Records"}
      {load.data && <Badge tone="brand">{entries.length}</Badge>}
      {load.other && !load.isLoading && <Badge tone="warning">{formatPeriod(load.other)}</Badge>}
    </span>
  );
  // A narrow screen has its PDF button in the header and offers no Excel export. On a wide one
  // both exports sit in the toolbar.
  const header = isNarrow
    ? {
        title: "Interest",
        actions: exported && <ExportButton kind="PDF" onExport={() => exportInterestPdf(exported)} />,
      }
    : { title: "Interest Dashboard", subtitle: "Track interest earnings and deposits" };
  // Before an account is chosen, the picker's load is the one that matters, so its progress or
  // failure is shown. A tab passes no `accountsLoad` and falls through to the interest load.
  const shownLoad = (!account && accountsLoad) || load;
  return (
    <Frame {...header}>
      <Toolbar>
        {picker && <div className="flex max-lg:order-last max-lg:w-full">{picker}</div>}
        <PeriodFields load={load} />
        {!isNarrow && <Button onClick={() => load.show(monthToDate())}>Reset</Button>}
        {!isNarrow && exported && (
          <ToolbarEnd>
            <ExportButtons
              onExcel={() => exportInterestExcel(exported)}
              onPdf={() => exportInterestPdf(exported)}
            />
          </ToolbarEnd>
        )}
      </Toolbar>
      <SummaryCards
        inOneRow
        isKnown={Boolean(load.data)}
        figures={[
          { label: "Total Interest", value: chargeText(statement.totalInterest), tone: "sell" },
          { label: "Deposit Interest", value: <Earned amount={statement.totalDepositInterest} /> },
          { label: "Total Records", value: entries.length },
        ]}
      />
      <BookFrame
        heading={heading}
        status={shownLoad.isLoading ? "Loading..." : "Live"}
        isLoading={shownLoad.isLoading}
      >
        <ResponsiveList
          label="Interest records"
          list={list}
          rowKey={keyOf}
          rowHeight={48}
          cardsBelow="lg"
          card={renderCard}
          load={shownLoad}
          loading={<Loading text="Loading interest data..." />}
          empty={
            <EmptyState
              title="No Interest Records"
              sub="No interest entries found for the selected period."
            />
          }
        />
      </BookFrame>
    </Frame>
  );
}
