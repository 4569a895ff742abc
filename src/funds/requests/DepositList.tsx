/*
 * Describes deposits to the shared FundRequestList: how they are loaded, read, searched and shown
 * as table rows or cards. The list hands its onDecided to the columns and cards, which pass it on
 * to the decision buttons, so a decision finds its way back to the list's rows. A ReceiptHost
 * surrounds the whole list, because the receipt buttons in cells and cards reach the viewer
 * through its context.
 */
import { formatTransfer } from "@/core/format/numbers";
import { useMayAct } from "@/core/session/session";
import type { Column } from "@/core/table/columns";
import { cx } from "@/core/ui/cx";
import { uplineUsernames } from "../uplines/uplines";
import { DEPOSIT_DECIDERS, decideDeposit } from "./actions";
import { actionColumn, PROGRESS_COLUMNS, TwoLines, uplineColumns, userColumn, WRAPPED } from "./cells";
import { DecisionButtons } from "./DecisionButtons";
import { FundRequestList } from "./FundRequestList";
import { type DepositRequest, readDeposits, requesterName, requestTime } from "./fund-request";
import type { DecisionRules, OnDecided, RequestKind } from "./kind";
import { ReceiptButton, ReceiptHost } from "./ReceiptViewer";
import { Copyable, RequestCard } from "./RequestCard";

const TITLES = { approve: "Approve Deposit", reject: "Reject Deposit" };

/**
 * The noun is more than wording: DecisionButtons derives the operation to reload and the key of
 * the submission from it, so it must match load_deposit.
 */
const DECISION: DecisionRules = {
  noun: "deposit",
  send: decideDeposit,
  buttonTitles: TITLES,
  promptTitles: TITLES,
  // The message names no id: "Deposit approved successfully!"
  name: () => "Deposit",
};

/**
 * The columns that depend on neither the session nor a callback, built once; the action column is
 * added for each list in DEPOSITS.
 */
const COLUMNS: Column<DepositRequest>[] = [
  userColumn((row) => ({ name: requesterName(row), detail: `User Id: ${row.client.id}` })),
  ...uplineColumns({ adminByName: true }),
  {
    key: "utr",
    title: "UTR / Payment ID",
    width: 112,
    cell: ({ utr, paymentId }) => (
      <TwoLines detail={`Payment Id: ${paymentId}`}>
        <span className={WRAPPED}>{utr || "No UTR Link"}</span>
      </TwoLines>
    ),
  },
  {
    key: "bank",
    title: "Bank / ID",
    width: 112,
    joins: 6,
    // A row may carry a UPI address, an account number, both or neither, and an empty one takes up
    // no line.
    cell: ({ bank, upiId, accountNumber }) => (
      <TwoLines
        detail={
          <>
            {upiId && <div className={WRAPPED}>Upi Id: {upiId}</div>}
            {accountNumber && <div className={WRAPPED}>Bank Acc No: {accountNumber}</div>}
          </>
        }
      >
        {/* On a desk, a usual address and account number fit on their lines. */}
        <span className={cx(WRAPPED, "xl:min-w-45")}>{bank || "No Bank Link"}</span>
      </TwoLines>
    ),
  },
  ...PROGRESS_COLUMNS,
  {
    key: "receipt",
    title: "Receipt",
    align: "center",
    width: 60,
    cell: ({ receipt }) => (receipt ? <ReceiptButton receipt={receipt}>View</ReceiptButton> : "—"),
  },
];

function DepositCard({ deposit, onDecided }: { deposit: DepositRequest; onDecided: OnDecided }) {
  // Asked for every deposit, as a hook must not depend on the status; the answer matters only
  // while the deposit is pending. In the table, actionColumn gets the same deciders.
  const mayDecide = useMayAct(DEPOSIT_DECIDERS);
  return (
    <RequestCard
      request={deposit}
      reference={
        <>
          UTR: <Copyable value={deposit.utr} label="Copy UTR" missing="N/A" />
          <p className="text-2xs text-muted">ID: {deposit.paymentId}</p>
        </>
      }
      amount={<span className="text-buy">+{formatTransfer(deposit.amount)}</span>}
      fields={[
        { label: "Bank", value: deposit.bank || "—" },
        { label: "Account / UPI", value: deposit.accountNumber || deposit.upiId || "—" },
        { label: "Created Date", value: requestTime(deposit.createdAt) },
        { label: "Remark", value: deposit.remark || "—" },
      ]}
    >
      {deposit.receipt ? (
        <ReceiptButton receipt={deposit.receipt}>View Proof</ReceiptButton>
      ) : (
        <span className="text-xs text-muted">No Receipt</span>
      )}
      {mayDecide && deposit.status === "pending" && (
        <DecisionButtons request={deposit} rules={DECISION} onDecided={onDecided} />
      )}
    </RequestCard>
  );
}

const DEPOSITS: RequestKind<DepositRequest> = {
  operation: "load_deposit",
  read: readDeposits,
  // The UPI address, the amount and the remark are shown but not searched.
  searchFields: (row) => [
    row.client.username,
    ...uplineUsernames(row),
    row.utr,
    row.bank,
    row.paymentId,
    row.accountNumber,
  ],
  tone: "buy",
  // A view-only session passes an empty list of deciders, so no role is named for the column.
  columns: (onDecided, viewOnly) => [
    ...COLUMNS,
    actionColumn("Action", viewOnly ? [] : DEPOSIT_DECIDERS, (row) => (
      <DecisionButtons request={row} rules={DECISION} onDecided={onDecided} />
    )),
  ],
  // The list calls this as a plain function, so the card is a component of its own, in which a
  // hook may be used.
  card: (row, onDecided) => <DepositCard deposit={row} onDecided={onDecided} />,
  texts: {
    phoneTitle: "Deposits",
    title: "Deposit History",
    total: "Total Approved Inward Deposits: ",
    refresh: "Refresh Deposit List",
    search: "Search UTR, bank, user...",
    loading: "Syncing deposit records...",
    loadRefused: "Failed to load deposits",
  },
};

export default function DepositList() {
  return (
    <ReceiptHost>
      <FundRequestList kind={DEPOSITS} />
    </ReceiptHost>
  );
}
