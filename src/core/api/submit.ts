import { useId } from "react";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { rememberFields } from "../device/focus";
import { lastPressed, PressLock, traceIgnored } from "../device/press-lock";
import { askQuestion, type LatestQuestion, type Question } from "../overlay/QuestionDialog";
import { text } from "../read";
import { accountOf, getSession, onSessionEnd } from "../session/session";
import { sleep } from "../sleep";
import { playSound } from "../sound/sound";
import { toast } from "../toast";
import { PartlyDone } from "./batch";
import { whileBusy } from "./busy";
import { reloadOperations } from "./cache";
import type { ApiAnswer, Operation } from "./contract";
import type { GivenEntry } from "./entry";
import { NoLongerTrue } from "./own-changes";
import {
  explain,
  type FailureTexts,
  isCurrentSession,
  Refusal,
  SessionOver,
  Unanswered,
  UnknownOutcome,
} from "./request";
import { isAboutSentEntry, rememberForm, type SentForm } from "./sent-form";

/** Sends the change. `tpassword` is what the user typed, or "" when no password was asked for. */
export type Send<Answer extends ApiAnswer = ApiAnswer> = (tpassword: string) => Promise<Answer>;

/** What a change is about. */
export interface Change {
  /**
   * What is done, to whose record and by how much: "Credit 5,000 to meera". It stands in the question before the change,
   * and with its outcome.
   */
  what: string;
  /** Where the user sees whether it went through, when no answer came: "the ledger of meera". */
  where: string;
}

/** With `confirm` it asks for a confirmation first, with `password` for the transaction password. */
export interface SubmitOptions<Answer extends ApiAnswer = ApiAnswer> extends Change, Question, FailureTexts {
  /** For a record that others change too: a hook that gives the question as it is by now, while it is open. */
  useLatest?: () => LatestQuestion;
  /** The entry of a form for new ones, which is ready for the next while this one is sent. */
  entry?: GivenEntry;
  /** The `name` of the field that a refusal leads to when it says none; by default the one typed into last. */
  mainField?: string;
  /**
   * The success toast. A text is the fallback for a response without a message; a function decides alone.
   * Without it, success is not toasted.
   */
  done?: string | ((answer: Answer) => string);
  /**
   * The caller shows the failure's `message` itself. A function shows it in a form, as `useFormError` gives one; false when
   * the form is gone. Then it is toasted, as it is where the next entry has been begun. So is an unknown outcome.
   */
  inlineError?: boolean | ((message: string) => boolean);
  /** Played on success; anything else plays the error sound. */
  sound?: "buy" | "sell";
  /**
   * What to reload when something has changed or may have: the mounted loads of these operations, or a callback. The lock
   * is held until then, so that nobody edits the old figures. A form for new entries is free at once.
   */
  reload?: readonly Operation[] | ((outcome: Outcome) => unknown);
  /** Also reloads after a refusal by the backend: the record may have changed, because somebody else was faster. */
  reloadIfRefused?: boolean;
}

export type Outcome<Answer extends ApiAnswer = ApiAnswer> =
  | { status: "done"; message: string; answer: Answer }
  | { status: "failed" | "unknown"; message: string; failure: unknown }
  /** Nothing was sent: the user cancelled, or the lock was taken. */
  | { status: "cancelled"; message: "" };

const CANCELLED = { status: "cancelled", message: "" } as const;

/** Outside React, so that a lock holds from the first click on and outlives the view that took it. */
const locks = new Map<string, PressLock>();
/** What is being sent under each lock, and whether its form is as it was left. */
const sending = createStore<Record<string, { what: string; isAsLeft: () => boolean }>>(() => ({}));
onSessionEnd(() => {
  locks.clear();
  sending.setState({}, true);
});

/** Whether a request is running under a lock that is named "group:...". */
export const isGroupSending = (group: string): boolean =>
  Object.keys(sending.getState()).some((name) => name.startsWith(`${group}:`));
export const useIsGroupSending = (group: string): boolean => useStore(sending, () => isGroupSending(group));

