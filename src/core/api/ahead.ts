import { withSocket } from "../channel/channel";
import type { ReloadNotice } from "../channel/events";
import { concernsMe } from "../channel/useReloadOnEvent";
import type { Nested } from "../read";
import { onSessionEnd } from "../session/session";
import type { AnswerOf, Operation, RequestOf } from "./contract";
import { request } from "./request";

/** Older data may have changed since. */
const FRESH_FOR = 10_000;

const ahead = new Map<string, { sentAt: number; answer: Promise<unknown> }>();

onSessionEnd(() => ahead.clear());

// The view that would load again at a change notice is not there yet.
withSocket((socket) => {
  const drop = (notice?: Nested<ReloadNotice>) => concernsMe(notice) && ahead.clear();
  socket.on("reload", drop);
  return () => socket.off("reload", drop);
});

const keyOf = (operation: Operation, fields: object): string => JSON.stringify([operation, fields]);

/** Sends a request while the script of the view that needs it is still loading. */
export function requestAhead<O extends Operation>(operation: O, fields: RequestOf<O>): void {
  const answer = request(operation, fields).catch(() => undefined);
  ahead.set(keyOf(operation, fields), { sentAt: Date.now(), answer });
}

/**
 * The response to a request that was sent ahead, for the first view that asks. It is undefined if that request failed.
 */
export function takeAhead<O extends Operation>(
  operation: O,
  fields: RequestOf<O>,
): Promise<AnswerOf<O> | undefined> | undefined {
  const key = keyOf(operation, fields);
  const sent = ahead.get(key);
  ahead.delete(key);
  return sent && Date.now() - sent.sentAt <= FRESH_FOR
    ? (sent.answer as Promise<AnswerOf<O> | undefined>)
    : undefined;
}
