import { gzipSync } from "node:zlib";
import type { Bench } from "../bench.ts";
import { report } from "../measure.ts";

/** Target: at most 150 KB of script, compressed. */
export default async function signIn(bench: Bench) {
  const page = await (await bench.startBroker()).visitor();
  // Such a browser does not load what follows the login ahead of it.
  await page.addInitScript("Object.defineProperty(navigator, 'connection', { value: { saveData: true } })");
  const scripts: Promise<Buffer>[] = [];
  page.on("response", (response) => {
    if (response.request().resourceType() === "script") scripts.push(response.body());
  });
  await page.goto("/", { waitUntil: "networkidle" });
  const bytes = (await Promise.all(scripts)).reduce((sum, script) => sum + gzipSync(script).length, 0);
  report("scripts of the sign-in page", { "compressed KB": bytes / 1024 });
}
