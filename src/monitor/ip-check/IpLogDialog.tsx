/*
 * Shows the recent logins of one address in a dialog, one entry per login with its user, device
 * and time. The entries come with the group, so opening it loads nothing.
 */
import { Dialog } from "@/core/overlay/Dialog";
import { Button } from "@/core/ui/controls/Button";
import { Avatar } from "@/core/ui/display/Avatar";
import { EmptyState } from "@/core/ui/states/EmptyState";
import type { IpCheckGroup, IpLoginLogEntry } from "./groups";

/**
 * Always open while mounted: the parent shows and closes it by rendering it or not, and `onClose`
 * has to cause that. The subtitle counts the entries in `recentLogins`, which need not equal the
 * group's total logins.
 */
export function IpLogDialog({
  group: { ip, recentLogins },
  onClose,
}: {
  group: IpCheckGroup;
  onClose: () => void;
}) {
  return (
    <Dialog
      open
      sheetOnPhones
      className="max-w-2xl"
      title={`IP Audit Logs: ${ip}`}
      subtitle={`${recentLogins.length} recent login sessions recorded`}
      onClose={onClose}
      footer={<Button onClick={onClose}>Close</Button>}
    >
      {recentLogins.length === 0 && <EmptyState title="No log entries available." />}
      <ul className="divide-y divide-line">
        {recentLogins.map((entry) => (
          <IpLogEntryCard key={entry.index} entry={entry} />
        ))}
      </ul>
    </Dialog>
  );
}

/**
 * An empty name or device ID leaves out its brackets or "ID" label as well, while an empty device
 * shows as "-".
 */
const IpLogEntryCard = ({
  entry: { username, name, device, deviceId, time },
}: {
  entry: IpLoginLogEntry;
}) => (
  <li className="flex items-center gap-3 py-2.5">
    <Avatar name={username} />
    <div className="flex min-w-0 flex-1 gap-x-3 max-sm:flex-col sm:items-center">
      <div className="wrap-anywhere flex-1">
        <p className="text-sm">
          <b className="font-semibold">{username}</b> {name && <span className="text-muted">({name})</span>}
        </p>
        <p className="text-muted text-xs">
          Device: {device || "-"} {deviceId && `• ID: ${deviceId}`}
        </p>
      </div>
      <span className="shrink-0 text-xs tabular-nums">{time}</span>
    </div>
  </li>
);
