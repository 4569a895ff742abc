import { text } from "./text.ts";
import type { Fields } from "./types.ts";

/** Whether a moment lies in the days that a request names; an end that it leaves out is open. */
export function withinDays(record: Fields, first: string, last: string): (moment: string) => boolean {
  const [from = "", to] = [first, last].map((name) => text(record, name).slice(0, 10));
  return (moment) => {
    const day = moment.slice(0, 10);
    return day >= from && (!to || day <= to);
  };
}
