import { useEffect, useEffectEvent } from "react";

/** Application-wide events. They carry no data: whoever hears one reads what it needs afresh. */
export type Signal =
  | "auth_state_changed"
  /** An order, a square-off or a cancellation may have changed these lists: who shows one loads it again. */
  | "positions_changed"
  | "pending_changed"
  /** A symbol was added to the account's watchlist, moved or removed: its other views load it again. */
  | "watchlist_changed"
  | "user_location_updated"
  | "user_settings_ping"
  | "nav_style_changed"
  | "watchlistcards-pref"
  | "hide_support_chatbot"
  | "show_support_chatbot"
  | "biometric_status_changed"
  | "drawer_state_changed"
  | "open_admin_global_alert"
  | "open_lock_account";

export function emit(signal: Signal): void {
  window.dispatchEvent(new Event(signal));
}

export function onSignal(signal: Signal, hear: () => void): () => void {
  window.addEventListener(signal, hear);
  return () => window.removeEventListener(signal, hear);
}

/** Hears a signal while the calling view is mounted; the latest `hear` is the one called. */
export function useSignal(signal: Signal, hear: () => void): void {
  const latest = useEffectEvent(hear);
  useEffect(() => onSignal(signal, () => latest()), [signal]);
}
