import type { Bench } from "../bench.ts";
import { loadDuring, report, responseToRows } from "../measure.ts";

const ENTRIES = 20_000;
const AMOUNT_FIELDS = ["deposit", "withdraw", "weekly_amt", "cash_deposit"];

const data = Array.from({ length: ENTRIES }, (_, index) => ({
  id: index,
  date_created: new Date(Date.now() - index * 3_600_000).toISOString().slice(0, 19).replace("T", " "),
  [AMOUNT_FIELDS[index % AMOUNT_FIELDS.length] ?? ""]: 100 + ((index * 7919) % 500_000) / 4,
  remarks: `Entry ${index}`,
  comment: index % 3 ? "" : "Bank transfer",
}));

/** Target: 20,000 entries open within 300 ms of the response and scroll at 60 frames/s; no export blocks for 200 ms. */
export default async function ledger(bench: Bench) {
  const broker = await bench.startBroker({});
  const page = await broker.signIn("client", "/Appearance");
  await page.route("**/load_ledger", (route) => route.fulfill({ json: { error: "False", data } }));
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
