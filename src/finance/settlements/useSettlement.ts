/*
 * Loads one account's weekly settlement for a chosen period and pairs the figures with the period
 * they cover. `read` stamps each answer with the day it arrived, and `useSettlement` later uses
 * that stamp to cut the loaded period through `until`. Screens get the usual period load plus the
 * combined `statement`.
 */
import type { AnswerOf } from "@/core/api/contract";
import { useFollowedLoad } from "@/core/channel/useReloadOnEvent";
import { type Period, today, weekToDate } from "@/core/format/periods";
import { type PeriodLoad, type PeriodLoadOptions, usePeriodLoad } from "@/core/period/usePeriodLoad";
import { readSettlement, type WeeklySettlement } from "./settlement";

/** A settlement with the period of its figures. Heads, documents and file names read this, never the date inputs. */
export interface Statement {
  settlement: WeeklySettlement;
  period: Period;
}

export interface SettlementLoad extends PeriodLoad<unknown> {
  /** Undefined until a load has succeeded. */
  statement: Statement | undefined;
}

const TEXTS = { refused: "Failed to load settlement data", network: "Network error" };

/**
 * Compares days as text, so they must be written in a form that sorts by date. Monday to Sunday
 * loaded on Wednesday becomes Monday to Wednesday; a past week stays whole.
 */
const until = (day: string, { start, end }: Period): Period => ({ start, end: end < day ? end : day });

const read = (answer: AnswerOf<"load_settlement">) => ({
  settlement: readSettlement(answer),
  loadedOn: today(),
});

export function useSettlement(
  accountId: string,
  options?: Pick<PeriodLoadOptions<unknown, "load_settlement">, "initial" | "loadOnEdit">,
): SettlementLoad {
  const load = useFollowedLoad(
    usePeriodLoad("load_settlement", accountId, {
      read,
      texts: TEXTS,
      initial: weekToDate,
      dateFields: ["start", "end"],
      reloadOnNotices: false,
      ...options,
    }),
  );
  const { data, loaded } = load;
  // Uses the stamped day, not today's, so a screen left open overnight doesn't claim a later end
  // than its figures have.
  return {
    ...load,
    statement: data && loaded && { settlement: data.settlement, period: until(data.loadedOn, loaded) },
  };
}
