/*
 * Runs squareOffChosen against a small fake account whose open positions are a set of ids. The
 * stubbed backend removes ids as closings arrive and logs each closing in `sent`, so a test can
 * check the message, what remains open and which requests were made. State is rebuilt before each
 * test, and time is faked, so waits in the tested code pass at once through `run`.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { UnknownOutcome } from "@/core/api/request";
import { stubBackend } from "@/core/api/testing";
import { storeSession } from "@/core/session/testing";
import { squareOffChosen } from "./actions";
import type { Criterion } from "./criteria";
import { type Position, readPosition } from "./positions";

const positions = [1, 2, 3].map((id) => readPosition({ id, symbol_id: id }));

/** What the account still has, and which positions the backend will not close. */
let open: Set<number>;
/**
 * Ids whose single closing is refused; the request that closes everything ignores this set.
 */
let stuck: Set<number>;
/** How the backend responds to the request that closes everything. */
let onAll: "accepts" | "refuses" | "closes the first and refuses" | "closes all and is lost";
/**
 * Closing requests in the order they reached the stub. Loads are not logged, so the expected lists
 * hold closings alone.
 */
const sent: string[] = [];

const refused = { error: "True", message: "Not now." };

function answer(operation: string, { standing_id }: { standing_id?: number }) {
  // Ids go out as strings while the set holds numbers, which the tested code bridges by comparing
  // both as text.
  if (operation === "load_position")
    return { error: "False", standing: [...open].map((id) => ({ id: String(id) })) };
  if (operation === "load_symbol_position") return { error: "False", position: null };
  if (operation === "sq_single") {
    if (stuck.has(standing_id as number)) return refused;
    // `delete` tells whether the id was still there, so closing the same position twice is refused
    // the second time.
    return open.delete(standing_id as number) ? { error: false } : refused;
  }
  if (onAll === "refuses") return refused;
  for (const id of onAll === "closes the first and refuses" ? [1] : [1, 2, 3]) open.delete(id);
  // Thrown after the ids are gone: the account is closed but the caller got no answer, and can
  // learn the truth only by loading the positions.
  if (onAll === "closes all and is lost") throw new TypeError("Failed to fetch");
  return onAll === "accepts" ? { error: "False", message: "3 positions closed." } : refused;
}

const logIn = (invester: string) => storeSession({ invester });

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, "warn").mockImplementation(() => {});
  stubBackend((operation, data) => {
    if (operation.startsWith("sq_")) sent.push(operation);
    return answer(operation, data);
  });
  [open, stuck, onAll] = [new Set([1, 2, 3]), new Set(), "accepts"];
  sent.length = 0;
  // "0" is a login that may trade; the last test uses "1" for view-only.
  logIn("0");
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

async function run(targets: readonly Position[], criterion: Criterion): Promise<string> {
  // Both handlers are attached before the timers run, so a rejection meanwhile is not reported as
  // unhandled.
  const outcome = squareOffChosen(targets, criterion).then(
    () => "closed",
    ({ message }: Error) => message,
  );
  await vi.runAllTimersAsync();
  return outcome;
}

// The second value lists the single closings that must follow the joint request. If that one
// closed position 1 before refusing, only 2 and 3 are still open, hence two.
test.each([
  ["accepts", []],
  ["refuses", ["sq_single", "sq_single", "sq_single"]],
  ["closes the first and refuses", ["sq_single", "sq_single"]],
  ["closes all and is lost", []],
] as const)("closes everything when the backend %s", async (way, singles) => {
  onAll = way;
  expect(await run(positions, "all")).toBe("closed");
  expect(open.size).toBe(0);
  expect(sent).toEqual(["sq_off_all_user", ...singles]);
});

test("when the connection stays lost, it is unknown whether everything was closed", async () => {
  // Loading the positions fails as well, so nothing can settle whether the request took effect.
  vi.stubGlobal("fetch", async () => {
    throw new TypeError("Failed to fetch");
  });
  const outcome = squareOffChosen(positions, "all").catch((failure: unknown) => failure);
  await vi.runAllTimersAsync();
  expect(await outcome).toBeInstanceOf(UnknownOutcome);
});

test.each(["all", "profit"] as const)(
  "a phone that was put away closes nothing more: %s",
  async (criterion) => {
    onAll = "refuses";
    const send = globalThis.fetch;
    // `sent` stays empty until a closing reaches the stub, so the clock jumps before the first one
    // is answered. For "all" that is the joint request, whose refusal must then not lead to single
    // closings.
    vi.stubGlobal("fetch", async (...asked: Parameters<typeof fetch>) => {
      // The answer to the first closing comes an hour late.
      if (sent.length === 0) vi.setSystemTime(Date.now() + 3_600_000);
      return send(...asked);
    });
    await run(positions, criterion);
    expect(sent).toHaveLength(1);
  },
);

test("one that cannot be closed leaves the others closed, and the outcome says so", async () => {
  stuck = new Set([1]);
  // The criterion only words the outcome here; the targets are taken as given. Position 2 closes,
  // 1 is refused, and 3 was not among them.
  expect(await run(positions.slice(0, 2), "profit")).toBe("1 of 2 position(s) not squared off. Not now.");
  expect([...open]).toEqual([1, 3]);
});

test("hundreds are closed a few at a time, and none is tried once the connection is lost", async () => {
  const many = Array.from({ length: 200 }, (_, id) => readPosition({ id, symbol_id: id }));
  open = new Set(many.map(({ id }) => id as number));
  let [running, most] = [0, 0];
  const send = globalThis.fetch;
  vi.stubGlobal("fetch", async (...asked: Parameters<typeof fetch>) => {
    // Raised before the one-second wait and lowered after it, so `most` ends as the highest number
    // of requests under way together.
    most = Math.max(most, ++running);
    await new Promise((later) => setTimeout(later, 1000));
    running--;
    // The first 100 closings get through and later requests fail, which leaves 100 of the 200
    // open.
    if (sent.length >= 100) throw new TypeError("Failed to fetch");
    return send(...asked);
  });
  expect(await run(many, "loss")).toMatch(/^Squared off 100 of 200 positions. No answer came for SELL/);
  expect(most).toBeLessThanOrEqual(6);
  expect(open.size).toBe(100);
});

// The refusal must come before any request, which the empty log proves.
test("a view-only login closes nothing", async () => {
  logIn("1");
  await expect(squareOffChosen(positions, "all")).rejects.toThrow("cannot trade");
  expect(sent).toEqual([]);
});
