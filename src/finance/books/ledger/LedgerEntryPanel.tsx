/*
 * Fits the ledger into the shared account tab by passing `BookTab` the load for the tab's user and
 * the wording, style and form of this book. The load sets neither `all` nor `wallet`.
 */
import type { AccountTabProps } from "../account";
import { BookTab, type BookTabKind, TAB_STYLE } from "../BookTab";
import { inflowFigure, netFigure, outflowFigure } from "../figures";
import { LedgerEntryForm } from "./LedgerEntryForm";
import { LEDGER_STYLE, useLedger } from "./ledger";

/**
 * In `style` the later parts win: TAB_STYLE overrides the ledger's values, and `empty` replaces
 * just the title.
 */
const LEDGER_TAB: BookTabKind = {
  heading: "Statement Flow",
  status: "LIVE TRANSACTION BOOK",
  figures: ({ credit, debit, settlement }) => [
    inflowFigure("Cash In", credit),
    outflowFigure("Cash Out", debit),
    netFigure("Net Balance", settlement),
  ],
  style: {
    ...LEDGER_STYLE,
    ...TAB_STYLE,
    empty: { ...LEDGER_STYLE.empty, title: "No Ledger Account Targeted" },
  },
  Form: LedgerEntryForm,
  foldBelow: "md",
  showForm: "+ Add New Ledger Entry (Deposit / Withdraw)",
  hideForm: "Hide Deposit / Withdraw Form",
};

export default function LedgerEntryPanel(props: AccountTabProps) {
  return <BookTab {...props} kind={LEDGER_TAB} load={useLedger(props.user_id)} />;
}
