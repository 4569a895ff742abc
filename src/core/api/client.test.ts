import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { getBrandConfig, refreshBrand } from "../brand/brand";
import { BRAND_TABLE } from "../brand/brands";
import { deviceStore } from "../platform/storage";
import type { Fields } from "../read";
import { call, documentAddress } from "./client";
import type { Operation } from "./contract";

const send = vi.fn<typeof fetch>();
const answer = (body: unknown) => send.mockResolvedValue(new Response(JSON.stringify(body)));

beforeEach(() => {
  vi.stubGlobal("fetch", send);
  answer({ error: "False" });
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.clearAllMocks();
  deviceStore.clear();
  refreshBrand();
});

function sent() {
  const [address, { headers, body } = {}] = send.mock.lastCall ?? [];
  return { address, headers, body };
}

const session = { server: "VELMORA", token: "t", id: 7, username: "asha" };
const json = { "Content-Type": "application/json", accept: "application/json" };
const names = { server: "VELMORA", token: "t", id: "7", username: "asha" };

test.each<[Operation, Fields, Fields, Fields]>([
  ["load_users", { ...session, user_id: 9 }, names, { ...session, user_id: 9 }],
  ["tpassword_status", session, names, session],
  ["update_fcm_token", { id: 7, fcm_token: "f" }, {}, { id: 7, fcm_token: "f" }],
  ["lock_my_account", { ...session, user_id: 7 }, names, { id: 7, server: "VELMORA", username: "asha" }],
  ["profile", { username: "आशा\r\nid: 1" }, { username: "id: 1" }, { username: "आशा\r\nid: 1" }],
])("sends %s", async (operation, record, headers, data) => {
  await call(operation, record);
  const { API_BASE_URL, ENTRYKEY } = getBrandConfig();
  expect(sent()).toEqual({
    address: `${API_BASE_URL}/${operation}`,
    headers: { EntryKey: ENTRYKEY, ...json, ...headers },
    body: JSON.stringify({ data }),
  });
});

test("a request ends when it is aborted or after a minute of silence; a long job has no limit", async () => {
  vi.useFakeTimers();
  send.mockImplementation(
    (_, { signal } = {}) =>
      // As Safari does, whatever the reason.
      new Promise((_, reject) =>
        signal?.addEventListener("abort", () => reject(new DOMException("Fetch is aborted", "AbortError"))),
      ),
  );
  const view = new AbortController();
  const left = call("load_position", session, { signal: view.signal });
  const stays = call("load_position", session, { signal: new AbortController().signal });
  const action = call("edit_user", session);
  void call("update_ledger", session);
  expect(send.mock.lastCall?.[1]?.signal).toBeUndefined();
  view.abort();
  await expect(left).rejects.toBe(view.signal.reason);
  vi.advanceTimersByTime(60_000);
  await expect(stays).rejects.toThrow("stopped answering");
  await expect(action).rejects.toThrow("stopped answering");
  vi.useRealTimers();
});

test("a long response on a slow line may take longer than the limit", async () => {
  vi.useFakeTimers();
  const pieces = ['{"error":', '"False",', '"message":', '"all"}'];
  send.mockImplementation(async (_, { signal } = {}) => {
    const encoder = new TextEncoder();
    const body = new ReadableStream<Uint8Array>({
      async pull(stream) {
        await new Promise((resolve) => setTimeout(resolve, 50_000));
        const piece = pieces.shift();
        if (signal?.aborted) stream.error(signal.reason);
        else if (piece) stream.enqueue(encoder.encode(piece));
        else stream.close();
      },
    });
    return new Response(body);
  });
  const answer = call("symbols", session);
  await vi.advanceTimersByTimeAsync(300_000);
  await expect(answer).resolves.toEqual({ error: "False", message: "all" });
  expect(vi.getTimerCount()).toBe(0);
  vi.useRealTimers();
});

test("a multipart form is sent unchanged, and the browser sets its content type", async () => {
  const form = new FormData();
  await call("add_deposit", { ...session, amount: 500, bank_id: 3, utr: "U\n1" }, { form });
  const deposit = { amount: "500", bank_id: "3", utr: "U1" };
  expect(sent()).toMatchObject({
    headers: { EntryKey: getBrandConfig().ENTRYKEY, ...names, ...deposit },
    body: form,
  });
  expect(sent().headers).not.toHaveProperty("Content-Type");
});

const html = () => send.mockResolvedValue(new Response("<h1>Bad Gateway</h1>", { status: 502 }));
const lost = () => send.mockRejectedValue(new TypeError("Failed to fetch"));

test("a lost connection and an unreadable response reject", async () => {
  for (const trouble of [html, lost, () => answer(null), () => answer([])]) {
    trouble();
    await expect(call("load_users", session)).rejects.toThrow();
  }
  html();
  await expect(call("load_users", session)).rejects.toThrow("Server error 502");
});

const dunmark = BRAND_TABLE.find(({ SERVER }) => SERVER === "DUNMARK");

test.each([
  ["dunmark", dunmark],
  ["DEMO", getBrandConfig()],
])("a login to %s goes to that brand's backend, and the active brand stays", async (server, brand) => {
  await call("login", { server });
  const { API_BASE_URL, ENTRYKEY } = brand ?? getBrandConfig();
  expect(sent()).toMatchObject({ address: `${API_BASE_URL}/login`, headers: { EntryKey: ENTRYKEY } });
  expect(getBrandConfig().SERVER).toBe("VELMORA");
});

test.each([
  ["https://else.example:9/bill/7.pdf?key=a#page", "https://api.example:30049/bill/7.pdf?key=a"],
  ["bill/7.pdf", "https://api.example:30049/bill/7.pdf"],
  ["foo:@else.example/x", ""],
  ["javascript:alert(1)", ""],
])("fetches the document %s from %s", (url, address) => {
  expect(documentAddress(url, "https://api.example:30049/")).toBe(address);
});
