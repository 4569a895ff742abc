/*
 * Reads and changes trading hours, which are kept apart for each server, on the server of the
 * caller. Reading wraps every timetable entry as a schedule under its own key. Changing is
 * reserved for the owner role and hands validated times to changeHours.
 */
import type { ExchangeFields } from "../../src/core/api/records.ts";
import { num, text } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Feature, Received } from "../feature.ts";
import { changeHours, timetable } from "../market/hours.ts";
import { Refused, success } from "../server/answers.ts";

/**
 * Takes two-digit 24-hour times only: "09:15" and "23:59" pass, while "9:15", "24:00" and an empty
 * field are refused.
 */
function time(record: Received<"edit_market_time">, name: "start_time" | "end_time"): string {
  const typed = text(record[name]);
  if (!/^([01]\d|2[0-3]):[0-5]\d$/.test(typed)) throw new Refused("Please enter both times.");
  return typed;
}

export default {
  operations: {
    market_time({ caller }, broker) {
      const exchanges: Record<string, ExchangeFields> = {};
      for (const [type, schedule] of Object.entries(timetable(broker, caller.server)))
        exchanges[type] = { schedule };
      return success("", { exchanges });
    },
  },

  changes: {
    edit_market_time({ caller, record }, broker) {
      if (caller.type !== UserRole.owner) throw new Refused("Only the top owner changes the market times.");
      // Both times are checked while the arguments are built, so a malformed one refuses the
      // request before changeHours runs.
      const isKnown = changeHours(broker, caller.server, num(record.id_market), {
        start_time: time(record, "start_time"),
        end_time: time(record, "end_time"),
        status: num(record.status) === 1 ? 1 : 0,
      });
      if (!isKnown) throw new Refused("There is no such day.");
      return success("The market time is saved.");
    },
  },
} satisfies Feature;
