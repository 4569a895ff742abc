/*
 * Shows the device's local day and time, refreshed through useEverySecond. Both come from one
 * formatted text split at the bar, so they belong to the same instant. In a narrow container the
 * day disappears before the time.
 */
import dayjs from "dayjs";
import { useEverySecond } from "@/core/live/useEverySecond";

export function FooterClock() {
  const now = useEverySecond(() => dayjs().format("ddd DD MMM|HH:mm:ss"));
  const [day, time] = now.split("|");
  return (
    <span
      data-figures=""
      className="flex h-6 shrink-0 items-center gap-1.5 rounded border border-line px-2 font-semibold uppercase @max-[12rem]:hidden"
    >
      <span className="text-muted max-xl:hidden @max-[17.5rem]:hidden">{day}</span>
      <span className="text-line max-xl:hidden @max-[17.5rem]:hidden">|</span>
      {time}
    </span>
  );
}
