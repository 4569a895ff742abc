/*
 * Compares the settlement page and its downloads with known figures. The client's total is held
 * against the backend's own answer for the same period; the broker's page gets a made-up answer
 * with 100 clients, so its sum and size are known beforehand. Downloads are read as bytes: the
 * picture is decoded again in the browser to look for missing rows.
 */
import type { Page } from "@playwright/test";
import { formatSignedMoney } from "../src/core/format/numbers.ts";
import { lastDays } from "../src/core/format/periods.ts";
import { accountId, callAs, download, expect, signIn, test } from "./fixtures";

/**
 * Worked out once as the module loads, so the backend call, the form and the file name share one
 * period.
 */
const { start, end } = lastDays(30);

test("a client's settlement is the broker's, and its PDF keeps the loaded period", async ({ page }) => {
  const answer = await callAs("client", "load_settlement", {
    user_id: await accountId("client"),
    start,
    end,
  });
  await signIn(page, "client", { path: "/Settlement" });
  await page.getByLabel("From:").fill(start);
  await page.getByRole("button", { name: "Apply" }).click();
  // For example, 500 booked and 20 of weekly interest give a net of 480, formatted by the
  // application's own function.
  const net = formatSignedMoney(Number(answer.booked) - Number(answer.weekly_interest));
  await expect(
    page
      .getByRole("row", { name: /^TOTAL/ })
      .getByRole("cell")
      .last(),
  ).toHaveText(net);

  // The date is changed but not applied. The bill shows what was loaded, so its name still has to
  // begin with the old start.
  await page.getByLabel("From:").fill(end);
  const pdf = await download(page.getByTitle("Download Bill as PDF"));
  expect(pdf.name).toBe(`Settlement_client_${start}_${end}.pdf`);
});

/** The most consecutive lines of a PNG without any text in the name column: rows that were not drawn. */
const longestBlankRun = (page: Page, png: Buffer) =>
  page.evaluate(async (base64) => {
    // The bytes come as base64 because evaluate passes only serialisable values to the page.
    const picture = await createImageBitmap(
      new Blob([Uint8Array.from(atob(base64), (c) => c.charCodeAt(0))]),
    );
    const context = new OffscreenCanvas(100, picture.height).getContext("2d");
    if (!context) throw new Error("No canvas");
    // Shifted 70 pixels to the left, so the canvas holds columns 70 to 169 of the picture.
    context.drawImage(picture, -70, 0);
    let run = 0;
    let longest = 0;
    for (let y = 0; y < picture.height; y++) {
      const line = context.getImageData(0, y, 100, 1).data;
      // Each pixel has four values, so index % 4 finds the same channel of the first pixel: index
      // 5, a green, is compared with line[1]. A line of a single colour lengthens the run, any
      // other ends it.
      run = line.some((value, index) => value !== line[index % 4]) ? 0 : run + 1;
      longest = Math.max(longest, run);
    }
    return longest;
  }, png.toString("base64"));

test("a broker's picture holds every client, also those that are scrolled out of view", async ({ page }) => {
  // The amounts run from 0 to 99 and add up to 4,950, the total expected below.
  const user_details = Array.from({ length: 100 }, (_, index) => ({
    user_id: index + 1,
    user_booked: index,
  }));
  await page.route("**/load_settlement", (route) =>
    route.fulfill({ json: { error: "False", username: "broker", user_details } }),
  );
  await signIn(page, "broker", { path: "/Settlement" });
  await expect(page.getByRole("row", { name: /^TOTAL/ })).toContainText("+4,950.00");
  // The last client is not in the document now, so a plain copy of what is on the page would lack
  // him.
  await expect(page.getByText("User 100")).toHaveCount(0);

  const png = await download(page.getByTitle("Download Bill as PNG Image"));
  expect(png.name).toMatch(/^Settlement_Broker_broker_.*\.png$/);
  // A PNG begins with 8 bytes of signature, then the length and type of its first chunk with 4
  // each. The width follows at 16 and the height at 20, both big-endian.
  const height = png.content.readUInt32BE(20);
  expect(height).toBeGreaterThan(100 * 44 * 2);
  await expect(page.getByText("Settlement Image (PNG) downloaded")).toBeVisible();
  expect(await longestBlankRun(page, png.content)).toBeLessThan(200);

  const report = await download(page.getByRole("button", { name: "Velmo PDF" }));
  // Latin-1 turns each byte into one character, so binary parts do no harm. /Count is the number
  // of pages in the PDF's page tree, and \b keeps 30 or 41 from passing.
  expect(report.content.toString("latin1")).toMatch(/^%PDF-[\s\S]*\/Count [34]\b/);
});
