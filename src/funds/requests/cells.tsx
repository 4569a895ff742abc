/*
 * Builds the table cells and columns that show a fund request: who asked, the uplines, the
 * progress from amount to rejection, and the action. The column builders take texts or controls
 * from the caller, so different lists can share one layout. Two-line cells compute their texts in
 * one function that serves both `value` and `cell`, which keeps the two in agreement. Statuses
 * pick their wording and colours from lookup tables keyed by `PaymentStatus`.
 */
import type { ReactNode } from "react";
import { AccountLink } from "@/core/accounts/AccountLink";
import type { AccountRef } from "@/core/accounts/chain";
import { LEVEL } from "@/core/accounts/levels";
import { formatTransfer } from "@/core/format/numbers";
import { STAFF } from "@/core/roles";
import type { Column } from "@/core/table/columns";
import { longerOf } from "@/core/table/fit";
import { cx } from "@/core/ui/cx";
import { TONE_TEXT } from "@/core/ui/tones";
import { UPLINES } from "../uplines/uplines";
import { type FundRequest, PAYMENT_STATUS, type PaymentStatus, requestTime } from "./fund-request";

/** References and names of banks stay whole, on several lines if need be. */
export const WRAPPED = "block whitespace-normal wrap-anywhere";

/** A value over a line of detail. */
export const TwoLines = ({ children, detail }: { children: ReactNode; detail: ReactNode }) => (
  <div className="py-1.5 in-data-part:py-0">
    <div className="font-medium">{children}</div>
    <div className="text-2xs text-muted">{detail}</div>
  </div>
);

/**
 * The dot is filled with `bg-current`, so it takes the tone of the label without a class of its
 * own.
 */
export const StatusLabel = ({ status }: { status: PaymentStatus }) => (
  <span
    className={cx("inline-flex items-center gap-1.5 font-semibold", TONE_TEXT[PAYMENT_STATUS[status].tone])}
  >
    <span className="size-1.5 rounded-full bg-current" />
    {PAYMENT_STATUS[status].label}
  </span>
);

const AccountCell = ({ account, name, detail }: { account: AccountRef; name: string; detail: string }) => (
  <TwoLines detail={detail}>
    <AccountLink account={account}>{name}</AccountLink>
  </TwoLines>
);

/**
 * The caller words both lines through `texts`, but the link target is always `row.client`.
 */
export const userColumn = (
  texts: (row: FundRequest) => { name: string; detail: string },
): Column<FundRequest> => ({
  key: "user",
  title: "User",
  roles: STAFF,
  width: 96,
  truncate: true,
  sortBy: false,
  // The cell has two lines and `value` returns one text, so both lines go through `longerOf`.
  value(row) {
    const { name, detail } = texts(row);
    return longerOf(name, detail);
  },
  cell: (row) => <AccountCell account={row.client} {...texts(row)} />,
});

/** For `joins`: the super shares a cell before the master does. */
const JOINS = { admin: undefined, super: 4, master: 5 };

/**
 * Gives one column per upline, in the order of `UPLINES`. With `adminByName` the admin is shown by
 * name where there is one; the super and the master go by user name either way.
 */
export const uplineColumns = ({ adminByName }: { adminByName: boolean }): Column<FundRequest>[] =>
  UPLINES.map((key) => {
    const { word, viewers } = LEVEL[key];
    // The computed key picks the account of this column's level out of the row's chain.
    const textsOf = ({ chain: { [key]: account } }: FundRequest) => {
      const { id, username, name } = account;
      const known = (adminByName && key === "admin" && name) || username;
      // Falls back from the known name to the id, then to a dash. With id 12 and no user name the
      // cell reads `word` and "#12" over `word` and "Id: 12"; without an id the second line stays
      // empty.
      return { name: known || (id ? `${word} #${id}` : "—"), detail: id && `${word} Id: ${id}` };
    };
    return {
      key,
      title: word,
      roles: viewers,
      width: 92,
      truncate: true,
      joins: JOINS[key],
      sortBy: false,
      value(row) {
        const { name, detail } = textsOf(row);
        return longerOf(name, detail);
      },
      cell: (row) => <AccountCell account={row.chain[key]} {...textsOf(row)} />,
    };
  });

/**
 * Pending and unknown requests have no entry, so their amount gets no class and keeps the default
 * look.
 */
const AMOUNT_STYLES: Partial<Record<PaymentStatus, string>> = {
  success: "font-bold text-buy",
  rejected: "text-sell line-through",
};

/**
 * Lists all four statuses, unlike the amount styles: an unknown one is coloured like a success,
 * and a pending one adds no class.
 */
const REMARK_STYLES = { pending: "", success: "text-brand", rejected: "text-sell", unknown: "text-brand" };

const timeColumn = (
  title: string,
  field: "createdAt" | "approvedAt" | "rejectedAt",
  missing: string,
  joins?: number,
): Column<FundRequest> => ({
  key: field,
  title,
  width: 64,
  joins,
  // Breaks the time after its bullet, so the date stands above the hour in a narrow column.
  // `whitespace-pre` is what makes the newline show. The `missing` text has no bullet and passes
  // through unchanged.
  cell: (row) => (
    <span className="whitespace-pre text-xs">{requestTime(row[field], missing).replace("• ", "•\n")}</span>
  ),
});

/** From "Amount" to "Reject". */
export const PROGRESS_COLUMNS: Column<FundRequest>[] = [
  {
    key: "amount",
    title: "Amount",
    align: "right",
    width: 64,
    // The status decides the style, so a rejected amount stays readable but struck through.
    cell: ({ amount, status }) => <span className={AMOUNT_STYLES[status]}>{formatTransfer(amount)}</span>,
  },
  timeColumn("Timestamp", "createdAt", "—"),
  {
    key: "remark",
    title: "Msg",
    width: 56,
    joins: 2,
    // Wide enough for its longest word, and no wider than this.
    cell: ({ remark, status }) => (
      <span
        title={remark}
        className={cx(
          "line-clamp-3 max-w-32 text-xs whitespace-normal wrap-break-word",
          REMARK_STYLES[status],
        )}
      >
        {remark || "—"}
      </span>
    ),
  },
  { key: "status", title: "Status", width: 72, cell: ({ status }) => <StatusLabel status={status} /> },
  timeColumn("Success", "approvedAt", "——", 3),
  timeColumn("Reject", "rejectedAt", "——", 1),
];

/**
 * Expects a request that is no longer pending: whatever is neither unknown nor a success is worded
 * as rejected.
 */
function outcomeText(status: PaymentStatus): string {
  if (status === "unknown") return "—";
  return status === "success" ? "Approved" : "Rejected";
}

/** The controls of a pending request, or the outcome of a decided one. */
export const actionColumn = (
  title: string,
  roles: readonly number[],
  controls: (row: FundRequest) => ReactNode,
): Column<FundRequest> => ({
  key: "action",
  title,
  roles,
  actions: true,
  align: "center",
  width: 80,
  // `controls` runs for pending rows only, so callers need not check the status themselves. An
  // unknown status counts as not pending and offers no controls.
  cell: (row) =>
    row.status === "pending" ? (
      <div className="flex flex-wrap justify-center gap-1 py-1 xl:flex-nowrap">{controls(row)}</div>
    ) : (
      <span className="text-xs text-muted">{outcomeText(row.status)}</span>
    ),
});
