import type { Socket } from "socket.io-client";
import { createStore } from "zustand/vanilla";
import { importWithRetry } from "../fetching";

/** The one event channel of the application; null while the brand has no address for it. */
const channel = createStore<{ socket: Socket | null; address: string }>(() => ({
  socket: null,
  address: "",
}));

export const getSocket = (): Socket | null => channel.getState().socket;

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

let wasOpen = false;

/** The connection was there and is lost: what is told now is missed. */
export const isCut = (): boolean => wasOpen && !getSocket()?.connected;

/** Opens the channel of an address; the same address keeps the client it has, none closes it. */
export function openChannel(address: string): void {
  const current = channel.getState();
  if (current.address === address) return;
  current.socket?.disconnect();
  wasOpen = false;
  channel.setState({ socket: null, address });
  if (address) connect(address);
}

/** The client is fetched on its own, so that the first page does not wait for it. */
async function connect(address: string): Promise<void> {
  const { io, TRANSPORTS } = await importWithRetry(() => import("./relay"));
  if (channel.getState().address !== address || getSocket()) return;
  const socket = io(address, {
    reconnectionAttempts: Number.POSITIVE_INFINITY,
    reconnectionDelay: 1000,
    reconnectionDelayMax: 5000,
    timeout: 20000,
    transports: TRANSPORTS,
  });
  socket.on("connect", () => {
    wasOpen = true;
  });
  channel.setState({ socket });
}

/** Connects anew, at once and not with the next attempt. */
const rejoin = () => getSocket()?.disconnect().connect();

export function onVisible(hear: () => void): () => void {
  const heard = () => document.visibilityState === "visible" && hear();
  document.addEventListener("visibilitychange", heard);
  return () => document.removeEventListener("visibilitychange", heard);
}

/**
 * After the machine slept the connection may be dead and yet look open for most of a minute, while every price stands
 * still. A clock that jumped tells of it.
 */
function watchForSleep(): void {
  const beat = 5000;
  let last = Date.now();
  const look = () => {
    const hasSlept = Date.now() - last > 4 * beat;
    last = Date.now();
    // A hidden window's clock runs slow of itself.
    if (hasSlept && document.visibilityState === "visible") rejoin();
  };
  setInterval(look, beat);
  onVisible(() => {
    last = Date.now();
  });
}

if (typeof window !== "undefined") {
  window.addEventListener("online", rejoin);
  onVisible(() => {
    if (!getSocket()?.connected) rejoin();
  });
  watchForSleep();
}
