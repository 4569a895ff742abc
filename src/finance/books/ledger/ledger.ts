/*
 * Holds what the ledger views have in common: the wording and formats of the list, the load of one
 * account's ledger and the quick filter for entries already loaded. An empty user id sends no
 * request.
 */
import dayjs from "dayjs";
import { useLoad } from "@/core/api/useLoad";
import { useFollowedLoad } from "@/core/channel/useReloadOnEvent";
import { exchangeNow } from "@/core/format/dates";
import type { Period } from "@/core/format/periods";
import type { EntryStyle } from "../EntryList";
import { type BookEntry, readLedger } from "../entries";

export const LEDGER_STYLE: EntryStyle = {
  heads: ["Date & Time", "Transaction Log", "Comments", "Type", "Amount"],
  datePattern: "DD-MM-YYYY",
  timePattern: "HH:mm:ss",
  kinds: {
    credit: "CASH IN",
    debit: "CASH OUT",
    cashDeposit: "CASH DEP",
    cashWithdraw: "CASH WIT",
    settlement: "SETTLEMENT",
    none: "ADJUSTMENT",
  },
  amountSign: "minusOnly",
  noRemarks: { row: "No Remarks Provided", card: "No Remarks" },
  noComment: "-",
  tintsSettlements: true,
  cardsBelow: "lg",
  loading: "Refreshing Logs...",
  empty: {
    title: "No Entries Found",
    sub: "This account contains no transaction history, adjustments, or ledger settlements.",
  },
};

const TEXTS = {
  refused: "Failed to load ledger records",
  network: "Network error: Could not fetch ledger metadata",
};

/** `all` requests every entry instead of the main ones; `wallet` adds deposits and withdrawals. */
export function useLedger(user_id: string, { all = false, wallet = false } = {}) {
  const load = useLoad(
    "load_ledger",
    { user_id, all: all ? "1" : undefined, wallet: wallet ? "1" : undefined },
    { read: readLedger, texts: TEXTS, keep: ["all", "wallet"], when: user_id !== "" },
  );
  return useFollowedLoad(load);
}

export type QuickFilter = "all" | "today" | "week";

/** Narrows loaded entries on the device, together with the period that they cover. */
export function applyQuickFilter(filter: QuickFilter, entries: readonly BookEntry[], loaded: Period) {
  if (filter === "all") return { entries, period: loaded };
  const now = dayjs(exchangeNow());
  const from = filter === "today" ? now.startOf("day") : now.subtract(7, "day");
  const [fromTime, dayEnd] = [from.valueOf(), now.endOf("day").valueOf()];
  // An entry without a time counts as 0 and so matches neither filter. "today" has limits at both
  // ends, while "week" has only a lower one, seven days back to the minute: at 15:00 on 10 March
  // it takes entries after 15:00 on 3 March.
  const matches = ({ time = 0 }: BookEntry) =>
    filter === "today" ? time >= fromTime && time <= dayEnd : time > fromTime;
  const start = from.format("YYYY-MM-DD");
  // Days written this way sort correctly as text. With 1 to 10 March loaded, "today" on 10 March
  // narrows the period to that day; on 20 March the start would fall after the loaded end, so the
  // loaded period stays.
  const isNarrower = start > loaded.start && start <= loaded.end;
  return { entries: entries.filter(matches), period: isNarrower ? { ...loaded, start } : loaded };
}
