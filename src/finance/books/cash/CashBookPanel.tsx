/*
 * Sets up the shared book tab as a cash book, with its own texts, figures and voucher form, and
 * loads the book of the workspace's account.
 */
import { PulsingDot } from "@/core/ui/display/PulsingDot";
import type { AccountTabProps } from "../account";
import { BookTab, type BookTabKind, TAB_STYLE } from "../BookTab";
import { CashVoucherForm } from "./CashVoucherForm";
import { CASH_BOOK_STYLE, cashFigures, useCashBook } from "./cash-book";

/**
 * The order of the spreads matters: TAB_STYLE comes last and wins for dates, kinds and signs,
 * while the column heads, the loading and empty texts and `hidesWhileReloading` remain from the
 * cash book.
 */
const CASH_BOOK_TAB: BookTabKind = {
  heading: "Timeline",
  status: "Operational Desk",
  statusMark: <PulsingDot className="text-buy" />,
  figures: (summary) =>
    cashFigures(summary, ["Total Cash In", "Total Cash Out", "Net Vault Balance", "Net Balance (P/L)"]),
  style: { ...CASH_BOOK_STYLE, ...TAB_STYLE },
  Form: CashVoucherForm,
  foldBelow: "lg",
  showForm: "+ Add New KhataBook Entry (Deposit / Withdraw)",
  hideForm: "Hide KhataBook Entry Form",
};

export default function CashBookPanel(props: AccountTabProps) {
  return <BookTab {...props} kind={CASH_BOOK_TAB} load={useCashBook(props.user_id)} />;
}
