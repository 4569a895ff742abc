import { Refused, success } from "../answers.ts";
import type { Broker } from "../broker.ts";
import { text } from "../text.ts";
import type { Feature } from "../types.ts";

/**
 * The timetable that staff and clients read. It closes nothing here: whoever tries the application at night or on a
 * Sunday still finds a market that moves.
 */
const exchanges: [key: string, opens: string, closes: string, days: number][] = [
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

interface Hours {
  start_time: string;
  end_time: string;
  status: 0 | 1;
}

/** What the top owners have changed, by brand and row. */
const changed = (broker: Broker) => broker.table<Hours, string>("market_times");

function time(record: Record<string, unknown>, name: string): string {
  const typed = text(record, name);
  if (!/^([01]\d|2[0-3]):[0-5]\d$/.test(typed)) throw new Refused("Please enter both times.");
  return typed;
}

export default {
  operations: {
    market_time({ caller }, broker) {
      const schedules = exchanges.map(([key, start_time, end_time, days], place) => {
        const schedule = week.map((day, index) => {
          const id = place * week.length + index + 1;
          const usual: Hours = { start_time, end_time, status: index < days ? 1 : 0 };
          return { id, day, ...usual, ...changed(broker).get(`${caller.server}/${id}`) };
        });
        return [key, { schedule }];
      });
      return success("", { exchanges: Object.fromEntries(schedules) });
    },
  },

  changes: {
    edit_market_time({ caller, record }, broker) {
      if (caller.type !== 0) throw new Refused("Only the top owner changes the market times.");
      const id = Number(record.id_market);
      if (!(id >= 1 && id <= exchanges.length * week.length)) throw new Refused("There is no such day.");
      changed(broker).set(`${caller.server}/${id}`, {
        start_time: time(record, "start_time"),
        end_time: time(record, "end_time"),
        status: Number(record.status) === 1 ? 1 : 0,
      });
      return success("The market time is saved.");
    },
  },
} satisfies Feature;
