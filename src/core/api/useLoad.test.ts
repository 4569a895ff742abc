/*
 * Drives `useLoad` through mounted test components while `fetch` is replaced, so the hook, the
 * `loads` cache and `request` run together with no backend. Most stubs answer with a running count
 * in `message` or `total_user`, and the number that a view shows tells which request it came from.
 * The session and the channel are set up once for all the tests, and a test speaks through the
 * channel to play a connection or a change notice. Mounted views, cache entries and stubs are
 * removed after each test. Expectations that directly follow a render without waiting check what
 * the user sees before any answer has come.
 */
import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, beforeAll, expect, test, vi } from "vitest";
import { openTestChannel } from "../channel/testing";
import { storeSession } from "../session/testing";
import { shownToasts } from "../toast";
import { requestAhead } from "./ahead";
import { loads } from "./cache";
import type { AnswerOf, ApiAnswer } from "./contract";
import { request } from "./request";
import { stubBackend } from "./testing";
import { useLoad } from "./useLoad";

const read = ({ message }: ApiAnswer) => message;

let channel: Awaited<ReturnType<typeof openTestChannel>>;

beforeAll(async () => {
  storeSession();
  channel = await openTestChannel();
});

// `loads` is shared by the whole module: without clearing it, the next test could find an entry of
// this one and its request counts would be off. The views go first, so that none is still mounted
// on a cache that is being emptied.
afterEach(() => {
  cleanup();
  loads.clear();
  vi.unstubAllGlobals();
});

test("loads again at every call; calls during a request share the one that follows it", async () => {
  let asked = 0;
  // The count goes up when a request arrives, so data 3 means that the third request has answered.
  vi.stubGlobal("fetch", async () => new Response(JSON.stringify({ error: "False", message: ++asked })));
  const { result } = renderHook(() => useLoad("watchlist", {}, { read }));
  await waitFor(() => expect(result.current.data).toBe(1));
  for (const count of [2, 3]) {
    await act(() => result.current.reload());
    await waitFor(() => expect(result.current.data).toBe(count));
  }
  // Three calls in one tick after three requests: the count ends at 4, not 6, because they share
  // one request.
  await act(() => Promise.all([1, 2, 3].map(() => result.current.reload())));
  await waitFor(() => expect(result.current.data).toBe(4));
  expect(asked).toBe(4);
  vi.unstubAllGlobals();
});

