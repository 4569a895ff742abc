import { findBrand, getBrandConfig } from "../brand/brand";
import { type Fields, failureText, isRecord, text } from "../read";
import { type AnswerOf, type AnyAnswer, type Operation, operationKind, type RequestOf } from "./contract";
import { lacksErrorFlag } from "./success";

export interface CallOptions {
  signal?: AbortSignal;
  /** A multipart form takes the place of the JSON body (payment proofs, rate sheets). */
  form?: FormData;
  /** The brand that a sign-in request goes to, when its `server` field does not say (a demo account's is "DEMO"). */
  brand?: string;
}

/** Header values are limited to Latin-1 without line breaks; the body keeps the full text. */
function headerValue(value: unknown): string {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: exactly these make the request throw
  return text(value).replace(/[\u0000-\u001f\u007f]|[^\u0000-\u00ff]/g, "");
}

function headersFrom(record: Fields, names: readonly string[]): Record<string, string> {
  const present = names.filter((name) => record[name] !== undefined && record[name] !== null);
  return Object.fromEntries(present.map((name) => [name, headerValue(record[name])]));
}

/** A sign-in request that names another brand goes to that brand's backend. */
function destination(operation: Operation, server: string) {
  const active = getBrandConfig();
  const target = operationKind(operation).open && findBrand(server);
  return target ? { ...target, ENTRYKEY: target.ENTRYKEY || active.ENTRYKEY } : active;
}

/**
 * The document is always fetched from the brand's own address, whatever host the backend named.
 * Only the path and query of a web address are taken over; anything else counts as no document.
 */
export function documentAddress(url: string, base: string): string {
  try {
    const { protocol, pathname, search } = new URL(url, base);
    const isWeb = protocol === "https:" || protocol === "http:";
    return isWeb && pathname.startsWith("/") ? base.replace(/\/+$/, "") + pathname + search : "";
  } catch {
    return "";
  }
}

const TIME_LIMIT = 60_000;
const SESSION_HEADERS = ["server", "token", "id", "username"];

/**
 * A connection can die silently; without a limit the request, and every reload queued behind it, would never end. The
 * limit starts anew with each piece that arrives, so a long list may take its time on a slow line.
 */
function startLimit(caller?: AbortSignal) {
  const either = new AbortController();
  const stop = () => either.abort(caller?.reason);
  const giveUp = () => either.abort(new DOMException("The server stopped answering", "TimeoutError"));
  let timer = setTimeout(giveUp, TIME_LIMIT);
  if (caller?.aborted) stop();
  caller?.addEventListener("abort", stop);
  return {
    signal: either.signal,
    restart: () => {
      clearTimeout(timer);
      timer = setTimeout(giveUp, TIME_LIMIT);
    },
    end: () => {
      clearTimeout(timer);
      caller?.removeEventListener("abort", stop);
    },
  };
}

/** Decodes the body while it downloads, which counts for a list of 10,000 accounts. */
async function readJson({ body }: Response, onPiece?: () => void): Promise<unknown> {
  const reader = body?.getReader();
  const decoder = new TextDecoder();
  let source = "";
  for (let chunk = await reader?.read(); chunk && !chunk.done; chunk = await reader?.read()) {
    source += decoder.decode(chunk.value, { stream: true });
    onPiece?.();
  }
  return JSON.parse(source + decoder.decode());
}

const UNREADABLE = "The server's response could not be read";
/** The values of `error` that only the backend itself writes. */
const BACKEND_FLAGS: readonly unknown[] = ["True", "False", false];

/** Throws for any response that did not come from the backend itself. */
async function readAnswer(response: Response, onPiece?: () => void): Promise<AnyAnswer> {
  const { ok, status } = response;
  const answer: unknown = await readJson(response, onPiece).catch((failure) => {
    // Some screens show this message, and the parser's would quote a gateway's error page.
    throw failure instanceof SyntaxError ? new Error(ok ? UNREADABLE : `Server error ${status}`) : failure;
  });
  if (!isRecord(answer)) throw new Error(UNREADABLE);
  // A gateway that gave up may send a JSON error too, while the backend is still at work.
  if (status >= 500 && !BACKEND_FLAGS.includes(answer.error)) throw new Error(`Server error ${status}`);
  return ok || !lacksErrorFlag(answer) ? answer : { ...answer, error: "True" };
}

const ownAccount = ({ id, server, username }: Fields): Fields => ({ id, server, username });

/** Posts one operation to the active brand's backend and returns its response, successful or not. */
export async function call<O extends Operation>(
  operation: O,
  record: RequestOf<O>,
  { form, signal, brand: brandKey }: CallOptions = {},
): Promise<AnswerOf<O>> {
  const { open, noTimeLimit, headers = [] } = operationKind(operation);
  const brand = destination(operation, brandKey ?? text(record.server));
  const json = form ? undefined : { "Content-Type": "application/json", accept: "application/json" };
  const named = headersFrom(record, open ? [] : [...SESSION_HEADERS, ...headers]);
  const limit = noTimeLimit ? undefined : startLimit(signal);
  const ending = limit?.signal ?? signal;
  const answer = await fetch(`${brand.API_BASE_URL}/${operation}`, {
    method: "POST",
    headers: { EntryKey: brand.ENTRYKEY, ...json, ...named },
    body: form ?? JSON.stringify({ data: operation === "lock_my_account" ? ownAccount(record) : record }),
    signal: ending,
  })
    .then((response) => readAnswer(response, limit?.restart))
    .catch((failure) => {
      // Safari names no reason: a request that ran out of time would look like one that the caller has cancelled.
      throw ending?.aborted ? ending.reason : failure;
    })
    .finally(limit?.end);
  if (operation === "generatepdf" && answer.url)
    return { ...answer, url: documentAddress(text(answer.url), brand.API_BASE_URL) };
  return answer;
}

/** The caller cancelled the request, usually by unmounting. That is no failure. */
export const isAborted = (failure: unknown): boolean =>
  failure instanceof Error && failure.name === "AbortError";

/** Logs only the operation and the message: a request holds tokens and passwords. */
export function logFailure(operation: Operation, failure: unknown): void {
  if (isAborted(failure)) return;
  console.warn(`${operation}: ${failureText(failure) || "failed"}`);
}
