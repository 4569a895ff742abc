/*
 * Subscribes to trade notices and shows the newest one as a card that goes away by itself or when
 * closed. One piece of state holds the current alert: useNotices fills it, and either the timer or
 * the close button empties it. No queue exists, so a trade that arrives while a card is up
 * replaces it at once. Card keeps no state and draws only what it is given.
 */
import { ArrowDownRight, ArrowUpRight, ReceiptText, X } from "lucide-react";
import { useEffect, useState } from "react";
import { ToastNotice } from "@/core/theme/Toasts";
import { cx } from "@/core/ui/cx";
import type { TradeAlert } from "./notices";
import { useNotices } from "./useNotices";

/**
 * In milliseconds, and equal to the 7s of the toast-time animation at the foot of Card. Change
 * both together, or the bar runs out before or after the card goes.
 */
const SHOWN_FOR = 7000;

/**
 * Indexed by the alert's side, so each Side value needs an entry. Class names are written out
 * whole because Tailwind finds them by scanning the source; names pieced together at run time
 * would get no styles.
 */
const SIDE_STYLES = {
  buy: {
    fill: "bg-emerald-700",
    tint: "bg-emerald-600/12",
    ink: "text-emerald-700 dark:text-emerald-400",
    Icon: ArrowUpRight,
  },
  sell: {
    fill: "bg-rose-600",
    tint: "bg-rose-600/12",
    ink: "text-rose-700 dark:text-rose-400",
    Icon: ArrowDownRight,
  },
};

/** Shows a client's uplines the latest trade below them as it happens. */
export function TradeAlertPopup() {
  const [alert, setAlert] = useState<TradeAlert>();
  useNotices(setAlert);
  // Each notice yields a new object, so even a trade with the same text restarts the countdown.
  // The cleanup matters here: if a second trade comes 5 s after the first, the old timer would
  // otherwise remove it after 2 s instead of 7.
  useEffect(() => {
    if (!alert) return;
    const timer = setTimeout(() => setAlert(undefined), SHOWN_FOR);
    return () => clearTimeout(timer);
  }, [alert]);
  // Must stay below the hooks, since React needs them to run in the same order on every render,
  // with or without an alert.
  if (!alert) return null;
  return (
    <ToastNotice>
      <Card alert={alert} onClose={() => setAlert(undefined)} />
    </ToastNotice>
  );
}

/**
 * The strip at the end is keyed by time and text: a changed key makes React mount a new element,
 * which starts its animation from full width again. The initials come from spreading the name,
 * which splits by code point, so an emoji at the start is not cut in half.
 */
function Card({ alert, onClose }: { alert: TradeAlert; onClose: () => void }) {
  const { username, title, server, side, body, timestamp } = alert;
  const { fill, tint, ink, Icon } = SIDE_STYLES[side];
  const badge = "rounded px-1.5 py-0.5 text-3xs font-bold tracking-wide uppercase";
  return (
    <section
      role="status"
      className="pointer-events-auto w-96 max-w-full animate-[toast-in_180ms_ease-out] overflow-hidden rounded-2xl border border-slate-200 bg-white/95 text-slate-900 shadow-2xl backdrop-blur dark:border-slate-700 dark:bg-slate-900/95 dark:text-slate-100"
    >
      <div aria-hidden="true" className={cx("h-1.5", fill)} />
      <div className="grid grid-cols-1 gap-1.5 px-3 py-2">
        <header className="flex items-center gap-2">
          <span
            className={cx(
              badge,
              "max-w-24 shrink-0 truncate bg-blue-600/12 text-blue-700 dark:text-blue-400",
            )}
          >
            {server}
          </span>
          <span title={title} className={cx(badge, tint, ink, "line-clamp-2 min-w-0 wrap-anywhere")}>
            {title}
          </span>
          <time className="ml-auto shrink-0 font-mono text-xs text-muted">{timestamp}</time>
          <button
            type="button"
            aria-label="Close notification"
            onClick={onClose}
            className="-my-1.5 -mr-2 grid size-9 shrink-0 place-items-center rounded-lg text-muted hover:bg-hover hover:text-ink"
          >
            <X className="size-4" />
          </button>
        </header>
        <div className="flex items-center gap-2.5 leading-4">
          <span
            aria-hidden="true"
            className={cx(
              "grid size-8 shrink-0 place-items-center rounded-lg font-bold uppercase",
              tint,
              ink,
            )}
          >
            {[...username].slice(0, 2)}
          </span>
          <div className="min-w-0 flex-1">
            <p className="text-2xs text-muted">User / Account</p>
            <p className="truncate font-bold uppercase">{username}</p>
          </div>
          <span
            className={cx(
              "flex items-center gap-1 rounded-full px-3 py-1 text-xs font-bold text-white",
              fill,
            )}
          >
            <Icon aria-hidden="true" className="size-3.5" />
            {side.toUpperCase()}
          </span>
        </div>
        <p className="flex gap-2 rounded-lg bg-slate-500/10 px-2 py-1 font-mono text-xs wrap-anywhere">
          <ReceiptText aria-hidden="true" className={cx("size-4 shrink-0", ink)} />
          <span title={body} className="line-clamp-4">
            {body}
          </span>
        </p>
      </div>
      <div
        key={`${timestamp} ${body}`}
        aria-hidden="true"
        className={cx("h-1 origin-left animate-[toast-time_7s_linear_forwards]", fill)}
      />
    </section>
  );
}
