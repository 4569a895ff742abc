import { useState } from "react";
import type { Operation, RequestName, RequestOf } from "../api/contract";
import type { DayFields } from "../api/records";
import { type Load, type LoadOptions, type PatchableLoad, useLoad } from "../api/useLoad";
import { useReloadOnEvent } from "../channel/useReloadOnEvent";
import { isSamePeriod, type Period, untilToday, week } from "../format/periods";
import { type Fields, text } from "../read";

export interface PeriodLoadOptions<T, O extends Operation>
  extends Omit<LoadOptions<T, O>, "keep" | "cached"> {
  /**
   * The period until another one is chosen; by default this week from Sunday to Saturday. Each load asks for it again, so
   * that a list which stays open goes on with the days.
   */
  initial?: () => Period;
  /** The request's names for the first and the last day. */
  dateFields?: readonly [start: RequestName<O>, end: RequestName<O>];
  /** Further request fields. Like the account, a change of them clears the data and loads again. */
  fields?: RequestOf<O>;
  /** Whether an edited date loads at once. By default it waits for `show`. */
  loadOnEdit?: boolean;
  /** Whether the backend's change notices reload it; by default they do. */
  reloadOnNotices?: boolean;
}

export interface PeriodLoad<T, O extends Operation = Operation> extends Load<T, O> {
  /** The period in the date inputs. */
  period: Period;
  setPeriod: (period: Period) => void;
  /** Loads a period; reloads it if it is the current one. */
  show: (period: Period) => void;
  /** The period of `data`, for labels, documents and file names. */
  loaded: Period | undefined;
  /** `loaded`, but only while the inputs show other days. */
  other: Period | undefined;
}

/** What most operations call the first and the last day. */
const DAY_NAMES: readonly (keyof DayFields)[] = ["start_date", "end_date"];

/** While a year is being typed, a date input reports years such as 0002. */
const isComplete = ({ start, end }: Period): boolean => start >= "2000" && end >= "2000";

/** Loads an account's records for a period. The data stays while another period loads, but not for another account. */
export function usePeriodLoad<O extends Operation, T>(
  operation: O,
  user_id: string | number | undefined,
  {
    initial = week,
    dateFields = DAY_NAMES as readonly string[] as readonly [RequestName<O>, RequestName<O>],
    fields,
    loadOnEdit = false,
    reloadOnNotices = true,
    ...options
  }: PeriodLoadOptions<T, O>,
): PeriodLoad<T, O> & PatchableLoad<T, O> {
  /** What `initial` gave last. */
  const [usual, setUsual] = useState(initial);
  const [period, setInputs] = useState(usual);
  const [requested, setRequested] = useState(usual);
  const [start, end] = dateFields;
  const days: Fields = { [start]: requested.start, [end]: requested.end };
  const load = useLoad(operation, { user_id, ...fields, ...days } as RequestOf<O>, {
    ...options,
    keep: dateFields,
  });

  const setPeriod = (next: Period) => {
    setInputs(next);
    if (loadOnEdit && isComplete(next)) setRequested(next);
  };
  const loadPeriod = async (chosen: Period) => {
    const now = initial();
    const next = isSamePeriod(chosen, usual) ? now : chosen;
    setUsual(now);
    setInputs(next);
    if (isSamePeriod(next, requested) || !isComplete(next)) await load.reload();
    else setRequested(next);
  };
  const show = (chosen: Period) => void loadPeriod(chosen);
  // Edited dates wait for `show`.
  const reload = () => (isSamePeriod(period, requested) ? loadPeriod(period) : load.reload());
  useReloadOnEvent(() => reloadOnNotices && show(period));

  const loaded = load.asked && untilToday({ start: text(load.asked[start]), end: text(load.asked[end]) });
  return {
    ...load,
    reload,
    period,
    setPeriod,
    show,
    loaded,
    other: loaded && !isSamePeriod(loaded, untilToday(period)) ? loaded : undefined,
  };
}
