import type { Bench } from "../bench.ts";
import { report, steadyLoad } from "../measure.ts";

/** Target: 60 frames a second, and a total that has not drifted. */
export default async function valuation(bench: Bench) {
  const broker = await bench.startBroker({ ticksPerSecond: 5000 });
  const page = await broker.openPage("positions");
  report("5,000 open positions at 5,000 ticks/s", await steadyLoad(page));
  report("their total", { "off by": String(await page.evaluate("window.totalError()")) });
}
