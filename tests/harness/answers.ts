import type { Page } from "@playwright/test";

/**
 * From now on the broker carries out this operation, but its answer arrives only after a call of the returned function; with
 * `true` it is lost.
 */
export async function holdAnswer(page: Page, operation: string): Promise<(isLost?: boolean) => void> {
  let release = (_isLost?: boolean) => {};
  const released = new Promise<boolean | undefined>((resolve) => {
    release = resolve;
  });
  await page.route(`**/${operation}`, async (route) => {
    // Node does not know the names below `localhost`.
    const url = route
      .request()
      .url()
      .replace(/\w+\.localhost/, "127.0.0.1");
    const response = await route.fetch({ url });
    if (await released) await route.abort();
    else await route.fulfill({ response });
  });
  return release;
}
