/*
 * Describes withdrawals to the shared FundRequestList and adds the controls for a pending one. A
 * client can cancel a request, the roles above the broker can approve or reject it, and table and
 * cards use the same Controls for this with different labels. The money goes either to a bank
 * account or to a UPI address, and isBankPayout decides which details are shown in both views.
 */
import { useSubmit } from "@/core/api/submit";
import { formatTransfer } from "@/core/format/numbers";
import { text } from "@/core/read";
import { ABOVE_BROKER, CLIENT } from "@/core/roles";
import { useMayAct } from "@/core/session/session";
import type { Column } from "@/core/table/columns";
import { Button } from "@/core/ui/controls/Button";
import type { Figure } from "@/core/ui/display/figures";
import { CONNECTION_ERROR } from "../texts";
import { uplineUsernames } from "../uplines/uplines";
import { cancelWithdrawal, decideWithdrawal } from "./actions";
import { actionColumn, PROGRESS_COLUMNS, TwoLines, uplineColumns, userColumn, WRAPPED } from "./cells";
import { DecisionButtons } from "./DecisionButtons";
import { FundRequestList } from "./FundRequestList";
import {
  type FundRequest,
  lockOf,
  readWithdrawals,
  requestTime,
  type WithdrawalRequest,
} from "./fund-request";
import type { DecisionRules, OnDecided, RequestKind } from "./kind";
import { Copyable, RequestCard } from "./RequestCard";

/**
 * DecisionButtons builds load_withdrawal from the noun in order to reload this list, so the noun
 * must stay in step with the operation in WITHDRAWALS.
 */
const DECISION: DecisionRules = {
  noun: "withdrawal",
  send: decideWithdrawal,
  buttonTitles: { approve: "Approve withdrawal", reject: "Reject withdrawal" },
  promptTitles: { approve: "Approve Withdrawal", reject: "Reject Withdrawal" },
  // Puts the id into the message, as in "Withdrawal #70 approved successfully!"
  name: ({ id }) => `Withdrawal #${id}`,
};

function CancelButton({ request, label }: { request: FundRequest; label: string }) {
  // The key is made from the same noun and request as in DecisionButtons, so a cancellation and a
  // decision on one withdrawal share it.
  const [submit, isSending] = useSubmit(lockOf("withdrawal", request));
  // Asks for a confirmation where a decision asks for the password. No onDecided is called here:
  // the new status comes with the reload, which also follows a refusal, since the request may have
  // been decided in the meantime.
  const cancel = () =>
    submit(() => cancelWithdrawal(request), {
      what: `Cancel withdrawal #${request.id} of ${formatTransfer(request.amount)} to ${request.upiId || request.accountNumber}`,
      where: "your withdrawal requests",
      confirm: {
        title: "Cancel Withdrawal Request",
        message: `Are you sure you want to cancel withdrawal request #${request.id} for ${formatTransfer(request.amount)}?`,
        confirmText: "Cancel Request",
        cancelText: "Keep Request",
      },
      done: () => "Withdrawal request cancelled successfully!",
      refused: "Failed to cancel withdrawal request",
      network: CONNECTION_ERROR,
      reload: ["load_withdrawal"],
      reloadIfRefused: true,
    });
  return (
    <Button size="small" title="Cancel withdrawal" className="text-sell!" busy={isSending} onClick={cancel}>
      {label}
    </Button>
  );
}

interface ControlsProps {
  request: FundRequest;
  cancelLabel: string;
  onDecided: OnDecided;
}

function Controls({ request, cancelLabel, onDecided }: ControlsProps) {
  // Both rights are read before the first return, because React needs the same hooks on each
  // render and a mounted row can turn from pending to decided.
  const mayCancel = useMayAct(CLIENT);
  const mayDecide = useMayAct(ABOVE_BROKER);
  // Once decided, a request can be neither cancelled nor decided again, so nothing is rendered.
  if (request.status !== "pending") return null;
  if (mayCancel) return <CancelButton request={request} label={cancelLabel} />;
  return mayDecide && <DecisionButtons request={request} rules={DECISION} onDecided={onDecided} />;
}

