/*
 * Scrolls and searches a list of 2,000 generated users while counting the page's geocoder
 * requests. The answer is replaced and the listener attached before the list opens, so the lookups
 * of the first rows count as well.
 */
import type { Bench } from "../bench.ts";
import { keyToPaint, loadDuring, report } from "../measure.ts";

const ROWS = "main tr[data-row-index]";

/** Bare coordinates, so that every row needs the geocoder; two users share each place. */
const USERS = Array.from({ length: 2000 }, (_, index) => ({
  id: index + 1,
  username: `client${index + 1}`,
  type: 4,
  device: ["android", "ios", "web", "desktop"][index % 4],
  latitude: 19 + Math.floor(index / 2) / 100,
  longitude: 73,
  location_source: "gps",
  location_accuracy: 20,
  location_at: new Date().toISOString(),
  open_seconds: index * 5,
  today_seconds: index * 9,
}));

/** Target with 2,000 users online: scrolling at 60 frames a second, one lookup per place and only for rows in view. */
export default async function onlineUsers(bench: Bench) {
  const broker = await bench.startBroker({ ticksPerSecond: 0 });
  const page = await broker.signIn("owner", "/Appearance");
  await page.route("**/online_user", (route) => route.fulfill({ json: { error: "False", data: USERS } }));
  const lookups: string[] = [];
  page.on("request", (request) => request.url().includes("/reverse?") && lookups.push(request.url()));
  await page.goto("/#/OnlineUser");
  // A place name appears only once a lookup is answered; hovering over it also puts the pointer
  // where the wheel turns the list.
  await page.getByText("Maharashtra").first().hover();

  const scroll = async () => {
    for (let step = 0; step < 240; step++) await page.mouse.wheel(0, 120);
  };
  report("scrolling 2,000 online users", await loadDuring(page, scroll));
  // Gives lookups that start after the last turn time to be counted.
  await page.waitForTimeout(1500);
  const lastRow = await page.locator(ROWS).last().getAttribute("data-row-index");
  // The row is an index from the page, to set the requests against. `repeated` is the surplus over
  // distinct addresses: 40 requests to 38 addresses give 2.
  report("the geocoder", {
    "rows passed": String(lastRow),
    requests: String(lookups.length),
    repeated: String(lookups.length - new Set(lookups).size),
  });

  await page.getByLabel("Search by name, ID, or device...").focus();
  report("searching them", await keyToPaint(page, "client1234"));
}
