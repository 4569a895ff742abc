/**
 * Supplies the wording and the sample figures for the two breakdown pages. Each account's name,
 * masked number and type are written once and spread into the rows of either page, where the
 * count, volume and last date are added. The page computes its totals from these rows, so changing
 * a figure here changes the totals too.
 */
interface SampleRow {
  bankName: string;
  accountNo: string;
  type: "Savings" | "Current";
  count: number;
  volume: number;
  /** The latest transaction, in UTC. */
  lastDate: string;
}

export interface Breakdown {
  heading: string;
  subtitle: string;
  volumeLabel: string;
  /** A count is shown as a label over the number and a word. */
  totalCount: readonly [label: string, word: string];
  /**
   * Read by position: with ["Transactions", "successful"] a count of 42 appears as "Transactions"
   * above "42 successful".
   */
  rowCount: readonly [label: string, word: string];
  amountLabel: string;
  /**
   * Colours both the grand total and the amount in each row. Deposits set it; payouts leave it out
   * and keep the normal text colour.
   */
  amountTone?: "buy";
  dateLabel: string;
  hint: string;
  /**
   * Bank names must differ within one page, because the list uses them as React keys.
   */
  rows: readonly SampleRow[];
}

/**
 * `as const` keeps `type` as the literal "Savings". Without it the property would widen to string,
 * and the spread rows would no longer fit `SampleRow`.
 */
const HDFC = { bankName: "HDFC Bank", accountNo: "•••• 4821", type: "Savings" } as const;
const ICICI = { bankName: "ICICI Bank", accountNo: "•••• 9037", type: "Current" } as const;
const SBI = { bankName: "State Bank of India", accountNo: "•••• 1156", type: "Savings" } as const;
const AXIS = { bankName: "Axis Bank", accountNo: "•••• 7702", type: "Current" } as const;

/** Fixed samples: these pages send no request. */
export const BREAKDOWNS: Record<"deposits" | "payouts", Breakdown> = {
  deposits: {
    heading: "Account-Wise Breakdown",
    subtitle: "Cumulative volume analysis across individual linked funding routes.",
    volumeLabel: "Grand Deposit Volume",
    totalCount: ["Total Txn Count", "Deposits"],
    rowCount: ["Transactions", "successful"],
    amountLabel: "Total Settled",
    amountTone: "buy",
    dateLabel: "Last Input Cycle",
    hint: "Select account for transaction filters",
    rows: [
      { ...HDFC, count: 42, volume: 845_000, lastDate: "2026-03-12T09:30:00Z" },
      { ...ICICI, count: 28, volume: 512_500, lastDate: "2026-03-10T11:15:00Z" },
      { ...SBI, count: 15, volume: 187_250, lastDate: "2026-03-04T06:45:00Z" },
      { ...AXIS, count: 7, volume: 64_000, lastDate: "2026-02-24T20:10:00Z" },
    ],
  },
  payouts: {
    heading: "Account-Wise Payouts",
    subtitle: "Cumulative analysis of outbound settlements across individual banking routes.",
    volumeLabel: "Grand Payout Volume",
    totalCount: ["Total Payout Count", "Settlements"],
    rowCount: ["Settlements", "processed"],
    amountLabel: "Total Debited",
    dateLabel: "Last Payout Cycle",
    hint: "Select account for audit filters",
    rows: [
      { ...HDFC, count: 18, volume: 326_000, lastDate: "2026-03-11T10:05:00Z" },
      { ...ICICI, count: 11, volume: 148_750, lastDate: "2026-03-06T08:20:00Z" },
      { ...SBI, count: 4, volume: 39_500, lastDate: "2026-02-27T12:40:00Z" },
    ],
  },
};
