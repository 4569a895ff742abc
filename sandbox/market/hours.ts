import type { Broker } from "../broker.ts";
import { DAY, dayStart, exchangeDate } from "./calendar.ts";
import { marketOf } from "./market-of.ts";

interface Hours {
  start_time: string;
  end_time: string;
  status: 0 | 1;
}

interface TradingDay extends Hours {
  id: number;
  day: string;
}

/** Default hours of each segment in exchange time, and the number of trading days from Monday. */
const usual: [type: string, opens: string, closes: string, days: number][] = [
  ["nse", "09:15", "15:30", 5],
  ["nse_cash", "09:15", "15:30", 5],
  ["fo", "09:15", "15:30", 5],
  ["mcx", "09:00", "23:30", 5],
  ["mcx_options", "09:00", "23:30", 5],
  ["comex_future", "04:30", "23:59", 5],
  ["crypto_future", "00:00", "23:59", 7],
  ["forex_future", "03:30", "23:59", 5],
  ["us_stock", "19:00", "23:59", 5],
  ["sgx", "06:30", "23:59", 5],
  ["index", "04:30", "23:59", 5],
  ["dgcx", "08:30", "23:30", 5],
  ["ncdex", "10:00", "17:00", 5],
];

const week = ["Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday", "Sunday"];

/** Hours edited by an owner, keyed by brand and day id. */
const changed = (broker: Broker) => broker.table<Hours, string>("market_times");

/** The timetable of a brand, by segment. */
export function timetable(broker: Broker, server: string): Record<string, TradingDay[]> {
  return Object.fromEntries(
    usual.map(([type, start_time, end_time, days], place) => [
      type,
      week.map((day, index) => {
        const id = place * week.length + index + 1;
        const hours: Hours = { start_time, end_time, status: index < days ? 1 : 0 };
        return { id, day, ...hours, ...changed(broker).get(`${server}/${id}`) };
      }),
    ]),
  );
}

/** False when the timetable has no such day. */
export function changeHours(broker: Broker, server: string, id: number, hours: Hours): boolean {
  if (!Number.isInteger(id) || id < 1 || id > usual.length * week.length) return false;
  changed(broker).set(`${server}/${id}`, hours);
  return true;
}

/** Whether a segment is open now. The default hours count only when market hours are enforced. */
export function isOpen(broker: Broker, server: string, type: string): boolean {
  const { enforcesHours } = broker.settings.market;
  if (!enforcesHours && changed(broker).size === 0) return true;
  const now = marketOf(broker).clock();
  const weekday = (exchangeDate(dayStart(now)).getTime() / DAY + 3) % 7;
  const today = timetable(broker, server)[type]?.[weekday];
  if (!enforcesHours && !changed(broker).has(`${server}/${today?.id}`)) return true;
  const time = exchangeDate(now).toISOString().slice(11, 16);
  return today?.status === 1 && today.start_time <= time && time <= today.end_time;
}
