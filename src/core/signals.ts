import { useEffect, useEffectEvent } from "react";

/** Application-wide events. Listeners re-read what they need; a `detail` is only for host shells. */
export type Signal =
  /** Another login, or none, or the account has changed a switch of its own: host pages may listen. */
  | "auth_state_changed"
  /** This window showed another account before one was logged in to in another window. */
  | "account_followed"
  /** An order, square-off or cancellation may have changed these lists: mounted views reload them. */
  | "positions_changed"
  | "pending_changed"
  /** A watchlist symbol was added, moved or removed, or has expired: other views of the watchlist reload it. */
  | "watchlist_changed"
  | "user_location_updated"
  | "user_settings_ping"
  | "user_settings_changed"
  | "fcm_token_ready"
  | "notification_action"
  | "nav_style_changed"
  | "watchlistcards-pref"
  | "hide_support_chatbot"
  | "show_support_chatbot"
  | "biometric_status_changed"
  | "drawer_state_changed"
  | "open_admin_global_alert"
  | "check_global_alert"
  | "open_lock_account";

export function emit(signal: Signal, detail?: unknown): void {
  window.dispatchEvent(new CustomEvent(signal, { detail }));
}

export function onSignal(signal: Signal, listener: () => void): () => void {
  window.addEventListener(signal, listener);
  return () => window.removeEventListener(signal, listener);
}

/** Subscribes to a signal while the component is mounted; the latest `listener` is the one called. */
export function useSignal(signal: Signal, listener: () => void): void {
  const latest = useEffectEvent(listener);
  useEffect(() => onSignal(signal, () => latest()), [signal]);
}
