/*
 * Holds what the cash book page and the cash book tab share: the entry style, the load, the
 * summary figures and the choice of the first account. Both screens load through `useCashBook`,
 * then pass the summary to `cashFigures` with labels of their own.
 */
import type { ListedAccount } from "@/core/accounts/directory";
import { useLoad } from "@/core/api/useLoad";
import { useFollowedLoad } from "@/core/channel/useReloadOnEvent";
import type { Figure } from "@/core/ui/display/figures";
import type { EntryStyle } from "../EntryList";
import { type BookTotals, readCashBook } from "../entries";
import { bookAmount, netFigure } from "../figures";
import { LEDGER_STYLE } from "../ledger/ledger";

/**
 * Amounts carry no sign here, so the arrow and the colour beside them are what tell cash in from
 * cash out.
 */
export const CASH_BOOK_STYLE: EntryStyle = {
  heads: ["Voucher Date", "Cash Narration", "Reference Context", "Voucher Type", "Cash Amount"],
  datePattern: "DD MMM YYYY",
  timePattern: "hh:mm A",
  kinds: LEDGER_STYLE.kinds,
  amountSign: "none",
  noRemarks: { row: "Counter System Modification Log", card: "Counter System Entry Log" },
  oneLineRemarks: true,
  noComment: "--",
  tintsSettlements: false,
  cardsBelow: "lg",
  loading: "Fetching Statement...",
  hidesWhileReloading: true,
  empty: {
    title: "No Cash Entries Fetched",
    sub: "This user profile workspace currently maps no balance shifts, settlement blocks, or voucher history records.",
  },
};

const TEXTS = { refused: "Failed to load records", network: "Network error: Could not fetch metadata" };

/**
 * An empty id stands for no account yet and holds the request back.
 */
export const useCashBook = (user_id: string) =>
  useFollowedLoad(
    useLoad(
      "load_ledger",
      { user_id, khatabook: "1" },
      { read: readCashBook, texts: TEXTS, when: user_id !== "" },
    ),
  );

/**
 * The labels are matched by position. The third figure is the net and the fourth the settlements
 * alone, so swapping two labels would misname the sums.
 */
export const cashFigures = (
  { credit, debit, net, settlement }: BookTotals,
  labels: readonly [cashIn: string, cashOut: string, net: string, settlement: string],
): Figure[] => [
  { label: labels[0], value: bookAmount(credit), tone: "buy" },
  { label: labels[1], value: bookAmount(debit), tone: "sell" },
  netFigure(labels[2], net),
  netFigure(labels[3], settlement),
];

export type CashBookMode = "default" | "all" | "userwise";

/** The account that the screen opens with; undefined stands for the viewer's own. */
export function firstAccount(
  mode: CashBookMode,
  accounts: readonly ListedAccount[],
  ownId: string,
): ListedAccount | undefined {
  if (mode === "all") return undefined;
  // In default mode the test is true for the viewer's own id, in userwise mode for each other id.
  // With own id "7" and accounts 7 and 2, default gives 7 and userwise gives 2. If nothing
  // matches, the first account is taken, and an empty list gives undefined.
  return accounts.find(({ id }) => (id === ownId) === (mode === "default")) ?? accounts[0];
}
