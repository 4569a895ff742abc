/*
 * Lays out the client's bills for a narrow screen: a header, the totals with a search box, and a
 * list of cards. It loads nothing itself, but works on the load, account and search it is given.
 * Each card formats its own bill and can share it as a PDF.
 */
import { ReceiptText, Share2 } from "lucide-react";
import { useAction } from "@/core/api/useAction";
import { CardList } from "@/core/table/CardList";
import { Button } from "@/core/ui/controls/Button";
import { CardFields } from "@/core/ui/display/CardFields";
import type { Figure } from "@/core/ui/display/figures";
import { RowCard } from "@/core/ui/display/RowCard";
import { SummaryCard } from "@/core/ui/display/SummaryCard";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { BackHeader } from "@/core/ui/page/BackHeader";
import { StyledPage } from "@/core/ui/page/StyledPage";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { MarketDataLoader } from "@/core/ui/states/MarketDataLoader";
import { toneOf } from "@/core/ui/tones";
import { billAmount } from "../amounts";
import { billKey, type WeeklyBill } from "../bills";
import { type OwnBillsProps, shareOwnBill, totalsOf } from "./own-bills";

/**
 * The totals cover all the account's bills, while the cards follow the search, so a query narrows
 * the list without changing the sums above it.
 */
export function ClientBillsMobile({ load, account, search }: OwnBillsProps) {
  // Used only when there is an account; without one, the empty state says that no user data is
  // available, whatever the query.
  const noBills = search.query ? "No Matching Bills" : "No Billing Records";
  // The totals and the search box wait for an account with at least one bill. They depend on the
  // full list and not on the matching rows, so a query that finds nothing leaves the box in place
  // to be corrected.
  return (
    <StyledPage>
      <BackHeader
        title="My Billing"
        border
        right={
          account && (
            <span className="max-w-1/3 truncate rounded bg-brand/10 px-1.5 py-0.5 font-semibold text-brand text-xs">
              {account.username}
            </span>
          )
        }
      />
      {account && account.bills.length > 0 && (
        <div className="grid grid-cols-1 gap-3 px-4 pt-3 pb-2">
          <SummaryCard cells={totalsOf(account.bills, { label: "Commission", tone: "sell" })} />
          <SearchBox label="Search week / ID..." value={search.query} onChange={search.setQuery} />
        </div>
      )}
      <CardList
        rows={search.rows}
        rowKey={billKey}
        load={load}
        height={170}
        loading={<MarketDataLoader compact title="BILLING REPORT" subtitle="Loading bills..." />}
        empty={<EmptyState icon={<ReceiptText />} title={account ? noBills : "No User Data Available"} />}
      >
        {(bill) => <OwnBillCard bill={bill} hasInterest={account?.interestFlag === 1} />}
      </CardList>
    </StyledPage>
  );
}

/**
 * A component for each card, so that the share action and its busy state belong to one bill.
 */
function OwnBillCard({ bill, hasInterest }: { bill: WeeklyBill; hasInterest: boolean }) {
  const [share, busy] = useAction(() => shareOwnBill(bill));
  // The profit's tone follows its sign, while commission and interest keep a fixed tone as
  // charges.
  const fields: Figure[] = [
    {
      label: "Profit / Loss",
      value: billAmount(bill.profitLoss, "plusFromZero"),
      tone: toneOf(bill.profitLoss),
    },
    { label: "Commission", value: billAmount(bill.commission), tone: "sell" },
  ];
  // Added last, and just for accounts with interest, so the other cards show two fields and no
  // empty third.
  if (hasInterest) fields.push({ label: "Interest", value: billAmount(bill.interest), tone: "sell" });
  // A bill without a week range is headed by its number instead, such as "Bill #12".
  return (
    <RowCard>
      <header className="mb-2.5 flex flex-wrap items-baseline justify-between gap-x-3">
        <h2 className="font-semibold text-sm">{bill.weekRange || `Bill #${bill.id}`}</h2>
        <span className="text-2xs text-muted">ID: #{bill.id}</span>
      </header>
      <CardFields fields={fields} />
      <footer className="mt-2.5 flex items-center justify-between border-line border-t pt-2.5 text-muted text-xs">
        PDF Statement
        <Button
          size="small"
          icon={<Share2 aria-hidden="true" className="size-4" />}
          busy={busy}
          onClick={() => share()}
        >
          Share PDF
        </Button>
      </footer>
    </RowCard>
  );
}
