import type { Bench } from "../bench.ts";
import { loadDuring, report } from "../measure.ts";

/** Target: a PDF of 5,000 rows shows its progress and leaves the page usable. */
export default async function symbolsPdf(bench: Bench) {
  const broker = await bench.startBroker({ ticksPerSecond: 0 });
  const page = await broker.signIn("owner", "/Symbols");
  await page.getByRole("button", { name: "NSE Opt" }).click();
  // The symbol lists arrive after the screen's own data.
  await page.getByRole("row").nth(5).waitFor();
  const start = Date.now();
  const save = () =>
    Promise.all([
      page.waitForEvent("download", { timeout: 300_000 }),
      page.getByTitle("Download PDF").click(),
    ]);
  const load = await loadDuring(page, save);
  report("PDF of the whole option segment", { seconds: (Date.now() - start) / 1000, ...load });
}
