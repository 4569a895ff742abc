import { EventEmitter } from "node:events";
import { vi } from "vitest";
import { getSocket, openChannel } from "./channel";

/** A fake channel for tests: it records what the application sends, and `say` delivers an event to it. */
export async function openTestChannel() {
  const incoming = new EventEmitter();
  const sent: unknown[][] = [];
  const socket = {
    connected: true,
    on(event: string, listener: () => void) {
      incoming.on(event, listener);
      return socket;
    },
    off(event: string, listener: () => void) {
      incoming.off(event, listener);
      return socket;
    },
    emit: (...message: unknown[]) => sent.push(message),
    disconnect: () => socket,
    connect: () => socket,
  };
  const createClient = vi.fn((_address: string, _onSilent: () => void) => socket);
  vi.doMock("./client", () => ({ createClient }));
  openChannel("http://channel.test");
  await vi.waitUntil(getSocket);
  return {
    /** What was sent since the last call. */
    sent: () => sent.splice(0),
    /** Simulates the liveness check dropping the connection. */
    goSilent: () => createClient.mock.lastCall?.[1](),
    say(event: string, payload?: unknown) {
      if (/^(dis)?connect$/.test(event)) socket.connected = event === "connect";
      incoming.emit(event, payload);
    },
  };
}
