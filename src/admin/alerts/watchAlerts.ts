/*
 * Keeps asking the backend whether an alert is due and reports the result to its caller. A timer,
 * a local signal, socket events and window focus all lead to the same check, which runs one
 * request at a time. Read marks on the device and a set of failed acknowledgements bridge the time
 * until the backend knows that an alert was read.
 */
import { request } from "@/core/api/request";
import { getSocket, withSocket } from "@/core/channel/channel";
import { deviceStore } from "@/core/platform/storage";
import { UserRole } from "@/core/roles";
import { getSession } from "@/core/session/session";
import { onSignal } from "@/core/signals";
import { playSound } from "@/core/sound/sound";
import { acknowledgeAlert } from "./actions";
import { type GlobalAlertRecord, readUnreadAlert } from "./alertRecord";

const CHECK_EVERY = 30_000;
const CHANNEL_EVENTS = ["global_alert", "broadcast_alert", "global_alert_toggle"];

/** Reports the alert to show, or none, after every check until `stop` is called. */
export function watchAlerts(onChange: (alert: GlobalAlertRecord | undefined) => void) {
  const { id: userId, role = UserRole.client, server } = getSession();
  // Includes the user's id, so accounts that share a device keep separate marks.
  const readMark = (alertId: string) => `read_global_alert_${alertId}_${userId}`;
  /** Acknowledgements that the backend has not confirmed; every check sends them again. */
  const unconfirmed = new Set<string>();
  let isChecking = false;
  let isCheckQueued = false;
  let isStopped = false;

  async function sendAcknowledgement(alertId: string) {
    // Removed before sending, so a check made meanwhile does not send it twice; a failure puts it
    // back.
    unconfirmed.delete(alertId);
    await acknowledgeAlert(alertId).catch(() => unconfirmed.add(alertId));
  }

  async function checkOnce() {
    // The copy fixes the ids of this round, as sending removes them from the set.
    for (const alertId of [...unconfirmed]) void sendAcknowledgement(alertId);
    const answer = await request("get_global_alert", { user_type: String(role) }).catch(() => undefined);
    // A failed check is no news: the pop-up stays as it is.
    if (!answer || isStopped) return;
    const alert = readUnreadAlert(answer);
    // The device mark keeps an acknowledged alert closed while the backend still reports it as
    // unread.
    const isDue = alert && deviceStore.get(readMark(alert.id)) !== "true";
    onChange(isDue ? alert : undefined);
    if (isDue) void playSound("notif", { volume: 0.7 });
  }

  /** A running request may predate the cue, so all cues that arrive meanwhile share one more. */
  async function check() {
    isCheckQueued = true;
    if (isChecking) return;
    isChecking = true;
    while (isCheckQueued && !isStopped) {
      // Cleared before the request, so a cue during it asks for another round. Three cues during
      // one request lead to one more request, not three.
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
    async acknowledge(alertId: string) {
      // Stored before the first await, so a check that finishes meanwhile already sees it.
      deviceStore.set(readMark(alertId), "true");
      await sendAcknowledgement(alertId);
      getSocket()?.emit("global_alert_ack", { alert_id: alertId, user_id: userId, server });
      void playSound("notif", { volume: 0.6 });
    },
    stop() {
      // Also silences a request still under way: its answer is dropped before onChange.
      isStopped = true;
      clearInterval(timer);
      stopSignal();
      stopChannel();
      window.removeEventListener("focus", check);
    },
  };
}
