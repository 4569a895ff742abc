/*
 * Lists the alerts that were sent, with a button on each that ends it or shows it again. The rows
 * come from the caller's load; a toggle goes through setAlertActive and then names the history
 * request for reloading, so a row takes its new state from fresh data and not from a local change.
 * The button serves both the banner for the current alert and the history rows.
 */
import { useSubmit } from "@/core/api/submit";
import type { Load } from "@/core/api/useLoad";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { ListPlaceholder } from "@/core/table/ListPlaceholder";
import { Button } from "@/core/ui/controls/Button";
import { RefreshButton } from "@/core/ui/controls/RefreshButton";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { setAlertActive } from "./actions";
import type { GlobalAlertRecord } from "./alert-record";
import { ALERT_SEVERITIES } from "./severities";
import { describeTargetRoles } from "./targets";

interface AlertProps {
  alert: GlobalAlertRecord;
}

/**
 * Uses the reader's own locale and time zone and leaves out the year. An unknown time gives "",
 * which the history row filters out of its facts.
 */
const formatAlertTime = (time: number | undefined): string =>
  time === undefined
    ? ""
    : new Date(time).toLocaleString(undefined, {
        day: "2-digit",
        month: "short",
        hour: "2-digit",
        minute: "2-digit",
      });

const SeverityDot = ({ alert }: AlertProps) => (
  <span
    className="size-2 shrink-0 rounded-full"
    style={{ background: ALERT_SEVERITIES[alert.severity].accent }}
  />
);

/**
 * The caller passes isActive separately because a row counts an expired alert as inactive whatever
 * its own flag says.
 */
function ToggleButton({ alert: { id, title }, isActive }: AlertProps & { isActive: boolean }) {
  // Both hooks run before the early return for view-only sessions; React needs the same hooks in
  // the same order on each render.
  const viewOnly = useSession((session) => session.viewOnly);
  // The key contains the alert's id, so the banner and the row of one alert share it, while two
  // different alerts do not.
  const [submit, isSending] = useSubmit(`global-alert:${id}`);
  if (viewOnly) return null;
  // Asks for the opposite of the current state: an active alert sends false and is described as
  // "End the alert".
  const toggle = () =>
    submit(() => setAlertActive(id, !isActive), {
      what: isActive ? `End the alert "${title}"` : `Show the alert "${title}" again`,
      where: "your sent alerts",
      done: () => (isActive ? "Alert deactivated" : "Alert activated"),
      refused: "Action failed",
      reload: ["load_global_alerts_admin"],
    });
  return (
    <Button
      size="small"
      busy={isSending}
      className={cx("dark:bg-transparent!", isActive ? "text-sell!" : "text-brand!")}
      onClick={toggle}
    >
      {isActive ? "End" : "Show again"}
    </Button>
  );
}

/**
 * Passes isActive as a constant, so the button here offers "End". The caller should render this
 * only for an alert that is really showing.
 */
export const NowShowing = ({ alert }: AlertProps) => (
  <section className="flex items-center gap-2.5 rounded-xl border border-line p-3">
    <SeverityDot alert={alert} />
    <div className="min-w-0 flex-1">
      <p className="text-xs text-muted">
        Now showing{alert.validUntil && ` · until ${formatAlertTime(alert.validUntil)}`}
      </p>
      <p className="truncate text-sm font-semibold">{alert.title}</p>
    </div>
    <ToggleButton alert={alert} isActive />
  </section>
);

/**
 * Missing data and an empty history both lead to the placeholder, which gets the load as well as
 * the text for an empty list. Rows keep the order in which they arrive; nothing is sorted here.
 */
export const AlertHistory = ({ load }: { load: Load<{ history: GlobalAlertRecord[] }> }) => (
  <>
    <div className="flex items-center justify-between py-2 text-xs text-muted">
      Your alerts, newest first
      <RefreshButton label="Reload" load={load} />
    </div>
    {load.data?.history.length ? (
      <ul className="grid grid-cols-1 gap-2">
        {load.data.history.map((alert) => (
          <AlertHistoryRow key={alert.id} alert={alert} />
        ))}
      </ul>
    ) : (
      <ListPlaceholder load={load} empty={<EmptyState title="You have not sent any alert yet." />} />
    )}
  </>
);

function AlertHistoryRow({ alert }: AlertProps) {
  const isOwner = useSession(({ role }) => role === UserRole.owner);
  // Expiry outranks the active flag. With isActive and isExpired both true the badge reads
  // "Expired" and there is no button; with both false it reads "Ended" and the alert can be shown
  // again.
  const isActive = alert.isActive && !alert.isExpired;
  // Facts that do not apply become "" and are filtered out. The text of each one is also its React
  // key, so two facts in a row must not read the same; the prefixes keep them apart. The sender is
  // added for the owner only.
  const facts = [
    formatAlertTime(alert.createdAt),
    `To: ${describeTargetRoles(alert.targetRoles)}`,
    `Seen by ${alert.seenBy}`,
    isActive && alert.validUntil ? `Until ${formatAlertTime(alert.validUntil)}` : "",
    isOwner && alert.sender ? `By ${alert.sender} (${alert.senderBrand})` : "",
  ].filter(Boolean);
  return (
    <li className="flex items-start gap-3 rounded-xl border border-line p-3">
      <div className="grid min-w-0 flex-1 grid-cols-1 gap-1 text-sm wrap-anywhere">
        <p className="flex items-center gap-2 font-semibold">
          <SeverityDot alert={alert} />
          {alert.title}
          {isActive ? (
            <Badge tone="buy">Active</Badge>
          ) : (
            <Badge>{alert.isExpired ? "Expired" : "Ended"}</Badge>
          )}
        </p>
        <p className="line-clamp-2 whitespace-pre-wrap text-muted">{alert.message}</p>
        <p className="flex flex-wrap gap-x-3 text-xs text-muted">
          {facts.map((fact) => (
            <span key={fact}>{fact}</span>
          ))}
        </p>
      </div>
      {!alert.isExpired && <ToggleButton alert={alert} isActive={isActive} />}
    </li>
  );
}
