import type { Page, Route } from "@playwright/test";

/**
 * The broker carries out the next request for this operation, but its answer arrives only after a call of the returned
 * function. If it `fails`, the request never reaches the broker, and is cut off at that call.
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
  const handle = async (route: Route) => {
    // Node does not know the names below `localhost`.
    const url = route
      .request()
      .url()
      .replace(/\w+\.localhost/, "127.0.0.1");
    const response = fails ? undefined : await route.fetch({ url });
    hold();
    await released;
    await (response ? route.fulfill({ response }) : route.abort());
  };
  await page.route(`**/${operation}`, handle, { times: 1 });
  return Object.assign(release, { isHeld });
}