function Destination({ row }: { row: WithdrawalRequest }) {
  // A UPI payout has only an address, so the second line names the method instead.
  if (!row.isBankPayout)
    return (
      <TwoLines detail="Method: UPI VPA">
        <span className={WRAPPED}>UPI: {row.upiId || "—"}</span>
      </TwoLines>
    );
  // A missing part shows a dash instead of losing its line, so the labels stay in the same place
  // from row to row.
  const detail = (
    <>
      <div className={WRAPPED}>Name: {row.accountName || "—"}</div>
      <div className={WRAPPED}>IFSC: {row.ifsc || "—"}</div>
      <div className={WRAPPED}>Bank: {row.bank || "—"}</div>
    </>
  );
  return <TwoLines detail={detail}>Acc No: {row.accountNumber || "—"}</TwoLines>;
}

/**
 * The fixed part of the table, built once; the column with the controls is appended in
 * WITHDRAWALS, as it needs the list's callback.
 */
const COLUMNS: Column<WithdrawalRequest>[] = [
  userColumn(({ client }) => ({ name: client.username || "N/A", detail: `User Id : ${client.id || "N/A"}` })),
  ...uplineColumns({ adminByName: false }),
  {
    key: "id",
    title: "UTR / Withdrawal ID",
    width: 108,
    // An empty id, or one of 0, shows as N/A.
    cell: ({ id }) => <TwoLines detail="Withdrawal Id">{id || "N/A"}</TwoLines>,
  },
  { key: "destination", title: "Bank / UPI", width: 124, joins: 6, cell: (row) => <Destination row={row} /> },
  ...PROGRESS_COLUMNS,
];

/**
 * A bank payout without a remark gives six fields, which fill three rows of two on the card; a UPI
 * payout gives three.
 */
function cardFields(row: WithdrawalRequest): Figure[] {
  const destination = row.isBankPayout
    ? [
        { label: "Account Holder", value: row.accountName || "—" },
        {
          label: "Account Number",
          value: <Copyable value={row.accountNumber} label="Copy account number" />,
        },
        { label: "Bank Name", value: row.bank || "—" },
        { label: "IFSC Code", value: row.ifsc || "—" },
      ]
    : [{ label: "UPI VPA Address", value: <Copyable value={row.upiId} label="Copy UPI ID" /> }];
  // The remark is left out when empty, while the payout details keep their place with a dash.
  return [
    { label: "Method", value: row.isBankPayout ? "Bank Transfer" : "UPI VPA" },
    { label: "Requested Date", value: requestTime(row.createdAt) },
    ...destination,
    ...(row.remark ? [{ label: "Remark / Note", value: row.remark }] : []),
  ];
}

const WITHDRAWALS: RequestKind<WithdrawalRequest> = {
  operation: "load_withdrawal",
  read: readWithdrawals,
  // The id and the UPI address are not named here, so the search finds them only if the row's own
  // searchable texts contain them.
  searchFields: (row) => [
    row.client.username,
    ...uplineUsernames(row),
    row.bank,
    row.accountName,
    row.accountNumber,
    ...row.searchable,
  ],
  tone: "sell",
  // The column is meant for deciders and clients alike; Controls then picks the right buttons for
  // each row.
  columns: (onDecided) => [
    ...COLUMNS,
    actionColumn("Actions", [...ABOVE_BROKER, ...CLIENT], (row) => (
      <Controls request={row} cancelLabel="Cancel" onDecided={onDecided} />
    )),
  ],
  // The # stands outside Copyable, so the copied id comes without it. An id may be a number or a
  // string, hence the conversion to text.
  card: (row, onDecided) => (
    <RequestCard
      request={row}
      idAsName
      reference={
        <>
          #<Copyable value={text(row.id)} label="Copy ID" missing="N/A" />
        </>
      }
      amount={<span className="text-sell">−{formatTransfer(row.amount)}</span>}
      fields={cardFields(row)}
    >
      <Controls request={row} cancelLabel="Cancel Request" onDecided={onDecided} />
    </RequestCard>
  ),
  texts: {
    phoneTitle: "Withdrawals",
    title: "Withdrawal History",
    total: "Total Approved Payouts: ",
    refresh: "Refresh Withdrawal List",
    search: "Search user, bank, account...",
    loading: "Sweeping transaction logs...",
    loadRefused: "Failed to load withdrawals",
    loadFailedTitle: "Log Stream Halted",
  },
};

/**
 * Needs no ReceiptHost, since neither the columns nor the cards of a withdrawal contain a receipt
 * button.
 */
export default function WithdrawalList() {
  return <FundRequestList kind={WITHDRAWALS} />;
}
