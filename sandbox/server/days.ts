import dayjs from "dayjs";
import { text } from "../../src/core/read.ts";

/** The backend's date format: "YYYY-MM-DD HH:mm:ss" in local time. */
export function timestamp(moment = new Date()): string {
  const local = new Date(moment.getTime() - moment.getTimezoneOffset() * 60_000);
  return local.toISOString().slice(0, 19).replace("T", " ");
}

/** Without a zone the chart takes a trade's time for Indian, which this machine's need not be. */
export const withZone = (moment: string): string => dayjs(moment).format("YYYY-MM-DD HH:mm:ssZ");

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
