/*
 * Shows the ledger on a narrow window for a period of days, for one account or for all of them at
 * once. A load brings the entries of the applied period, and a quick filter then narrows them on
 * the device. The net card, the totals, the list and the PDF all use that narrowed result. Dates
 * edited in the filter sheet wait in the load's period until they are applied. Changing the
 * account or the wallet switch clears the quick filter, so the new result appears whole.
 */
import { Funnel, TrendingDown, TrendingUp } from "lucide-react";
import { useMemo, useState } from "react";
import { useFollowedLoad } from "@/core/channel/useReloadOnEvent";
import { ExportButton } from "@/core/documents/ExportButtons";
import { formatMagnitude, formatMoney } from "@/core/format/numbers";
import { formatPeriod, pastSevenDays } from "@/core/format/periods";
import { counted } from "@/core/format/text";
import { usePeriodLoad } from "@/core/period/usePeriodLoad";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import type { Figure } from "@/core/ui/display/figures";
import { LossSign } from "@/core/ui/display/LossSign";
import { Page, Toolbar } from "@/core/ui/page/Page";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { TONE_TEXT, type Tone, toneOf } from "@/core/ui/tones";
import { ledgerRole } from "../account";
import { BookAccountPicker } from "../BookAccountPicker";
import { exportStatementPdf, PHONE_LEDGER_STATEMENT } from "../documents/statement-pdf";
import { EntryList, type EntryStyle } from "../EntryList";
import { type BookEntry, NO_BOOK, readLedger, totalsOf } from "../entries";
import { type FilterOption, LedgerFilterSheet } from "./LedgerFilterSheet";
import { LedgerPhoneRow } from "./LedgerPhoneRow";
import { applyQuickFilter, LEDGER_STYLE, type QuickFilter } from "./ledger";
import { ALL_ACCOUNTS, LedgerSwitch, type LedgerViewProps } from "./view";

/**
 * The spread comes first, so the fields after it replace the shared ones; in the other order the
 * phone wording would be lost.
 */
const STYLE: EntryStyle = {
  ...LEDGER_STYLE,
  tintsSettlements: false,
  loading: "Loading ledger statement...",
  hidesWhileReloading: true,
  empty: { title: "No ledger records found", sub: "Try adjusting your date range filter" },
};
const FAILED = "Failed to load ledger data";
/**
 * Its value is the id of ALL_ACCOUNTS, so it equals the picker's `value` while all accounts are
 * selected.
 */
const ALL_ACCOUNTS_ROW = {
  value: ALL_ACCOUNTS.id,
  label: "All Accounts (All Ledger)",
  badge: "Current Week",
};

/**
 * Kept outside the component so that the list receives the same function on every render.
 */
const renderRow = (entry: BookEntry) => <LedgerPhoneRow entry={entry} />;

/**
 * Deposit and withdrawal keep their cards even at zero, while a cash card appears only for an
 * amount other than zero.
 */
function figuresOf({ credit, debit, cashDeposit, cashWithdraw }: ReturnType<typeof totalsOf>): Figure[] {
  const figure = (label: string, amount: number, tone: Tone) => ({ label, value: formatMoney(amount), tone });
  return [
    figure("TOTAL DEPOSIT", credit, "buy"),
    figure("TOTAL WITHDRAW", debit, "sell"),
    ...(cashDeposit ? [figure("CASH DEPOSIT", cashDeposit, "buy")] : []),
    ...(cashWithdraw ? [figure("CASH WITHDRAW", cashWithdraw, "warning")] : []),
  ];
}

