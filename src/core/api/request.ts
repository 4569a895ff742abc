import type { Query } from "@tanstack/react-query";
import { BiometricService } from "../device/biometrics";
import { deviceStore } from "../platform/storage";
import { failureText, flag, text } from "../read";
import { isOneOf, type UserRole } from "../roles";
import { logOut } from "../session/logout";
import { getSession, type Session } from "../session/session";
import { onSignal } from "../signals";
import { toast } from "../toast";
import { loads } from "./cache";
import { type CallOptions, call, isAborted, logFailure } from "./client";
import {
  type AnswerOf,
  type AnyAnswer,
  changesData,
  type Operation,
  type OperationKind,
  operationKind,
  type RequestOf,
  type SessionFields,
} from "./contract";
import { isSuccess, lacksErrorFlag, reportsError, type SuccessRule } from "./success";

const NO_CONNECTION = "Network connection error.";

/** The request was refused. The message is for the user and may be empty. */
export class Refusal extends Error {
  constructor(readonly answer: AnyAnswer) {
    super(text(answer.message));
  }
}

/** The session that sent the request has ended, so the response is ignored. */
export class SessionOver extends Error {
  /** @param mayHavePassed Whether the request was a change that may have been carried out. */
  constructor(readonly mayHavePassed = false) {
    super();
  }
}

/** A change was sent and no usable response came back. It may have been carried out, so it is never called failed. */
export class UnknownOutcome extends Error {
  /** @param known What is known of the outcome, such as how many of several requests were answered. */
  constructor(readonly known = "") {
    super(known || "No answer came. This may have gone through: check before you send it again.");
  }
}

export interface RequestOptions extends CallOptions {
  /** Replaces the rule of the operation table. */
  success?: SuccessRule;
  /** Never logs out: a response that ends the session is treated as an ordinary refusal. */
  keepSession?: boolean;
  /** The change itself ends the session, so its success counts even when that is known before the response. */
  isLast?: boolean;
}

export function isCurrentSession(session: { id: string; token: string }): boolean {
  const { id, token } = getSession();
  return id === session.id && token === session.token;
}

/** For actions that only some roles may take: hiding the button is not enough. */
export function requireRole(roles: readonly UserRole[], message = "This login cannot do this."): void {
  const { role } = getSession();
  if (!isOneOf(role, roles)) throw new Refusal({ message });
}

const tell = (message: string) => toast.warning(message, { duration: Number.POSITIVE_INFINITY });

/** Stored for a moment, which tells the other windows: they are put out too. */
const END_REASON = "session_end_reason";
if (typeof window !== "undefined") {
  window.addEventListener("storage", ({ key, newValue }) => {
    if (key === END_REASON && newValue) tell(newValue);
  });
  onSignal("account_followed", () =>
    tell(
      `You logged in as ${getSession().username} in another window. This window now shows that account too.`,
    ),
  );
}

/** Leaves a session that the backend has ended, and says why. */
function leaveEnded(message: string): void {
  const reason = message || "Your session has ended. Please log in again.";
  // Nobody has chosen this logout in the open app, so the phone's lock stays.
  BiometricService.isOpen = false;
  logOut();
  tell(reason);
  deviceStore.set(END_REASON, reason);
  deviceStore.remove(END_REASON);
}

/** Lists that are out of date. One that has never loaded would lose and regain its error, and so move the page. */
const UNANSWERED = {
  type: "active",
  predicate: ({ state: { data, error } }: Query) =>
    data !== undefined && error !== null && !(error instanceof Refusal),
} as const;
const LONGEST_PAUSE = 30_000;

let isRetryPlanned = false;
let retryPause = 0;

/**
 * The backend answers, so the lists that it has left unanswered are loaded again: at once, and then ever more rarely, since
 * one operation alone may be out of order.
 */
function retryUnanswered(): void {
  if (loads.getQueryCache().findAll(UNANSWERED).length === 0) retryPause = 0;
  else if (!isRetryPlanned) {
    isRetryPlanned = true;
    setTimeout(() => {
      isRetryPlanned = false;
      retryPause = Math.min(Math.max(1000, 2 * retryPause), LONGEST_PAUSE);
      void loads.refetchQueries(UNANSWERED, { cancelRefetch: false });
    }, retryPause);
  }
}

