/*
 * Defines how a connected account is drawn, as columns of a table and as a card for narrow
 * layouts. Both use the same role, status and location components, so a change to one of these
 * shows in both. The card leaves out whatever the list of visible column keys lacks, which ties
 * its checks to the keys of ONLINE_COLUMNS. Sorting mostly goes by the record's raw fields and not
 * by the text in the cell.
 */
import { Apple, Monitor, Smartphone } from "lucide-react";
import { RoleBadge } from "@/core/accounts/RoleBadge";
import type { Column } from "@/core/table/columns";
import { Badge } from "@/core/ui/display/Badge";
import { CardFields } from "@/core/ui/display/CardFields";
import { locationText } from "./location";
import { deviceLabel, formatOpenTime, type OnlineUserRecord, onlineRoleLabel } from "./records";
import { UserLocation } from "./UserLocation";

/**
 * The fallback is the role's word from the account tree, or "Unknown" for a role outside it.
 */
const RoleLabel = ({ role }: Pick<OnlineUserRecord, "role">) => (
  <RoleBadge role={role} fallback={onlineRoleLabel(role) ?? "Unknown"} />
);

/**
 * The match is exact. A row without a status was given "Active" when it was read, so it gets the
 * "buy" tone too.
 */
const StatusBadge = ({ status }: Pick<OnlineUserRecord, "status">) => (
  <Badge tone={status === "Active" ? "buy" : "warning"}>{status}</Badge>
);

/**
 * OnlineUserCard looks for these keys by name, all but "id", so renaming one here hides that part
 * of the card.
 */
export const ONLINE_COLUMNS: readonly Column<OnlineUserRecord>[] = [
  {
    key: "location",
    title: "Location",
    width: 180,
    truncate: true,
    sortBy: locationText,
    sortAs: "text",
    cell: (user) => <UserLocation user={user} />,
  },
  {
    key: "id",
    title: "UserID",
    label: "User ID",
    width: 96,
    truncate: true,
    value: ({ username }) => username,
    // Sorts by the id though the cell shows the username; an empty id counts as 0.
    sortBy: ({ id }) => id || 0,
    cell: ({ username }) => (
      <b title={username} className="font-semibold">
        {username}
      </b>
    ),
  },
  {
    key: "type",
    title: "Type",
    width: 84,
    joins: 1,
    // An account without a role sorts as 0.
    sortBy: ({ role }) => role ?? 0,
    cell: ({ role }) => <RoleLabel role={role} />,
  },
  {
    key: "device",
    title: "Device",
    width: 116,
    // Sorts by the raw device name, so different devices that share the label "Web browser" may
    // stand apart.
    sortBy: ({ device }) => device,
    sortAs: "text",
    cell: ({ device }) => deviceLabel(device),
  },
  {
    key: "time",
    title: "App open",
    hint: "How long the app is open now, and in total today",
    width: 104,
    // Goes by today's total, the small second line of the cell, and not by the time shown first.
    sortBy: ({ todaySeconds }) => todaySeconds,
    cell: ({ openSeconds, todaySeconds }) => (
      <>
        {formatOpenTime(openSeconds)}
        <span className="block text-2xs text-muted">{`today ${formatOpenTime(todaySeconds)}`}</span>
      </>
    ),
  },
  {
    key: "status",
    title: "Status",
    width: 84,
    align: "right",
    sortBy: ({ status }) => status,
    sortAs: "text",
    cell: ({ status }) => <StatusBadge status={status} />,
  },
];

function DeviceClient({ device }: Pick<OnlineUserRecord, "device">) {
  // Looks for parts of the name in lower case, which the records guarantee. The Apple names are
  // tried first, and what matches neither test gets the monitor, "mobile-web" included.
  const Icon = /ios|apple|iphone/.test(device) ? Apple : device.includes("android") ? Smartphone : Monitor;
  return (
    <>
      <Icon aria-hidden="true" className="mr-1 inline size-3.5 align-[-0.15em] text-muted" />
      {deviceLabel(device)}
    </>
  );
}

/** `shown` holds the keys of the visible columns. */
export function OnlineUserCard({ user, shown }: { user: OnlineUserRecord; shown: readonly string[] }) {
  const openTime = `${formatOpenTime(user.openSeconds)} · today ${formatOpenTime(user.todaySeconds)}`;
  // Filtered before drawing, so that with both columns hidden the list is empty and the field grid
  // is left out altogether.
  const fields = [
    { key: "device", label: "Device Client", value: <DeviceClient device={user.device} /> },
    { key: "time", label: "App open", value: openTime },
  ].filter(({ key }) => shown.includes(key));
  return (
    <div className="space-y-2">
      <div className="flex items-center gap-2">
        <b className="mr-auto truncate text-sm">{user.username}</b>
        {shown.includes("type") && <RoleLabel role={user.role} />}
        {shown.includes("status") && <StatusBadge status={user.status} />}
      </div>
      {fields.length > 0 && <CardFields perRow={2} fields={fields} />}
      {shown.includes("location") && <UserLocation user={user} onCard />}
    </div>
  );
}
