/*
 * Runs saving from the request through writing and delivery to the returned value and the toasts,
 * and checks file names and sheet cells on their own. The click on a link, the phone's bridge,
 * fetch and the clock are replaced, so outcomes are read from the click spy and the toast store.
 * Both outlive a single test, which is why the hooks reset them around each one.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { getBrandConfig } from "../brand/brand";
import type { Share } from "../platform/bridge";
import { setPlatform } from "../platform/platform";
import { shownToasts } from "../toast";
import { cleanFileName } from "./deliver";
import { saveExcelFile, saveFile } from "./save";
import { saveFetchedPdf } from "./server-pdf";
import type { Workbook } from "./workbook";
import { toCells } from "./writers/workbook-writer";

// Each forbidden character becomes one underscore. Leading dots are dropped while later ones stay,
// so "../../secret.pdf" keeps its second pair.
test.each([
  ["Trades_A/B\\C.xlsx", "Trades_A_B_C.xlsx"],
  ["../../secret.pdf", "_.._secret.pdf"],
  ['Bill_<1>:"x"|?*.pdf', "Bill__1___x____.pdf"],
  ["Line\nbreak\u0000.pdf", "Line_break_.pdf"],
  ["Super_Positions_All Supers_संजय.xlsx", "Super_Positions_All Supers_संजय.xlsx"],
])("the file name %j becomes %j", (name, clean) => {
  expect(cleanFileName(name)).toBe(clean);
});

interface Client {
  name: string;
  balance: number;
}
const workbook: Workbook<Client> = {
  sheet: "Clients",
  columns: [
    { title: "Name", value: ({ name }) => name },
    { title: "Balance", value: ({ balance }) => balance, format: () => "formatted" },
    { title: "Actions", exported: false },
  ],
  rows: [
    { name: '=HYPERLINK("http://x")', balance: -3.5 },
    { name: "42", balance: Number.NaN },
  ],
  above: [{ text: "CLIENTS", over: 2 }],
};

// The lines are built from the rows directly, so the column's `format` plays no part. A text over
// two columns is followed by null for the cell it covers, and NaN also becomes null.
test("a sheet holds figures as figures and every text as text, never as a formula", () => {
  const text = (value: string) => ({ value, type: String });
  const lines = [{ text: "CLIENTS", over: 2 }, ...workbook.rows.map(({ name, balance }) => [name, balance])];
  expect(lines.map(toCells)).toEqual([
    [{ ...text("CLIENTS"), columnSpan: 2 }, null],
    [text('=HYPERLINK("http://x")'), { value: -3.5, type: Number }],
    [text("42"), null],
  ]);
});

// An Excel cell holds at most 32,767 characters. The ending takes 13 of them, so 32,754 of the
// text remain and the result is exactly at the limit.
test("a text that is too long for a cell says that it was shortened", () => {
  const longest = "x".repeat(32_767);
  expect(toCells([longest, `${longest}x`]).map((cell) => cell?.value)).toEqual([
    longest,
    `${"x".repeat(32_754)}… (shortened)`,
  ]);
});

const click = vi.spyOn(HTMLAnchorElement.prototype, "click");
beforeEach(() => {
  // The reset drops counted calls and a throwing click left by an earlier test; the return value
  // then keeps the real click from running.
  click.mockReset().mockReturnValue();
  vi.spyOn(console, "warn").mockReturnValue();
});
afterEach(() => {
  setPlatform();
  vi.unstubAllGlobals();
  // `true` replaces the state. Otherwise zustand would merge the array into a plain object, which
  // `toasts` could not map over.
  shownToasts.setState([], true);
});

const request = { fileName: "Clients.xlsx", title: "Clients", workbook };
const toasts = () => shownToasts.getState().map(({ type, message }) => [type, message]);

/**
 * The written path comes back inside the uri, so the address given to `share` shows which file
 * name was used. The platform stays set until `afterEach`.
 */