function lockNamed(name: string): PressLock {
  const lock = locks.get(name) ?? new PressLock(name);
  locks.set(name, lock);
  return lock;
}

/** The toast's second line, unless the message says it all. */
const detailFor = (message: string, what: string) => (message.includes(what) ? undefined : what);

function succeeded<Answer extends ApiAnswer>(
  answer: Answer,
  { what, done, sound }: SubmitOptions<Answer>,
): Outcome<Answer> {
  const message = typeof done === "function" ? done(answer) : text(answer.message) || (done ?? "");
  const detail = detailFor(message, what);
  if (done && message) toast.success(message, { detail: detail && `Sent: ${detail}` });
  if (sound) void playSound(sound);
  return { status: "done", message, answer };
}

/** With the account that has sent it. */
type Sent<Answer extends ApiAnswer> = SubmitOptions<Answer> & { account?: string };

const mayHavePassed = (reason: string, { where }: Change): string =>
  `${reason} It may have gone through: look at ${where} before you send it again.`;

/** It stays on screen until it is dismissed: the user has to check what happened. */
const untilRead = (message: string, { what, account }: Sent<never>) => ({
  detail: detailFor(message, what),
  duration: Number.POSITIVE_INFINITY,
  account,
});

function failed(
  subjects: readonly string[],
  failure: unknown,
  options: Sent<never>,
  correct: SentForm["correct"],
): Outcome<never> {
  const { what, inlineError, sound, refused = "The request was refused.", network } = options;
  const isOver = failure instanceof SessionOver;
  const isUnknown = failure instanceof UnknownOutcome || (isOver && failure.mayHavePassed);
  const known = failure instanceof UnknownOutcome && failure.known;
  const reason = isOver ? "Your session ended before the answer came." : "No answer came.";
  const message = isUnknown
    ? known || mayHavePassed(reason, options)
    : isOver
      ? "Not done: your session has ended."
      : explain(failure, { refused, network });
  if (isUnknown) toast.warning(message, untilRead(message, options));
  else {
    // The next success takes an error away only if it has corrected it.
    const isCorrected = correct(message, failure);
    const isShown =
      !isOver && (typeof inlineError === "function" ? isCorrected && inlineError(message) : inlineError);
    const about = isOver ? untilRead(message, options) : { detail: detailFor(message, what) };
    if (message && !isShown) toast.error(message, { ...about, subjects: isCorrected ? subjects : [] });
  }
  if (sound && message) void playSound("error");
  return { status: isUnknown ? "unknown" : "failed", message, failure };
}

async function sendAndReport<Answer extends ApiAnswer>(
  subjects: readonly string[],
  send: () => Promise<Answer>,
  options: Sent<Answer>,
  correct: SentForm["correct"],
): Promise<Outcome<Answer>> {
  try {
    const outcome = succeeded(await send(), options);
    toast.dismissErrors(subjects);
    return outcome;
  } catch (failure) {
    return failed(subjects, failure, options, correct);
  }
}

/** How long a lock waits at most for the changed record. */
const LONGEST_RELOAD = 10_000;

/** Loads what the change concerns; resolves when that is done. */
async function reloadAfter(outcome: Outcome, { reload = [], reloadIfRefused }: SubmitOptions<never>) {
  const concerned = reloadIfRefused ? [Refusal] : [PartlyDone, NoLongerTrue, Unanswered];
  if (outcome.status === "failed" && !concerned.some((kind) => outcome.failure instanceof kind)) return;
  const loading = typeof reload === "function" ? reload(outcome) : reloadOperations(reload);
  await Promise.race([Promise.allSettled([loading]), sleep(LONGEST_RELOAD)]);
}

/** The record that the question was about is gone. */
function withdrawn(options: SubmitOptions<never>): Outcome<never> {
  const message = `Not sent, since this has changed meanwhile: look at ${options.where}.`;
  const outcome = failed([], new NoLongerTrue({ message }), options, () => false);
  void reloadAfter(outcome, options);
  return outcome;
}

