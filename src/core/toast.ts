import type { ReactNode } from "react";
import { createStore } from "zustand/vanilla";
import { windowStore } from "./platform/storage";
import { num, optionalNum, record, text } from "./read";
import { accountOf, onSessionEnd } from "./session/session";

export type ToastKind = "success" | "error" | "warning" | "info" | "loading";

export interface Toast {
  id: number;
  /** Text or an element. Text from outside is never rendered as markup. */
  message: ReactNode;
  /** A further, smaller line: what the message is about. */
  detail?: string;
  type: ToastKind;
  /** Milliseconds; Infinity stays until dismissed. */
  duration: number;
  /** The forms and records that an error is about: the next success there takes it away. */
  subjects?: readonly string[];
  /** For one that stays: whose change it is about (`accountOf`). He reads it after his next login too, and nobody else does. */
  account?: string;
}

interface ToastOptions extends Partial<Omit<Toast, "message">> {
  /** Shown only when the page starts again, or the account logs in again, unless it is dismissed before. */
  isLater?: boolean;
}

const DURATIONS: Record<ToastKind, number> = {
  success: 4000,
  error: 5000,
  warning: 4500,
  info: 4000,
  loading: Number.POSITIVE_INFINITY,
};
const MAX_SHOWN = 5;

/** Drops the oldest timed toast first, so that one which must be dismissed stays as long as possible. */
function withinLimit(toasts: readonly Toast[]): readonly Toast[] {
  if (toasts.length <= MAX_SHOWN) return toasts;
  const oldest =
    toasts.findLast(({ duration }, place) => place > 0 && Number.isFinite(duration)) ?? toasts.at(-1);
  return toasts.filter((one) => one !== oldest);
}

/** Newest first. A store outside React, so that an outcome can be shown after its view has unmounted. */
export const shownToasts = createStore<readonly Toast[]>(() => []);
/** Not from 0: the window's store has toasts of the page before the reload. */
let lastId = Date.now();

const KEPT = "toast_";

/** Keeps a toast over a reload, for the login of `reader`, or for the login page if that is "". */
function keep(toast: Toast, reader: string): void {
  if (typeof toast.message === "string" && toast.type !== "loading")
    windowStore.set(`${KEPT}${toast.id}`, JSON.stringify({ ...toast, reader }));
}

// A toast without a time limit would still be on screen for the next login.
onSessionEnd(() => {
  for (const toast of shownToasts.getState()) {
    if (Number.isFinite(toast.duration)) continue;
    dismiss(toast.id);
    if (toast.account) keep(toast, toast.account);
  }
  // By then the next login is in place, or nobody's.
  queueMicrotask(showKept);
});

function dismiss(id: number): void {
  windowStore.remove(`${KEPT}${id}`);
  shownToasts.setState((toasts) => toasts.filter((toast) => toast.id !== id), true);
}

/** A toast's time runs only while the window is in sight. */
function dismissAfter(rest: number, id: number): void {
  if (!shownToasts.getState().some((toast) => toast.id === id)) return;
  const start = performance.now();
  const timer = document.visibilityState === "visible" ? setTimeout(dismiss, rest, id) : undefined;
  const goOn = () => {
    clearTimeout(timer);
    dismissAfter(timer ? rest - (performance.now() - start) : rest, id);
  };
  document.addEventListener("visibilitychange", goOn, { once: true });
}

function dismissErrors(about: readonly string[]): void {
  const isAbout = ({ subjects }: Toast) => subjects?.some((subject) => about.includes(subject));
  for (const toast of shownToasts.getState()) if (isAbout(toast)) dismiss(toast.id);
}

function show(message: ReactNode, options: ToastOptions = {}): number {
  const { type = "info", duration = DURATIONS.info, detail, subjects, account, id = ++lastId } = options;
  const toast = { id, message, detail, type, duration, subjects, account };
  const present = accountOf();
  // Somebody else may have logged in meanwhile. The login page tells how a session ended.
  const reader = (present && account) || present;
  if (!Number.isFinite(duration)) keep(toast, reader);
  if (options.isLater || reader !== present) return id;
  // A repeated error or warning replaces its duplicate, so that a pile of them does not cover a phone's screen.
  const isDuplicate = (other: Toast) =>
    (type === "error" || type === "warning") &&
    other.type === type &&
    other.message === message &&
    other.detail === detail;
  for (const other of shownToasts.getState()) if (isDuplicate(other)) dismiss(other.id);
  // A kept one is older than what has been shown meanwhile.
  shownToasts.setState((others) => withinLimit([toast, ...others].sort((a, b) => b.id - a.id)), true);
  if (Number.isFinite(duration)) dismissAfter(duration, id);
  return id;
}

const ofKind =
  (type: ToastKind) =>
  (message: ReactNode, options?: ToastOptions): number =>
    show(message, { type, duration: DURATIONS[type], ...options });

export const toast = Object.assign(show, {
  success: ofKind("success"),
  error: ofKind("error"),
  warning: ofKind("warning"),
  info: ofKind("info"),
  loading: ofKind("loading"),
  dismiss,
  dismissErrors,
});

/** Shows the toasts again once the page, which is about to reload, is back; those that stay are kept anyway. */
export function keepToasts(): void {
  for (const toast of shownToasts.getState()) keep(toast, accountOf());
}

function showKept(): void {
  const shown = shownToasts.getState().map(({ id }) => `${KEPT}${id}`);
  const keys = windowStore.keys().filter((key) => key.startsWith(KEPT) && !shown.includes(key));
  for (const key of keys.sort()) {
    const { id, message, detail, type, duration, subjects, account, reader } = record(windowStore.json(key));
    const isReader = [reader, account].includes(accountOf());
    // One without an account has ended with its session.
    if (isReader || !account) windowStore.remove(key);
    if (isReader)
      show(text(message), {
        id: num(id),
        type: text(type) as ToastKind,
        detail: text(detail) || undefined,
        // Those that stay have no duration in the store.
        duration: optionalNum(duration) ?? Number.POSITIVE_INFINITY,
        subjects: Array.isArray(subjects) ? subjects.map(text) : undefined,
        account: text(account) || undefined,
      });
  }
}

showKept();
