import type { ReactNode } from "react";
import { createStore } from "zustand/vanilla";
import { windowStore } from "./platform/storage";
import { optionalNum, parseJson, records, text } from "./read";
import { onSessionEnd } from "./session/session";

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
}

interface ToastOptions extends Pick<Toast, "detail" | "subjects"> {
  type?: ToastKind;
  duration?: number;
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
let lastId = 0;

// A toast without a time limit would still be on screen for the next login.
onSessionEnd(() => {
  shownToasts.setState((toasts) => toasts.filter(({ duration }) => Number.isFinite(duration)), true);
});

function dismiss(id: number): void {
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
  shownToasts.setState((toasts) => toasts.filter((toast) => !isAbout(toast)), true);
}

function show(message: ReactNode, options: ToastOptions = {}): number {
  const { type = "info", duration = DURATIONS.info, detail, subjects } = options;
  const id = ++lastId;
  // A repeated error or warning replaces its duplicate, so that a pile of them does not cover a phone's screen.
  const isDuplicate = (other: Toast) =>
    (type === "error" || type === "warning") &&
    other.type === type &&
    other.message === message &&
    other.detail === detail;
  const others = shownToasts.getState().filter((other) => !isDuplicate(other));
  shownToasts.setState(withinLimit([{ id, message, detail, type, duration, subjects }, ...others]), true);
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

const KEPT = "toasts";

/** Shows the toasts again once the page, which is about to reload, is back. */
export function keepToasts(): void {
  const kept = shownToasts
    .getState()
    .filter(({ message, type }) => typeof message === "string" && type !== "loading");
  windowStore.set(KEPT, JSON.stringify(kept));
}

const kept = records(parseJson(windowStore.get(KEPT)));
windowStore.remove(KEPT);
for (const { message, detail, type, duration } of kept.reverse())
  show(text(message), {
    type: text(type) as ToastKind,
    detail: text(detail) || undefined,
    // Those that stay have no duration in the store.
    duration: optionalNum(duration) ?? Number.POSITIVE_INFINITY,
  });
