/** What a change does to the form that it is sent from. */
import { flushSync } from "react-dom";
import { focusOnceEnabled, pressedForm, rememberFields, watchForm } from "../device/focus";
import { nextPaint, traceIgnored } from "../device/press-lock";
import { onSessionEnd } from "../session/session";
import { PartlyDone } from "./batch";
import type { GivenEntry } from "./entry";

/** The forms that have given up their entry, and whether nobody has begun the next one. */
const emptied = new Map<Element, () => boolean>();
onSessionEnd(() => emptied.clear());

/** How long it takes to notice that an entry has arrived. */
const NOTICED_AFTER = 2000;

/** Call it when a form has given up its entry, and the returned function when the outcome is known. */
function markAsEmptied(form: Element, isAsLeft: () => boolean): (isEntryBack: boolean) => void {
  emptied.set(form, isAsLeft);
  return (isEntryBack) => {
    if (isEntryBack) emptied.delete(form);
    else setTimeout(() => emptied.get(form) === isAsLeft && emptied.delete(form), NOTICED_AFTER);
  };
}

/** Whether a press in a form means the entry that was sent from there. */
export function isAboutSentEntry(pressed: unknown): boolean {
  const isSent = [...emptied].some(
    ([form, isAsLeft]) => pressed instanceof Node && form.contains(pressed) && isAsLeft(),
  );
  if (isSent) traceIgnored("the entry of this form has just been sent");
  return isSent;
}

// Before the form and the browser say that something is missing.
if (typeof window !== "undefined")
  for (const type of ["submit", "invalid"])
    window.addEventListener(
      type,
      (event) => {
        if (!isAboutSentEntry(event.target)) return;
        event.preventDefault();
        event.stopImmediatePropagation();
      },
      { capture: true },
    );

export interface SentForm {
  /** Whether nothing has been entered there since. */
  isAsLeft: () => boolean;
  /** Leads the user to what a refusal is about; false when the form shows something else by now. */
  correct: (refusal: string, failure: unknown) => boolean;
  /** Call it when the outcome is known. */
  finish: (isRefused: boolean) => void;
}

/**
 * Call it when a change is asked for, and the returned function when it is sent: that empties the form of a new entry and
 * makes it ready for the next.
 */
export function rememberForm(entry?: GivenEntry, mainField?: string): () => SentForm {
  const form = pressedForm();
  const focusFault = rememberFields(mainField);
  return () => {
    const { activeElement: pressed } = document;
    const takeBack = entry?.giveUp();
    const { activeElement: sentFrom } = document;
    const isAsLeft = watchForm(form);
    const endMark = entry && form && markAsEmptied(form, isAsLeft);
    return {
      isAsLeft,
      correct(refusal, failure) {
        if (takeBack && !flushSync(takeBack)) return false;
        // The field typed into last may be one that was saved.
        if (!(failure instanceof PartlyDone)) focusFault(refusal, sentFrom);
        return true;
      },
      finish(isRefused) {
        endMark?.(isRefused);
        if (pressed instanceof HTMLElement) void nextPaint().then(() => focusOnceEnabled(pressed));
      },
    };
  };
}
