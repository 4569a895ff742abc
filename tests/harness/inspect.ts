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

/** Runs in the page: resolves once the screen is mounted and no request has been open for a few frames. */
async function settled(): Promise<void> {
  for (let quietFrames = 0; quietFrames < 5; ) {
    await new Promise(requestAnimationFrame);
    const isLoading = window.openRequests || document.querySelector("[aria-label='Loading page']");
    quietFrames = isLoading ? 0 : quietFrames + 1;
  }
}

const FAULTS: Record<string, RegExp> = {
  "is not found": /entry missing/i,
  "has crashed": /Something went wrong here/,
  "shows a raw value": /.{0,40}(\b(undefined|NaN|null|Infinity)\b|Invalid Date|\[object Object\]|-0\.00\b)/,
};

async function faultsInView(page: Page): Promise<string[]> {
  await page.evaluate(settled);
  const { text, isEmpty } = await page.evaluate(() => {
    const main = document.querySelector("main");
    const isEmpty = !main?.innerText.trim() && !main?.querySelector("[role=status], [aria-busy=true]");
    return { text: document.body.innerText, isEmpty };
  });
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
