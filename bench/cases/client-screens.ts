import type { Bench } from "../bench.ts";
import { keyToPaint, loadDuring, report, responseToRows, showStatic } from "../measure.ts";

/** Runs in the page: the table with 500 copies of its first row. */
function copyTable(): string {
  const frame = document.querySelector("main .table-scroller")?.cloneNode(true) as HTMLElement;
  const body = frame.querySelector("tbody") as HTMLElement;
  body.innerHTML = body.querySelector("[data-row-index]")?.outerHTML.repeat(500) ?? "";
  frame.style.height = "80vh";
  return `<main>${frame.outerHTML}</main>`;
}

/** Target: in a brokerage of 10,000 accounts a list opens within 300 ms of its response, a key within 50 ms. */
export default async function clientScreens(bench: Bench) {
  const broker = await bench.startBroker({ clients: 10_000 });
  const page = await broker.signIn("client", "/Appearance");
  const rows = "main table[aria-label='Open positions'] tbody tr";
  report(
    "opening the positions",
    await responseToRows(page, "load_position", rows, () => page.goto("/#/Position")),
  );

  await page.goto("/#/WatchlistNseOptions");
  await page.locator("main tbody tr[data-row-index]").first().hover();
  const scroll = async () => {
    for (let step = 0; step < 60; step++) await page.mouse.wheel(0, 120);
  };
  report("scrolling thousands of live options", await loadDuring(page, scroll));
  // A click, not just the focus: the first gesture also opens the sound output, which is not the cost of a key.
  await page.getByPlaceholder("Search...").click();
  report("searching them", await keyToPaint(page, "bankindex"));

  await showStatic(page, copyTable);
  await page.locator("tbody tr").first().hover();
  report("scrolling such rows as static HTML", await loadDuring(page, scroll));
}
