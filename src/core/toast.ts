import type { ReactNode } from "react";
import { createStore } from "zustand/vanilla";

export type ToastKind = "success" | "error" | "warning" | "info" | "loading";

export interface Toast {
  id: number;
  /** Text, or a view made by the application; texts from outside are never markup. */
  message: ReactNode;
  type: ToastKind;
  /** Milliseconds; Infinity stays until dismissed. */
  duration: number;
}

interface ToastOptions {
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
/** How many are shown at once. */
const MOST = 5;

/** The oldest that would go by itself gives way; what the user must dismiss stays before him as long as it can. */
function withinLimit(toasts: readonly Toast[]): readonly Toast[] {
  if (toasts.length <= MOST) return toasts;
  const oldest =
    toasts.findLast(({ duration }, place) => place > 0 && Number.isFinite(duration)) ?? toasts.at(-1);
  return toasts.filter((one) => one !== oldest);
}

/** The shown toasts, newest first. Plain functions write it, so an outcome is told even after its view has closed. */
export const shownToasts = createStore<readonly Toast[]>(() => []);
let lastId = 0;

function dismiss(id: number): void {
  shownToasts.setState((toasts) => toasts.filter((toast) => toast.id !== id), true);
}

function show(message: ReactNode, { type = "info", duration = DURATIONS.info }: ToastOptions = {}): number {
  const id = ++lastId;
  shownToasts.setState((toasts) => withinLimit([{ id, message, type, duration }, ...toasts]), true);
  if (Number.isFinite(duration)) setTimeout(dismiss, duration, id);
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
});
