/*
 * Checks with fake timers when `watchLiveness` probes a quiet connection and when it reports one
 * as dead. `connection` builds the manager and its engine from two event emitters, and each test
 * then plays packets, silence or a close.
 */
import { EventEmitter } from "node:events";
import type { Manager } from "socket.io-client";
import { afterEach, expect, test, vi } from "vitest";
import { watchLiveness } from "./liveness";

afterEach(() => vi.useRealTimers());

/** An open connection whose server answers a probe after `roundTrip` ms, or never. */
function connection(roundTrip?: number) {
  vi.useFakeTimers();
  const receive = () => engine.emit("packet");
  const send = vi.fn(() => void (roundTrip && setTimeout(receive, roundTrip)));
  const engine: EventEmitter = Object.assign(new EventEmitter(), { send });
  const manager = Object.assign(new EventEmitter(), { engine });
  const onSilent = vi.fn();
  // Must come before `open` is emitted, since the watcher starts its interval in that handler.
  watchLiveness(manager as unknown as Manager, onSilent);
  manager.emit("open");
  return { manager, receive, send, onSilent };
}

test("a busy connection is never probed, and is reported within 10 seconds of its last packet", () => {
  const { receive, send, onSilent } = connection();
  for (let second = 0; second < 60; second++) {
    vi.advanceTimersByTime(1000);
    receive();
  }
  expect(send).not.toHaveBeenCalled();
  // The unanswered probe leaves after 3 quiet seconds, and the report follows at 8.
  vi.advanceTimersByTime(9000);
  expect(onSilent).toHaveBeenCalledOnce();
});

// The slower probe leaves at 3 s and is answered at 7.5 s, just before the limit of 8.
test.each([20, 4500])("a quiet connection with a round trip of %i ms is left alone", (roundTrip) => {
  const { onSilent } = connection(roundTrip);
  vi.advanceTimersByTime(600_000);
  expect(onSilent).not.toHaveBeenCalled();
});

test("a connection that has closed is not reported", () => {
  const { manager, onSilent } = connection();
  manager.emit("close");
  vi.advanceTimersByTime(60_000);
  expect(onSilent).not.toHaveBeenCalled();
});
