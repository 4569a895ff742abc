import { Refusal, request } from "@/core/api/request";
import { getSocket, withSocket } from "@/core/channel/channel";
import { deviceStore } from "@/core/platform/storage";
import type { ReceivedId } from "@/core/read";
import { UserRole } from "@/core/roles";
import { getSession } from "@/core/session/session";
import { onSignal } from "@/core/signals";
import { playSound } from "@/core/sound/sound";
import { acknowledgeAlert } from "./actions";
import { type GlobalAlertRecord, readUnreadAlert } from "./alert-record";

const CHECK_EVERY = 30_000;
const CHANNEL_EVENTS = ["global_alert", "broadcast_alert", "global_alert_toggle"] as const;

/** Reports the alert to show, or none, after every check until `stop` is called. */
export function watchAlerts(onChange: (alert: GlobalAlertRecord | undefined) => void) {
  const { id: userId, role = UserRole.client, server } = getSession();
  const readMark = (alertId: ReceivedId) => `read_global_alert_${alertId}_${userId}`;
  /** The acknowledgements since the page was loaded. Every check repeats those that failed. */
  const acknowledgements = new Map<ReceivedId, "sent" | "failed">();
  let isChecking = false;
  let isCheckQueued = false;
  let isStopped = false;

  async function sendAcknowledgement(alertId: ReceivedId) {
    acknowledgements.set(alertId, "sent");
    await acknowledgeAlert(alertId).catch(() => acknowledgements.set(alertId, "failed"));
  }

  async function checkOnce() {
    for (const [alertId, state] of acknowledgements)
      if (state === "failed") void sendAcknowledgement(alertId);
    const answer = await request("get_global_alert", { user_type: String(role) }).catch((failure: unknown) =>
      // The backend answers so too when there is no alert any more.
      failure instanceof Refusal ? {} : undefined,
    );
    // A lost connection leaves the pop-up as it is.
    if (!answer || isStopped) return;
    const alert = readUnreadAlert(answer);
    const isDue = alert && deviceStore.get(readMark(alert.id)) !== "true";
    onChange(isDue ? alert : undefined);
    if (isDue) void playSound("notif", { volume: 0.7 });
    // Marked on the device but unread for the backend: the page was closed before the acknowledgement arrived.
    else if (alert && !acknowledgements.has(alert.id)) void sendAcknowledgement(alert.id);
  }

  /** A running request may be out of date, so all calls made meanwhile share one more request. */
  async function check() {
    isCheckQueued = true;
    if (isChecking) return;
    isChecking = true;
    while (isCheckQueued && !isStopped) {
      isCheckQueued = false;
      await checkOnce();
    }
    isChecking = false;
  }

  const timer = setInterval(check, CHECK_EVERY);
  const stopSignal = onSignal("check_global_alert", check);
  const stopChannel = withSocket((socket) => {
    for (const event of CHANNEL_EVENTS) socket.on(event, check);
    return () => {
      for (const event of CHANNEL_EVENTS) socket.off(event, check);
    };
  });
  window.addEventListener("focus", check);
  void check();

  return {
    async acknowledge(alertId: ReceivedId) {
      deviceStore.set(readMark(alertId), "true");
      await sendAcknowledgement(alertId);
      getSocket()?.emit("global_alert_ack", { alert_id: alertId, user_id: userId, server });
      void playSound("notif", { volume: 0.6 });
    },
    stop() {
      isStopped = true;
      clearInterval(timer);
      stopSignal();
      stopChannel();
      window.removeEventListener("focus", check);
    },
  };
}