/** The ledger on phones: every entry of a period, with totals over the entries on screen. */
export function LedgerM({
  own,
  accounts,
  isLoadingAccounts,
  selected,
  onSelect,
  isMergeWallet,
  setIsMergeWallet,
}: LedgerViewProps) {
  // `all` is fixed to "1" here, whereas the desktop view leaves it to a switch. A change of
  // `selected.id` or `isMergeWallet` alters the request itself.
  const ledger = usePeriodLoad("load_ledger", selected.id, {
    read: readLedger,
    success: { carries: ["data", "ledger"] },
    texts: { refused: FAILED, network: FAILED },
    fields: { all: "1", wallet: isMergeWallet ? "1" : undefined },
    initial: pastSevenDays,
    dateFields: ["start", "end"],
    reloadOnNotices: false,
  });
  const load = useFollowedLoad(ledger);
  const [filter, setFilter] = useState<QuickFilter>("all");
  const [isFiltering, setFiltering] = useState(false);
  const loadedEntries = (load.data ?? NO_BOOK).entries;
  // `load.loaded` belongs to the entries on screen, while `load.period` follows the sheet's edits
  // and serves only until something has loaded. Taking the two days out as strings lets the memo
  // below compare their values instead of the identity of an object.
  const { start, end } = load.loaded ?? load.period;
  const { entries, period } = useMemo(
    () => applyQuickFilter(filter, loadedEntries, { start, end }),
    [filter, loadedEntries, start, end],
  );
  const totals = useMemo(() => totalsOf(entries), [entries]);

  /** Every load uses the sheet's dates and shows its result unfiltered. */
  const loadWhole = () => {
    setFilter("all");
    load.show(load.period);
  };
  /** A new account or switch loads by itself; edited dates must be applied first. */
  const beforeChange = () => (load.other ? loadWhole() : setFilter("all"));
  const apply = (option: FilterOption) => {
    setFiltering(false);
    // A custom range needs a request, since its days may lie outside those loaded. The quick
    // filters work only on entries already here: with 1 to 10 March loaded, "today" on 20 March
    // gives an empty list.
    if (option === "custom") loadWhole();
    else setFilter(option);
  };

  const actions = (
    <>
      {entries.length > 0 && (
        <ExportButton
          kind="PDF"
          onExport={() => exportStatementPdf(PHONE_LEDGER_STATEMENT, { entries, account: selected, period })}
        />
      )}
      {!own.isClient && (
        <LedgerSwitch
          label="Merge Wallet"
          isOn={isMergeWallet}
          onChange={(isOn) => {
            beforeChange();
            setIsMergeWallet(isOn);
          }}
        />
      )}
      <Button
        aria-label="Filter"
        className="max-sm:px-2.5!"
        icon={<Funnel className="size-4" />}
        onClick={() => setFiltering(true)}
      >
        <span className="max-sm:hidden">Filter</span>
      </Button>
    </>
  );
  return (
    <Page title="Ledger" actions={actions}>
      {!own.isClient && (
        <Toolbar>
          <BookAccountPicker
            accounts={accounts}
            busy={isLoadingAccounts}
            roleOf={ledgerRole}
            value={selected.id}
            display={
              selected === ALL_ACCOUNTS
                ? "All Accounts [Current Week]"
                : `${selected.name} [${selected.role}]`
            }
            first={ALL_ACCOUNTS_ROW}
            searchLabel="Type account name or ID..."
            searchAlso="id"
            emptyText="No matching account profiles found"
            onChange={(chosen) => {
              // The row for all accounts is not part of the directory, so a choice without an
              // account stands for it.
              const account = chosen ?? ALL_ACCOUNTS;
              // Selecting the same account again would leave the request unchanged and start
              // nothing, so the load is asked for directly. Picking the current account therefore
              // acts as a refresh.
              if (account.id === selected.id) return loadWhole();
              beforeChange();
              onSelect(account);
            }}
          />
        </Toolbar>
      )}
      {load.data && <NetCard net={totals.net} count={entries.length} period={formatPeriod(period)} />}
      <SummaryCards figures={figuresOf(totals)} isKnown={Boolean(load.data)} />
      <EntryList entries={entries} load={load} style={STYLE} card={renderRow} />
      <LedgerFilterSheet
        open={isFiltering}
        onClose={() => setFiltering(false)}
        period={load.period}
        onPeriod={load.setPeriod}
        onApply={apply}
      />
    </Page>
  );
}

function NetCard({ net, count, period }: { net: number; count: number; period: string }) {
  const tone = toneOf(net);
  const Trend = net < 0 ? TrendingDown : TrendingUp;
  return (
    <div className="grid shrink-0 grid-cols-[1fr_auto] items-center gap-x-2 gap-y-1 border-line border-b bg-card px-3 py-2.5 sm:px-5">
      <span className="font-semibold text-2xs text-muted tracking-wide">ACCOUNT NET P&amp;L</span>
      <span className="flex justify-end">
        <Badge tone={tone}>{net < 0 ? "NET LOSS" : "NET PROFIT"}</Badge>
      </span>
      <span className={cx("flex items-center gap-1.5 font-semibold text-lg tabular-nums", TONE_TEXT[tone])}>
        <Trend aria-hidden="true" className="size-5" />
        <LossSign when={net < 0} />
        {(net < 0 ? "" : "+") + formatMagnitude(net)}
      </span>
      <span className="text-right text-muted text-xs">{counted(count, "Entry", "Entries")}</span>
      <span className="col-span-full text-2xs text-muted">{period}</span>
    </div>
  );
}
