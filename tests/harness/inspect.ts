import type { Page } from "@playwright/test";

declare global {
  interface Window {
    openRequests?: number;
  }
}

/** Makes `inspect` wait for the page's requests. Call it before the page loads. */
export const trackRequests = (page: Page) =>
  page.addInitScript(() => {
    const send = window.fetch;
    const count = (change: number) => {
      window.openRequests = (window.openRequests ?? 0) + change;
    };
    window.fetch = async (...request) => {
      if (String(request[0]).includes("/socket.io/")) return send(...request);
      count(1);
      try {
        const response = await send(...request);
        await response.clone().arrayBuffer();
        return response;
      } finally {
        count(-1);
      }
    };
  });

/** Runs in the page: true once the screen is mounted and no request has been open for a few frames. */
async function settles(): Promise<boolean> {
  const deadline = Date.now() + 30_000;
  for (let quietFrames = 0; quietFrames < 5; ) {
    await new Promise(requestAnimationFrame);
    const isLoading = window.openRequests || document.querySelector("[aria-label='Loading page']");
    quietFrames = isLoading ? 0 : quietFrames + 1;
    if (Date.now() > deadline) return false;
  }
  return true;
}

/** "-0.00" is not among them: a share of zero is meant to read so. */
const FAULTS: Record<string, RegExp> = {
  "is not found": /entry missing/i,
  "has crashed": /Something went wrong here/,
  "shows a raw value": /.{0,40}(\b(undefined|NaN|null|Infinity)\b|Invalid Date|\[object Object\])/,
};

async function faultsInView(page: Page): Promise<string[]> {
  if (!(await page.evaluate(settles))) return ["never finishes loading"];
  const text = await page.locator("body").innerText();
  const isEmpty = await page
    .locator("main")
    .evaluate((main) => !main.textContent.trim() && !main.querySelector("[role=status], [aria-busy=true]"));
  const faults = Object.entries(FAULTS).flatMap(([fault, pattern]) => {
    const found = pattern.exec(text);
    return found ? `${fault}: "${found[0]}"` : [];
  });
  return isEmpty ? [...faults, "is empty"] : faults;
}

/** What is wrong with the view on the page, and with each of the tabs inside `scope`. */
export async function inspect(page: Page, scope = "main"): Promise<string[]> {
  const faults = await faultsInView(page);
  const tabs = page.locator(`${scope} [role=tab]`);
  for (let index = 1; index < (await tabs.count()); index++) {
    const name = await tabs.nth(index).textContent();
    await tabs.nth(index).dispatchEvent("click");
    faults.push(...(await faultsInView(page)).map((fault) => `tab "${name}" ${fault}`));
  }
  return faults;
}
