import type { Page } from "@playwright/test";
import type { Bench } from "../bench.ts";
import { keyToPaint, loadDuring, report, responseToRows, steadyLoad } from "../measure.ts";

const rowsOf = (label: string) => `main table[aria-label='${label}'] tbody tr`;

/** Counts the `giverate` messages per symbol. The channel starts with plain requests and then upgrades to a socket. */
function countSubscriptions(page: Page): Map<string, number> {
  const counts = new Map<string, number>();
  const count = (sent: string) => {
    for (const [, symbol = ""] of sent.matchAll(/"giverate","?(\w+)/g))
      counts.set(symbol, (counts.get(symbol) ?? 0) + 1);
  };
  page.on("request", (request) => count(request.postData() ?? ""));
  page.on("websocket", (socket) => socket.on("framesent", ({ payload }) => count(String(payload))));
  return counts;
}

/** Runs in the page: the screen's total less the footer's, in cents. The footer values the same positions on its own. */
function totalDifference(): number {
  const cents = (element?: Element | null) =>
    Math.round(Number(element?.textContent.replace(/[^\d.]/g, "")) * 100);
  const footer = document.querySelectorAll("footer [data-figures]:has(+ span)");
  const live = [...footer].find((figure) => figure.nextElementSibling?.textContent === "Live P/L");
  return cents(document.querySelector("main dl dd")) - cents(live);
}

/**
 * Targets: 60 frames a second with exact totals and one `giverate` per symbol; a key within 50 ms; no task longer than
 * 200 ms during an export.
 */
export default async function staffLists(bench: Bench) {
  const broker = await bench.startBroker({ clients: 10_000, ticksPerSecond: 10_000 });
  const page = await broker.signIn("owner", "/Appearance");
  // The frame loads these positions for its footer first.
  await page.waitForTimeout(8000);
  const open = (path: string) => () => page.goto(`/#${path}`);
  report(
    "opening 10,000 positions",
    await responseToRows(page, "load_position", rowsOf("Open positions"), open("/PositionAll")),
  );
  report("at 10,000 ticks/s", await steadyLoad(page));
  report("their total", { "cents off": String(await page.evaluate(totalDifference)) });
  // A click, not just the focus: the first gesture also opens the sound output, which is not the cost of a key.
  await page.getByPlaceholder("Search symbol, user...").click();
  report("searching them", await keyToPaint(page, "client1042"));

  await page.goto("/#/TradeAll");
  await page.locator(rowsOf("Trades")).first().waitFor();
  for (const title of ["Export Excel Sheet", "Export PDF Document"]) {
    const save = () =>
      Promise.all([page.waitForEvent("download", { timeout: 300_000 }), page.getByTitle(title).click()]);
    report(`30,000 trades: ${title}`, await loadDuring(page, save));
  }

  // Last, because listening to every frame of the channel slows the measuring down.
  await page.goto("about:blank");
  const subscriptions = countSubscriptions(page);
  await page.goto("/#/PositionAll");
  await page
    .locator(`${rowsOf("Open positions")} [data-sign]`)
    .first()
    .waitFor({ timeout: 120_000 });
  await page.waitForTimeout(3000);
  if (subscriptions.size === 0) throw new Error("No subscription was seen.");
  report("subscriptions", {
    symbols: String(subscriptions.size),
    "most giverate per symbol": String(Math.max(0, ...subscriptions.values())),
  });
}
