/*
 * Shows one account's ledger on a wide window: a picker with switches, totals, the entry list and,
 * for those who may post, a form. The chosen account and the two switches come from the parent and
 * feed a single load. The totals, the list and both exports read the book which that load returns,
 * so they agree with each other. Until data arrives an empty book stands in, and the summary cards
 * are told that their figures are not known yet.
 */
import { useMemo } from "react";
import { ExportButtons } from "@/core/documents/ExportButtons";
import { sumOf } from "@/core/format/numbers";
import { useMayAct } from "@/core/session/session";
import type { Figure } from "@/core/ui/display/figures";
import { ComesWithData, Page, Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { ledgerRole } from "../account";
import { BookAccountPicker, FixedAccount } from "../BookAccountPicker";
import { BookFrame } from "../BookFrame";
import { exportStatementPdf, LEDGER_STATEMENT } from "../documents/statement-pdf";
import { exportLedgerExcel } from "../documents/workbooks";
import { EntryList } from "../EntryList";
import { type Book, NO_BOOK } from "../entries";
import { inflowFigure, netFigure, outflowFigure } from "../figures";
import { BOOKKEEPERS } from "../usePosting";
import { LedgerEntryForm } from "./LedgerEntryForm";
import { LEDGER_STYLE, useLedger } from "./ledger";
import { ALL_ACCOUNTS, LedgerSwitch, type LedgerViewProps } from "./view";

/**
 * The first three figures come from the book's own summary. The two cash figures are summed from
 * the entries and left out at zero: with cash deposits of 200 and 300 and no cash withdrawals
 * there are four cards, the last one for 500.
 */
function figuresOf({ entries, summary }: Book): Figure[] {
  const cashDeposit = sumOf(entries, (entry) => entry.cashDeposit);
  const cashWithdraw = sumOf(entries, (entry) => entry.cashWithdraw);
  return [
    inflowFigure("Total Cash In (Credit)", summary.credit),
    outflowFigure("Total Cash Out (Debit)", summary.debit),
    netFigure("Net Balance (Profit/Loss)", summary.settlement),
    ...(cashDeposit ? [inflowFigure("Cash Deposit", cashDeposit)] : []),
    ...(cashWithdraw ? [outflowFigure("Cash Withdraw", cashWithdraw, "warning")] : []),
  ];
}

interface LedgerDesktopProps extends LedgerViewProps {
  isAllEntry: boolean;
  setIsAllEntry: (isOn: boolean) => void;
}

export function LedgerDesktop(props: LedgerDesktopProps) {
  const { own, selected, isMergeWallet, isAllEntry } = props;
  // ALL_ACCOUNTS can still be selected when a window is widened from the phone view. This view
  // shows one account at a time, so it falls back to the user's own ledger.
  const account = selected === ALL_ACCOUNTS ? own : selected;
  const isOwn = account.id === own.id;
  const load = useLedger(account.id, { all: isAllEntry, wallet: isMergeWallet });
  const book = load.data ?? NO_BOOK;
  const { entries } = book;
  const figures = useMemo(() => figuresOf(book), [book]);
  // `useMayAct` stands first because it is a hook: behind another operand of `&&` it would be
  // skipped in some renders, which React does not allow.
  const hasForm = useMayAct(BOOKKEEPERS) && selected !== ALL_ACCOUNTS && !isAllEntry;
  return (
    <Page
      title={isOwn ? "My Ledger Statement" : "Ledger Statement"}
      subtitle={
        isOwn
          ? `Your own ledger.${own.isClient ? "" : " Choose an account to see its ledger."}`
          : `Viewing ledger statement for ${account.name}`
      }
    >
      <Toolbar>
        {own.isClient ? (
          <FixedAccount name={own.name} tag="User" />
        ) : (
          <>
            <BookAccountPicker
              accounts={props.accounts}
              busy={props.isLoadingAccounts}
              roleOf={ledgerRole}
              value={account.id}
              display={`${account.name} [${account.role}]${isOwn ? " · Me" : ""}`}
              first={{ value: own.id, label: `My ledger (${own.name})`, badge: "Me" }}
              searchLabel="Type account name..."
              emptyText="No records match your query"
              onChange={(chosen) => {
                // A choice without an account means the user's own ledger. All Entry is switched
                // off with it, so the next ledger opens with its main entries and the form is not
                // held back by that switch.
                props.onSelect(chosen ?? own);
                props.setIsAllEntry(false);
              }}
            />
            <LedgerSwitch label="Merge Wallet" isOn={isMergeWallet} onChange={props.setIsMergeWallet} />
            <LedgerSwitch label="All Entry" isOn={isAllEntry} onChange={props.setIsAllEntry} />
          </>
        )}
        {(entries.length > 0 || load.isFirst) && (
          <ComesWithData isWaiting={load.isFirst}>
            <ToolbarEnd>
              <ExportButtons
                onExcel={() => exportLedgerExcel(entries, account)}
                onPdf={() => exportStatementPdf(LEDGER_STATEMENT, { entries, account })}
              />
            </ToolbarEnd>
          </ComesWithData>
        )}
      </Toolbar>
      <SummaryCards figures={figures} isKnown={Boolean(load.data)} />
      <BookFrame
        heading={`${account.name} Statement Flow`}
        status="LIVE TRANSACTION BOOK"
        isLoading={load.isLoading}
        loadingText={load.isLoading && !load.isFirst && LEDGER_STYLE.loading}
        form={
          hasForm && (
            // Another account may have been searched for that is not listed yet.
            <LedgerEntryForm account={props.isLoadingAccounts ? undefined : account} roles={BOOKKEEPERS} />
          )
        }
      >
        <EntryList entries={entries} load={load} style={LEDGER_STYLE} />
      </BookFrame>
    </Page>
  );
}
