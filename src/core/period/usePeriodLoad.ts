import { useState } from "react";
import type { Operation } from "../api/operations";
import { type Load, type LoadOptions, useLoad } from "../api/useLoad";
import { useReloadOnEvent } from "../channel/useReloadOnEvent";
import { type Period, week } from "../format/periods";
import { text } from "../read";

export interface PeriodLoad<T> extends Load<T> {
  /** What the date fields say. */
  period: Period;
  setPeriod: (period: Period) => void;
  /** Loads a period, also the one that is shown. */
  show: (period: Period) => void;
  /** The period of `data`, while the fields say another one. */
  other: Period | undefined;
}

const areSame = (one: Period, other: Period): boolean => one.start === other.start && one.end === other.end;

/** An account's records of a period, at first of this week; loaded again when something may have changed them. */
export function usePeriodLoad<T>(
  operation: Operation,
  user_id: string | number,
  options: LoadOptions<T>,
): PeriodLoad<T> {
  const [period, setPeriod] = useState(() => week());
  const [asked, setAsked] = useState(period);
  const fields = { user_id, start_date: asked.start, end_date: asked.end };
  const load = useLoad(operation, fields, { ...options, keep: true });
  const show = (next: Period) => {
    setPeriod(next);
    if (areSame(next, asked)) void load.reload();
    else setAsked(next);
  };
  useReloadOnEvent(() => show(period));
  const loaded = { start: text(load.asked?.start_date), end: text(load.asked?.end_date) };
  return {
    ...load,
    period,
    setPeriod,
    show,
    other: load.asked && !areSame(loaded, period) ? loaded : undefined,
  };
}
