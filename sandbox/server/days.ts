import { EXCHANGE_ZONE } from "../../src/core/format/dates.ts";
import { text } from "../../src/core/read.ts";
import { exchangeDate } from "../market/calendar.ts";

/** The backend's date format: "YYYY-MM-DD HH:mm:ss" in exchange time. */
export const timestamp = (moment = new Date()): string =>
  exchangeDate(moment.getTime()).toISOString().slice(0, 19).replace("T", " ");

/** The epoch milliseconds of a timestamp. */
export const timeOf = (written: string): number => Date.parse(written + EXCHANGE_ZONE);

/** Tests whether a timestamp lies between two days, inclusive. A missing day sets no limit. */
export function withinDays(first: unknown, last: unknown): (moment: string) => boolean {
  const [from, to] = [text(first).slice(0, 10), text(last).slice(0, 10)];
  return (moment) => {
    const day = moment.slice(0, 10);
    return day >= from && (!to || day <= to);
  };
}

/** Of rows with the same timestamp, the later one comes first. */
export const newestFirst = <Row extends { date_created: string }>(rows: readonly Row[]): Row[] =>
  rows
    .toReversed()
    .sort((a, b) => Number(a.date_created < b.date_created) - Number(a.date_created > b.date_created));
