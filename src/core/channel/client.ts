import { io } from "socket.io-client";
import type { Socket } from "./events";
import { watchLiveness } from "./liveness";
import { AbortablePolling } from "./polling";
import { WorkerTransport } from "./relay";

/** A client that connects at once and retries for ever. `onSilent` is called when its connection dies unnoticed. */
export function createClient(address: string, onSilent: () => void): Socket {
  const socket: Socket = io(address, {
    reconnectionAttempts: Number.POSITIVE_INFINITY,
    reconnectionDelay: 1000,
    reconnectionDelayMax: 5000,
    timeout: 20000,
    // Where no worker can start, the upgrade fails and the client stays on polling.
    transports: [AbortablePolling, WorkerTransport],
  });
  watchLiveness(socket.io, onSilent);
  return socket;
}
