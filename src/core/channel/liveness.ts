import type { Manager } from "socket.io-client";

/** In seconds without any packet. */
const PROBE_AFTER = 3;
const DEAD_AFTER = 8;

/**
 * A request to join a namespace that does not exist. Every Socket.IO server refuses it at once, without a handler of
 * the backend, and the refusal proves that the connection works.
 */
const PROBE = "0/liveness,";

/**
 * Calls `onSilent` when an open connection stops delivering. The protocol's own heartbeat takes up to 45 seconds to
 * notice, and silence alone proves nothing, since a closed market sends no ticks: so a quiet connection is probed.
 */
export function watchLiveness(manager: Manager, onSilent: () => void): void {
  let timer: ReturnType<typeof setInterval> | undefined;
  manager.on("close", () => clearInterval(timer));
  manager.on("open", () => {
    const { engine } = manager;
    // Counted, not read from the clock: a blocked or throttled page must not blame the connection.
    let quietSeconds = 0;
    engine.on("packet", () => {
      quietSeconds = 0;
    });
    timer = setInterval(() => {
      quietSeconds++;
      if (quietSeconds === PROBE_AFTER) engine.send(PROBE);
      if (quietSeconds === DEAD_AFTER) onSilent();
    }, 1000);
  });
}
