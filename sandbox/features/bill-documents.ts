/*
 * Makes a PDF bill of a client's trades between two dates, stores it in the broker's memory and
 * answers with the path to fetch it.
 */
import { randomUUID } from "node:crypto";
import { text } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import { billPdf } from "../finance/bill-pdf.ts";
import { resultOf } from "../finance/results.ts";
import { Refused, success } from "../server/answers.ts";
import { withinDays } from "../server/days.ts";
import { tradesOf } from "../trading/results.ts";

/** Only the most recent documents stay in memory. */
const MAX_DOCUMENTS = 50;

/** Documents are fetched without a session, so their paths must be unguessable. */
function publish(broker: Broker, document: Buffer): string {
  const path = `/public/bills/${randomUUID()}.pdf`;
  broker.documents.set(path, document);
  // A Map keeps insertion order, so its first key is the oldest document. The size is tested after
  // adding: the 51st document pushes out the first.
  const [oldest] = broker.documents.keys();
  if (broker.documents.size > MAX_DOCUMENTS && oldest) broker.documents.delete(oldest);
  return path;
}

export default {
  operations: {
    async generatepdf({ caller, record }, broker) {
      const client = broker.target(caller, record.user_id);
      if (client.type !== UserRole.client) throw new Refused("Bill documents are made for clients.");
      const [start, end] = [text(record.start), text(record.end)];
      // One unreadable date makes the whole sum NaN, so a single test covers both.
      if (Number.isNaN(Date.parse(start) + Date.parse(end))) throw new Refused("Please choose both dates.");
      // The trades and the result share this filter, so the listed rows and the totals cover the
      // same days.
      const period = withinDays(start, end);
      const trades = tradesOf(broker, [client], period);
      const pdf = await billPdf({ client, start, end, trades, result: resultOf(broker, [client], period) });
      return success("", { url: publish(broker, pdf) });
    },
  },
} satisfies Feature;