const STILL_SENDING = "Not sent: the last change here is not finished yet. Please wait a moment.";

/**
 * The one way to send a change: asks first if told to, sends once, toasts the outcome and reloads. It never rejects.
 * Until the outcome is on screen, further calls with the same `lock` do nothing. Name the lock after the record that is
 * changed (`order:${id}`), so that a change without an answer holds up no other record. A run of several requests is one
 * `submit` around `runBatch`. A success takes away the errors that are still shown for the same lock or from the same
 * `form`, the component that sends.
 */
export async function submit<Answer extends ApiAnswer>(
  lock: string,
  send: Send<Answer>,
  given: SubmitOptions<Answer>,
  form = lock,
): Promise<Outcome<Answer>> {
  const press = lockNamed(lock);
  if (!press.take()) {
    const sent = sending.getState()[lock];
    // A form that has given up its entry holds the next one by now.
    const isOther = sent && (given.entry || sent.what !== given.what || !sent.isAsLeft());
    if (press.isPressedAgain && isOther) toast.warning(STILL_SENDING, { detail: given.what });
    return CANCELLED;
  }
  const session = getSession();
  const leaveForm = rememberForm(given.entry, given.mainField);
  const hasQuestion = given.confirm || given.password;
  const answer = hasQuestion
    ? await askQuestion(given, given.useLatest)
    : { what: given.what, tpassword: "" };
  if (!answer || answer.isGone || !isCurrentSession(session)) {
    press.release();
    return answer?.isGone ? withdrawn(given) : CANCELLED;
  }
  const { what, tpassword } = answer;
  const options = { ...given, what, account: accountOf(session) };
  const free = () => {
    if (isCurrentSession(session)) sending.setState(({ [lock]: _finished, ...others }) => others, true);
    void press.settle();
  };
  const sentForm = leaveForm();
  sending.setState({ [lock]: { what: given.what, isAsLeft: sentForm.isAsLeft } });
  // A reload, or a phone that drops the page, takes the answer away.
  const unanswered = mayHavePassed("No answer came.", options);
  const kept = toast.warning(unanswered, { ...untilRead(unanswered, options), isLater: true });
  const outcome = await whileBusy(() =>
    sendAndReport([lock, form], () => send(tpassword), options, sentForm.correct),
  );
  toast.dismiss(kept);
  sentForm.finish(outcome.status === "failed");
  const loaded = reloadAfter(outcome, options);
  if (options.entry || !options.reload || outcome.status === "failed") free();
  else void loaded.then(free);
  return outcome;
}

type Submit = <Answer extends ApiAnswer>(
  send: Send<Answer>,
  options: SubmitOptions<Answer>,
) => Promise<Outcome<Answer>>;

/** Why a form cannot be sent, and the `name` of the field at fault. */
export type Problem<Name extends string = string> = readonly [message: string, field?: Name];

/**
 * Says what must be corrected before anything is sent, until a later `submit` succeeds, and leads to the field at fault.
 * False when it is silent.
 */
export type Refuse = (...problem: Problem) => boolean;

/**
 * `submit` for a component, whether its request is running, and `refuse`, which is silent where a press finds the form
 * emptied: for the second of two quick ones, and until the entry has arrived. Name the lock after the record
 * (`order:${id}`) where the component can unmount meanwhile, as a virtualised row or a dialog that is opened again can.
 */
export function useSubmit(lock?: string): [submit: Submit, isSending: boolean, refuse: Refuse] {
  const ownLock = useId();
  const name = lock ?? ownLock;
  const isSending = useStore(sending, (all) => name in all);
  const refuse: Refuse = (message, field) => {
    const isTooSoon = !lockNamed(name).isPressedAgain;
    if (isTooSoon) traceIgnored(`it came too soon after "${name}"`);
    if (isTooSoon || isAboutSentEntry(lastPressed())) return false;
    toast.error(message, { subjects: [name, ownLock] });
    rememberFields()(message, document.activeElement, field);
    return true;
  };
  return [(send, options) => submit(name, send, options, ownLock), isSending, refuse];
}