function phone(share: Share["share"]) {
  const writeFile = vi.fn(async ({ path }: { path: string }) => ({ uri: `file:///cache/${path}` }));
  setPlatform({
    kind: "phone",
    share: { share },
    files: {
      writeFile,
      stat: () => Promise.reject(new Error()),
      checkPermissions: () => Promise.reject(new Error("not here")),
      requestPermissions: async () => undefined,
    },
  });
}

test("a browser downloads the file under its name", async () => {
  expect(await saveExcelFile(request)).toBe(true);
  expect((click.mock.contexts[0] as HTMLAnchorElement).download).toBe("Clients.xlsx");
  expect(toasts()).toEqual([["success", "Excel report downloaded successfully"]]);
});

test("the phone app shares the file from its cache folder", async () => {
  const share = vi.fn(async () => undefined);
  phone(share);
  expect(await saveExcelFile(request)).toBe(true);
  const url = "file:///cache/Clients.xlsx";
  // The request has no `dialogTitle`, so saveFile uses the title for all three.
  const titles = { title: "Clients", text: "Clients", dialogTitle: "Clients" };
  expect(share).toHaveBeenCalledWith({ ...titles, url, files: [url] });
  expect(toasts()).toEqual([["success", "Excel report generated successfully"]]);
});

// Both cases reject and return false; only the message decides whether the user sees an error. The
// failure text is the default one, as the request has no `shareFailed`.
test.each([
  ["closing the share sheet shows no toast", "Share canceled", []],
  ["a failed share shows an error", "No app", [["error", "Failed to generate Excel document"]]],
])("%s", async (_, message, expected) => {
  phone(() => Promise.reject(new Error(message)));
  expect(await saveExcelFile(request)).toBe(false);
  expect(toasts()).toEqual(expected);
});

test("a refused download shows the caller's failure text", async () => {
  click.mockImplementation(() => {
    throw new Error("refused");
  });
  expect(await saveExcelFile({ ...request, texts: { failed: "Failed to export Excel" } })).toBe(false);
  expect(toasts()).toEqual([["error", "Failed to export Excel"]]);
});

/**
 * Resolved against the page like the address in isServerAddress, so the origins match even if the
 * configured base is relative.
 */
const bill = new URL(`${getBrandConfig().API_BASE_URL}/bill.pdf`, location.href).href;

// Each response is made only when fetch is called, so no rejection exists before someone awaits
// it. A good body does not rescue a 500 status or another host. Without a response the address
// itself is opened through a link, which is why "opened" counts one click too.
test.each([
  ["a PDF", bill, () => new Response("%PDF-1.4"), "downloaded", 1],
  ["an error status", bill, () => new Response("%PDF-1.4", { status: 500 }), "failed", 0],
  ["an HTML page", bill, () => new Response("<html>"), "failed", 0],
  ["no response", bill, () => Promise.reject(new TypeError("offline")), "opened", 1],
  ["another host", "https://elsewhere.example/bill.pdf", () => new Response("%PDF-1.4"), "failed", 0],
])("fetching a backend document: %s", async (_, url, respond, outcome, downloads) => {
  vi.stubGlobal("fetch", respond);
  expect(await saveFetchedPdf(url, "Bill.pdf")).toBe(outcome);
  expect(click).toHaveBeenCalledTimes(downloads);
});

// The clock is set before saveFile runs because openProgress reads its start time at once. One
// second is under the limit of 2000 ms, five seconds opens the toast, and ten only updates it.
// Closing removes it before the success toast appears.
test("a file that takes long shows its progress until it is there", async () => {
  const clock = vi.spyOn(performance, "now").mockReturnValue(0);
  const shown: unknown[] = [];
  const write = async (onProgress: (share: number) => void) => {
    for (const seconds of [1, 5, 10]) {
      clock.mockReturnValue(seconds * 1000);
      onProgress(seconds / 20);
      shown.push(toasts().map(([type]) => type));
    }
    return new Blob();
  };
  await saveFile("PDF", write, request);
  clock.mockRestore();
  expect(shown).toEqual([[], ["loading"], ["loading"]]);
  expect(toasts()).toEqual([["success", "PDF report downloaded successfully"]]);
});
