import type { Bench } from "../bench.ts";
import { report } from "../measure.ts";

const NOT_NEEDED = {
  "back-office": /^src\/(accounts|admin|downline|finance|monitor|workspace|home\/dashboard)\//,
  chart: /^src\/chart\//,
  documents: /^src\/core\/documents\/|node_modules\/(jspdf|write-excel-file|modern-screenshot|qrcode)/,
};

/** Index files and hosts only load views on demand, and the alert pop-up is for clients too. */
const ALLOWED =
  /^src\/\w+\/index\.ts$|Hosts?\.tsx$|^src\/admin\/alerts\/(GlobalAlert|watch-alerts|alert-record|actions|severities)\./;

/** Target: a client's first screen loads no back-office, chart or document code. */
export default async function firstScreen(bench: Bench) {
  const broker = await bench.startBroker();
  for (const phone of [false, true]) {
    const page = await broker.signIn("client", "/", { phone });
    await page.waitForTimeout(5000);
    const loaded = (await bench.loadedSources(page)).filter((file) => !ALLOWED.test(file));
    const found = Object.entries(NOT_NEEDED).map(([kind, pattern]) => [
      kind,
      loaded.filter((file) => pattern.test(file)).join(", ") || "none",
    ]);
    report(`a client's first screen on a ${phone ? "phone" : "desk"}`, {
      files: String(loaded.length),
      ...Object.fromEntries(found),
    });
  }
}
