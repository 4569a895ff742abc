import type { Bench } from "../bench.ts";
import { keyToPaint, loadDuring, report, responseToRows } from "../measure.ts";

const ROWS = "main table[aria-label='User List'] tr[data-row-index]";

/** Target with 10,000 clients: rows within 300 ms of the response, a key within 50 ms, scrolling at 60 frames a second. */
export default async function accountList(bench: Bench) {
  const broker = await bench.startBroker({ clients: 10_000, ticksPerSecond: 0 });
  const page = await broker.signIn("owner", "/Appearance");
  // The frame loads the positions of all these clients for its footer first.
  await page.waitForTimeout(8000);
  report(
    "opening the client list",
    await responseToRows(page, "load_users", ROWS, () => page.goto("/#/UserList")),
  );

  await page.locator(ROWS).first().hover();
  const scroll = async () => {
    for (let step = 0; step < 120; step++) await page.mouse.wheel(0, 120);
  };
  report("scrolling it", await loadDuring(page, scroll));

  await page.getByLabel("Search users...").focus();
  report("searching it", await keyToPaint(page, "client1234"));
}
