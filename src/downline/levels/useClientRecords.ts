import { useState } from "react";
import type { AccountRef } from "@/core/accounts/chain";
import { usePickList } from "@/core/accounts/directory";
import type { ApiAnswer } from "@/core/api/client";
import { useLoad } from "@/core/api/useLoad";
import type { Period } from "@/core/format/periods";
import { isSamePeriod } from "@/core/format/periods";
import { useSession } from "@/core/session/session";
import { useChosenAccount, useFirstEntry } from "./useChosenAccount";

export interface ClientRecordsSource<Book> {
  /** The `load_users` flag that lists only the clients with such records in the period. */
  flag: "pending" | "trade";
  operation: "load_pending" | "load_trade";
  read: (answer: ApiAnswer) => Book;
  defaultPeriod: () => Period;
  /** What makes the directory follow the dates: "Apply", or any change of the end date. */
  directoryFollows: "apply" | "endDate";
}

const dates = ({ start, end }: Period) => ({ start_date: start, end_date: end });

/** A directory of clients for a period, and the records of the chosen one. */
export function useClientRecords<Book>({
  flag,
  operation,
  read,
  defaultPeriod,
  directoryFollows,
}: ClientRecordsSource<Book>) {
  const ownId = useSession(({ id }) => id);
  const chosen = useChosenAccount();
  const { account } = chosen;
  const [inputs, setInputs] = useState(defaultPeriod);
  const [directoryPeriod, setDirectoryPeriod] = useState(inputs);
  const [period, setPeriod] = useState(inputs);

  const directory = usePickList("user", { user_id: ownId, ...dates(directoryPeriod), [flag]: "1" });
  const load = useLoad(
    operation,
    { ...dates(period), user_id: account?.id },
    { read, when: Boolean(account?.id), success: { strict: true } },
  );
  useFirstEntry(directory, (first) => account || chosen.choose(first));

  function open(target: AccountRef, next = inputs) {
    chosen.choose(target);
    setPeriod(next);
    if (target.id === account?.id && isSamePeriod(next, period)) void load.reload();
  }

  function apply(next: Period) {
    setInputs(next);
    if (!account || directoryFollows === "apply" || next.end !== inputs.end) setDirectoryPeriod(next);
    if (account) return open(account, next);
    setPeriod(next);
    if (isSamePeriod(next, directoryPeriod)) void directory.reload();
  }

  return {
    ...chosen,
    directory,
    load,
    /** The period of the records, for headings and documents. */
    period,
    /** The period in the date inputs. */
    inputs,
    edit: (next: Period) =>
      directoryFollows === "endDate" && next.end !== inputs.end ? apply(next) : setInputs(next),
    apply: () => apply(inputs),
    reset: () => apply(defaultPeriod()),
    open: (target: AccountRef) => open(target),
  };
}

export type ClientRecords<Book = unknown> = ReturnType<typeof useClientRecords<Book>>;
