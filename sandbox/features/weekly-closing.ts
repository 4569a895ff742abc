/*
 * Two admin jobs prepare and carry out the closing of one market segment: the first reads a sheet
 * of rates into a table, the second closes the segment's open positions. Both pass the same gate,
 * which also builds the table key, so rates uploaded by one admin are used when that same admin
 * closes that same segment. Uploading first is optional, because a position without an uploaded
 * rate closes at the quoted LTP. The closing run deletes the rates at its end, so an upload serves
 * one completed run.
 */
import { readDecimal } from "../../src/core/format/decimal.ts";
import type { Fields } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Broker } from "../broker.ts";
import type { Call, Feature } from "../feature.ts";
import { marketOf } from "../market/market-of.ts";
import { segments } from "../market/segments.ts";
import { requireTransactionPassword } from "../security/transaction-password.ts";
import { Refused, success } from "../server/answers.ts";
import { readSheet } from "../server/sheets.ts";
import { heldBy } from "../trading/books.ts";
import { clientsOf } from "../trading/clients.ts";
import { closingFill } from "../trading/closing.ts";
import { instrumentOf } from "../trading/figures.ts";
import { closeWith } from "../trading/orders.ts";

/** The rates by symbol id that an admin has uploaded for the next closing of a segment. */
const uploadedRates = (broker: Broker) => broker.table<Record<number, number>, string>("settlement_rates");

/**
 * The key joins the admin and the segment: admin 7 on the segment "nse_cash" gets "7/nse_cash".
 * Two admins can therefore prepare the same segment without overwriting each other.
 */
function startJob({ caller, record }: Call<Fields<"tpassword">>, broker: Broker, sheetType: unknown) {
  if (caller.type !== UserRole.admin) throw new Refused("Only admins run this job.");
  requireTransactionPassword(broker, caller, record.tpassword);
  const segment = segments.find((one) => one.sheetType === sheetType);
  if (!segment) throw new Refused("Please choose a segment.");
  return { segment, key: `${caller.id}/${segment.type}` };
}

export default {
  changes: {
    async update_rate(call, broker) {
      const { segment, key } = startJob(call, broker, call.record.type);
      // The filter makes a new array, so the in-place reverse below leaves the market's own list
      // in its order.
      const listed = marketOf(broker).instruments.filter(({ record }) => record.type === segment.type);
      // Reversed, so that a display name stands for its nearest contract.
      const ids = new Map(
        listed.reverse().flatMap(({ record: { symbol, symbol_display, symbol_id } }) => [
          [symbol, symbol_id],
          [symbol_display, symbol_id],
        ]),
      );
      const rates: Record<number, number> = {};
      for (const [place, [name = "", typed = ""]] of (await readSheet(call.record.file)).entries()) {
        const id = ids.get(name.trim().toUpperCase());
        const rate = readDecimal(typed);
        // A first row such as "Symbol, Rate" is skipped because neither cell can be read. A first
        // row with a listed symbol and an unreadable rate is refused like any other.
        const isHeading = place === 0 && id === undefined && rate === undefined;
        if (isHeading || name + typed === "") continue;
        if (id === undefined || rate === undefined || rate <= 0)
          throw new Refused(
            `Row ${place + 1} needs a symbol of ${segment.exchangeLabel} and a rate above 0.`,
          );
        // Keyed by id, so a symbol listed twice keeps its last rate and counts once.
        rates[id] = rate;
      }
      const count = Object.keys(rates).length;
      if (count === 0) throw new Refused("The sheet holds no rates.");
      // Reached only when the whole sheet has passed, so a bad row leaves the earlier upload as it
      // was.
      uploadedRates(broker).set(key, rates);
      return success(`Settlement rates saved for ${count} symbol(s) of ${segment.exchangeLabel}.`);
    },

    closing_symbol(call, broker) {
      const { segment, key } = startJob(call, broker, call.record.symboltype);
      const rates = uploadedRates(broker).get(key);
      let count = 0;
      for (const client of clientsOf(broker, call.caller)) {
        for (const position of heldBy(broker, client)) {
          const instrument = position.type === segment.type && instrumentOf(broker, position);
          if (!instrument) continue;
          const rate = rates?.[position.symbol_id] ?? marketOf(broker).quote(instrument).LTP;
          closeWith(broker, client, instrument, closingFill(position, rate), "Closing");
          count++;
        }
      }
      uploadedRates(broker).delete(key);
      return success(`Closed ${count} position(s) in ${segment.exchangeLabel}.`);
    },
  },
} satisfies Feature;
