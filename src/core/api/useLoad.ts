import { hashKey, useQuery } from "@tanstack/react-query";
import { useCallback, useEffect, useEffectEvent, useLayoutEffect, useMemo, useRef, useState } from "react";
import { onVisible } from "../channel/channel";
import { type Fields, text } from "../read";
import { useSession } from "../session/session";
import { toast } from "../toast";
import { takeAhead } from "./ahead";
import { loads, reloadQuery } from "./cache";
import type { AnswerOf, Operation, RequestName, RequestOf } from "./contract";
import { explain, type FailureTexts, Refusal, request, toastFailure } from "./request";
import { maskSecrets } from "./secrets";
import { reportsError, type SuccessRule } from "./success";

export interface LoadOptions<T, O extends Operation> {
  /**
   * Turns a successful response into what the view needs. Define it outside the component, or it runs on every render.
   * Passwords and tokens in the response arrive as true or false.
   */
  read: (answer: AnswerOf<O>) => T;
  /** Stands in for the data while there is no response, and can be patched like it. Define it outside the component. */
  placeholder?: T;
  /** Replaces the rule of the operation table. */
  success?: SuccessRule<keyof AnswerOf<O> & string>;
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
  keep?: readonly RequestName<O>[];
  /** Shows the response of an earlier visit while the fresh one loads. For lists of names, never for figures. */
  cached?: boolean;
  /** Gets the milliseconds that each response took, refusals included. */
  onLatency?: (elapsed: number) => void;
}

type Change<T> = (data: T) => T;

export interface Load<T, O extends Operation = Operation> {
  data: T | undefined;
  /** The fields that `data` was requested with. Labels, documents and file names read these, never the inputs. */
  asked: RequestOf<O> | undefined;
  /** Which answer `data` is from: a later one has a higher number. */
  receivedAt: number | undefined;
  /** Loading, with nothing to show yet. */
  isFirst: boolean;
  isLoading: boolean;
  /** `data` was requested with other fields than what is asked for now. */
  isOther: boolean;
  /** Why the latest request failed. `data` then still holds the last success, if there was one. */
  failure: Error | null;
  /** The failure in words for the user. */
  problem: string;
  /** Loads again; does nothing while `when` is false or after unmount. */
  reload: () => Promise<void>;
}

export interface PatchableLoad<T, O extends Operation = Operation> extends Load<T, O> {
  /**
   * Shows a saved value: `change` lies over the data until a response arrives whose request left later. Returns a
   * function that takes it back.
   */
  patch: (change: Change<T>) => () => void;
}

interface Received<T, O extends Operation> {
  data: T;
  asked: RequestOf<O>;
  /** The hash of its query key. */
  key: string;
  /** When its request left, and when it arrived, by `clock`. */
  sentAt: number;
  receivedAt: number;
}

const CACHED_FOR = 5 * 60_000;
/** How long the loads may take that start when the user returns to the window. */
const RETURN_TIME = 2000;
/** Counts requests, responses and patches, to know which came first. */
let clock = 0;

async function fetchAnswer<O extends Operation>(
  operation: O,
  fields: RequestOf<O>,
  success: SuccessRule | undefined,
  signal: AbortSignal,
): Promise<AnswerOf<O>> {
  const ahead = takeAhead(operation, fields);
  const answer = (ahead && (await ahead)) ?? (await request(operation, fields, { signal, success }));
  maskSecrets(answer);
  // Under a `carries` rule a refusal's list is shown, but not silently.
  if (reportsError(answer) && text(answer.message)) toast.error(text(answer.message));
  return answer;
}

