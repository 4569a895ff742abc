import { adoptBrand, getBrandConfig, getSelectedBrand, hasBrandChoice } from "../brand/brand";
import { BRAND_TABLE } from "../brand/brands";
import { type Fields, failureText, flag, isRecord, text } from "../read";
import { type Operation, operationKind } from "./operations";

/** The backend's answer as parsed. `error` "False" or false is success; `message` is for the user. */
export interface ApiAnswer extends Fields {
  error?: unknown;
  message?: unknown;
  data?: unknown;
  /** 1 or "1": the session is over. */
  logout?: unknown;
}

export interface CallOptions {
  signal?: AbortSignal;
  /** A multipart form takes the place of the JSON body (payment proofs, rate sheets). */
  form?: FormData;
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

/** Where a request goes: one from the sign-in screens that names another brand goes to that brand's backend. */
function destination(operation: Operation, record: Fields) {
  const inForce = getBrandConfig();
  const server = text(record.server);
  if (!operationKind(operation).open || !hasBrandChoice() || !server || server === getSelectedBrand()?.SERVER)
    return inForce;
  const target = BRAND_TABLE.find((brand) => brand.SERVER === server.toUpperCase());
  return target ? { ...target, ENTRYKEY: target.ENTRYKEY || inForce.ENTRYKEY } : inForce;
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

const LONGEST = 60_000;

/** A connection can die without a word: who waited for it would wait for ever, and every reload behind him. */
function withLimit(signal?: AbortSignal): AbortSignal {
  const limit = AbortSignal.timeout(LONGEST);
  if (!signal) return limit;
  const either = new AbortController();
  for (const one of [signal, limit]) {
    if (one.aborted) either.abort(one.reason);
    one.addEventListener("abort", () => either.abort(one.reason));
  }
  return either.signal;
}

/**
 * Posts one operation to the brand in force. The answer comes back as the backend sent it; a lost connection or an
 * answer that is no record rejects, except for the operations that answer with the failure's own text.
 */
export async function call(
  operation: Operation,
  record: Fields,
  options: CallOptions = {},
): Promise<ApiAnswer> {
  const kind = operationKind(operation);
  const { form, signal } = options;
  try {
    const brand = destination(operation, record);
    const json = form ? undefined : { "Content-Type": "application/json", accept: "application/json" };
    const response = await fetch(`${brand.API_BASE_URL}/${operation}`, {
      method: "POST",
      headers: { EntryKey: brand.ENTRYKEY, ...json, ...headersFrom(record, kind.headers) },
      body: form ?? JSON.stringify({ data: operation === "lock_my_account" ? ownAccount(record) : record }),
      // A large upload takes the time that it takes.
      signal: form ? signal : withLimit(signal),
    });
    const answer: unknown = await response.json();
    if (!isRecord(answer)) throw new Error("The answer is not a record");
    if (operation === "login" && brand !== getBrandConfig() && accepted(operation, answer))
      adoptBrand(brand.SERVER);
    if (operation === "generatepdf" && answer.url) {
      return { ...answer, url: documentAddress(text(answer.url), brand.API_BASE_URL) };
    }
    return answer;
  } catch (failure) {
    if (!kind.answering || isCalledBack(failure)) throw failure;
    return { error: "True", message: failureText(failure) };
  }
}

const ownAccount = ({ id, server, username }: Fields): Fields => ({ id, server, username });

/** Whether the answer counts as success for this operation. */
export function accepted(
  operation: Operation,
  answer: ApiAnswer | undefined,
  strict = operationKind(operation).strict,
) {
  return answer?.error === "False" || (!strict && answer?.error === false);
}

export const endsSession = (answer: ApiAnswer): boolean => flag(answer.logout);

/** The view that asked has gone and called its request back: nothing failed. */
export const isCalledBack = (failure: unknown): boolean =>
  failure instanceof Error && failure.name === "AbortError";

/** A failure in the log names the operation and its message only: a request holds tokens and passwords. */
export function logFailure(operation: Operation, failure: unknown): void {
  if (isCalledBack(failure)) return;
  console.warn(`${operation}: ${failureText(failure) || "failed"}`);
}
