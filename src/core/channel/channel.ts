import { createStore } from "zustand/vanilla";
import { onBrandChange } from "../brand/brand";
import { importWithRetry } from "../lazy";
import { getSession, onSessionEnd } from "../session/session";
import type { Socket } from "./events";

/** The one event channel of the application; null while the brand has no address for it. */
const channel = createStore<{ socket: Socket | null; address: string }>(() => ({
  socket: null,
  address: "",
}));

export const getSocket = (): Socket | null => channel.getState().socket;

/** Calls `setUp` with the current client and every later one. Like an effect, it returns its own clean-up. */
export function withSocket(setUp: (socket: Socket) => () => void): () => void {
  const current = getSocket();
  let cleanUp = current ? setUp(current) : undefined;
  const stop = channel.subscribe(({ socket }, before) => {
    if (socket === before.socket) return;
    cleanUp?.();
    cleanUp = socket ? setUp(socket) : undefined;
  });
  return () => {
    stop();
    cleanUp?.();
  };
}

let wasOpen = false;
let wasSilent = false;

/** The connection was open and is lost: events sent now are missed. */
export const isDisconnected = (): boolean => wasOpen && !getSocket()?.connected;

/** The connection was dropped because it had delivered nothing for several seconds, and is not back yet. */
export const wentSilent = (): boolean => wasSilent;

/** Connects to an address. The same address keeps the current client; an empty one closes it. */
export function openChannel(address: string): void {
  const current = channel.getState();
  if (current.address === address) return;
  current.socket?.disconnect();
  wasOpen = false;
  wasSilent = false;
  channel.setState({ socket: null, address });
  if (address) connect(address);
}

/** The client library is a chunk of its own, so that the first page does not wait for it. */
async function connect(address: string): Promise<void> {
  const { createClient } = await importWithRetry(() => import("./client"));
  if (channel.getState().address !== address || getSocket()) return;
  const socket = createClient(address, () => {
    wasSilent = true;
    reconnect();
  });
  socket.on("connect", () => {
    wasOpen = true;
    wasSilent = false;
  });
  socket.on("disconnect", (reason) => {
    // The library does not return to a backend that dismissed it, as one does before a restart. Not all return at once.
    const comeBack = () => getSocket() === socket && !socket.active && socket.connect();
    if (reason === "io server disconnect") setTimeout(comeBack, 1000 + 4000 * Math.random());
  });
  channel.setState({ socket });
}

/** Starts a new connection now, without waiting for the next retry. */
const reconnect = () => getSocket()?.disconnect().connect();

export function onVisible(listener: () => void): () => void {
  const onChange = () => document.visibilityState === "visible" && listener();
  document.addEventListener("visibilitychange", onChange);
  return () => document.removeEventListener("visibilitychange", onChange);
}

/**
 * After the machine slept, events were missed and the connection may be dead while it looks open. A jump of the clock
 * reveals the sleep.
 */
function watchForSleep(): void {
  const interval = 5000;
  let last = Date.now();
  const check = () => {
    const hasSlept = Date.now() - last > 4 * interval;
    last = Date.now();
    // A hidden window's timers are throttled, which looks like sleep.
    if (hasSlept && document.visibilityState === "visible") reconnect();
  };
  setInterval(check, interval);
  onVisible(() => {
    last = Date.now();
  });
}

if (typeof window !== "undefined") {
  // At once, not with the next render: the old brand's channel must not carry a message of the new brand's session.
  onBrandChange(({ WEB_SOCKET }) => {
    if (channel.getState().address) openChannel(WEB_SOCKET);
  });
  // The backend counts an account as online for as long as the connection that announced it.
  onSessionEnd(() => getSession().isLoggedIn && reconnect());
  window.addEventListener("online", reconnect);
  onVisible(() => {
    if (!getSocket()?.connected) reconnect();
  });
  watchForSleep();
}
