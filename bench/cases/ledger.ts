/*
 * Opens, scrolls and twice exports a ledger of 20,000 generated entries, measuring each step. The
 * entries come from a small server in this process, to which the page's `fetch` is redirected.
 * That redirect lives in the loaded document, so it is installed after signing in and holds
 * because going to the ledger changes only the hash.
 */
import { once } from "node:events";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import type { Page } from "@playwright/test";
import type { Bench } from "../bench.ts";
import { loadDuring, report, responseToRows } from "../measure.ts";

const ENTRIES = 20_000;
const AMOUNT_FIELDS = ["deposit", "withdraw", "weekly_amt", "cash_deposit"];

/**
 * Entries go back an hour each and fill the amount fields in turn: entry 5 has `withdraw` (5 % 4
 * is 1) of 100 + 39,595 / 4 = 9998.75.
 */
const data = Array.from({ length: ENTRIES }, (_, index) => ({
  id: index,
  date_created: new Date(Date.now() - index * 3_600_000).toISOString().slice(0, 19).replace("T", " "),
  [AMOUNT_FIELDS[index % AMOUNT_FIELDS.length] ?? ""]: 100 + ((index * 7919) % 500_000) / 4,
  remarks: `Entry ${index}`,
  comment: index % 3 ? "" : "Bank transfer",
}));

/** No account of the local broker has that many entries, and Playwright's routing is off while a response is timed. */
async function serveLedger(page: Page): Promise<void> {
  const body = JSON.stringify({ error: "False", data });
  // The other port makes this a cross-origin request, which the browser lets the page read only
  // with this header.
  const server = createServer((_, response) =>
    response.setHeader("Access-Control-Allow-Origin", "*").end(body),
  );
  await once(server.listen(0, "127.0.0.1"), "listening");
  // The server lives as long as the page, which ends with the case.
  page.once("close", () => server.close());
  await page.evaluate(
    (port) => {
      const send = window.fetch;
      window.fetch = (url, init) =>
        String(url).endsWith("/load_ledger") ? send(`http://127.0.0.1:${port}/load_ledger`) : send(url, init);
    },
    (server.address() as AddressInfo).port,
  );
}

/** Target: 20,000 entries open within 300 ms of the response and scroll at 60 frames/s; no export blocks for 200 ms. */
export default async function ledger(bench: Bench) {
  const broker = await bench.startBroker({});
  const page = await broker.signIn("client", "/Appearance");
  await serveLedger(page);
  const rows = "main table[aria-label='Entries'] tbody tr";
  report(
    "opening 20,000 entries",
    await responseToRows(page, "load_ledger", rows, () => page.goto("/#/Ledger")),
  );

  await page.locator(rows).first().hover();
  const scroll = async () => {
    for (let step = 0; step < 120; step++) await page.mouse.wheel(0, 120);
  };
  report("scrolling them", await loadDuring(page, scroll));

  for (const title of ["Export Excel", "Export PDF"]) {
    const save = () =>
      Promise.all([page.waitForEvent("download", { timeout: 120_000 }), page.getByTitle(title).click()]);
    report(title, await loadDuring(page, save));
  }
}
