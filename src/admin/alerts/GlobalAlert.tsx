/*
 * Puts an alert in front of the account as a dialog that must be answered. On mount it starts a
 * watcher that reports the alert due after each successful check, or undefined, straight into
 * state; that state alone decides whether the dialog is there. Pressing OK clears the state first
 * and then hands the id to the watcher, which remembers and sends the acknowledgement. A ref tells
 * changes made by that press from those that came by themselves.
 */
import { Check, Clock } from "lucide-react";
import { useEffect, useLayoutEffect, useRef, useState } from "react";
import { markAsMoved } from "@/core/device/press-lock";
import { MandatoryDialog } from "@/core/overlay/MandatoryDialog";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import type { GlobalAlertRecord } from "./alert-record";
import { ALERT_SEVERITIES, severityColours } from "./severities";
import { watchAlerts } from "./watch-alerts";

/** Shows the account's global alert until it is acknowledged or its sender ends it. */
export function GlobalAlert() {
  const [alert, setAlert] = useState<GlobalAlertRecord>();
  // A ref, because acknowledge needs the very watcher that the effect started, and storing it
  // should not cause a render.
  const watcher = useRef<ReturnType<typeof watchAlerts>>(undefined);
  // Runs once per mount. The watcher reads the account's id and role when it starts, so another
  // account needs a new mount to be watched.
  useEffect(() => {
    watcher.current = watchAlerts(setAlert);
    // stop uses no `this`, so it can be handed over bare as the cleanup. It ends the timer and all
    // listeners.
    return watcher.current.stop;
  }, []);
  // True when the next change of alert needs no press protection. It starts true because the first
  // run of the effect below is only the mount. Then alert 7 appears while it is false, so the page
  // is marked as moved; OK sets it to true, and the closing is not marked.
  const isAnswer = useRef(true);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another alert is the trigger
  useLayoutEffect(() => {
    // It appeared, changed or ended by itself: who presses just then means what was there before.
    if (!isAnswer.current) markAsMoved([document.body]);
    // Reset after each change, so that one answer excuses one change and no more.
    isAnswer.current = false;
  }, [alert?.id]);
  // Stays below the hooks, which have to run even when there is nothing to show.
  if (!alert) return null;

  // It closes at once: the acknowledgement is repeated until the backend has it.
  const acknowledge = () => {
    // Set before the state changes, since the layout effect reads it as soon as the dialog is
    // gone.
    isAnswer.current = true;
    setAlert(undefined);
    // Not awaited, but the watcher stores the read mark on the device before its first await. A
    // check that ends after this press therefore finds the alert read and does not open it again.
    void watcher.current?.acknowledge(alert.id);
  };
  // The key gives a different alert a fresh dialog, with its focus and scroll position starting
  // over. A later check that reports the same id keeps the one that is open.
  return <AlertDialog key={alert.id} alert={alert} onAcknowledge={acknowledge} />;
}

/**
 * Fixed to the Indian English format, unlike the history, which follows the reader's locale.
 */
const sentAt = (time: number | undefined) =>
  time === undefined
    ? "Just Now"
    : new Date(time).toLocaleString("en-IN", { dateStyle: "medium", timeStyle: "short" });

/**
 * Needs the two variables that severityColours sets on the card, so it has colours only inside
 * that element.
 */
const GRADIENT = "bg-linear-to-r from-(--alert) to-(--alert-shade)";

/**
 * Missing texts get stand-by wording, so an alert with an empty title or message still reads as a
 * notice. The sender's role is shown unless it is empty or "GOD".
 */
function AlertDialog({ alert, onAcknowledge }: { alert: GlobalAlertRecord; onAcknowledge: () => void }) {
  // Not the button: a key meant for the order panel must not acknowledge an alert that has just appeared.
  const card = useRef<HTMLDivElement>(null);
  const { badge, Icon } = ALERT_SEVERITIES[alert.severity];
  // Used as the dialog's label and as the visible heading, so both fall back together.
  const title = alert.title || "Global System Notification";
  return (
    <MandatoryDialog
      label={title}
      initialFocus={card}
      className="max-h-[90dvh]! max-w-[460px] border-0! shadow-[0_0_0_100vmax_#0000008f]!"
    >
      <div
        ref={card}
        tabIndex={-1}
        style={severityColours(alert.severity)}
        className="flex min-h-0 flex-col overflow-hidden rounded-2xl border border-(--alert) outline-none select-none"
      >
        <span className={cx("h-1 shrink-0", GRADIENT)} />
        <header className="flex gap-3 p-4 sm:px-5">
          <span className="grid size-11 shrink-0 place-items-center rounded-xl bg-(--alert)/15 text-(--alert)">
            <Icon
              aria-hidden="true"
              className={alert.severity === "warning" ? "mt-1.5 animate-bounce" : "animate-pulse"}
            />
          </span>
          <div className="min-w-0 wrap-anywhere">
            <p className="flex flex-wrap items-center gap-x-2 gap-y-1 text-2xs text-muted">
              <span className="rounded bg-(--alert)/15 px-1.5 py-0.5 font-bold text-(--alert-shade) dark:text-(--alert)">
                {badge}
              </span>
              <span className="flex items-center gap-1">
                <Clock aria-hidden="true" className="size-3" />
                {sentAt(alert.createdAt)}
              </span>
            </p>
            <h2 className="mt-1 text-title font-semibold">{title}</h2>
            <p className="text-xs text-muted">
              From: <strong className="text-ink">{alert.sender || "Admin"}</strong>
              {alert.senderRole && alert.senderRole !== "GOD" && ` (your ${alert.senderRole})`}
            </p>
          </div>
        </header>
        <p className="flex items-center gap-2 border-y border-line bg-well px-4 py-1.5 text-xs text-muted sm:px-5">
          <span className="size-2 rounded-full bg-buy shadow-[0_0_6px_var(--buy)]" />
          Target: All Accounts
          <span className="ml-auto text-2xs font-bold tracking-wide uppercase">Mandatory</span>
        </p>
        <div
          // biome-ignore lint/a11y/noNoninteractiveTabindex: long texts must scroll by keyboard
          tabIndex={0}
          className="max-h-[45dvh] min-h-0 overflow-y-auto px-4 pt-4 -outline-offset-2 sm:px-5"
        >
          <p className="rounded-xl border border-(--alert)/30 bg-(--alert)/8 p-3 text-sm whitespace-pre-wrap wrap-anywhere select-text">
            {alert.message || "Please read and acknowledge this notice."}
          </p>
          <p className="mt-3 text-xs text-muted italic">
            * By clicking below, you confirm that you have read, understood, and acknowledged this system
            alert.
          </p>
        </div>
        <footer className="p-4 sm:px-5">
          <Button
            wide
            variant="danger"
            size="large"
            icon={<Check className="size-4 shrink-0" />}
            className={cx(
              GRADIENT,
              "px-2! text-sm! uppercase text-shadow-sm disabled:opacity-70 max-[400px]:text-2xs!",
            )}
            onClick={onAcknowledge}
          >
            I Have Read & Understood (OK)
          </Button>
        </footer>
      </div>
    </MandatoryDialog>
  );
}
