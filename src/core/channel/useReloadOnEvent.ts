import { useEffect, useEffectEvent } from "react";
import { levelOf } from "../accounts/levels";
import { isRecord, text } from "../read";
import { UserRole } from "../roles";
import { getSession } from "../session/session";
import { isDisconnected, onVisible, withSocket } from "./channel";

/** Notices name a sharing broker in any of these. */
const SHARING_BROKER_FIELDS = ["sub_broker", "ssub_broker", "subbroker"];

/** Whether a `reload` notice names the logged-in account. Every notice concerns the top owner. */
export function concernsMe(notice: unknown): boolean {
  const { id, role } = getSession();
  if (!id || !isRecord(notice)) return false;
  if (role === UserRole.owner) return true;
  const fields = role === UserRole.sharingBroker ? SHARING_BROKER_FIELDS : [levelOf(role)?.noticeField ?? ""];
  return fields.some((field) => text(notice[field]) === id);
}

/** In a busy market notices may never pause: the reload then runs after five delays, but at most every 5 s. */
const longestWait = (delay: number): number => Math.max(5000, 5 * delay);

const CHANGE_EVENTS = ["reload"];

interface ReloadOptions {
  /** Milliseconds. */
  delay?: number;
  /** The events that carry the notices; must be a stable array. */
  events?: readonly string[];
  /** Which notices count; must be a stable function. */
  concerns?: (notice: unknown) => boolean;
}

/**
 * Calls `reload` once a burst of change notices has been quiet for `delay`; a reconnection and the window's return
 * count as notices, since what happened in between was missed.
 */
export function useReloadOnEvent(
  reload: () => void,
  { delay = 700, events = CHANGE_EVENTS, concerns = concernsMe }: ReloadOptions = {},
): void {
  const latest = useEffectEvent(reload);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    let waitingSince = 0;
    const run = () => {
      waitingSince = 0;
      latest();
    };
    const notice = () => {
      waitingSince ||= Date.now();
      clearTimeout(timer);
      timer = setTimeout(run, Math.min(delay, Math.max(0, waitingSince + longestWait(delay) - Date.now())));
    };
    const stopSocket = withSocket((socket) => {
      let wasDisconnected = isDisconnected();
      const onReload = (payload: unknown) => concerns(payload) && notice();
      const onDisconnect = () => {
        wasDisconnected = true;
      };
      const onConnect = () => {
        if (wasDisconnected) notice();
        wasDisconnected = false;
      };
      for (const event of events) socket.on(event, onReload);
      socket.on("disconnect", onDisconnect).on("connect", onConnect);
      return () => {
        for (const event of events) socket.off(event, onReload);
        socket.off("disconnect", onDisconnect).off("connect", onConnect);
      };
    });
    const stopVisible = onVisible(notice);
    return () => {
      clearTimeout(timer);
      stopSocket();
      stopVisible();
    };
  }, [delay, events, concerns]);
}
