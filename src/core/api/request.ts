import { type Fields, text } from "../read";
import { logOut } from "../session/logout";
import { getSession, sessionFields } from "../session/session";
import { toast } from "../toast";
import {
  type ApiAnswer,
  accepted,
  type CallOptions,
  call,
  endsSession,
  isCalledBack,
  logFailure,
} from "./client";
import { type Operation, operationKind } from "./operations";

/** The backend said no; the message is its own, for the user, and may be empty. */
export class Refusal extends Error {
  constructor(readonly answer: ApiAnswer) {
    super(text(answer.message));
  }
}

/**
 * The session that asked has ended: its answer changes nothing and is told to nobody. When the backend has ended it with
 * this very answer, the message says why: the loads of a screen keep that to themselves, who acted wants to know.
 */
export class SessionOver extends Error {}

export interface RequestOptions extends CallOptions {
  /** Overrides which answers count as success; see the operation table. */
  strict?: boolean;
  /** Never logs out: an answer that would is a refusal like any other. */
  keepSession?: boolean;
}

/**
 * Asks in the name of the session, or as a visitor where the operation needs none. Resolves with an accepted answer
 * only; rejects with a `Refusal`, with the failure of the connection, or with `SessionOver`. An answer that ends the
 * session logs out.
 */
export async function request(operation: Operation, fields: Fields = {}, options: RequestOptions = {}) {
  const asker = getSession();
  const isOpen = operationKind(operation).open;
  if (!isOpen && !asker.isLoggedIn) throw new SessionOver();
  const record = isOpen ? fields : { ...sessionFields(), ...fields };
  const answer = await call(operation, record, options).catch((failure) => {
    logFailure(operation, failure);
    throw isStill(asker) ? failure : new SessionOver();
  });
  if (!isStill(asker)) throw new SessionOver();
  if (accepted(operation, answer, options.strict)) return answer;
  if (!isOpen && !options.keepSession && endsSession(answer)) {
    logOut();
    throw new SessionOver(text(answer.message));
  }
  throw new Refusal(answer);
}

/** Whether the login that asked is the one of now. */
export function isStill(asker: { id: string; token: string }): boolean {
  const { id, token } = getSession();
  return id === asker.id && token === asker.token;
}

export interface FailureTexts {
  /** Shown for a refusal without a message; without it such a refusal is silent. */
  refused?: string;
  /** Shown when the connection failed. */
  network?: string;
}

/** The text that tells the user why a request failed; empty when there is nothing to tell. */
export function explain(
  failure: unknown,
  { refused = "", network = "Network connection error." }: FailureTexts = {},
) {
  if (failure instanceof SessionOver || isCalledBack(failure)) return "";
  return failure instanceof Refusal ? failure.message || refused : network;
}

export function toastFailure(failure: unknown, texts?: FailureTexts): void {
  const message = explain(failure, texts);
  if (message) toast.error(message);
}
