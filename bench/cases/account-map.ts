import type { Bench } from "../bench.ts";
import { keyToPaint, loadDuring, report, responseToRows } from "../measure.ts";

const NODES = "main section[aria-label='Flow Tree'] [data-row-index]";

/**
 * Target with 10,000 accounts: the tree opens without a task over 50 ms and scrolls at 60 frames a second, and a key
 * answers within 50 ms.
 */
export default async function accountMap(bench: Bench) {
  const broker = await bench.startBroker({ clients: 10_000, ticksPerSecond: 0 });
  const page = await broker.signIn("owner", "/Appearance");
  report("opening the map", await responseToRows(page, "user_map", NODES, () => page.goto("/#/UserMap")));
  report("expanding every branch", await loadDuring(page, () => page.getByTitle("Expand All Nodes").click()));

  await page.locator(NODES).first().hover();
  const scroll = async () => {
    for (let step = 0; step < 120; step++) await page.mouse.wheel(0, 120);
  };
  report("scrolling the tree", await loadDuring(page, scroll));

  await page.getByText("Mapping Grid").click();
  await page.getByLabel("Search by username").focus();
  report("searching the grid", await keyToPaint(page, "client1234"));
}