async function timed<Answer>(
  send: () => Promise<Answer>,
  onLatency?: (elapsed: number) => void,
): Promise<Answer> {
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

/** The response to show: the current one, or while there is none, the last one about the same subject if it `stays`. */
function useLatest<T, O extends Operation>(
  current: Received<T, O> | undefined,
  subject: string,
  stays: boolean,
): Received<T, O> | undefined {
  const [last, setLast] = useState<{ subject: string; received: Received<T, O> }>();
  const isSame = last?.subject === subject;
  if (current) {
    if (!isSame || last.received.receivedAt !== current.receivedAt) setLast({ subject, received: current });
    return current;
  }
  if (isSame && stays) return last.received;
  if (last) setLast(undefined);
  return undefined;
}

/** The data with what was saved after its request left. */
function usePatches<T>(
  received: Pick<Received<T, Operation>, "data" | "sentAt"> | undefined,
  subject: string,
): [data: T | undefined, patch: PatchableLoad<T>["patch"]] {
  const [patches, setPatches] = useState<readonly { madeAt: number; subject: string; change: Change<T> }[]>(
    [],
  );
  const data = useMemo(() => {
    if (!received) return undefined;
    const later = patches.filter((patch) => patch.subject === subject && patch.madeAt > received.sentAt);
    return later.reduce((patched, { change }) => change(patched), received.data);
  }, [received, patches, subject]);
  const patch = useCallback(
    (change: Change<T>) => {
      const saved = { madeAt: ++clock, subject, change };
      setPatches((others) => [...others, saved]);
      return () => setPatches((all) => all.filter((one) => one !== saved));
    },
    [subject],
  );
  return [data, patch];
}

/**
 * Loads an operation. Views that are mounted together and ask for the same share one request, and each gets the result
 * of its own `read`. A view only shows responses to its own fields that arrived after it opened.
 */
export function useLoad<O extends Operation, T>(
  operation: O,
  fields: RequestOf<O>,
  {
    read,
    placeholder,
    success,
    when = true,
    texts,
    every,
    keep,
    cached = false,
    onLatency,
  }: LoadOptions<T, O>,
): PatchableLoad<T, O> {
  const login = useSession(({ server, id }) => `${server}/${id}`);
  // An undefined `user_id` removes the session's default, so it is another request than one without the field.
  const queryKey = [operation, login, fields, "user_id" in fields, success];
  const key = hashKey(queryKey);
  const select = useCallback(
    (received: Received<AnswerOf<O>, O>): Received<T, O> => ({ ...received, data: read(received.data) }),
    [read],
  );
  const query = useQuery(
    {
      queryKey,
      queryFn: async ({ signal }): Promise<Received<AnswerOf<O>, O>> => {
        const sentAt = ++clock;
        const data = await timed(() => fetchAnswer(operation, fields, success, signal), onLatency);
        return { data, asked: fields, key, sentAt, receivedAt: ++clock };
      },
      select,
      enabled: when,
      gcTime: cached ? CACHED_FOR : 0,
      refetchInterval: ({ state: { data } }) =>
        typeof every === "function" ? data !== undefined && every(read(data.data)) : every,
    },
    loads,
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new key or `when` starts a new visit
  const visit = useMemo(() => ({ openedAt: clock, failure: query.error }), [key, when]);
  const isOwn = when && query.data?.key === key && (cached || query.data.receivedAt > visit.openedAt);
  const failure = when && query.error !== visit.failure ? query.error : null;

  const subject = keep ? hashKey([operation, login, withoutKept(fields, keep)]) : key;
  // With `when` false the data stays, so that a dialog does not empty while it fades out.
  const shown = useLatest(isOwn ? query.data : undefined, subject, !when || keep !== undefined);
  const beforeAll = useMemo(
    () => (placeholder === undefined ? undefined : { data: placeholder, sentAt: 0 }),
    [placeholder],
  );
  const [data, patch] = usePatches(shown ?? beforeAll, subject);

  // A poll that keeps failing says so once, and again when somebody reloads.
  const isTold = useRef(false);
  const showFailure = useEffectEvent(() => {
    if (texts && !(every && isTold.current)) toastFailure(failure, texts);
    isTold.current = true;
  });
  useEffect(() => {
    isTold.current &&= failure !== null;
    if (!failure) return;
    if (document.visibilityState === "visible") return void showFailure();
    // Most loads succeed when the user returns. He hears of those that do not.
    let timer: ReturnType<typeof setTimeout> | undefined;
    const stop = onVisible(() => {
      timer = setTimeout(() => showFailure(), RETURN_TIME);
    });
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, [failure]);

  const latest = useRef({ queryKey, when });
  useLayoutEffect(() => {
    latest.current = { queryKey, when };
  });
  const reload = useCallback(async () => {
    isTold.current = false;
    if (latest.current.when) await reloadQuery(latest.current.queryKey);
  }, []);

  return {
    data,
    asked: shown?.asked,
    receivedAt: shown?.receivedAt,
    isFirst: when && !shown && (!failure || query.isFetching),
    isLoading: when && query.isFetching,
    isOther: shown !== undefined && shown.key !== key,
    failure,
    problem: failure ? explain(failure, texts) : "",
    reload,
    patch,
  };
}