test("keeps the last result, and says whose it is, while another selection loads or fails", async () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  vi.stubGlobal("fetch", async (_: string, { body }: { body: string }) => {
    const { start_date } = JSON.parse(body).data;
    // The body for any other date is no JSON, so that load fails although a response came, and the
    // view's own `network` text is what it shows.
    return new Response(start_date === 1 ? JSON.stringify({ error: "False", message: 5 }) : "<html>");
  });
  const { result, rerender } = renderHook(
    (start_date) =>
      useLoad("load_trade", { start_date }, { read, keep: ["start_date"], texts: { network: "No answer." } }),
    { initialProps: 1 },
  );
  await waitFor(() => expect(result.current.data).toBe(5));
  rerender(2);
  // Checked before the second answer: the 5 belongs to date 1, and `asked` has to go on saying so
  // although the view has moved to date 2. Otherwise old figures would stand under the new
  // selection.
  expect(result.current).toMatchObject({
    data: 5,
    asked: { start_date: 1 },
    isLoading: true,
    isFirst: false,
  });
  await waitFor(() => expect(result.current.problem).toBe("No answer."));
  expect(result.current).toMatchObject({ data: 5, asked: { start_date: 1 } });
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test("who returns to the window learns of a load that still fails, and of no other", async () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  const visibility = vi.spyOn(document, "visibilityState", "get").mockReturnValue("hidden");
  vi.stubGlobal("fetch", () => Promise.reject(new TypeError("Failed to fetch")));
  const fail = (network: string) => renderHook(() => useLoad("load_trade", {}, { read, texts: { network } }));
  const mended = fail("Mended.");
  const { result } = fail("Still failing.");
  await waitFor(() => expect(result.current.failure).not.toBeNull());
  const said = () => shownToasts.getState().map(({ message }) => message);
  expect(said()).not.toContain("Still failing.");
  visibility.mockReturnValue("visible");
  document.dispatchEvent(new Event("visibilitychange"));
  // Leaves in the same tick as the event. Both views have the same failed load and differ in their
  // text, so the toast tells which of them spoke.
  mended.unmount();
  await waitFor(() => expect(said()).toContain("Still failing."));
  // Stands after the wait for the other toast, since before it the absence of this one would prove
  // nothing.
  expect(said()).not.toContain("Mended.");
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test("what failed without a connection is loaded when it is back, and nothing else", async () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  // Functions, so that the rejection arises when the request takes it and not before anyone
  // handles it.
  const answers = [
    () => Promise.reject(new TypeError("Failed to fetch")),
    () => '{"error":"False","message":5}',
  ];
  const asked = vi.fn(async () => new Response(await answers.shift()?.()));
  vi.stubGlobal("fetch", asked);
  const { result } = renderHook(() => useLoad("load_pending", {}, { read }));
  await waitFor(() => expect(result.current.failure).not.toBeNull());
  channel.say("connect");
  await waitFor(() => expect(result.current.data).toBe(5));
  channel.say("connect");
  // One failed request and one after the first "connect". The second "connect" finds a load that
  // has succeeded and must add none.
  expect(asked).toHaveBeenCalledTimes(2);
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test("what the backend left unanswered is loaded when it answers again, and tried ever more rarely", async () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  const asked: string[] = [];
  let isAway = false;
  let isBroken = false;
  stubBackend((operation) => {
    // Noted before the throw, so that failed attempts count too.
    asked.push(operation);
    if (isAway || (isBroken && operation === "load_trade")) throw new TypeError("Failed to fetch");
    return { error: "False", message: asked.length };
  });
  const list = renderHook(() => useLoad("load_pending", {}, { read })).result;
  const broken = renderHook(() => useLoad("load_trade", {}, { read })).result;
  await waitFor(() => expect(list.current.data && broken.current.data).toBeDefined());
  isAway = isBroken = true;
  await act(() => Promise.all([list.current.reload(), broken.current.reload()]));
  // The `&&` gives null until both have failed.
  await waitFor(() => expect(list.current.failure && broken.current.failure).not.toBeNull());
  // `isBroken` stays true: from here `load_pending` is answered again while `load_trade` goes on
  // failing.
  isAway = false;
  asked.length = 0;
  // An answer to an unrelated operation is the sign that the backend is back, and it sets off both
  // failed loads.
  await request("watchlist");
  await waitFor(() => expect(list.current.failure).toBeNull());
  await waitFor(() => expect(broken.current.isLoading).toBe(false));
  // By now `load_trade` has failed once more. A second answer right after must not send it again,
  // so its count stays at 1.
  await request("watchlist");
  expect(asked.filter((operation) => operation === "load_trade")).toHaveLength(1);
  vi.restoreAllMocks();
});

const readCount = ({ total_user }: AnswerOf<"load_users">) => total_user;

test("views share one request, each with its own reader, and no secret reaches the cache", async () => {
  const users = [
    { username: "asha", tpassword: "246810", token: "secret" },
    { username: "ravi", tpassword: "" },
  ];
  const backend = vi.fn(() => ({ error: "False", total_user: 2, data: users, users: [{ token: "GOLD" }] }));
  stubBackend(backend);
  const readRows = ({ data, users }: AnswerOf<"load_users">) => [data, users];
  const { result } = renderHook(() => [
    useLoad("load_users", {}, { read: readCount }).data,
    useLoad("load_users", {}, { read: readRows }).data,
  ]);
  await waitFor(() =>
    expect(result.current).toMatchObject([
      2,
      [[{ tpassword: true }, { tpassword: false }], [{ token: "GOLD" }]],
    ]),
  );
  expect(backend).toHaveBeenCalledOnce();
  // `toMatchObject` lets extra fields pass, so a `token` left in the rows of `data` would show up
  // here alone. The one under `users` is expected to stay.
  expect(JSON.stringify(loads.getQueriesData({}))).not.toMatch(/246810|secret/);
});

test("a view that opens later never shows the earlier response, unless it asks for the cache", async () => {
  stubBackend(() => ({ error: "False", total_user: 1 }));
  const earlier = renderHook(() => useLoad("load_users", {}, { read: readCount }));
  await waitFor(() => expect(earlier.result.current.data).toBe(1));
  stubBackend(() => ({ error: "True", message: "Closed" }));
  const later = renderHook(() => useLoad("load_users", {}, { read: readCount }));
  const cached = renderHook(() => useLoad("load_users", {}, { read: readCount, cached: true }));
  expect(later.result.current).toMatchObject({ data: undefined, isFirst: true });
  expect(cached.result.current.data).toBe(1);
  await waitFor(() => expect(later.result.current.problem).toBe("Closed"));
  // `isFirst` ends with a refusal as well, not just with data.
  expect(later.result.current).toMatchObject({ data: undefined, isFirst: false });
});

test("while `when` is false nothing is requested, and turning it on again starts empty", async () => {
  let count = 0;
  stubBackend(() => ({ error: "False", total_user: ++count }));
  const { result, rerender } = renderHook((when) => useLoad("load_users", {}, { read: readCount, when }), {
    initialProps: true,
  });
  await waitFor(() => expect(result.current.data).toBe(1));
  rerender(false);
  await act(() => result.current.reload());
  expect(result.current.data).toBe(1);
  rerender(true);
  expect(result.current.data).toBeUndefined();
  // The 2 also proves that the `reload` while it was off sent nothing, or this would be 3.
  await waitFor(() => expect(result.current.data).toBe(2));
});

test("a saved value lies over the data until a request that left after it has been answered", async () => {
  const answers: ((count: number) => void)[] = [];
  // Each request hangs until the test calls its entry in `answers`, which lets a patch fall
  // between sending and answering.
  stubBackend(
    () => new Promise((resolve) => answers.push((count) => resolve({ error: "False", total_user: count }))),
  );
  const { result } = renderHook(() => useLoad("load_users", {}, { read: readCount }));
  const isAsked = () => waitFor(() => expect(answers).toHaveLength(1));
  const answer = async (count: number) => {
    await isAsked();
    await act(async () => answers.shift()?.(count));
    await waitFor(() => expect(result.current.isLoading).toBe(false));
  };
  await answer(1);
  // `void` keeps `act` from waiting for a reload that cannot end before `answer` is called.
  act(() => void result.current.reload());
  await isAsked();
  let takeBack = () => {};
  act(() => {
    result.current.patch(() => 5);
    takeBack = result.current.patch((count) => Number(count) + 1);
  });
  expect(result.current.data).toBe(6);
  // The patches lie on each other: 1 becomes 5, then 6. Taking back the second leaves the first,
  // so 5 shows.
  act(takeBack);
  // This request left before the patches, so its 1 may not cover the saved 5. The next one leaves
  // after them, and its 4 does.
  await answer(1);
  expect(result.current.data).toBe(5);
  act(() => void result.current.reload());
  await answer(4);
  expect(result.current.data).toBe(4);
});

test.each([
  ["is used, once", 0, [1, 2]],
  ["is too old", 11_000, [2, 3]],
])("a response that was requested ahead %s", async (_, wait, shown) => {
  let asked = 0;
  stubBackend(() => ({ error: "False", message: ++asked }));
  const now = vi.spyOn(Date, "now");
  requestAhead("watchlist", { type: "WATCHLIST" });
  // The argument is worked out while the spy still passes on the real time; from then on the clock
  // stands still.
  now.mockReturnValue(Date.now() + wait);
  for (const message of shown) {
    const { result, unmount } = renderHook(() => useLoad("watchlist", { type: "WATCHLIST" }, { read }));
    await waitFor(() => expect(result.current.data).toBe(message));
    unmount();
  }
  vi.restoreAllMocks();
});

test("a request ahead that failed is sent again", async () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  let asked = 0;
  stubBackend(() => {
    if (++asked === 1) throw new TypeError("Failed to fetch");
    return { error: "False", message: asked };
  });
  requestAhead("home", {});
  const { result } = renderHook(() => useLoad("home", {}, { read }));
  await waitFor(() => expect(result.current.data).toBe(2));
  vi.restoreAllMocks();
});

test("a response that was requested ahead is not used after a change notice", async () => {
  let asked = 0;
  stubBackend(() => ({ error: "False", message: ++asked }));
  requestAhead("home", {});
  channel.say("reload", { id: 7 });
  const { result } = renderHook(() => useLoad("home", {}, { read }));
  // The response requested ahead carries 1, so 2 shows that the view has sent its own request.
  await waitFor(() => expect(result.current.data).toBe(2));
});