const sessionFields = (
  { server, id, username, token }: Session,
  { noUserId }: OperationKind,
): SessionFields =>
  noUserId ? { server, id, username, token } : { server, id, user_id: id, username, token };

/**
 * Sends an operation with the session's fields, or without them where it needs no session. Resolves only with a
 * successful response. Rejects with `Refusal`, `SessionOver`, `UnknownOutcome` (changes only) or the network error.
 */
export async function request<O extends Operation>(
  operation: O,
  fields: RequestOf<O> = {},
  options: RequestOptions = {},
): Promise<AnswerOf<O>> {
  const session = getSession();
  const kind = operationKind(operation);
  const isChange = changesData(operation, fields);
  if (!kind.open && !session.isLoggedIn) throw new SessionOver();
  if (isChange && session.viewOnly && !kind.allowViewOnly)
    throw new Refusal({ message: "A view-only login cannot do this." });

  // `fetch` does not say whether a failed request had left. Only on a device that was offline it cannot have.
  const wasOffline = navigator.onLine === false;
  const record = kind.open ? fields : { ...sessionFields(session, kind), ...fields };
  const answer = await call(operation, record, options).catch((failure: unknown) => {
    logFailure(operation, failure);
    const mayHavePassed = isChange && !(wasOffline && failure instanceof TypeError);
    if (!isCurrentSession(session)) throw new SessionOver(mayHavePassed);
    if (mayHavePassed) throw new UnknownOutcome();
    if (kind.networkErrorAsRefusal && !isAborted(failure))
      // The browser's own words for a broken connection are not for the user.
      throw new Refusal({
        error: "True",
        message: failure instanceof TypeError ? NO_CONNECTION : failureText(failure),
      });
    throw failure;
  });
  retryUnanswered();

  // A lenient rule must not hide the end of the session.
  const endsSession = !kind.open && !options.keepSession && flag(answer.logout) && !isSuccess(answer);
  if (endsSession && isCurrentSession(session)) leaveEnded(text(answer.message));
  if (!isCurrentSession(session) && !(options.isLast && isSuccess(answer)))
    throw new SessionOver(isChange && !reportsError(answer));
  if (isSuccess(answer, options.success ?? kind.success)) return answer;
  if (isChange && lacksErrorFlag(answer) && !text(answer.message)) throw new UnknownOutcome();
  throw new Refusal(answer);
}

/**
 * A request that carries a password to check. A wrong one may be refused as if the session had ended, which is believed only
 * when a request without a password is refused so too.
 */
export async function requestWithPassword<O extends Operation>(
  operation: O,
  fields: RequestOf<O>,
): Promise<AnswerOf<O>> {
  return request(operation, fields, { keepSession: true }).catch(async (refusal: unknown) => {
    if (refusal instanceof Refusal && flag(refusal.answer.logout))
      await request("profile").catch((failure: unknown) => {
        if (failure instanceof SessionOver) throw failure;
      });
    throw refusal;
  });
}

/** A change without an answer that can be sent again. `submit` loads the record again: it may hold the change already. */
export class Unanswered extends Error {}

/** For a change that does no harm when it is sent twice: without an answer it has failed. */
export const repeatable = <Answer>(change: Promise<Answer>): Promise<Answer> =>
  change.catch((failure: unknown) => {
    throw failure instanceof UnknownOutcome ? new Unanswered(failure.message) : failure;
  });

export interface FailureTexts {
  /** Shown for a refusal without a message; without it such a refusal is silent. */
  refused?: string;
  /** Shown when a load could not connect, or a change was not sent because the device is offline. */
  network?: string;
}

/** Why a request failed, in words for the user; empty when there is nothing to show. */
export function explain(
  failure: unknown,
  { refused = "", network = NO_CONNECTION }: FailureTexts = {},
): string {
  if (failure instanceof SessionOver || isAborted(failure)) return "";
  if (failure instanceof UnknownOutcome) return failure.message;
  return failure instanceof Refusal ? failure.message || refused : network;
}

/** An unknown outcome stays on screen until it is dismissed: the user has to check what happened. */
export function toastFailure(failure: unknown, texts?: FailureTexts): void {
  const message = explain(failure, texts);
  if (failure instanceof UnknownOutcome) toast.warning(message, { duration: Number.POSITIVE_INFINITY });
  else if (message) toast.error(message);
}
