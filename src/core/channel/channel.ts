import type { Socket } from "socket.io-client";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";

/** The one event channel of the application; null while the brand has no address for it. */
const channel = createStore<{ socket: Socket | null; address: string }>(() => ({
  socket: null,
  address: "",
}));

export const getSocket = (): Socket | null => channel.getState().socket;
export const useSocket = (): Socket | null => useStore(channel, (state) => state.socket);

/** Calls `use` with the present client and every later one; what `use` gives back undoes it. */
export function withSocket(use: (socket: Socket) => () => void): () => void {
  const present = getSocket();
  let undo = present ? use(present) : undefined;
  const stop = channel.subscribe(({ socket }, before) => {
    if (socket === before.socket) return;
    undo?.();
    undo = socket ? use(socket) : undefined;
  });
  return () => {
    stop();
    undo?.();
  };
}

/** Opens the channel of an address; the same address keeps the client it has, none closes it. */
export function openChannel(address: string): void {
  const current = channel.getState();
  if (current.address === address) return;
  current.socket?.disconnect();
  channel.setState({ socket: null, address });
  if (address) connect(address);
}

/** The client is fetched with the first channel: a visitor's page has none. */
async function connect(address: string): Promise<void> {
  const { io } = await import("socket.io-client");
  if (channel.getState().address !== address) return;
  const socket = io(address, {
    reconnectionAttempts: Number.POSITIVE_INFINITY,
    reconnectionDelay: 1000,
    reconnectionDelayMax: 5000,
    timeout: 20000,
  });
  channel.setState({ socket });
}

/** Tries at once instead of waiting for the next attempt. */
function hurry(): void {
  const socket = getSocket();
  if (socket && !socket.connected) socket.disconnect().connect();
}

export function onVisible(hear: () => void): () => void {
  const heard = () => document.visibilityState === "visible" && hear();
  document.addEventListener("visibilitychange", heard);
  return () => document.removeEventListener("visibilitychange", heard);
}

if (typeof window !== "undefined") {
  window.addEventListener("online", hurry);
  onVisible(hurry);
}
