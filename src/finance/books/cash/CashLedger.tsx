/*
 * Shows the cash book as a page of its own in three modes: the viewer's own or first account, the
 * master view, and a client picked from the directory. Once the directory has loaded, an account
 * is chosen and kept in state; its id drives the load, and the entries feed the cards, the list
 * and the exports. Clients skip the directory and start on their own account. After a posting or a
 * change of account, the mode's texts and layout stay as they were.
 */
import { useState } from "react";
import { directoryTexts, useAccounts } from "@/core/accounts/directory";
import { ExportButton, ExportButtons } from "@/core/documents/ExportButtons";
import { useMayAct } from "@/core/session/session";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { PulsingDot } from "@/core/ui/display/PulsingDot";
import { Page, Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { type BookAccount, bookRole, toBookAccount, useOwnAccount } from "../account";
import { BookAccountPicker, FixedAccount } from "../BookAccountPicker";
import { BookFrame } from "../BookFrame";
import { CASH_BOOK_STATEMENT, exportStatementPdf } from "../documents/statement-pdf";
import { exportCashBookExcel } from "../documents/workbooks";
import { EntryList } from "../EntryList";
import { NO_BOOK } from "../entries";
import { BOOKKEEPERS } from "../usePosting";
import { CashVoucherForm } from "./CashVoucherForm";
import { CASH_BOOK_STYLE, type CashBookMode, cashFigures, firstAccount, useCashBook } from "./cash-book";

/**
 * `clientSubtitle` is optional, and a mode without it shows its normal subtitle to clients too.
 */
const MODES: Record<
  CashBookMode,
  { title: string; phoneTitle: string; subtitle: string; clientSubtitle?: string }
> = {
  default: {
    title: "Cash Daybook Dashboard",
    phoneTitle: "Cash Ledger",
    subtitle: "Track, audit, and post physical counter entries instantly",
    clientSubtitle: "Live overview of personal balance updates and counter entries",
  },
  all: {
    title: "All Cash Ledger Dashboard",
    phoneTitle: "All Cash Ledger",
    subtitle: "Viewing master account cash ledger statement & entries",
  },
  userwise: {
    title: "User Wise Cash Ledger Dashboard",
    phoneTitle: "User Cash Ledger",
    subtitle: "Select a client account to load cash ledger records",
  },
};

export default function CashLedger({ mode = "default" }: { mode?: CashBookMode }) {
  // The key remounts the page when the mode changes. Without it the account chosen in the old mode
  // would stay, because the choice is made only while there is none.
  return <CashBook key={mode} mode={mode} />;
}

function CashBook({ mode }: { mode: CashBookMode }) {
  const isNarrow = useIsNarrow();
  const own = useOwnAccount(bookRole);
  // A client's page never needs the directory, so the request is held back.
  const accounts = useAccounts({ when: !own.isClient, texts: directoryTexts() });
  // Staff start with undefined, which holds back both the book and the voucher until the directory
  // has arrived.
  const [account, setAccount] = useState<BookAccount | undefined>(own.isClient ? own : undefined);
  // Chosen once: a reloaded list must not switch the account under a half-typed voucher.
  if (!account && accounts.data) {
    // Setting state during render makes React render again at once, before the children. Both
    // outcomes below set an account, so the condition is false next time and this can't loop. Mode
    // "all" and an empty directory give no first account and end with the viewer's own.
    const first = firstAccount(mode, accounts.data, own.id);
    setAccount(first ? toBookAccount(first, bookRole) : own);
  }
  // The empty id means that no account is chosen yet, and `useCashBook` sends no request for it.
  const load = useCashBook(account?.id ?? "");
  const { entries, summary } = load.data ?? NO_BOOK;
  // The master view offers no voucher, even to bookkeepers.
  const hasForm = useMayAct(BOOKKEEPERS) && mode !== "all";

  // For display only. The voucher form gets `account` itself, so its buttons stay disabled until a
  // choice is made, instead of posting to the viewer's own account.
  const shown = account ?? own;
  const { title, phoneTitle, subtitle, clientSubtitle = subtitle } = MODES[mode];
  const exportPdf = () => exportStatementPdf(CASH_BOOK_STATEMENT, { entries, account: shown });
  // A narrow screen has its only export, the PDF, in the header. A wide one has both exports in
  // the toolbar, which lets a client's narrow page drop the toolbar altogether.
  const header = isNarrow
    ? { title: phoneTitle, actions: entries.length > 0 && <ExportButton kind="PDF" onExport={exportPdf} /> }
    : { title, subtitle: own.isClient ? clientSubtitle : subtitle };
  return (
    <Page {...header}>
      {!(isNarrow && own.isClient) && (
        <Toolbar>
          {own.isClient || mode === "all" ? (
            <FixedAccount name={own.name} tag={own.isClient ? "User" : "All CashLedger (Master)"} />
          ) : (
            <BookAccountPicker
              accounts={accounts.data}
              roleOf={bookRole}
              value={shown.id}
              busy={accounts.isFirst}
              display={accounts.isFirst ? "Loading Accounts..." : `${shown.name} (${shown.role})`}
              searchLabel={isNarrow ? "Search account..." : "Search profile registry..."}
              emptyText="No profile accounts match"
              onChange={setAccount}
            />
          )}
          {!isNarrow && entries.length > 0 && (
            <ToolbarEnd>
              <ExportButtons onExcel={() => exportCashBookExcel(entries, shown)} onPdf={exportPdf} />
            </ToolbarEnd>
          )}
        </Toolbar>
      )}
      <SummaryCards
        figures={cashFigures(summary, ["Cash In", "Cash Out", "Net Vault", "P&L Balance"])}
        isKnown={Boolean(load.data)}
      />
      <BookFrame
        heading={`${shown.name} Timeline`}
        status="Operational Desk"
        isLoading={load.isLoading}
        mark={<PulsingDot className="text-buy" />}
        form={hasForm && <CashVoucherForm account={account} roles={BOOKKEEPERS} />}
      >
        {/* Until an account is chosen, the list reports on the account load. */}
        <EntryList entries={entries} load={account ? load : accounts} style={CASH_BOOK_STYLE} />
      </BookFrame>
    </Page>
  );
}
