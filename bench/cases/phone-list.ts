import type { Bench } from "../bench.ts";
import { loadDuring, report, steadyLoad } from "../measure.ts";

/** Target: 60 frames a second while a phone with a four times slower processor scrolls 500 live symbols. */
export default async function phoneList(bench: Bench) {
  const broker = await bench.startBroker();
  const page = await broker.openPage("watch", { phone: true, slowdown: 4 });
  report("500 live symbols on a slow phone", await steadyLoad(page));

  const session = await page.context().newCDPSession(page);
  const swipe = { x: 200, y: 600, yDistance: -9000, speed: 1500 };
  report(
    "scrolling them",
    await loadDuring(page, () => session.send("Input.synthesizeScrollGesture", swipe)),
  );
}
