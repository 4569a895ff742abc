import { EventEmitter } from "node:events";
import { vi } from "vitest";
import { getSocket, openChannel } from "./channel";

/** A channel for tests: it keeps what the application sends, and says what the test says. */
export async function openTestChannel() {
  const incoming = new EventEmitter();
  const sent: unknown[][] = [];
  const socket = {
    connected: true,
    on(event: string, hear: () => void) {
      incoming.on(event, hear);
      return socket;
    },
    off(event: string, hear: () => void) {
      incoming.off(event, hear);
      return socket;
    },
    emit: (...message: unknown[]) => sent.push(message),
    disconnect: () => socket,
    connect: () => socket,
  };
  vi.doMock("./relay", () => ({ io: () => socket, TRANSPORTS: [] }));
  openChannel("http://channel.test");
  await vi.waitUntil(getSocket);
  return {
    /** What was sent since the last question. */
    sent: () => sent.splice(0),
    say(event: string, payload?: unknown) {
      if (/^(dis)?connect$/.test(event)) socket.connected = event === "connect";
      incoming.emit(event, payload);
    },
  };
}
