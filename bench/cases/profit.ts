/*
 * Measures live profit figures under 10,000 ticks a second: the frame alone as a baseline, 50
 * accounts with 200 positions each, then the clients' page. For the middle step the broker's own
 * answer is regrouped on its way to the page.
 */
import type { Route } from "@playwright/test";
import { records } from "../../src/core/read.ts";
import type { Bench } from "../bench.ts";
import { keyToPaint, report, steadyLoad } from "../measure.ts";

const ACCOUNTS = 50;
const POSITIONS = 200;

/** Deals the brokerage's open positions out evenly. */
async function regroup(route: Route) {
  // Only the browser resolves the subdomains of localhost.
  const url = new URL(route.request().url());
  url.hostname = "127.0.0.1";
  const response = await route.fetch({ url: url.href });
  const answer = await response.json();
  const brokers = records(answer.broker);
  const positions = brokers.flatMap(({ standing }) => records(standing));
  // Account 2 gets positions 400 to 599. Brokers after the first 50 are dropped, and with fewer
  // than 10,000 positions the last accounts get short or empty lists.
  const broker = brokers.slice(0, ACCOUNTS).map((row, index) => ({
    ...row,
    standing: positions.slice(index * POSITIONS, (index + 1) * POSITIONS),
  }));
  await route.fulfill({ response, json: { ...answer, broker } });
}

/** Target at 10,000 ticks a second: 60 frames a second, also while a search hides most rows. */
export default async function profit(bench: Bench) {
  const broker = await bench.startBroker({ clients: 10_000, ticksPerSecond: 10_000 });
  const page = await broker.signIn("owner", "/Appearance");
  report("the frame alone, whose footer values them too", await steadyLoad(page));
  // Other methods, such as a preflight, go to the broker unchanged.
  await page.route("**/broker_pl", (route) =>
    route.request().method() === "POST" ? regroup(route) : route.continue(),
  );
  await page.goto("/#/BrokerPl");
  await page.getByText(`${ACCOUNTS} Brokers`).waitFor();
  report("50 accounts with 200 open positions each", await steadyLoad(page));
  await page.getByLabel("Search broker username or ID...").focus();
  report("searching them", await keyToPaint(page, "broker12"));
  // The text typed in the step before is still in the field.
  report("the same while the search hides rows", await steadyLoad(page));

  await page.goto("/#/UserPl");
  await page.getByText(/^\d+ Users$/).waitFor();
  report("10,000 clients with one each", await steadyLoad(page));
}
