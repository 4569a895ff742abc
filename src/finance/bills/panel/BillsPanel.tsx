/*
 * Shows the weekly bills of the account chosen in `bills`, with a toolbar above for the Current
 * Only filter, the search and the export of all listed bills. The rows come ready from the
 * caller's `list`, so the counter, the export and the table work on the same filtered set. When no
 * row is left, `NoBills` reads the same two states to say why and offers to undo what hides the
 * bills.
 */
import { ReceiptText, Users } from "lucide-react";
import { ExportButton } from "@/core/documents/ExportButtons";
import { ListSearch } from "@/core/table/ListSearch";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import type { List } from "@/core/table/useList";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { ComesWithData, Toolbar } from "@/core/ui/page/Page";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { shownOf } from "../amounts";
import { billKey, type WeeklyBill } from "../bills";
import { CurrentOnlyToggle } from "../CurrentOnlyToggle";
import { exportStatementPackPdf } from "../documents/exports";
import type { Bills } from "../useBills";
import { weekText } from "../weeks";
import { BillCard } from "./BillCard";

interface BillsPanelProps {
  bills: Bills;
  /**
   * The bills to show. Its rows must belong to the chosen account of `bills`, since the counter
   * sets their number against that account's total.
   */
  list: List<WeeklyBill>;
}

/** The chosen account's bills, as a table or as cards. */
export function BillsPanel({ bills, list }: BillsPanelProps) {
  const { level, form, chosen, load } = bills;
  // Counts the account's bills before the Current Only filter and the search. With 12 bills and a
  // search that matches 3, the counter gets 3 and 12. Zero therefore means that the account itself
  // has no bills or that none is chosen, not that a filter hides them.
  const billCount = chosen?.bills.length ?? 0;
  return (
    <div className="flex min-w-0 flex-1 flex-col">
      <Toolbar>
        <div className="min-w-0 flex-1 basis-36">
          <h2 className="font-semibold text-sm">Weekly Bills</h2>
          {chosen && (
            <p className="truncate text-muted text-xs">
              {level.key === "user"
                ? `${chosen.username} (${chosen.name})`
                : `${chosen.name} (${chosen.username})`}
            </p>
          )}
        </div>
        <CurrentOnlyToggle bills={bills} />
        <ComesWithData isWaiting={billCount === 0}>
          <div
            className={cx(
              "flex min-w-0 items-center gap-2 max-sm:w-full max-[359px]:flex-wrap max-[359px]:*:basis-full",
              // An account without bills needs no blank row.
              billCount === 0 && !load.isFirst && "h-0",
            )}
          >
            <ListSearch list={list} placeholder="Search week / ID..." />
            <span className="whitespace-nowrap text-muted text-xs tabular-nums max-sm:hidden">
              {shownOf(list.rows.length, billCount)} bills
            </span>
            {level.key !== "admin" && (
              <ExportButton
                kind="PDF"
                label="Download All"
                title="Download All"
                onExport={() => exportStatementPackPdf(list.rows, form)}
              />
            )}
          </div>
        </ComesWithData>
      </Toolbar>
      <ResponsiveList
        label="Weekly Bills"
        list={list}
        rowKey={billKey}
        load={load}
        rowHeight={56}
        className="[&_td]:py-2"
        cardsBelow="lg"
        card={(bill) => <BillCard bill={bill} form={form} />}
        cardHeight={320}
        empty={<NoBills bills={bills} list={list} />}
      />
    </div>
  );
}

/**
 * Picks the message by the nearest cause: first a missing account, then a search without matches,
 * then the Current Only filter, and last an account without bills.
 */
function NoBills({ bills, list: { query, setQuery } }: BillsPanelProps) {
  const { level, chosen, currentOnly, setCurrentOnly } = bills;
  if (!chosen) {
    return (
      <EmptyState
        icon={<Users />}
        title={`No ${level.word} Selected`}
        sub={`Select ${level.anAccount} from the left panel to view their billing history`}
      />
    );
  }
  // Used only when the search is empty. With a query the search is named as the cause, even if
  // Current Only is on as well.
  const unsearched = currentOnly
    ? { title: "No Current Bill This Week", sub: `No bill found for the current week (${weekText()})` }
    : { title: "No Billing Records", sub: `This ${level.thisAccount} has no billing history available` };
  // Each button undoes one cause, so both appear when a query and Current Only are set together.
  // Clearing the search alone may then still leave the list empty.
  return (
    <EmptyState
      icon={<ReceiptText />}
      {...(query ? { title: "No Matching Bills", sub: `No bills match "${query}"` } : unsearched)}
      action={
        <>
          {query && (
            <Button variant="quiet" onClick={() => setQuery("")}>
              Clear search
            </Button>
          )}
          {currentOnly && (
            <Button variant="quiet" onClick={() => setCurrentOnly(false)}>
              Show all bills
            </Button>
          )}
        </>
      }
    />
  );
}
