import type { Page } from "@playwright/test";

/**
 * From now on the broker carries out this operation, but its answer arrives only after a call of the returned function. If it
 * `fails`, the request never reaches the broker, and is cut off at that call.
 *
 * Await `isHeld` of the returned function before something else changes the account: `waitForRequest` resolves when the
 * browser has sent the request, which can be long before it arrives here.
 */
export async function holdAnswer(page: Page, operation: string, fails = false) {
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  let hold = () => {};
  const isHeld = new Promise<void>((resolve) => {
    hold = resolve;
  });
  await page.route(`**/${operation}`, async (route) => {
    // Node does not know the names below `localhost`.
    const url = route
      .request()
      .url()
      .replace(/\w+\.localhost/, "127.0.0.1");
    const response = fails ? undefined : await route.fetch({ url });
    hold();
    await released;
    await (response ? route.fulfill({ response }) : route.abort());
  });
  return Object.assign(release, { isHeld });
}
