import { QueryCache, QueryClient, useQuery } from "@tanstack/react-query";
import { useCallback, useRef } from "react";
import { withSocket } from "../channel/channel";
import type { Fields } from "../read";
import { onSessionEnd, useSession } from "../session/session";
import type { ApiAnswer } from "./client";
import type { Operation } from "./operations";
import { explain, type FailureTexts, type RequestOptions, request, toastFailure } from "./request";

export const loads = new QueryClient({
  defaultOptions: {
    queries: { retry: false, refetchOnWindowFocus: false, refetchOnReconnect: false, staleTime: 0 },
  },
  queryCache: new QueryCache({
    onError: (failure, { meta }) => meta?.texts && toastFailure(failure, meta.texts as FailureTexts),
  }),
});
onSessionEnd(() => loads.clear());

// What could not be loaded without a connection comes with its return.
withSocket((socket) => {
  const again = () =>
    void loads.refetchQueries(
      { type: "active", predicate: ({ state }) => state.status === "error" },
      { cancelRefetch: false },
    );
  socket.on("connect", again);
  return () => socket.off("connect", again);
});

export interface LoadOptions<T> extends Pick<RequestOptions, "strict"> {
  /** Turns the accepted answer into what the view needs; keep it outside the component. */
  read: (answer: ApiAnswer) => T;
  /** False waits. */
  when?: boolean;
  /** Failures are toasted when given; `failure` tells them in any case. */
  texts?: FailureTexts;
  /** Asks again every so many milliseconds while the window is visible. */
  every?: number;
  /**
   * Keeps showing the last result while another selection loads, and when that fails; `asked` then still names what it
   * belongs to.
   */
  keep?: boolean;
}

export interface Load<T> {
  data: T | undefined;
  /** What `data` was asked with: labels, documents and file names read this, never the input fields. */
  asked: Fields | undefined;
  /** Nothing to show yet. */
  isFirst: boolean;
  isLoading: boolean;
  failure: Error | null;
  /** The failure in words for the user. */
  problem: string;
  /** Loads again. While a request runs, one more follows it, so that notices can never starve the view. */
  reload: () => Promise<void>;
}

/**
 * Loads an operation for what `fields` name. The result is kept under exactly these fields and the session, so one
 * account's or period's figures can never stand under another's name.
 */
export function useLoad<T>(operation: Operation, fields: Fields, options: LoadOptions<T>): Load<T> {
  const { read, when = true, texts, every, keep = false, strict } = options;
  const id = useSession((session) => session.id);
  const server = useSession((session) => session.server);
  const queryKey = [operation, server, id, fields];
  const key = useRef(queryKey);
  key.current = queryKey;
  const query = useQuery(
    {
      queryKey,
      queryFn: async ({ signal }) => ({
        data: read(await request(operation, fields, { signal, strict })),
        asked: fields,
      }),
      enabled: when,
      refetchInterval: every ?? false,
      meta: { texts },
    },
    loads,
  );
  const last = useRef(query.data);
  if (query.data || !keep) last.current = query.data;
  const shown = last.current;
  const { refetch } = query;
  const next = useRef<Promise<void> | undefined>(undefined);
  const reload = useCallback(() => {
    const join = () => refetch({ cancelRefetch: false });
    next.current ??= (async () => {
      // Always waits a moment, so that `next` is set before it is cleared.
      await (loads.isFetching({ queryKey: key.current, exact: true }) ? join() : undefined);
      next.current = undefined;
      await join();
    })();
    return next.current;
  }, [refetch]);
  return {
    data: shown?.data,
    asked: shown?.asked,
    isFirst: query.isPending && when && !shown,
    isLoading: query.isFetching,
    failure: query.error,
    problem: query.error ? explain(query.error, texts) : "",
    reload,
  };
}
