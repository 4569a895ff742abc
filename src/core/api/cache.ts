import { hashKey, QueryClient, type QueryKey } from "@tanstack/react-query";
import { withSocket } from "../channel/channel";
import { onSessionEnd } from "../session/session";
import type { Operation } from "./contract";

/** The responses that mounted views share. Each key starts with its operation. */
export const loads = new QueryClient({
  defaultOptions: {
    queries: {
      retry: false,
      networkMode: "always",
      refetchOnWindowFocus: false,
      refetchOnReconnect: false,
      staleTime: 0,
    },
  },
});

/** A screen's loads begin this long after the frame's, while its script is rendered. */
const PAUSE = 300;

/**
 * Calls `onSettled` when the running loads have ended and no other follows, or after the time limit in milliseconds.
 * Returns a function that cancels it.
 */
export function whenLoadsSettle(onSettled: () => void, limit: number): () => void {
  let pause: ReturnType<typeof setTimeout> | undefined;
  const cancel = () => {
    clearTimeout(pause);
    clearTimeout(timer);
    stop();
  };
  const settle = () => {
    cancel();
    onSettled();
  };
  const timer = setTimeout(settle, limit);
  const stop = loads.getQueryCache().subscribe(({ type }) => {
    if (type !== "updated") return;
    clearTimeout(pause);
    if (!loads.isFetching()) pause = setTimeout(settle, PAUSE);
  });
  return cancel;
}

const queuedReloads = new Map<string, Promise<void>>();

onSessionEnd(() => {
  loads.clear();
  queuedReloads.clear();
});

// Failed loads are retried when the event channel reconnects.
withSocket((socket) => {
  const retryFailed = () =>
    void loads.refetchQueries(
      { type: "active", predicate: ({ state }) => state.status === "error" },
      { cancelRefetch: false },
    );
  socket.on("connect", retryFailed);
  return () => socket.off("connect", retryFailed);
});

/**
 * A running request may predate the change, but cancelling it would starve the view under a stream of notices. So it
 * finishes, and one more follows for all who called meanwhile.
 */
export function reloadQuery(queryKey: QueryKey): Promise<void> {
  const hash = hashKey(queryKey);
  const filter = { queryKey, exact: true, type: "active" } as const;
  const fetchOrJoin = () => loads.refetchQueries(filter, { cancelRefetch: false });
  const queued =
    queuedReloads.get(hash) ??
    (loads.isFetching(filter) ? fetchOrJoin() : Promise.resolve()).then(() => {
      // Whoever asks in the same task asks for the same change: its signal and its `submit` both do.
      setTimeout(() => queuedReloads.delete(hash));
      return fetchOrJoin();
    });
  queuedReloads.set(hash, queued);
  return queued;
}

/** Reloads every mounted view of these operations. */
export async function reloadOperations(operations: readonly Operation[]): Promise<void> {
  const queries = operations.flatMap((operation) => loads.getQueryCache().findAll({ queryKey: [operation] }));
  await Promise.all(queries.map(({ queryKey }) => reloadQuery(queryKey)));
}
