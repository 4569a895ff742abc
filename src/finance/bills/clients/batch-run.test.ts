/*
 * Runs the batch download of three clients' bills against a stubbed fetch and checks the files
 * saved, the state of the store and the toast. The clicks on download links stand for saved files.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { getBrandConfig } from "@/core/brand/brand";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { shownToasts } from "@/core/toast";
import { bookOf } from "../testing";
import { batchRun, downloadAllCurrentBills, stopBatch } from "./batch-run";

const click = vi.spyOn(HTMLAnchorElement.prototype, "click");
/**
 * Each call's context is the link that was clicked, and its download attribute holds the file
 * name.
 */
const savedFiles = () => click.mock.contexts.map((link) => (link as HTMLAnchorElement).download);
const lastToast = () => shownToasts.getState()[0]?.message;
const { bills } = bookOf("user", [{}, {}, {}]);

/** Client 2's address answers with an error page, and client 3 gets none. */
beforeEach(() => {
  // Stored anew each time, since one test empties the device.
  storeSession({ userType: "3" });
  click.mockReset().mockReturnValue();
  // A call with a body asks for a bill's address; one without a body fetches the document itself.
  vi.stubGlobal("fetch", async (address: string, { body }: { body?: string }) => {
    if (!body) return new Response(address.endsWith("/2.pdf") ? "<html>" : "%PDF-1.4");
    const { user_id } = JSON.parse(body).data;
    const url = `${getBrandConfig().API_BASE_URL}/${user_id}.pdf`;
    return Response.json({ error: "False", url: user_id === "3" ? "" : url });
  });
});
afterEach(() => {
  vi.unstubAllGlobals();
  shownToasts.setState([], true);
});

// Client 1 gets a PDF, client 2 a page that is no PDF and client 3 no address, hence 1 saved and 2
// failed.
test("only real PDFs count as saved, and the run goes on after a failure", async () => {
  await downloadAllCurrentBills(bills);
  expect(savedFiles()).toEqual(["Bill_a1_131226_191226.pdf"]);
  expect(batchRun.getState()).toMatchObject({
    isRunning: false,
    progress: { current: 3, saved: 1, failed: 2 },
  });
  expect(lastToast()).toBe("All done! 1 of 3 current bills downloaded.");
});

test("a stopped run saves its bill in flight, and no second run starts beside it", async () => {
  // Not awaited: the call marks the run as running before its first await, so the stop and the
  // second call both meet a run under way.
  const first = downloadAllCurrentBills(bills);
  stopBatch();
  await Promise.all([first, downloadAllCurrentBills(bills)]);
  expect(savedFiles()).toHaveLength(1);
  expect(batchRun.getState()).toEqual({ isRunning: false, progress: undefined });
  expect(lastToast()).toBe("Batch download stopped by user.");
});

// Unlike a stop by the user, the end of the session leaves even the bill in flight unsaved.
test("a run ends with its session", async () => {
  const run = downloadAllCurrentBills(bills);
  emptyDevice();
  await run;
  expect(savedFiles()).toEqual([]);
  expect(batchRun.getState().progress).toBeUndefined();
});
