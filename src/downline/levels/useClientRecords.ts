import { useState } from "react";
import type { AccountRef } from "@/core/accounts/chain";
import { usePickList } from "@/core/accounts/directory";
import type { AnswerOf, RequestOf } from "@/core/api/contract";
import type { DayFields } from "@/core/api/records";
import { type Load, useLoad } from "@/core/api/useLoad";
import { isSamePeriod, type Period, untilToday } from "@/core/format/periods";
import { useSession } from "@/core/session/session";
import { permitted } from "../shown-clients";
import { useChosenAccount, useFirstEntry } from "./useChosenAccount";

type Operation = "load_pending" | "load_trade";

export interface ClientRecordsSource<O extends Operation, Book> {
  operation: O;
  read: (answer: AnswerOf<O>) => Book;
  defaultPeriod: () => Period;
  /** What makes the directory follow the dates: "Apply", or any change of the end date. */
  directoryFollows: "apply" | "endDate";
}

const dates = ({ start, end }: Period): DayFields => ({ start_date: start, end_date: end });

/** A directory of clients for a period, and the records of the chosen one. */
export function useClientRecords<O extends Operation, Book>({
  operation,
  read,
  defaultPeriod,
  directoryFollows,
}: ClientRecordsSource<O, Book>) {
  const ownId = useSession(({ id }) => id);
  const chosen = useChosenAccount();
  const { account } = chosen;
  const [edited, setEdited] = useState<Period>();
  /** Until somebody chooses other dates, they go on with the days, also while nothing is rendered. */
  const periodNow = () => edited ?? defaultPeriod();
  const inputs = periodNow();
  const [directoryPeriod, setDirectoryPeriod] = useState(inputs);
  const [period, setPeriod] = useState(inputs);

  // Only the clients with such records in the period.
  const directory = usePickList("user", {
    user_id: ownId,
    ...dates(directoryPeriod),
    pending: operation === "load_pending" ? "1" : undefined,
    trade: operation === "load_trade" ? "1" : undefined,
  });
  const fields: RequestOf<Operation> = { ...dates(period), user_id: account?.id };
  const load: Load<Book> = permitted(
    useLoad(operation, fields, { read, when: Boolean(account?.id), success: { strict: true } }),
  );
  useFirstEntry(directory, account, chosen.choose);

  function open(target: AccountRef, next = periodNow()) {
    chosen.choose(target);
    setPeriod(next);
    if (target.id === account?.id && isSamePeriod(next, period)) void load.reload();
  }

  function apply(next: Period) {
    if (!account || directoryFollows === "apply" || next.end !== directoryPeriod.end)
      setDirectoryPeriod(next);
    if (account) return open(account, next);
    setPeriod(next);
    if (isSamePeriod(next, directoryPeriod)) void directory.reload();
  }

  /** Loads the same again, or the days up to now. Edited dates wait for `apply`. */
  function refresh(one: Load<unknown>, loaded: Period, set: (period: Period) => void) {
    if (edited || isSamePeriod(periodNow(), loaded)) void one.reload();
    else set(periodNow());
  }

  return {
    ...chosen,
    directory,
    lists: (id: string) => directory.data?.some((client) => client.id === id) === true,
    load,
    /** The period of the records, for headings and documents. */
    period: untilToday(period),
    /** The period in the date inputs. */
    inputs,
    edit(next: Period) {
      setEdited(next);
      if (directoryFollows === "endDate" && next.end !== inputs.end) apply(next);
    },
    apply: () => apply(periodNow()),
    reset() {
      setEdited(undefined);
      apply(defaultPeriod());
    },
    reload() {
      refresh(load, period, setPeriod);
      refresh(directory, directoryPeriod, setDirectoryPeriod);
    },
    open: (target: AccountRef) => open(target),
  };
}

export type ClientRecords<Book = unknown> = ReturnType<typeof useClientRecords<Operation, Book>>;
