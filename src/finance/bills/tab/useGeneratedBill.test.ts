/*
 * Checks that `useGeneratedBill` fetches a document once and shares it between its uses, and that
 * a failed fetch ends the waiting. `generate` sets up the session and a stubbed `fetch`, runs one
 * generation and returns the hook's result with the stub.
 */
import { act, renderHook, waitFor } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { storeSession } from "@/core/session/testing";
import { useGeneratedBill } from "./useGeneratedBill";

// Undoes the spy on link clicks and the global `fetch`, so that no test inherits them.
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

/** Generates a bill, whose address answers with `content`. */
async function generate(content: string) {
  storeSession({ userType: "3" });
  // Tells the two requests apart by their address: one ending in ".pdf" gets the document, any
  // other gets the backend's answer that names it.
  const fetched = vi.fn(async (address: string) =>
    address.endsWith(".pdf")
      ? new Response(content)
      : Response.json({ error: "False", url: "/public/bill.pdf", invoice_no: "INV-9" }),
  );
  vi.stubGlobal("fetch", fetched);
  const { result } = renderHook(() => useGeneratedBill("57"));
  await act(() => result.current.generate({ start: "2026-12-13", end: "2026-12-19" }));
  return { result, fetched };
}

test("a bill is fetched once: for the download, the preview and another download", async () => {
  // Downloads click a link, so the spy stops the real click and keeps each link for the file names
  // checked below.
  const saved = vi.spyOn(HTMLAnchorElement.prototype, "click").mockReturnValue();
  const { result, fetched } = await generate("%PDF-1.4 bill");
  // Saving is not awaited by `generate`, so the test has to wait for it.
  await waitFor(() => expect(result.current.isSaved).toBe(true));
  expect(await result.current.bill?.file?.text()).toBe("%PDF-1.4 bill");
  await act(() => result.current.saveAgain());
  // One call generates the bill and one fetches the PDF. The second save adds none because it
  // reuses the kept file.
  expect(fetched).toHaveBeenCalledTimes(2);
  // The answer has no file name, so the first is built from client 57 and the dates, with
  // 2026-12-13 as 13122026. The second save uses the invoice number.
  expect(saved.mock.contexts.map((link) => (link as HTMLAnchorElement).download)).toEqual([
    "Invoice_57_13122026_19122026.pdf",
    "INV-9.pdf",
  ]);
});

test("a bill that is not there is not waited for", async () => {
  const { result } = await generate("Not found");
  await waitFor(() => expect(result.current.bill?.file).toBeNull());
});
