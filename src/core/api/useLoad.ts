import { hashKey, useQuery } from "@tanstack/react-query";
import { useCallback, useEffect, useEffectEvent, useMemo, useRef } from "react";
import { type Fields, text } from "../read";
import { useSession } from "../session/session";
import { toast } from "../toast";
import { loads, reloadQuery } from "./cache";
import type { ApiAnswer } from "./client";
import type { Operation } from "./operations";
import { explain, type FailureTexts, Refusal, request, toastFailure } from "./request";
import { maskSecrets } from "./secrets";
import { reportsError, type SuccessRule } from "./success";

export interface LoadOptions<T> {
  /**
   * Turns a successful response into what the view needs. Define it outside the component, or it runs on every render.
   * Passwords and tokens in the response arrive as true or false.
   */
  read: (answer: ApiAnswer) => T;
  /** Replaces the rule of the operation table. */
  success?: SuccessRule;
  /** Nothing is requested while false. Turning true counts as opening the view anew. */
  when?: boolean;
  /** When given, failures are toasted with these texts. */
  texts?: FailureTexts;
  /** Polls at this interval in milliseconds while the window is visible. A function can stop it with false. */
  every?: number | ((data: T) => number | false);
  /**
   * When only these fields change, the previous data stays on screen while the new request runs or after it fails.
   * Data is never kept across a change of `user_id`.
   */
  keep?: readonly string[];
  /** Shows the response of an earlier visit while the fresh one loads. For lists of names, never for figures. */
  cached?: boolean;
  /** Gets the milliseconds that each response took, refusals included. */
  onLatency?: (elapsed: number) => void;
}

export interface Load<T, F = Fields> {
  data: T | undefined;
  /** The fields that `data` was requested with. Labels, documents and file names read these, never the inputs. */
  asked: F | undefined;
  /** Loading, with nothing to show yet. */
  isFirst: boolean;
  isLoading: boolean;
  /** Why the latest request failed. `data` then still holds the last success, if there was one. */
  failure: Error | null;
  /** The failure in words for the user. */
  problem: string;
  /** Loads again; does nothing while `when` is false or after unmount. */
  reload: () => Promise<void>;
}

interface Received<T, F> {
  data: T;
  asked: F;
  /** The hash of its query key. */
  key: string;
  /** Counts up with every response, which lets a view ignore those that came before it opened. */
  serial: number;
}

const CACHED_FOR = 5 * 60_000;
let lastSerial = 0;

async function fetchAnswer(
  operation: Operation,
  fields: Fields,
  success: SuccessRule | undefined,
  signal: AbortSignal,
): Promise<ApiAnswer> {
  const answer = await request(operation, fields, { signal, success });
  maskSecrets(answer);
  // Under a `carries` rule a refusal's list is shown, but not silently.
  if (reportsError(answer) && text(answer.message)) toast.error(text(answer.message));
  return answer;
}

async function timed(
  send: () => Promise<ApiAnswer>,
  onLatency?: (elapsed: number) => void,
): Promise<ApiAnswer> {
  const start = performance.now();
  try {
    const answer = await send();
    onLatency?.(performance.now() - start);
    return answer;
  } catch (failure) {
    if (failure instanceof Refusal) onLatency?.(performance.now() - start);
    throw failure;
  }
}

const withoutKept = (fields: Fields, keep: readonly string[]): Fields =>
  Object.fromEntries(Object.entries(fields).filter(([name]) => name === "user_id" || !keep.includes(name)));

/**
 * Loads an operation. Views that are mounted together and ask for the same share one request, and each gets the result
 * of its own `read`. A view only shows responses to its own fields that arrived after it opened.
 */
export function useLoad<T, F extends Fields = Fields>(
  operation: Operation,
  fields: F,
  { read, success, when = true, texts, every, keep, cached = false, onLatency }: LoadOptions<T>,
): Load<T, F> {
  const login = useSession(({ server, id }) => `${server}/${id}`);
  // An undefined `user_id` removes the session's default, so it is another request than one without the field.
  const queryKey = [operation, login, fields, "user_id" in fields, success];
  const key = hashKey(queryKey);
  const select = useCallback(
    (received: Received<ApiAnswer, F>): Received<T, F> => ({ ...received, data: read(received.data) }),
    [read],
  );
  const query = useQuery(
    {
      queryKey,
      queryFn: async ({ signal }): Promise<Received<ApiAnswer, F>> => ({
        data: await timed(() => fetchAnswer(operation, fields, success, signal), onLatency),
        asked: fields,
        key,
        serial: ++lastSerial,
      }),
      select,
      enabled: when,
      gcTime: cached ? CACHED_FOR : 0,
      refetchInterval: ({ state: { data } }) =>
        typeof every === "function" ? data !== undefined && every(read(data.data)) : every,
    },
    loads,
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new key or `when` starts a new visit
  const visit = useMemo(() => ({ serial: lastSerial, failure: query.error }), [key, when]);
  const isOwn = when && query.data?.key === key && (cached || query.data.serial > visit.serial);
  const failure = when && query.error !== visit.failure ? query.error : null;

  const subject = keep ? hashKey([operation, login, withoutKept(fields, keep)]) : key;
  const last = useRef<{ subject: string; received: Received<T, F> }>(undefined);
  if (isOwn && query.data) last.current = { subject, received: query.data };
  // With `when` false the data stays, so that a dialog does not empty while it fades out.
  else if (last.current?.subject !== subject || (when && !keep)) last.current = undefined;
  const shown = last.current?.received;

  const showFailure = useEffectEvent(() => texts && toastFailure(failure, texts));
  useEffect(() => {
    if (failure) showFailure();
  }, [failure]);

  const latest = useRef({ queryKey, when });
  latest.current = { queryKey, when };
  const reload = useCallback(async () => {
    if (latest.current.when) await reloadQuery(latest.current.queryKey);
  }, []);

  return {
    data: shown?.data,
    asked: shown?.asked,
    isFirst: when && !shown && (!failure || query.isFetching),
    isLoading: when && query.isFetching,
    failure,
    problem: failure ? explain(failure, texts) : "",
    reload,
  };
}
