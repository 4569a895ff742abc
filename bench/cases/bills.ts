/*
 * Writes the running bills of 200 generated accounts as PDF through two buttons and measures the
 * page's load meanwhile, double-clicking each button once.
 */
import dayjs from "dayjs";
import type { Bench } from "../bench.ts";
import { loadDuring, report } from "../measure.ts";

const weekRange = [dayjs().startOf("week"), dayjs().endOf("week")]
  .map((day) => day.format("MMM DD, YYYY"))
  .join(" - ");

const master_bills = Array.from({ length: 200 }, (_, index) => ({
  master_id: index + 1,
  master_name: `Master ${index}`,
  master_username: `master${index}`,
  weekly_bills: [{ id: index + 1, weekRange, profit_loss: index * 7919.25, net_profit_loss: index * 5003.5 }],
}));

/** Target: the page stays usable while the running bills of 200 accounts are written, and a double click saves once. */
export default async function bills(bench: Bench) {
  const broker = await bench.startBroker({});
  const page = await broker.signIn("owner", "/Appearance");
  // Set before the navigation, so that the page's first request for bills gets the generated ones.
  await page.route("**/master_bill", (route) =>
    route.fulfill({ json: { error: "False", data: { master_bills } } }),
  );
  await page.goto("/#/MasterBill");
  // Counts over both buttons: one file for each double click makes 2.
  let files = 0;
  page.on("download", () => files++);
  for (const name of ["PDF Invoice", "PDF Datatable"]) {
    const button = page.getByRole("button", { name });
    await button.hover();
    // The wait comes before the double click, so that a quick download is not missed.
    const save = () => Promise.all([page.waitForEvent("download", { timeout: 120_000 }), button.dblclick()]);
    report(`${name}, 200 accounts`, await loadDuring(page, save));
  }
  report("two double clicks", { files });
}
