/*
 * Draws one book of an account as a workspace tab: summary cards on top, then the posting form
 * beside or above the entries. A BookTabKind supplies everything that differs between books, while
 * the caller supplies the load. The fold state lives here, because both the fold button and a
 * finished posting change it. The form is keyed by the account's id, so a draft typed for one
 * account is dropped when the tab moves to another.
 */
import { type ComponentType, type ReactNode, useState } from "react";
import type { Load } from "@/core/api/useLoad";
import { STAFF, UserRole } from "@/core/roles";
import { useMayAct } from "@/core/session/session";
import type { Breakpoint } from "@/core/ui/breakpoints";
import type { Figure } from "@/core/ui/display/figures";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import type { AccountTabProps } from "./account";
import { BookFrame } from "./BookFrame";
import { EntryList, type EntryStyle } from "./EntryList";
import { type Book, type BookTotals, NO_BOOK } from "./entries";
import type { PostingFormProps } from "./usePosting";

export interface BookTabKind {
  /** Follows the account's name. */
  heading: string;
  status: string;
  statusMark?: ReactNode;
  figures: (summary: BookTotals) => Figure[];
  style: EntryStyle;
  Form: ComponentType<PostingFormProps>;
  foldBelow: Breakpoint;
  showForm: string;
  hideForm: string;
}

/** What the entries of both tabs have in common. */
export const TAB_STYLE = {
  datePattern: "DD-MM-YYYY",
  timePattern: "HH:mm:ss",
  kinds: {
    credit: "CREDIT",
    debit: "DEBIT",
    cashDeposit: "CASH DEP",
    cashWithdraw: "CASH WIT",
    settlement: "SETTLEMENT",
    none: "SETTLEMENT",
  },
  amountSign: "minusOnly",
  noRemarks: { row: "No Remarks Provided", card: "No Remarks" },
  oneLineRemarks: false,
  noComment: "-",
  tintsSettlements: true,
  shortCards: true,
  cardsBelow: "sm",
} satisfies Partial<EntryStyle>;

/**
 * The doubled `*:` reaches the grandchildren of the wrapping div, so this depends on how deep
 * SummaryCards nests its cards. The `!` lets these values win over classes set there.
 */
const THREE_IN_A_ROW = "max-sm:*:*:basis-1/4! max-sm:*:*:px-2! max-sm:[&_dd]:text-dense!";

/** The ledger or cash book as a tab of the account workspace. Only a client's account gets the form. */
export function BookTab({
  user_id,
  username,
  type,
  onPosted,
  kind,
  load,
}: AccountTabProps & { kind: BookTabKind; load: Load<Book> }) {
  const [isOpen, setOpen] = useState(false);
  // Both conditions are needed, and a missing `type` counts as no client, so the form stays away.
  const hasForm = useMayAct(STAFF) && type === UserRole.client;
  // The empty role leaves out the role badge, which the voucher form draws only for a non-empty
  // one.
  const account = { id: user_id, name: username || "Client", role: "" };
  // Without data the empty book stands in, and `isKnown` below tells the cards that its figures
  // were not loaded.
  const { entries, summary } = load.data ?? NO_BOOK;
  const figures = kind.figures(summary);
  // The form folds only when it reports itself idle, but the workspace hears of each call, since
  // the balances have changed either way.
  const afterPosting = (isIdle: boolean) => {
    if (isIdle) setOpen(false);
    onPosted?.();
  };
  return (
    <div className="flex h-full min-h-0 flex-col overflow-y-auto">
      <div className={figures.length === 3 ? THREE_IN_A_ROW : undefined}>
        <SummaryCards figures={figures} isKnown={Boolean(load.data)} />
      </div>
      <BookFrame
        heading={`${account.name} ${kind.heading}`}
        status={kind.status}
        isLoading={load.isLoading}
        mark={kind.statusMark}
        loadingText={load.isLoading && !load.isFirst && !kind.style.hidesWhileReloading && kind.style.loading}
        form={hasForm && <kind.Form key={user_id} account={account} roles={STAFF} onPosted={afterPosting} />}
        stackBelow={kind.foldBelow}
        fold={{ isOpen, label: isOpen ? kind.hideForm : kind.showForm, onToggle: () => setOpen(!isOpen) }}
      >
        <EntryList entries={entries} load={load} style={kind.style} />
      </BookFrame>
    </div>
  );
}
