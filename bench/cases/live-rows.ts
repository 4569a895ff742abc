/*
 * The three pages run one after another on the same broker and tick rate, so that their loads
 * compare; each is closed before the next opens and adds nothing to it.
 */
import type { Bench } from "../bench.ts";
import { report, steadyLoad } from "../measure.ts";

const PAGES = [
  ["500 symbols at 10,000 ticks/s: the watch page", "watch"],
  ["hand-written DOM, the rows in view", "bare"],
  ["hand-written DOM, all rows", "bare-all"],
] as const;

/** Target: 60 frames a second, and no busier than 1.1 times hand-written DOM. */
export default async function liveRows(bench: Bench) {
  const broker = await bench.startBroker({ ticksPerSecond: 10_000 });
  for (const [title, name] of PAGES) {
    const page = await broker.openPage(name);
    report(title, await steadyLoad(page));
    await page.close();
  }
}
