import { useEffect, useEffectEvent, useState } from "react";
import { levelOf } from "../accounts/levels";
import { isRecord, type Nested, text } from "../read";
import { UserRole } from "../roles";
import { getSession, useSession } from "../session/session";
import { isDisconnected, onVisible, withSocket } from "./channel";
import type { PresenceNotice, ReloadNotice } from "./events";

/** Notices name a sharing broker in any of these. */
const SHARING_BROKER_FIELDS = ["sub_broker", "ssub_broker", "subbroker"] as const;

/** Whether a `reload` notice names the logged-in account. Every notice concerns the top owner. */
export function concernsMe(notice?: Nested<ReloadNotice>): boolean {
  const { id, role } = getSession();
  if (!id || !isRecord(notice)) return false;
  if (role === UserRole.owner) return true;
  const level = levelOf(role);
  const fields = role === UserRole.sharingBroker ? SHARING_BROKER_FIELDS : level ? [level.noticeField] : [];
  return fields.some((field) => text(notice[field]) === id);
}

/** Whether a `reload` notice names this account, as the client or one of his uplines. */
export const concernsAccount =
  (accountId: string) =>
  (notice?: Nested<ReloadNotice>): boolean =>
    isRecord(notice) && Object.values(notice).some((id) => text(id) === accountId);

/** In a busy market notices may never pause: the reload then runs after five delays, but at most every 5 s. */
const longestWait = (delay: number): number => Math.max(5000, 5 * delay);

type AnyNotice = ReloadNotice & PresenceNotice;

const CHANGE_EVENTS = ["reload"] as const;

interface ReloadOptions {
  /** Milliseconds. */
  delay?: number;
  /** Milliseconds between two reloads, the load of the opening view included. */
  spacing?: number;
  /** The events that carry the notices; must be a stable array. */
  events?: readonly ("reload" | "online_user" | "userreload")[];
  /** Which notices count. */
  concerns?: (notice?: Nested<AnyNotice>) => boolean;
}

/**
 * Calls `reload` once a burst of change notices has been quiet for `delay`; a reconnection and the window's return
 * count as notices, since what happened in between was missed.
 */
export function useReloadOnEvent(
  reload: () => void,
  { delay = 700, spacing = 0, events = CHANGE_EVENTS, concerns = concernsMe }: ReloadOptions = {},
): void {
  const latest = useEffectEvent(reload);
  const counts = useEffectEvent(concerns);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    let waitingSince: number | undefined;
    // Not the device's clock: set back by an hour, it would hold the reloads up for as long.
    let loadedAt = performance.now();
    const run = () => {
      waitingSince = undefined;
      loadedAt = performance.now();
      latest();
    };
    const notice = () => {
      const now = performance.now();
      waitingSince ??= now;
      const due = Math.min(now + delay, waitingSince + longestWait(delay));
      clearTimeout(timer);
      timer = setTimeout(run, Math.max(due, loadedAt + spacing) - now);
    };
    const stopSocket = withSocket((socket) => {
      let wasDisconnected = isDisconnected();
      const onReload = (payload?: Nested<AnyNotice>) => counts(payload) && notice();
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
  }, [delay, spacing, events]);
}

/** `spacing` for the owner, whom every notice concerns. */
export const OWNER_SPACING = 30_000;

/**
 * `useReloadOnEvent` for the lists of everything below a staff account, which change all day. `shows` says whether a
 * client is in the list: the notice about one who has moved to another broker names his new uplines only.
 */
export function useReloadOnDownlineEvent(reload: () => void, shows?: (clientId: string) => boolean): void {
  const isOwner = useSession(({ role }) => role === UserRole.owner);
  useReloadOnEvent(reload, {
    spacing: isOwner ? OWNER_SPACING : 10_000,
    concerns: (notice) =>
      concernsMe(notice) || (isRecord(notice) && text(notice.id) !== "" && shows?.(text(notice.id)) === true),
  });
}

/**
 * `useReloadOnDownlineEvent` for a view that covers its rows while `isLoading`: there a reload that nobody has asked for
 * does not count. Another period that has failed to load is left to its reader and to a reconnection.
 */
export function useFollowedLoad<
  Load extends { isFirst: boolean; isLoading: boolean; isOther: boolean; reload: () => Promise<void> },
>(load: Load, isFollowed = true): Load {
  const [unasked, setUnasked] = useState(0);
  useReloadOnDownlineEvent(() => {
    if (!isFollowed || (load.isOther && !load.isLoading)) return;
    setUnasked((count) => count + 1);
    void load.reload().finally(() => setUnasked((count) => count - 1));
  });
  return { ...load, isLoading: load.isLoading && (load.isFirst || load.isOther || unasked === 0) };
}
