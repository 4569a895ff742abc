import type { Page } from "@playwright/test";
import type { Bench } from "../bench.ts";
import { keyToPaint, loadDuring, report } from "../measure.ts";

const SYMBOLS = 5000;
const FIELD = "table[aria-label='Symbol parameters'] input";

/** Fills the first segment with 5,000 symbols: the options, since the local broker saves only terms of listed ones. */
async function lengthenSymbolList(page: Page): Promise<void> {
  await page.addInitScript((length) => {
    const send = window.fetch;
    window.fetch = async (url, init) => {
      const response = await send(url, init);
      if (!String(url).endsWith("/symbols")) return response;
      const lists = await response.json();
      return Response.json({ ...lists, live_symbol_nse: lists.live_symbol_fo.slice(0, length) });
    };
  }, SYMBOLS);
  await page.reload();
  await page.getByText(`Showing ${SYMBOLS} loaded parameters.`).waitFor();
}

/** Runs in the page: the time from the click to the end of the first frame with a field. */
async function timeOpening(button: HTMLElement, field: string): Promise<number> {
  const start = performance.now();
  button.click();
  do await new Promise(requestAnimationFrame);
  while (!document.querySelector(field));
  await new Promise((painted) => setTimeout(painted));
  return performance.now() - start;
}

/** Target with 5,000 symbols: the editor opens within 300 ms, a key answers within 50 ms, a save leaves the page usable. */
export default async function bulkSymbols(bench: Bench) {
  // With added clients the broker keeps its data in memory, instead of rewriting its file for every row.
  const broker = await bench.startBroker({ clients: 50, ticksPerSecond: 0 });
  const page = await broker.signIn("admin", "/Symbols");
  await lengthenSymbolList(page);
  const button = (name: string) => page.getByRole("button", { name, exact: true });
  report("opening the bulk editor", {
    "click to rows ms": await button("Bulk Edit").evaluate(timeOpening, FIELD),
  });

  await button("All SQ Only").click();
  await page.locator(FIELD).nth(4).focus();
  report("typing with every row marked", await keyToPaint(page, "12345"));

  const save = async () => {
    await button(`Update ${SYMBOLS} Edited Symbols`).click();
    await page.getByText(`Successfully updated ${SYMBOLS}`).waitFor({ timeout: 300_000 });
  };
  report("saving all rows", await loadDuring(page, save));
}
