/*
 * Connects socket events to what the user sees and hears. Upline events pass isForMe, become a
 * TradeAlert, and then go to sound, notification and the caller's `show`. The "client" event takes
 * a separate path that ends in a settings signal or a notification and never reaches `show`.
 */
import { useEffect, useEffectEvent } from "react";
import { withSocket } from "@/core/channel/channel";
import type { ClientNotice, TradeNotice } from "@/core/channel/events";
import { secureAddress } from "@/core/notifications/picture";
import { showNotification } from "@/core/notifications/show";
import { getPlatform } from "@/core/platform/platform";
import { isRecord, type Nested, text } from "@/core/read";
import { getSession } from "@/core/session/session";
import { emit } from "@/core/signals";
import { playSound } from "@/core/sound/sound";
import { clientNoticeKind, isForMe, readTradeAlert, type TradeAlert, UPLINES } from "./notices";

function onClientNotice(notice?: Nested<ClientNotice>): void {
  if (!isRecord(notice)) return;
  // "settings" emits its signal and then leaves at the next check, so it shows no notification.
  const kind = clientNoticeKind(notice, getSession());
  if (kind === "settings") emit("user_settings_ping");
  // The Android app receives it as a push message.
  if (kind !== "notification" || getPlatform().system === "android") return;
  const { type, title, body, category, image } = notice;
  // With type "A", title "B" and no body, this shows "A" above "B".
  void showNotification({
    title: text(type) || text(title) || "Notification",
    body: text(body) || text(title),
    data: { category, image: secureAddress(text(image)) ?? "" },
  });
}

function announce({ username, type, side, body, symbol, qty, rate, server }: TradeAlert): void {
  void playSound(side, { volume: 0.7 });
  void showNotification({
    title: `${username} • ${type} (${side.toUpperCase()})`,
    body,
    data: { symbol, qty, rate, server },
  });
}

/** Subscribes to the current login's notices; `show` receives the trades of the accounts below it. */
export function useNotices(show: (alert: TradeAlert) => void): void {
  // An effect event sees the `show` of the latest render, so the subscription below can keep its
  // empty dependency list and need not be renewed when the caller passes a new function.
  const onTradeNotice = useEffectEvent((notice: TradeNotice) => {
    const alert = readTradeAlert(notice);
    announce(alert);
    show(alert);
  });
  useEffect(
    () =>
      withSocket((socket) => {
        // Pairs are kept because `off` needs the same function that `on` was given. The session is
        // read when a notice arrives, not when subscribing, so a change of login takes effect
        // without a new subscription.
        const listeners = UPLINES.map(({ role, key }) => {
          const listener = (notice?: Nested<TradeNotice>) => {
            if (isRecord(notice) && isForMe(notice, role, getSession())) onTradeNotice(notice);
          };
          return [key, listener] as const;
        });
        for (const [event, listener] of listeners) socket.on(event, listener);
        socket.on("client", onClientNotice);
        return () => {
          for (const [event, listener] of listeners) socket.off(event, listener);
          socket.off("client", onClientNotice);
        };
      }),
    [],
  );
}
